import { join } from 'node:path';
import { documentOf, lineOf } from '@main/testing/documents';
import { type Random, seededRandom } from '@main/testing/seeded-random';
import { newExpenseDraft } from '@renderer/expenses/form/draft';
import { buildExpenseSavePayload } from '@renderer/expenses/form/save-payload';
import type { EntryKind } from '@renderer/expenses/kinds';
import {
  EMPTY_UNIT_CATALOG,
  type UnitCatalog,
  unitOptions,
  unitStateOf,
} from '@renderer/foundation/transactions/line-units';
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import {
  footerSavePayload,
  footerTotals,
  newFooterState,
  withholdsTax,
} from '@renderer/transactions/amounts/footer-state';
import { repriceLine } from '@renderer/transactions/amounts/line-amounts';
import type { TxnLineRow } from '@renderer/transactions/amounts/line-row';
import type { PercentAmountInput } from '@renderer/transactions/amounts/percent-amount';
import { txnFormKind } from '@renderer/transactions/kinds/form-kinds';
import { linesSavePayload } from '@renderer/transactions/record/line-payload';
import type { TxnDetail } from '@shared/ipc/operations/documents';
import type { ItemListRow } from '@shared/ipc/operations/items';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { Queries } from '@shared/settings/keys';
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
} from '@shared/settings/utility-settings';
import { DOCUMENT_TYPES } from '@shared/transactions/document-types';
import { isPayment, TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import Database from 'better-sqlite3';
import { afterEach, expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import type { Program } from './program';
import { DIALOG } from './screen';

const DOCUMENTS = Number(process.env.DOCUMENTS ?? 24);

afterEach(() => setUtilitySettingsProvider(defaultUtilitySettings));

interface Lists {
  items: ItemListRow[];
  taxCodes: TaxCodeOption[];
  catalog: UnitCatalog;
}

function randomRow({ pick, oneIn, amount, below }: Random, { items, taxCodes, catalog }: Lists, inclusive: boolean) {
  const item = pick(items);
  const tax = oneIn(4) ? undefined : pick(taxCodes);
  const row = {
    ...(item.baseUnitId ? unitStateOf(pick(unitOptions(item, null, 1, catalog)), catalog) : {}),
    itemId: item.id,
    quantity: 1 + amount(30),
    freeQuantity: below(3),
    rate: 10 + amount(3000),
    taxId: tax?.id ?? null,
    taxRate: tax?.rate ?? 0,
    cess: oneIn(3) ? amount(20) : null,
    discountPercent: oneIn(2) ? amount(30) : 0,
    discountAmount: 1 + amount(5),
  } as TxnLineRow;
  return repriceLine(row, {}, inclusive, oneIn(3) ? 'amount' : 'percent');
}

/** What stands below such lines, as a user could have typed it. */
function randomFooter({ oneIn, amount }: Random) {
  const sometimes = (most: number) => (oneIn(2) ? String(amount(most)) : '');
  const typed = (): PercentAmountInput =>
    oneIn(2)
      ? { mode: 'percent', percent: sometimes(20), amount: '' }
      : { mode: 'amount', percent: '', amount: sometimes(4) };
  return {
    ...newFooterState(!oneIn(3)),
    discount: typed(),
    tax: typed(),
    charges: [sometimes(90), sometimes(90), sometimes(90)],
    roundOffTyped: sometimes(2),
    received: oneIn(6) ? '99999' : sometimes(4),
  };
}

function randomDocument(random: Random, lists: Lists, txnType: number) {
  const { oneIn, below } = random;
  const inclusive = oneIn(2);
  const reverseCharge = withholdsTax(txnType, oneIn(2));
  const rows = Array.from({ length: 1 + below(8) }, () => randomRow(random, lists, inclusive));
  const footer = randomFooter(random);
  const totals = footerTotals(rows, footer, { noPayment: [27, 30].includes(txnType), taxWithheld: reverseCharge });
  return {
    txnType,
    date: '2024-05-10',
    dueDate: '2024-05-20',
    taxInclusive: inclusive ? 1 : 2,
    reverseCharge: Number(reverseCharge),
    lineItems: linesSavePayload(rows, inclusive),
    ...footerSavePayload(totals, footer),
  };
}

/** An expense or another income, as its form would send it. */
function randomEntry(random: Random, lists: Lists, kind: EntryKind, categoryId: number, partyId: number) {
  const rows = [1, 2, 3].map((n) => ({ ...randomRow(random, lists, false), itemId: 0, itemName: `${kind} ${n}` }));
  const withTax = kind === 'expense';
  const tax = { mode: 'percent', percent: withTax ? '5' : '', amount: '' } as const;
  const state = { ...randomFooter(random), tax, charges: [], received: '7.125' };
  const totals = footerTotals(rows, state, { paidInFull: !withTax });
  return buildExpenseSavePayload({
    ...{ kind, withTax, rows, lists, amount: 0, paid: 0, isTyped: false, amountTyped: false, savedLineCount: 0 },
    ...{ timeShown: false, refShown: false, lineItems: true, taxCodes: lists.taxCodes, taxPercent: totals.taxPercent },
    header: { ...newExpenseDraft(false, categoryId), partyId },
    footer: footerSavePayload(totals, state),
  });
}

const figuresOf = ({ header, lineItems }: TxnDetail) => ({
  header: Object.entries(header!).filter(([column]) =>
    /amount|percent|balance|_type$|charge|inclusive|(txn|due)_date$/.test(column),
  ),
  lines: lineItems.map(({ lineitemId, ...line }) => line),
});

test(
  'a document that is opened and saved untouched keeps every amount and every line',
  async () => {
    const { program, partyId, store, stored } = await openShop();
    const { units } = await answer(program.request('TXN_LINE_UNITS_GET'));
    for (const [index, conversionRate] of [12, 1000, 0.5, 2.205, 0.08333].entries()) {
      const unitIds = { baseUnitId: units[index]!.id, secondaryUnitId: units[index + 1]!.id };
      await program.request('ITEMS_SAVE', { itemName: `Packed ${index}`, ...unitIds, conversionRate }, null, null, []);
    }
    const lists = {
      items: (await answer(program.request('ITEMS_GET_LIST'))).filter(
        ({ id, unitMappingId }) => id === 1 || unitMappingId,
      ),
      taxCodes: await answer(program.request('TAX_CODES_GET_LIST')),
      catalog: await answer(program.request('TXN_LINE_UNITS_GET')),
    };
    expect(lists.items).toHaveLength(6);
    await program.request('SETTINGS_SAVE', [
      { key: 'BORVIK.SETTING_SHOW_LOW_STOCK_DIALOG', value: '0' },
      { key: 'show_low_stock_dialog', value: '0' },
    ]);
    await program.reload();
    await screen.shows('nav');

    const random = seededRandom(15);
    for (let made = 0; made < DOCUMENTS; made++) {
      const txnType = DOCUMENT_TYPES[made % DOCUMENT_TYPES.length]!;
      const txnId = await store({ ...randomDocument(random, lists, txnType), nameId: partyId });
      const before = await stored(txnId);
      await screen.open(txnFormKind(txnType).editRoute(txnId));
      await screen.shows('[data-cell="quantity"]');
      await saveForm();
      expect(figuresOf(await stored(txnId))).toEqual(figuresOf(before));
    }
  },
  900_000 + DOCUMENTS * 5000,
);

/** Every row of the company's file, but for the ids of lines, which a save writes anew, and the notes of who saved when. */
function allRows({ userData }: Program): string[] {
  const file = new Database(join(userData, 'borvik.sqlite'), { readonly: true });
  try {
    const tables = file.prepare("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT GLOB 'sqlite_*'");
    const passing = /^(lineitem_id|updated_by|.*modified.*)$/;
    return (tables.pluck().all() as string[]).flatMap((table) =>
      file
        .prepare(`SELECT * FROM ${table}`)
        .all()
        .map((row) => `${table} ${JSON.stringify(row, (column, value) => (passing.test(column) ? undefined : value))}`),
    );
  } finally {
    file.close();
  }
}

test('no row changes when an older document is saved untouched with other decimals', async () => {
  const { program, partyId, store } = await openShop(
    Queries.SETTING_OTHER_INCOME_ENABLED,
    Queries.SETTING_TXN_TIME_ENABLED,
    Queries.SETTING_TAXINVOICE_ENABLED,
  );
  const decide = async (decimals: number) => {
    const keys = [Queries.SETTING_AMOUNT_DECIMAL, Queries.SETTING_QUANTITY_DECIMAL];
    await program.request(
      'SETTINGS_SAVE',
      keys.map((key) => ({ key, value: String(decimals) })),
    );
    await program.reload();
    await screen.shows('nav');
  };
  await decide(3);
  setUtilitySettingsProvider(createUtilitySettings({ [Queries.SETTING_AMOUNT_DECIMAL]: '3' }));
  const taxCodes = await answer(program.request('TAX_CODES_GET_LIST'));
  const lists = { items: await answer(program.request('ITEMS_GET_LIST')), taxCodes, catalog: EMPTY_UNIT_CATALOG };
  const random = seededRandom(7, 3);
  const made: [txnType: number, txnId: number][] = [];

  for (const txnType of DOCUMENT_TYPES)
    made.push([txnType, await store({ ...randomDocument(random, lists, txnType), nameId: partyId })]);
  const paid = { cashAmount: 100, balanceAmount: 0, roundOffAmount: -0.455 };
  const atTheTill = documentOf(undefined, [lineOf(1, 1, 100.455)], { ...paid, newPartyName: CASH_SALE_PARTY });
  made.push([Type.TXN_TYPE_SALE, await store({ ...atTheTill, txnType: Type.TXN_TYPE_SALE })]);

  const power = await answer(program.request('EXPENSE_CATEGORY_SAVE', { name: 'Power', expenseType: '1' }));
  const scrap = await answer(program.request('INCOME_CATEGORY_SAVE', 'Scrap'));
  const bill = randomEntry(random, lists, 'expense', power.data!, partyId);
  const sold = randomEntry(random, lists, 'income', scrap.data!, partyId);
  const typed = { date: bill.date, categoryId: bill.categoryId, amount: 100.455 };
  for (const entry of [bill, typed])
    made.push([Type.TXN_TYPE_EXPENSE, (await answer(program.request('EXPENSE_SAVE', entry))).data!]);
  made.push([Type.TXN_TYPE_OTHER_INCOME, (await answer(program.request('INCOME_SAVE', sold))).data!]);
  const money = { nameId: partyId, date: '2024-05-10', amount: 100.455, discountAmount: 0.125 };
  made.push([Type.TXN_TYPE_CASHIN, (await answer(program.request('PAYMENT_RECEIVE_SAVE', money))).txnId]);
  made.push([Type.TXN_TYPE_CASHOUT, (await answer(program.request('PAYMENT_MAKE_SAVE', money))).txnId]);

  for (const decimals of [2, 0, 5]) {
    await decide(decimals);
    const before = allRows(program);
    for (const [txnType, txnId] of made) {
      const route = txnRoutes(txnType).edit(txnId);
      await screen.open(route);
      await screen.shows('[data-shortcut="CTRL_S"]:enabled');
      await screen.press('Control+KeyS');
      if (isPayment(txnType)) {
        await screen.says('Available to link', DIALOG);
        await screen.press('Escape');
      }
      await expect.poll(screen.address).not.toBe(route);
      const after = allRows(program);
      const differing = [before.filter((row) => !after.includes(row)), after.filter((row) => !before.includes(row))];
      expect.soft(differing, `type ${txnType}, ${decimals} decimals`).toEqual([[], []]);
    }
  }
});
