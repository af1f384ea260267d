import { logger } from '@main/logger';
import { closeBook } from '@main/services/close-book';
import { documentOf, lineOf } from '@main/testing/documents';
import { openStockedShopForTests } from '@main/testing/items';
import { ask } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, RICE } from '@main/testing/shop';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { beforeAll, expect, test, vi } from 'vitest';
import { registerPaymentIpcHandlers } from '../payments';
import { registerReportsIpcHandlers } from '../reports';
import { registerVerifyDataIpcHandlers } from '../verify-data';

const shop = openStockedShopForTests();
const { add, column, company } = shop;
beforeAll(registerVerifyDataIpcHandlers);
beforeAll(registerReportsIpcHandlers);
beforeAll(registerPaymentIpcHandlers);

const [DAY, STAMP, LATER] = ['2024-12-31', '2025-01-01 00:00:00', '2025-02-01'];
const NO_PREFIXES = {
  invoicePrefix: '',
  cashInPrefix: '',
  estimatePrefix: '',
  deliveryChallanPrefix: '',
  saleOrderPrefix: '',
  purchaseOrderPrefix: '',
  saleReturnPrefix: '',
};

const rows = (sql: string) => company().values(sql);
const txn = (txn_name_id: number, txn_type: number, txn_date: string | null, more: object) =>
  add('kb_transactions', { txn_name_id, txn_type, txn_date, txn_firm_id: 1, txn_balance_amount: 0, ...more });
const link = (txn_links_txn_1_id: number, txn_links_txn_2_id: number, txn_links_amount: number) =>
  add('kb_txn_links', { txn_links_txn_1_id, txn_links_txn_2_id, txn_links_amount });
const everything = () =>
  column("SELECT name FROM sqlite_schema WHERE type = 'table'").map((table) => rows(`SELECT * FROM ${table}`));

async function close(day = DAY): Promise<void> {
  expect(await closeBook(day)).toMatchObject({ ok: true });
  expect(rows('PRAGMA foreign_key_check')).toEqual([]);
}

test('a later payment keeps what it was linked to, and a party without history keeps its links', async () => {
  const txn_prefix_id = add('kb_prefix', { prefix_firm_id: 1, prefix_value: 'INV-' });
  const sale = { txn_cash_amount: 20, txn_balance_amount: 80, txn_ref_number_char: '7', txn_prefix_id };
  link(txn(ASHA, 1, `${DAY} 23:59:59`, sale), txn(ASHA, 3, LATER, { txn_cash_amount: 30 }), 30);
  const opening = txn(BILAL, 5, LATER, { txn_balance_amount: 50, txn_payment_status: 3 });
  link(opening, txn(BILAL, 3, LATER, { txn_cash_amount: 50 }), 50);
  await close();

  expect(
    rows(`SELECT txn_links_txn_1_id, closed_link_txn_amount, closed_link_txn_ref_number, closed_link_txn_name_id
      FROM kb_txn_links LEFT JOIN kb_closed_link_txn_table ON closed_link_txn_id = txn_links_closed_txn_ref_id`),
  ).toEqual([
    [null, 100, 'INV-7', ASHA],
    [opening, null, null, null],
  ]);
  expect(
    rows(`SELECT txn_name_id, txn_type, txn_date, ifnull(txn_cash_amount, 0), txn_balance_amount, txn_payment_status
      FROM kb_transactions WHERE txn_type <> 3 ORDER BY 1, 2`),
  ).toEqual([
    [ASHA, 5, STAMP, 0, 80, 2],
    [ASHA, 31, STAMP, 30, 0, 3],
    [BILAL, 5, LATER, 0, 50, 3],
  ]);
  await expect(closeBook('9999-12-31')).rejects.toThrow('Invalid time value');
  expect(await closeBook('2024-06-30')).toMatchObject({ ok: false, step: 'check' });
});

