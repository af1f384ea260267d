/*
 * Describes sales, orders and purchases as data, so that the typing tests can run the same steps
 * on each, and reads stored documents back for comparison. A trade gives the routes to open, the
 * requests to send and the words of its form. `storedBill` and `meantBill` build objects of one
 * shape, one from the core and the data file, the other from the typist's bill; a figure added to
 * one has to be added to the other.
 */
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { answer } from '../invoice-shop';
import type { Program } from '../program';
import { type Bill, reckon, rounded } from './bill';
import type { FormWords } from './typist';

export interface Trade extends FormWords {
  /**
   * The typist's save takes "Sale saved" for success, so this has to be the word in the program's
   * message.
   */
  title: string;
  newRoute: string;
  editRoute: (id: number) => string;
  list: 'SALE_GET_LIST' | 'PURCHASE_GET_LIST' | 'ORDERS_GET_LIST';
  read: 'SALE_GET_BY_ID' | 'PURCHASE_GET_BY_ID';
  /** Of "Item 1"; each of the next ones costs 1 more. */
  firstPrice: number;
}

export const SALE: Trade = {
  title: 'Sale',
  newRoute: '/sale/invoices/new',
  editRoute: (id) => `/sale/invoices/${id}/edit`,
  list: 'SALE_GET_LIST',
  read: 'SALE_GET_BY_ID',
  date: 'Invoice Date',
  paid: 'Received',
  hasCashSwitch: true,
  firstPrice: 11,
  teachesPrices: false,
  hasPartyRates: false,
};

/**
 * The spread comes first, so the fields below it win. What is not named stays as for a sale, such
 * as `read` and a first price of 11.
 */
export const ORDER: Trade = {
  ...SALE,
  title: 'Sale Order',
  newRoute: '/orders/new?type=sale',
  editRoute: (id) => `/orders/${id}?type=sale`,
  list: 'ORDERS_GET_LIST',
  date: 'Order Date',
  paid: 'Advance Amount',
  hasCashSwitch: false,
};

export const PURCHASE: Trade = {
  title: 'Purchase',
  newRoute: '/purchase/bills/new',
  editRoute: (id) => `/purchase/bills/${id}`,
  list: 'PURCHASE_GET_LIST',
  read: 'PURCHASE_GET_BY_ID',
  date: 'Bill Date',
  paid: 'Paid',
  hasCashSwitch: false,
  firstPrice: 9,
  teachesPrices: true,
  hasPartyRates: false,
};

/** Where parties have prices of their own. */
export const withPartyRates = (trade: Trade): Trade => ({ ...trade, teachesPrices: false, hasPartyRates: true });

/**
 * Takes the highest id whatever the order of the list. An empty list gives -Infinity, so a
 * document must be stored first.
 */
export async function newestId(program: Program, { list }: Trade): Promise<number> {
  const rows = await answer(program.request(list));
  return Math.max(...rows.map(({ id }) => id));
}

/** What the core has received, in the words of `meantBill`. */
export async function storedBill(program: Program, { list, read }: Trade, txnId: number) {
  // The id has to be in the trade's own list; otherwise there is nothing to take the name from and
  // this throws.
  const { partyName } = (await answer(program.request(list))).find(({ id }) => id === txnId)!;
  const { header, lineItems } = await answer(program.request(read, txnId));
  const h = header!;
  // Counts rows from this id upwards, so it fits only while no later document has been written.
  // total() gives 0 where no row matches, while sum() would give null.
  const money = (which: string) =>
    program.inFile(
      `SELECT total(txn_cash_amount) FROM kb_transactions WHERE txn_id >= ${txnId} AND ${which}`,
    ) as number;
  /** Paid with it, but through another account than the advance of its order. */
  const beside = money('txn_type = 3');
  return {
    party: partyName,
    date: h.txn_date!.slice(0, 10),
    lines: lineItems.map((line) => ({
      item: `Item ${line.itemId}`,
      quantity: line.quantity,
      price: line.priceperunit,
      discount: line.lineitemDiscountAmount,
      tax: line.lineitemTaxAmount,
      total: line.totalAmount,
    })),
    discount: h.txn_discount_amount,
    tax: h.txn_tax_amount,
    charges: [h.txn_ac1_amount, h.txn_ac2_amount, h.txn_ac3_amount],
    roundOff: h.txn_round_off_amount,
    paid: rounded(h.txn_cash_amount! + beside),
    byBank: money('txn_payment_type_id > 2'),
    balance: rounded(h.txn_balance_amount! - beside),
  };
}

export function meantBill(bill: Bill) {
  // `goods` and `taxed` are left out because `storedBill` has no such figures, and an exact
  // comparison would fail on them.
  const { goods, taxed, ...figures } = reckon(bill);
  return { party: bill.party ?? CASH_SALE_PARTY, date: bill.date, charges: bill.charges, ...figures };
}
