import { type Random, seededRandom } from '@main/testing/seeded-random';
import { type UnitCatalog, unitOptions, unitStateOf } from '@renderer/foundation/transactions/line-units';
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
import { DOCUMENT_TYPES } from '@shared/transactions/document-types';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';

const DOCUMENTS = Number(process.env.DOCUMENTS ?? 24);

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

/** As a user could have typed it. */
function randomDocument(random: Random, lists: Lists, txnType: number) {
  const { oneIn, amount, below } = random;
  const inclusive = oneIn(2);
  const reverseCharge = withholdsTax(txnType, oneIn(2));
  const rows = Array.from({ length: 1 + below(8) }, () => randomRow(random, lists, inclusive));
  const sometimes = (most: number) => (oneIn(2) ? String(amount(most)) : '');
  const typed = (): PercentAmountInput =>
    oneIn(2)
      ? { mode: 'percent', percent: sometimes(20), amount: '' }
      : { mode: 'amount', percent: '', amount: sometimes(4) };
  const footer = {
    ...newFooterState(!oneIn(3)),
    discount: typed(),
    tax: typed(),
    charges: [sometimes(90), sometimes(90), sometimes(90)],
    roundOffTyped: sometimes(2),
    received: oneIn(6) ? '99999' : sometimes(4),
  };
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
    for (const [index, conversionRate] of [12, 1000, 0.5, 2.205, 7].entries()) {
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
  30_000 + DOCUMENTS * 5000,
);