test('what later payments and returns have settled is not asked for again, until their links change', async () => {
  const sale = await ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 10, 100)], { date: DAY }));
  const paid = await ask('PAYMENT_RECEIVE_SAVE', { nameId: ASHA, date: LATER, amount: 400 });
  await ask('PAYMENT_LINK_INVOICES', { paymentId: paid.txnId, links: [{ invoiceId: sale.txnId, amount: 400 }] });
  const back = { txnType: 21, date: LATER, returnOfTxnId: sale.txnId };
  const { txnId } = await ask('SALE_RETURN_SAVE', documentOf(ASHA, [lineOf(RICE, 2, 100)], back));
  await close();
  const asked = () =>
    rows(
      'SELECT txn_current_balance, amount FROM kb_transactions JOIN kb_names ON name_id = txn_name_id WHERE txn_type = 5',
    );
  expect(asked()).toEqual([[400, 400]]);
  const opening = rows('SELECT txn_id FROM kb_transactions WHERE txn_type = 5')[0]![0] as number;
  const history = await ask('TXN_LINKS_GET', opening);
  const settled = [
    { otherTxnId: paid.txnId, amount: 400, closed: false },
    { otherTxnId: txnId, amount: 200, closed: false },
  ];
  expect(history).toMatchObject({ data: { totalAmount: 1000, currentBalance: 400, links: settled } });

  await ask('SALE_RETURN_SAVE', documentOf(ASHA, [lineOf(RICE, 1, 100)], { ...back, txnId, returnOfTxnId: undefined }));
  expect(asked()).toEqual([[500, 500]]);
  const linkId = rows('SELECT min(txn_links_id) FROM kb_txn_links')[0]![0] as number;
  expect(await ask('TXN_LINKS_UNLINK', { txnId: opening, linkId })).toMatchObject({
    data: { removed: 1 },
  });
  expect(asked()).toEqual([[900, 500]]);
  expect(rows('SELECT txn_current_balance FROM kb_transactions WHERE txn_type = 3')).toEqual([[400]]);
  await ask('PAYMENT_RECEIVE_DELETE', paid.txnId);
  expect(asked()).toEqual([[900, 900]]);
});

test('an advance from before the close that a later bill uses up stands against what settled the old bills', async () => {
  const sale = await ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 10, 100)], { date: DAY }));
  const advance = await ask('PAYMENT_RECEIVE_SAVE', { nameId: ASHA, date: DAY, amount: 300 });
  const links = [{ txnId: advance.txnId, amount: 300 }];
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 5, 100)], { date: LATER, links }));
  const paid = await ask('PAYMENT_RECEIVE_SAVE', { nameId: ASHA, date: LATER, amount: 400 });
  await ask('PAYMENT_LINK_INVOICES', { paymentId: paid.txnId, links: [{ invoiceId: sale.txnId, amount: 400 }] });
  await close();
  const opening = rows('SELECT txn_id FROM kb_transactions WHERE txn_type = 5')[0]![0] as number;
  expect(await ask('TXN_LINKS_GET', opening)).toMatchObject({
    data: { totalAmount: 700, links: [{ amount: -300 }, { amount: 400 }], totalLinked: 100, currentBalance: 600 },
  });
});

test('openings dated later or not at all are added to what is carried, and dust opens no balance', async () => {
  txn(ASHA, 6, null, { txn_balance_amount: 500 });
  txn(ASHA, 1, DAY, { txn_balance_amount: 100, txn_cash_amount: 7, txn_payment_type_id: 3 });
  for (const txn_balance_amount of [0.1, 0.2, -0.3]) txn(BILAL, 1, DAY, { txn_balance_amount, txn_cash_amount: 1 });
  const bank = { paymentType_type: 'BANK', paymentType_opening_balance: 40, paymentType_opening_date: LATER };
  for (const id of [3, 4]) add('kb_paymentTypes', { ...bank, paymentType_id: id, paymentType_name: `Bank ${id}` });
  add('kb_cash_adjustments', { cash_adj_type: 26, cash_adj_amount: 60, cash_adj_date: LATER });
  const stock = { item_adj_item_id: RICE, item_adj_atprice: 2, item_adj_quantity: 5 };
  add('kb_item_adjustments', { ...stock, item_adj_type: 10, item_adj_date: LATER });
  add('kb_item_adjustments', { ...stock, item_adj_type: 11, item_adj_date: null });
  await close();

  expect(rows('SELECT txn_name_id, txn_type, txn_date, txn_balance_amount FROM kb_transactions')).toEqual([
    [ASHA, 6, STAMP, 400],
  ]);
  expect(
    rows('SELECT paymentType_opening_balance, paymentType_opening_date FROM kb_paymentTypes WHERE paymentType_id > 2'),
  ).toEqual([
    [47, STAMP],
    [40, LATER],
  ]);
  expect(rows('SELECT cash_adj_amount, cash_adj_date FROM kb_cash_adjustments')).toEqual([[63, STAMP]]);
  expect(rows('SELECT item_adj_quantity, item_adj_date FROM kb_item_adjustments')).toEqual([[10, STAMP]]);
});

test('an opening stock dated after the close keeps its price', async () => {
  const stock = { item_adj_item_id: RICE, item_adj_quantity: 5 };
  add('kb_item_adjustments', { ...stock, item_adj_type: 10, item_adj_date: LATER, item_adj_atprice: 2 });
  add('kb_item_adjustments', { ...stock, item_adj_type: 11, item_adj_date: DAY, item_adj_atprice: 4 });
  await close();
  expect(rows('SELECT item_adj_quantity, item_adj_atprice FROM kb_item_adjustments')).toEqual([[10, 3]]);
});

