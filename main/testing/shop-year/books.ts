import { withoutDust } from '@shared/format/rounded-amounts';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * What a shopkeeper would keep on paper beside the program, and the sums he would draw from it. It is written from what
 * the entries mean and shares no rule with the program, so that each can check the other. Days are YYYY-MM-DD.
 */
export interface Books {
  txns: Txn[];
  links: Link[];
  moneyEntries: MoneyEntry[];
  stockEntries: StockEntry[];
  loanEntries: LoanEntry[];
}

export const CASH = 1;
export const CHEQUE = 2;

export interface Line {
  itemId: number;
  quantity: number;
  freeQuantity: number;
  /** Before tax. */
  rate: number;
  discountPercent: number;
  discountAmount: number;
  taxId: number | null;
  taxAmount: number;
  /** A code of `TxnITCConstants`. */
  itcApplicable: number;
  total: number;
}

/** What stands below the lines. */
export interface Footer {
  discountPercent: number;
  discount: number;
  tax: number;
  charges: [number, number, number];
  roundOff: number;
}

/** A document, payment, expense, other income, opening balance of a party, or one leg of a transfer between parties. */
export interface Txn {
  txnId: number;
  type: number;
  day: string;
  /** Of an invoice, order or return that was typed. */
  number?: string;
  firmId: number;
  partyId?: number;
  categoryId?: number;
  /** Of a payment: with its discount. */
  total: number;
  /** The money that changed hands with it, and through which account. */
  paid: number;
  accountId: number;
  lines: Line[];
  footer?: Footer;
  /** The tax goes to the state, not to the supplier. */
  reverseCharge?: boolean;
  /** The document that an order, estimate or challan became. */
  convertedTo?: number;
  /** The invoice or bill that a return was made from. */
  returnOf?: number;
  /** Where and when its cheque was deposited or withdrawn. */
  cleared?: { accountId: number; day: string };
  transferId?: number;
  /** It has batches, serial numbers or weighed goods, and is changed only by those who keep an eye on them. */
  isTracked?: boolean;
}

type Unsaved = Omit<Txn, 'txnId'>;

export interface Link {
  txnIds: [number, number];
  amount: number;
}

/** Money that enters or leaves accounts without a document. The side that is left out lies outside the books. */
export interface MoneyEntry {
  /** A bank's opening balance has none. */
  id?: number;
  type: number;
  day: string;
  amount: number;
  from?: number;
  to?: number;
}

export interface StockEntry {
  /** Opening stock has none. */
  adjId?: number;
  itemId: number;
  day: string;
  /** Below 0 when stock is taken away. */
  quantity: number;
  price: number | null;
  /** As of a transaction. */
  isTracked?: boolean;
}

export interface LoanEntry {
  /** The opening and the fee, which come with the loan, have none. */
  id?: number;
  loanId: number;
  type: number;
  day: string;
  accountId: number;
  amount: number;
  interest: number;
}

/** Whether the party owes more (1) or less, money comes in (1) or goes out, and goods come in (1) or go out. */
const MEANING: Record<number, { owes?: number; money?: number; goods?: number }> = {
  [Type.TXN_TYPE_SALE]: { owes: 1, money: 1, goods: -1 },
  [Type.TXN_TYPE_SALE_RETURN]: { owes: -1, money: -1, goods: 1 },
  [Type.TXN_TYPE_PURCHASE]: { owes: -1, money: -1, goods: 1 },
  [Type.TXN_TYPE_PURCHASE_RETURN]: { owes: 1, money: 1, goods: -1 },
  [Type.TXN_TYPE_CASHIN]: { owes: -1, money: 1 },
  [Type.TXN_TYPE_CASHOUT]: { owes: 1, money: -1 },
  [Type.TXN_TYPE_EXPENSE]: { owes: -1, money: -1 },
  [Type.TXN_TYPE_OTHER_INCOME]: { money: 1 },
  [Type.TXN_TYPE_ROPENBALANCE]: { owes: 1 },
  [Type.TXN_TYPE_POPENBALANCE]: { owes: -1 },
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED]: { owes: -1 },
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID]: { owes: 1 },
  // An advance, until the invoice takes it over.
  [Type.TXN_TYPE_SALE_ORDER]: { money: 1 },
  [Type.TXN_TYPE_PURCHASE_ORDER]: { money: -1 },
};

