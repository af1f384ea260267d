/*
 * Plays a random year of shop business through the real request handlers and then holds the
 * reports against three measures: each other, the books that the simulated shop keeps beside the
 * database, and what remains when other users' records are deleted. The handlers are registered
 * once for all tests, and `company()` gives direct access to the database where a test has to
 * prepare or damage data. The first test is the broadest; the later ones add settings, taxes,
 * empty data and rights that it does not set up itself.
 */
import { writeSettings } from '@main/repositories/settings/settings-store';
import { closeBook } from '@main/services/close-book';
import { documentOf, lineOf } from '@main/testing/documents';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests, signInAs } from '@main/testing/open-company';
import { type Period, periodsFrom, reportDisagreements } from '@main/testing/report-agreement';
import { playShopYear } from '@main/testing/shop-year';
import { balances, CASH, figuresOn, isPayment, type Txn } from '@main/testing/shop-year/books';
import { OPENING_DAY, type Shop } from '@main/testing/shop-year/shop';
import { shiftDay } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import type { ReportResult } from '@shared/reports/report-result';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { registerIpcHandlers } from '../register';
import { answerRequest } from '../registry';
import { IMPLEMENTED_REPORT_CHANNELS } from '.';

/** `SHOP_YEARS=50 npm run test:unit -- reports/agreement` is the long form. */
const seeds = Array.from({ length: Number(process.env.SHOP_YEARS ?? 2) }, (_, index) => index + 1);
const REPORTS = IMPLEMENTED_REPORT_CHANNELS.filter((name) => name.endsWith('_GET'));

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
const company = openCompanyForTests();
// Done in a hook and not at the end of the first test, so that a failed assertion there does not
// leave the later tests with a faked clock.
afterEach(() => void vi.useRealTimers());

/** Every request a second after the last one, since the moment of an entry gives it its place in the day. */
const askInTurn = ((name, ...args) => {
  // The faked Date stands still between requests, so without this step entries made one after
  // another would carry the same moment.
  vi.setSystemTime(Date.now() + 1000);
  return ask(name, ...args);
}) as typeof ask;

/**
 * Goes to the registry directly, as window 1, because the name is only known at run time and the
 * typed `ask` needs a literal one. The fields are optional since a refusal carries a `code` and no
 * rows.
 */
const askAny = (name: string, filters: object) =>
  answerRequest(name, [filters], 1) as Promise<Partial<ReportResult> & { code?: string }>;

/** Reports that agree with each other may still all be wrong; the books on paper say whether they are. */
async function expectBalancesOfTheBooks({ books }: Shop, { toDate = '9999-12-31' }: Period): Promise<void> {
  const [sheet] = (await ask('REPORT_BALANCE_SHEET_GET', { toDate })).rows;
  const parties = (await ask('REPORT_PARTY_GET', { toDate })).rows;
  const stock = (await ask('REPORT_STOCK_SUMMARY_GET', { toDate })).rows;
  const kept = figuresOn(books, toDate);
  const amounts = (rows: { id: number; amount: number }[]) => balances(rows.map(({ id, amount }) => [id, amount]));
  expect(amounts(parties), toDate).toEqual(kept.parties);
  // Cash has no row among the banks of the sheet, so it joins them under the id that the books use
  // for it.
  expect(amounts([{ id: CASH, amount: sheet.cashInHand }, ...sheet.banks]), toDate).toEqual(kept.accounts);
  expect(amounts(sheet.loans), toDate).toEqual(kept.loans);
  // An item that the books do not mention is expected to have a stock of zero.
  for (const { itemId, closingStock } of stock) expect(withoutDust(closingStock), toDate).toBe(kept.items[itemId] ?? 0);
}

