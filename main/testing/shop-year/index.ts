import { shiftDay } from '@shared/format/days';
import { deleteMoneyEntry, deleteStockEntry, saveBankEntry, saveCashEntry, saveStockEntry } from './adjustments';
import { balances, CASH, type Figures } from './books';
import { addDocument, convertDocument, editDocument, returnGoods } from './documents';
import { saveExpenseOrIncome } from './expenses';
import { deleteLoan, deleteLoanEntry, deleteSomeLoan, saveLoanEntry, takeLoan } from './loans';
import { correctOpening } from './openings';
import { addPayment, editPayment, saveTransfer, turnCheque, unlink } from './payments';
import { OPENING_DAY, openShop, type Send, type Shop } from './shop';
import { tradeTrackedGoods } from './tracked-steps';
import { deleteSomeTxn, deleteTxn, isOfTheYear } from './txns';

type Steps = readonly (readonly [weight: number, step: (shop: Shop) => Promise<void>])[];

/** What happens in a shop, and how often. */
const STEPS: Steps = [
  [60, addDocument],
  [8, returnGoods],
  [16, editDocument],
  [8, convertDocument],
  [24, addPayment],
  [8, editPayment],
  [6, unlink],
  [12, turnCheque],
  [8, saveTransfer],
  [20, saveExpenseOrIncome],
  [16, deleteSomeTxn],
  [4, saveCashEntry],
  [10, saveBankEntry],
  [3, deleteMoneyEntry],
  [7, saveStockEntry],
  [2, deleteStockEntry],
  [1, takeLoan],
  [8, saveLoanEntry],
  [2, deleteLoanEntry],
  [1, deleteSomeLoan],
  [8, correctOpening],
  [40, tradeTrackedGoods],
];

interface YearOptions {
  seed?: number;
  /** How many things happen in the year. */
  steps?: number;
  /** What happens in this shop besides. */
  more?: Steps;
  afterStep?: (shop: Shop) => Promise<void>;
}

/**
 * Plays the year 2025 of a shop into a new company, by requests alone. The same seed gives the same year. The answer's
 * `books` hold what was entered, and `figuresOn` says where everything must stand on any day.
 */
export async function playShopYear(
  send: Send,
  { seed = 1, steps = 800, more = [], afterStep }: YearOptions = {},
): Promise<Shop> {
  const shop = await openShop(send, seed);
  const lots = [...STEPS, ...more].flatMap(([weight, step]) => Array.from({ length: weight }, () => step));
  for (let done = 0; done < steps; done++) {
    shop.today = shiftDay(OPENING_DAY, 1 + Math.floor((done * 365) / steps));
    await shop.random.pick(lots)(shop);
    await afterStep?.(shop);
  }
  return shop;
}

/** Deletes everything that the year has brought, in no particular order. */
export async function deleteShopYear(shop: Shop): Promise<void> {
  const { books, random } = shop;
  for (const txn of books.txns) if (txn.cleared) await turnCheque(shop, txn);
  while (books.txns.some(isOfTheYear)) await deleteTxn(shop, random.pick(books.txns.filter(isOfTheYear)));
  for (const entry of books.moneyEntries) await deleteMoneyEntry(shop, entry);
  for (const entry of books.stockEntries) await deleteStockEntry(shop, entry);
  for (const loanId of new Set(books.loanEntries.map((entry) => entry.loanId))) await deleteLoan(shop, loanId);
}

/** Where the program's own lists say that everything stands. */
export async function shownFigures({ send }: Pick<Shop, 'send'>): Promise<Figures> {
  const banks = await send('BANK_ACCOUNT_GET_LIST');
  return {
    parties: balances((await send('PARTIES_GET_LIST')).map(({ id, balance }) => [id, balance!])),
    items: balances((await send('ITEMS_GET_LIST')).map(({ id, qty }) => [id, qty])),
    accounts: balances([
      [CASH, await send('CASH_IN_HAND_GET')],
      ...banks.map(({ id, currentBalance }) => [id, currentBalance] as const),
    ]),
    loans: balances((await send('LOAN_ACCOUNT_GET_LIST')).map((loan) => [loan.accountId, loan.currentBalance])),
  };
}

/** What the rows of the cash ledger and of each bank's ledger add up to. */
export async function ledgerTotals({ send, bankIds }: Shop): Promise<Figures['accounts']> {
  const { rows } = await send('CASH_IN_HAND_GET_TXNS', { pageSize: 0 });
  const amounts = rows.map(({ amount, out }): [number, number] => [CASH, out ? -amount : amount]);
  for (const bankId of bankIds)
    for (const row of await send('BANK_TRANSACTIONS_GET_LIST', bankId)) amounts.push([bankId, row.cashAmount]);
  return balances(amounts);
}