export const OPENING_TYPES: readonly number[] = [Type.TXN_TYPE_ROPENBALANCE, Type.TXN_TYPE_POPENBALANCE];

export const isPayment = ({ type }: Unsaved): boolean =>
  type === Type.TXN_TYPE_CASHIN || type === Type.TXN_TYPE_CASHOUT;

/** 1 when the transaction makes its party owe more, -1 when less, 0 when it does not touch the party's account. */
export const sideOf = (type: number): number => MEANING[type]?.owes ?? 0;

/** What goes to the party's account: all of a payment, the unpaid part of anything else. */
export const onAccount = (txn: Unsaved): number =>
  isPayment(txn) || txn.transferId ? txn.total : withoutDust(txn.total - txn.paid);

export const linksOf = (books: Books, txnId: number): Link[] =>
  books.links.filter(({ txnIds }) => txnIds.includes(txnId));

export const linkedAmountOf = (books: Books, txnId: number): number =>
  withoutDust(linksOf(books, txnId).reduce((sum, { amount }) => sum + amount, 0));

/** Below 0 when more was paid than the total, as far as nothing has used that credit. */
export const openAmountOf = (books: Books, txn: Txn): number =>
  withoutDust(onAccount(txn) - Math.sign(onAccount(txn)) * linkedAmountOf(books, txn.txnId));

/** Whether one asks for what the other one has to give: a payment, a return, or the credit on an overpaid bill. */
export const settleEachOther = (one: Unsaved, other: Unsaved): boolean =>
  one.partyId === other.partyId &&
  sideOf(one.type) * Math.sign(onAccount(one)) * sideOf(other.type) * Math.sign(onAccount(other)) < 0;

/** What both have open. */
export const commonAmountOf = (books: Books, one: Txn, other: Txn): number =>
  Math.min(Math.abs(openAmountOf(books, one)), Math.abs(openAmountOf(books, other)));

/**
 * A document that is corrected to less than is linked to it frees the rest, of the newest link first; so does one whose
 * credit shrinks. What it grows by is open.
 */
export function freeSurplus(books: Books, txn: Txn, before: number): void {
  const now = onAccount(txn);
  const most = Math.max(0, before < 0 ? -now : now);
  for (const link of linksOf(books, txn.txnId).reverse()) {
    const surplus = withoutDust(linkedAmountOf(books, txn.txnId) - most);
    link.amount = withoutDust(link.amount - Math.min(link.amount, Math.max(0, surplus)));
  }
  books.links = books.links.filter(({ amount }) => amount > 0);
}

/**
 * A return settles what it can of its invoice, also after one of them was corrected, or what had paid the invoice is gone.
 * Those that were unlinked before stay so. Answers what is to be done after the change.
 */
export function settlingReturns(books: Books, invoiceIds: readonly number[]): () => void {
  const pairs = () =>
    books.txns.flatMap((note) =>
      books.txns
        .filter(({ txnId }) => txnId === note.returnOf && invoiceIds.includes(txnId))
        .map((invoice) => ({ note, invoice })),
    );
  const common = ({ note, invoice }: Record<'note' | 'invoice', Txn>) =>
    settleEachOther(note, invoice) ? commonAmountOf(books, note, invoice) : 0;
  const unlinked = pairs().flatMap((pair) => (common(pair) > 0 ? pair.note.txnId : []));
  return () => {
    for (const pair of pairs()) {
      const { note, invoice } = pair;
      const amount = unlinked.includes(note.txnId) ? 0 : common(pair);
      const link = linksOf(books, note.txnId).find(({ txnIds }) => txnIds.includes(invoice.txnId));
      if (link) link.amount = withoutDust(link.amount + amount);
      else if (amount > 0) books.links.push({ txnIds: [note.txnId, invoice.txnId], amount });
    }
  };
}