test('one firm alone claims what is brought forward: the one that the party dealt with most', async () => {
  add('kb_firms', { firm_id: 3, firm_name: 'Firm 3' });
  txn(ASHA, 5, DAY, { txn_balance_amount: 10 });
  txn(ASHA, 1, DAY, { txn_balance_amount: 900, txn_firm_id: 2 });
  txn(ASHA, 2, DAY, { txn_balance_amount: 100, txn_firm_id: 3 });
  txn(BILAL, 2, DAY, { txn_balance_amount: 70, txn_firm_id: 3 });
  txn(BILAL, 1, DAY, { txn_balance_amount: 20, txn_firm_id: 2 });
  await close();
  const claims = (nameId: number) =>
    Promise.all(
      [0, 1, 2, 3].map(
        async (firmId) => (await ask('REPORT_PARTY_STATEMENT_GET', { nameId, firmId })).summary.closingBalance,
      ),
    );
  expect([await claims(ASHA), await claims(BILAL)]).toEqual([
    [810, 0, 810, 0],
    [-50, 0, 0, -50],
  ]);
});

test('batches and serial numbers keep their stock, and those that are used up and named nowhere go', async () => {
  const trade = (side: 'SALE' | 'PURCHASE', date: string, ...lines: TxnLinePayload[]) =>
    ask(`${side}_SAVE`, documentOf(ASHA, lines, { date }));
  const rice = (batchNumber: string, quantity: number) => lineOf(RICE, quantity, 10, { batchNumber });
  const oil = (...serials: string[]) => lineOf(OIL, serials.length, 50, { serials });
  await trade('PURCHASE', '2024-03-01', rice('kept', 8), rice('gone', 4), rice('last', 1), oil('A', 'B', 'C'));
  await shop.adjust(RICE, { date: '2024-04-01', qty: 2, batches: [{ batchNumber: 'kept', quantity: 2 }] });
  await shop.adjust(OIL, { date: '2024-04-01', serials: ['D'] });
  await trade('SALE', DAY, rice('gone', 4), oil('A'));
  const { txnId } = await trade('SALE', LATER, rice('kept', 3), rice('last', 1), oil('B'));
  await shop.adjust(RICE, { date: LATER, qty: 5, batches: [{ batchNumber: 'kept', quantity: 5 }] });
  await close();

  expect(shop.batchesOf(RICE)).toEqual({ kept: 12, last: 0 });
  expect(column('SELECT ist_opening_quantity FROM kb_item_stock_tracking')).toEqual([10, 1]);
  expect(shop.serialsOf(OIL)).toEqual({ B: 0, C: 1, D: 1 });
  expect((await ask('DATA_VERIFY')).data).toEqual({ integrity: ['ok'], items: [], parties: [] });

  await ask('SALE_DELETE', txnId);
  expect([shop.batchesOf(RICE), shop.serialsOf(OIL)]).toEqual([
    { kept: 15, last: 1 },
    { B: 1, C: 1, D: 1 },
  ]);
  expect(shop.stock()).toEqual([16, 3]);
});

test.each([
  ['counted in', () => shop.adjust(RICE, { date: '2024-04-01', qty: 100 })],
  ['bought', () => ask('PURCHASE_SAVE', documentOf(BILAL, [lineOf(RICE, 100, 8)], { date: '2024-04-01' }))],
])('a product that was %s and is a service during the close has its stock as a product again', async (_, stockUp) => {
  await stockUp();
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 90, 10), lineOf(OIL, 1, 50)], { date: DAY }));
  await ask('ITEMS_CONVERT_TYPE', { to: 3 });
  await close();
  expect(rows('SELECT item_adj_item_id, item_adj_quantity FROM kb_item_adjustments')).toEqual([[RICE, 10]]);

  await ask('ITEMS_CONVERT_TYPE', { to: 1 });
  // What was sold without stock went with the close.
  expect(shop.stockOf(OIL).qty).toBe(0);
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 1, 10)], { date: LATER }));
  expect(shop.stockOf(RICE).qty).toBe(9);
});

test('a service that was bought brings neither stock nor profit into the new book', async () => {
  const freight = await shop.addItem({ itemName: 'Freight', itemType: 3 });
  await ask('PURCHASE_SAVE', documentOf(BILAL, [lineOf(freight, 5, 100)], { date: DAY }));
  await close();
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(freight, 1, 150)], { date: LATER }));

  const year = { fromDate: '2025-01-01', toDate: '2025-12-31' };
  expect(await ask('GET_SERVICE_TRANSACTIONS', { itemId: freight })).toMatchObject([{ typeNum: 1 }]);
  expect((await ask('REPORT_STOCK_DETAIL_GET', year)).rows).toMatchObject([{ itemId: freight, qtyIn: 0, qtyOut: 1 }]);
  expect((await ask('REPORT_ITEM_WISE_PL_GET', year)).rows).toContainEqual(
    expect.objectContaining({ itemId: freight, openingStockValue: 0, closingStockValue: 0, profit: 150 }),
  );
});