async function expectTaxAndDiscountsOfTheBooks(
  { books }: Shop,
  { fromDate = '', toDate = '9999-12-31' }: Period,
): Promise<void> {
  // Returns count against their side: sales with 180 tax and a return with 30 give 150. Days are
  // compared as text, which works for the year-month-day form, and the default end of 9999-12-31
  // sorts after any day of the shop.
  const net = (figure: (txn: Txn) => number, types: number[], returnType: number) =>
    books.txns
      .filter(({ day, type }) => day >= fromDate && day <= toDate && [...types, returnType].includes(type))
      .reduce((sum, txn) => sum + (txn.type === returnType ? -1 : 1) * figure(txn), 0);
  // Gives a pair, sales side first. Other income counts with sales, and expenses count with
  // purchases.
  const sides = (figure: (txn: Txn) => number) => [
    withoutDust(net(figure, [Type.TXN_TYPE_SALE, Type.TXN_TYPE_CASHIN], Type.TXN_TYPE_SALE_RETURN)),
    withoutDust(
      net(
        figure,
        [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_EXPENSE, Type.TXN_TYPE_CASHOUT],
        Type.TXN_TYPE_PURCHASE_RETURN,
      ),
    ),
  ];
  const tax = ({ footer, lines }: Txn) => lines.reduce((sum, line) => sum + line.taxAmount, footer?.tax ?? 0);
  const claimed = ({ footer, lines }: Txn) =>
    lines.reduce((sum, line) => sum + (line.itcApplicable ? 0 : line.taxAmount), footer?.tax ?? 0);
  const reversed = (txn: Txn) => (txn.reverseCharge ? tax(txn) : 0);
  // The discount of the footer wins where there is one. A payment without it counts what was
  // settled but not paid: a total of 500 with 480 paid gives 20.
  const discount = (txn: Txn) =>
    txn.lines.reduce(
      (sum, line) => sum + line.discountAmount,
      txn.footer?.discount ?? (isPayment(txn) ? txn.total - txn.paid : 0),
    );
  const period = { fromDate, toDate };
  const [onSales] = sides(tax);
  const [, owedOnPurchases] = sides(reversed);
  const [, toClaim] = sides(claimed);
  // Under reverse charge the buyer owes the tax, so it is added to the tax on sales: 100 on sales
  // and 20 reversed on purchases make 120. `Object.values` makes the order of the summary's keys
  // part of what is tested.
  expect(Object.values((await ask('REPORT_TAX_GET', period)).summary)).toEqual([
    withoutDust(onSales! + owedOnPurchases!),
    toClaim,
  ]);
  expect(Object.values((await ask('REPORT_DISCOUNT_GET', period)).summary).map(withoutDust)).toEqual(sides(discount));
}

test.each(seeds)('all reports agree on any day of a random year, also after a close (seed %i)', async (seed) => {
  // Only Date is faked; real timers keep running, so nothing that waits on one gets stuck.
  vi.useFakeTimers({ toFake: ['Date'] });
  const shop = await playShopYear(askInTurn, { seed });
  // The start moves with the seed, from a day before the opening (seed 5) to three days after it
  // (seed 4), so that different seeds cut the year at different days.
  for (const period of periodsFrom(shiftDay(OPENING_DAY, (seed % 5) - 1), 400, 37)) {
    expect(await reportDisagreements(ask, period)).toEqual([]);
    await expectBalancesOfTheBooks(shop, period);
    await expectTaxAndDiscountsOfTheBooks(shop, period);
  }

  // Falls 150 to 209 days after the opening; seed 1 gives 163 and seed 2 gives 176.
  const closingDay = shiftDay(OPENING_DAY, 150 + ((seed * 13) % 60));
  expect(await closeBook(closingDay)).toMatchObject({ ok: true });
  // These two checks make sure that the close left rows of both kinds behind. Without them the
  // comparison below could pass without ever meeting such rows.
  expect(company().get('SELECT 1 FROM kb_cheque_status WHERE cheque_txn_id IS NULL')).toBeDefined();
  expect(company().get('SELECT 1 FROM kb_transactions WHERE txn_type IN (31, 32)')).toBeDefined();
  // The books on paper know nothing of the close, so the balances have to come through it
  // unchanged.
  for (const period of periodsFrom(shiftDay(closingDay, 1), 240, 41)) {
    expect(await reportDisagreements(ask, period), `closed on ${closingDay}`).toEqual([]);
    await expectBalancesOfTheBooks(shop, period);
  }
});

test.each(['0', '3'])('they agree in a company that shows %s decimals', async (decimals) => {
  writeSettings(company(), [{ key: Queries.SETTING_AMOUNT_DECIMAL, value: decimals }]);
  await playShopYear(ask, { steps: 200 });
  for (const period of [{}, { fromDate: '2025-04-01', toDate: '2025-09-30' }]) {
    expect(await reportDisagreements(ask, period)).toEqual([]);
  }
});