/** A payment is in the firm of what it settles, unless that is in several. What was owed at first is owed to all. */
export function takePaymentsAlong(books: Books, txnId: number): void {
  const linkedTo = (id: number) =>
    linksOf(books, id).map(({ txnIds }) => books.txns.find((txn) => txn.txnId !== id && txnIds.includes(txn.txnId))!);
  for (const payment of linkedTo(txnId).filter(isPayment)) {
    const settled = linkedTo(payment.txnId).filter(({ type }) => !OPENING_TYPES.includes(type));
    const [firmId, ...others] = new Set(settled.map((txn) => txn.firmId));
    if (!firmId || firmId === payment.firmId || others.length > 0) continue;
    payment.firmId = firmId;
    takePaymentsAlong(books, payment.txnId);
  }
}

/** What moves to another firm takes along its payments, and the returns that were in its former one. */
export function takeAlong(books: Books, moved: Txn, formerFirmId: number): void {
  if (moved.firmId === formerFirmId) return;
  for (const txn of books.txns) {
    if (txn.returnOf !== moved.txnId || txn.firmId !== formerFirmId) continue;
    txn.firmId = moved.firmId;
    takeAlong(books, txn, formerFirmId);
  }
  takePaymentsAlong(books, moved.txnId);
}

/** By id, to the cent. Whatever stands at 0 is left out. */
export type Balances = Record<number, number>;

export interface Figures {
  /** Above 0 the party owes the shop. */
  parties: Balances;
  /** Quantities; a service that was sold stands below 0. */
  items: Balances;
  /** Cash and the banks. */
  accounts: Balances;
  /** The principal that is owed. */
  loans: Balances;
}

export function balances(amounts: Iterable<readonly [id: number, amount: number]>): Balances {
  const sums = new Map<number, number>();
  for (const [id, amount] of amounts) sums.set(id, withoutDust((sums.get(id) ?? 0) + amount));
  return Object.fromEntries([...sums].filter(([, sum]) => sum !== 0));
}

/** Where everything stands at the end of a day; without one, with all that is entered. */
export function figuresOn(books: Books, lastDay = '9999-12-31'): Figures {
  const posted: Record<keyof Figures, [number, number][]> = { parties: [], items: [], accounts: [], loans: [] };
  const post = (day: string, book: keyof Figures, id: number | undefined, amount: number) => {
    if (id && day <= lastDay) posted[book].push([id, amount]);
  };

  for (const txn of books.txns) {
    const { owes = 0, money = 0, goods = 0 } = MEANING[txn.type] ?? {};
    post(txn.day, 'parties', txn.partyId, owes * onAccount(txn));
    for (const line of txn.lines) post(txn.day, 'items', line.itemId, goods * (line.quantity + line.freeQuantity));
    const settled = txn.accountId === CHEQUE ? txn.cleared : txn;
    if (settled && !txn.convertedTo) post(settled.day, 'accounts', settled.accountId, money * txn.paid);
  }
  for (const { day, from, to, amount } of books.moneyEntries) {
    post(day, 'accounts', from, -amount);
    post(day, 'accounts', to, amount);
  }
  for (const { day, itemId, quantity } of books.stockEntries) post(day, 'items', itemId, quantity);
  for (const { day, type, loanId, accountId, amount, interest } of books.loanEntries) {
    const borrowed = type === Type.TXN_TYPE_LOAN_STARTING_BALANCE || type === Type.TXN_TYPE_LOAN_ADJUSTMENT;
    post(day, 'accounts', accountId, borrowed ? amount : -amount - interest);
    if (borrowed) post(day, 'loans', loanId, amount);
    if (type === Type.TXN_TYPE_LOAN_EMI_PAYMENT) post(day, 'loans', loanId, -amount);
  }

  return {
    parties: balances(posted.parties),
    items: balances(posted.items),
    accounts: balances(posted.accounts),
    loans: balances(posted.loans),
  };
}
