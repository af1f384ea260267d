import { type DataSource, setDataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { playShopYear } from '@main/testing/shop-year';
import { carelessTwin } from '@main/testing/shop-year/careless-twin';
import { withoutDust } from '@shared/format/rounded-amounts';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { registerIpcHandlers } from './register';
import { answerRequest } from './registry';
import { IMPLEMENTED_REPORT_CHANNELS } from './reports';

/** `SHOP_YEARS=200 npm run test:unit -- corrected-year` is the long form. */
const seeds = Array.from({ length: Number(process.env.SHOP_YEARS ?? 2) }, (_, index) => index + 1);

/** Batches of the same quantity are listed as they were written. */
const REPORTS = IMPLEMENTED_REPORT_CHANNELS.filter((name) => name.endsWith('_GET') && !/UDF|ITEM_BATCH/.test(name));
/** By these, one document changes what the next one finds. */
const SETTINGS = [
  Queries.SETTING_PARTY_ITEM_RATE,
  Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED,
  Queries.SETTING_ITEMWISE_TAX_ENABLED,
];

/** What a correction leaves behind all the same. */
const EXCUSES = [
  // The form starts with or without tax in its prices, as on the last new document.
  /kb_settings .*"BORVIK.INCLUSIVETAXON/,
];

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
afterEach(() => void vi.useRealTimers());

async function reportsOf(company: DataSource): Promise<string[]> {
  setDataSource(company);
  const answers: string[] = [];
  for (const name of REPORTS)
    for (const period of [{}, { fromDate: '2025-03-01', toDate: '2025-08-31' }]) {
      const answer = await answerRequest(name, [period], 1);
      const text = JSON.stringify(answer, (_, value) => (typeof value === 'number' ? withoutDust(value) : value));
      // What is written anew with a correction, such as a cheque, has another id.
      answers.push(`${name} ${text.replace(/"(id|istId|sourceId|sortId)":("cheque-)?\d+/g, '')}`);
    }
  return answers;
}

test.each(seeds)('slips that are put right leave a year as if there had been none (seed %i)', async (seed) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-01-10T10:00:00') });
  const [careful, careless] = [newCompany(), newCompany()];
  const { send, settle, expectSameRows } = carelessTwin({ careful, careless, seed, excuses: EXCUSES });
  await send(
    'SETTINGS_SAVE',
    SETTINGS.map((key, index) => ({ key, value: String((seed >> index) & 1) })),
  );
  const field = { fieldNo: 1, name: 'Driver', status: 1, printOnInvoice: 1 };
  await send('TXN_FORM_EXTRAS_SAVE', { txnType: Type.TXN_TYPE_SALE, firmId: 1, udfFields: [field] });
  let steps = 0;
  const afterStep = async () => {
    if (++steps % 10 === 0) expectSameRows();
  };
  await playShopYear(send, { seed, steps: 300, afterStep });
  await settle();
  expectSameRows();
  expect(await reportsOf(careless)).toEqual(await reportsOf(careful));
  setDataSource(undefined);
  for (const company of [careful, careless]) company.destroy();
});
