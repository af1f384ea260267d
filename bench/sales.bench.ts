/*
 * Times saving, reading and listing sales in a big company, then saves the best sellers in a
 * second company made with TEN_YEARS. Invoices are built by invoiceOf, whose counter runs on
 * through both parts. The same kind of invoice is also written with plain SQL, to show how much of
 * a save is the database alone.
 */
import type { DataSource } from '@main/db/data-source';
import { readSaleDocument } from '@main/repositories/transactions/documents/detail';
import { listDocuments } from '@main/repositories/transactions/documents/lists';
import { createSaleTransactionWithLineItems } from '@main/repositories/transactions/documents/save';
import { lastSalePrices } from '@main/repositories/transactions/extras/form-lookups';
import { getNextTxnRefNumberForType } from '@main/repositories/transactions/reference-numbers';
import { documentOf, lineOf } from '@main/testing/documents';
import { encode } from '@shared/ipc/codec';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { inBigCompany, TEN_YEARS } from './big-company';
import { best, type Report } from './report';

const ITEMS = 5000;
const PARTY = 2500;
const SALE = Type.TXN_TYPE_SALE;

/**
 * Moves both the items and the number of the next invoice. At 0, anyItems gives 1, 500, 999 and so
 * on; at 1 it gives 32, 531, 1030.
 */
let invoices = 0;

/** Each names other items, spread over the whole list as a shop's are. */
const anyItems = (lines: number): number[] =>
  Array.from({ length: lines }, (_, line) => 1 + ((invoices * 31 + line * 499) % ITEMS));

/**
 * The items are worked out by the caller before the counter rises, so the first invoice has the
 * items for 0 and the number 100001.
 */
function invoiceOf(items: number[]): TxnSavePayload {
  invoices++;
  return documentOf(
    PARTY,
    items.map((item) => lineOf(item, 2, 50)),
    { date: '2026-04-01', refNumber: String(100_000 + invoices) },
  );
}

/** The same rows without a rule: nothing is checked, and balance and stock are added to instead of worked out. */
function writeBare(db: DataSource, { date, refNumber, balanceAmount, lineItems }: TxnSavePayload): void {
  // One transaction around all rows, so that the ten lines do not each pay for a commit of their
  // own.
  db.transaction(() => {
    // The document goes in first, because its lines need its row id.
    const { lastInsertRowid } = db.run(
      `INSERT INTO kb_transactions (txn_type, txn_name_id, txn_firm_id, txn_payment_term_id, txn_date,
         txn_ref_number_char, txn_cash_amount, txn_balance_amount)
       VALUES (?, ?, 1, 1, ?, ?, 0, ?)`,
      [SALE, PARTY, `${date} 00:00:00`, refNumber, balanceAmount],
    );
    for (const { itemId, quantity, rate, total } of lineItems) {
      db.run(
        'INSERT INTO kb_lineitems (lineitem_txn_id, item_id, quantity, priceperunit, total_amount) VALUES (?, ?, ?, ?, ?)',
        [lastInsertRowid, itemId, quantity, rate, total],
      );
      db.run('UPDATE kb_items SET item_stock_quantity = item_stock_quantity - ? WHERE item_id = ?', quantity, itemId);
    }
    db.run('UPDATE kb_names SET amount = amount + ? WHERE name_id = ?', balanceAmount, PARTY);
  });
}

/** Ten lines of what has been sold every hour for ten years. */
const measureBestSellers = (report: Report): Promise<void> =>
  inBigCompany(async (company) => {
    const bestSellers = Array.from({ length: 10 }, (_, item) => 1 + item);
    // The type stands after the spread, so it replaces the one that came with the invoice.
    const save = (type: number = SALE) =>
      createSaleTransactionWithLineItems(company, { ...invoiceOf(bestSellers), txnType: type });
    // A single run, and it has to stay ahead of the others: after it, no save is the first any
    // more.
    report('After ten years, the first invoice of 10 best sellers in a run', await best(() => save(), 1), 100);
    report('  each invoice of them after it', await best(() => save(), 50), 10);
    report('  a purchase of them', await best(() => save(Type.TXN_TYPE_PURCHASE), 50), 10);
  }, TEN_YEARS);

export default async function measureSales(report: Report): Promise<void> {
  // Awaited before the best sellers start, so the two companies never compete for the machine.
  await inBigCompany(async (company) => {
    const save = (lines: number) => createSaleTransactionWithLineItems(company, invoiceOf(anyItems(lines)));
    report('Save an invoice of 10 lines', await best(() => save(10), 50), 5);
    // Built by the same functions and run as often as the figure above, so the two can be
    // compared; it has no aim of its own.
    report('  the same rows in bare SQLite', await best(() => writeBare(company, invoiceOf(anyItems(10))), 50));
    // An extra save outside the timing, only to have a document to read.
    const { txnId } = save(10);
    report('Read it for its form', await best(() => encode(readSaleDocument(company, txnId)), 20));
    report('Propose the next number', await best(() => getNextTxnRefNumberForType(company, SALE), 20), 2);
    report("Find a party's last prices", await best(() => lastSalePrices(company, 1, PARTY), 20));
    report('List 70,000 sales', await best(() => encode(listDocuments(company, SALE))), 400);
    // 499 and 5,000 share no factor, so an invoice of 5,000 lines names each item exactly once.
    report('Save an invoice of 5,000 lines', await best(() => save(ITEMS), 3), 1000);
  });
  await measureBestSellers(report);
}