test('only the pictures of what is condensed go', async () => {
  const [old, later, logo] = [1, 2, 3].map(() => add('kb_images', { image_bitmap: Buffer.from('x') }));
  txn(ASHA, 1, DAY, { txn_image_id: old });
  txn(ASHA, 1, LATER, { txn_image_id: later });
  company().run('UPDATE kb_firms SET firm_logo = ? WHERE firm_id = 2', logo);
  await close();
  expect(column('SELECT image_id FROM kb_images')).toEqual([later, logo]);
});

test('a new prefix becomes the default of every firm, and a blank one keeps the old', async () => {
  for (const prefix_txn_type of [1, 3])
    add('kb_prefix', { prefix_firm_id: 1, prefix_txn_type, prefix_value: 'OLD', prefix_is_default: 1 });
  const closeWith = (invoicePrefix: string) => closeBook(DAY, { prefixes: { ...NO_PREFIXES, invoicePrefix } });
  expect(await closeWith('OLD')).toMatchObject({ ok: false, step: 'prefixes' });
  expect(await closeWith(' NEW ')).toMatchObject({ ok: true });
  expect(rows('SELECT prefix_firm_id, prefix_txn_type, prefix_value FROM kb_prefix WHERE prefix_is_default')).toEqual([
    [1, 3, 'OLD'],
    [1, 1, 'NEW'],
    [2, 1, 'NEW'],
  ]);
});

test.each([
  ['items', 'INSERT ON kb_item_adjustments', 'broken'],
  ['cheques', 'DELETE ON kb_cheque_status', 'could not delete closed cheques'],
  ['transactions', 'DELETE ON kb_transactions', 'broken'],
])('a failure in the step "%s" is named, changes nothing, and the next close works', async (step, write, error) => {
  const cheque_txn_id = await shop.save();
  add('kb_cheque_status', { cheque_txn_id, cheque_current_status: 1, cheque_transfer_date: DAY });
  company().db.exec(`CREATE TRIGGER trap BEFORE ${write} BEGIN SELECT raise(ABORT, 'broken'); END`);
  const before = everything();
  const options = { prefixes: { ...NO_PREFIXES, invoicePrefix: 'N' }, backup: async () => 'copy' };
  expect(await closeBook(DAY, options)).toEqual({ ok: false, step, error, backupPath: 'copy' });
  expect(everything()).toEqual(before);
  company().db.exec('DROP TRIGGER trap');
  await close();
});

test('a rollback that fails is logged, and the user still learns which step failed', async () => {
  add('kb_prefix', { prefix_firm_id: 1, prefix_txn_type: 1, prefix_value: 'OLD' });
  const logged = vi.spyOn(logger, 'error');
  const transaction = company().transaction.bind(company());
  vi.spyOn(company(), 'transaction').mockImplementationOnce((work) => {
    expect(() => transaction(work)).toThrow();
    throw new Error('disk I/O error');
  });
  const prefixes = { ...NO_PREFIXES, invoicePrefix: 'OLD' };
  expect(await closeBook(DAY, { prefixes })).toMatchObject({ ok: false, step: 'prefixes' });
  expect(logged).toHaveBeenCalledWith('Close book rollback failed: disk I/O error');
});

test('the data check looks at 7 and 5 decimals, and a fix that cannot be done whole changes nothing', async () => {
  await shop.save();
  const store = (quantity: number, amount: number) => {
    company().run('UPDATE kb_items SET item_stock_quantity = ? WHERE item_id = ?', quantity, RICE);
    company().run("UPDATE kb_names SET amount = ?, full_name = '' WHERE name_id = ?", amount, ASHA);
  };
  const found = async () => (await ask('DATA_VERIFY')).data;
  const sound = { integrity: ['ok'], items: [], parties: [] };
  store(-1.00000004, 100.000004);
  expect(await found()).toEqual(sound);
  store(-1.00000006, 100.000006);
  expect(await ask('DATA_VERIFY_FIX', [RICE, 999], [ASHA])).toEqual({ error: expect.stringContaining('not be fixed') });
  expect(await found()).toMatchObject({
    items: [{ id: RICE, name: 'Rice', currentValue: -1.00000006, expectedValue: -1 }],
    parties: [{ id: ASHA, name: `#${ASHA}`, expectedValue: 100 }],
  });
  expect(await ask('DATA_VERIFY_FIX', [RICE], [ASHA])).toEqual({ data: { itemsFixed: 1, partiesFixed: 1 } });
  expect(await found()).toEqual(sound);
});