test('they agree with cess, groups of rates, reverse charge and overpaid invoices too', async () => {
  const { send, partyIds, productIds } = await playShopYear(ask, { steps: 100 });
  const group = company().get<{ id: number }>(
    "SELECT tax_code_id AS id FROM kb_tax_code WHERE tax_code_name = 'GST@18%'",
  )!;
  // The line is 10 × 100 = 1000, plus 180 tax and 7.77 cess, which makes 1187.77.
  const taxed = { taxId: group.id, taxAmount: 180, additionalCess: 7.77, total: 1187.77 };
  const bill = (more: Partial<ReturnSavePayload>) =>
    documentOf(partyIds[0], [lineOf(productIds[0]!, 10, 100, taxed)], { date: '2025-06-01', ...more });
  // The balance leaves out the 180 of tax but keeps the cess: 1187.77 − 180 = 1007.77.
  const reversed = { reverseCharge: 1, taxAmount: 11.88, balanceAmount: 1007.77 };
  await send('SALE_SAVE', bill({ cashAmount: 1200 }));
  await send('SALE_RETURN_SAVE', bill({ date: '2025-07-01' }));
  await send('PURCHASE_SAVE', bill(reversed));
  await send('PURCHASE_RETURN_SAVE', bill({ ...reversed, date: '2025-07-01' }));
  const june = { fromDate: '2025-06-01', toDate: '2025-06-30' };
  // June holds the sale and the purchase but not their returns of 1 July, which would otherwise
  // offset the cess.
  expect((await ask('REPORT_TAX_RATE_GET', june)).rows.at(-1)).toMatchObject({ taxIn: 7.77, taxOut: 7.77 });
  for (const period of [{}, june]) expect(await reportDisagreements(ask, period)).toEqual([]);

  // Shows that the comparison can fail at all: a stored balance that is off by a single cent must
  // be reported.
  company().run('UPDATE kb_names SET amount = amount + 0.01 WHERE name_id = ?', partyIds[0]);
  expect(await reportDisagreements(ask)).toContainEqual(expect.stringContaining('balance of Party 1'));
});

test('every report answers on an empty company', async () => {
  const ids = { firmId: 1, nameId: 999, itemId: 1, categoryId: 1, partyGroupId: 1, bankId: 3, createdBy: 1 };
  for (const name of REPORTS) {
    const narrowed =
      name === 'REPORT_CUSTOM_UDF_FIELDS_GET'
        ? { firmId: 1 }
        : { ...ids, fromDate: '2025-01-01', toDate: '2025-01-31' };
    for (const filters of [{}, narrowed]) {
      const answer = await askAny(name, filters);
      expect(answer.rows ?? answer.data, name).toBeInstanceOf(Array);
      // Used only to walk through every nested value. The replacer sees NaN and Infinity before
      // JSON would turn them into null; the resulting text is thrown away.
      JSON.stringify(answer, (field, value) => {
        if (typeof value === 'number') expect(Number.isFinite(value), `${name} ${field}`).toBe(true);
        return value;
      });
    }
  }
  expect(await reportDisagreements(ask)).toEqual([]);
});

test('a salesman gets from each report what it would show if only his records existed', async () => {
  await playShopYear(ask, { steps: 500 });
  const db = company();
  const salesman = signInAs(db, SALESMAN_ROLE_ID);
  db.run('UPDATE kb_transactions SET created_by = ? WHERE txn_id % 2 = 0', salesman);
  const answers = async () => {
    const open: Record<string, unknown> = {};
    for (const name of REPORTS) {
      // Asks for the records of another user on purpose: the filter must not widen what the
      // salesman gets.
      const { code, data, summary } = await askAny(name, name.includes('UDF') ? {} : { createdBy: salesman + 1 });
      if (code !== 'PERMISSION_DENIED') open[name] = { data, summary };
    }
    return open;
  };

  const amongOthers = await answers();
  // Keeps the comparison from succeeding merely because every report came back empty or refused.
  expect(amongOthers).toHaveProperty('REPORT_EXPENSE_ITEM_GET.data.0');
  // `IS NOT` also removes rows without a creator, which `<>` would leave. Foreign keys are off so
  // that rows pointing at the deleted ones neither block the deletion nor go with them.
  db.db.exec(`PRAGMA foreign_keys = OFF;
    DELETE FROM kb_transactions WHERE created_by IS NOT ${salesman}; DELETE FROM loan_transactions`);
  expect(amongOthers).toEqual(await answers());
});
