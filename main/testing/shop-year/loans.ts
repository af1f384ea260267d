/*
 * Takes loans, adds, changes and deletes their entries, and keeps the same entries in
 * `books.loanEntries`. The opening balance and the fee of a loan are noted without an `id`, and
 * that is how the other steps know them from entries that can be changed or deleted singly. Before
 * a change is noted, `isOverpaid` tries it on a copy of the books to tell whether the program must
 * refuse it.
 */
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { note } from './adjustments';
import { figuresOn, type LoanEntry } from './books';
import { anyAccount, fieldOf, mustBeRefused, type Shop } from './shop';
import { randomDay } from './txns';

const { TXN_TYPE_LOAN_EMI_PAYMENT: INSTALMENT, TXN_TYPE_LOAN_ADJUSTMENT: TOP_UP } = Type;

export async function takeLoan(shop: Shop): Promise<void> {
  const { send, random, books, today: day } = shop;
  const opening = {
    type: Type.TXN_TYPE_LOAN_STARTING_BALANCE,
    amount: random.amount(20_000),
    accountId: anyAccount(shop),
  };
  const fee = { type: Type.TXN_TYPE_LOAN_PROCESSING_FEE, amount: random.amount(200), accountId: anyAccount(shop) };
  const saved = await send('LOAN_ACCOUNT_SAVE', {
    accountName: `Loan ${day} ${random.below(1e6)}`,
    firmId: 1,
    openingBalance: opening.amount,
    openingBalanceDate: day,
    loanReceivedIn: opening.accountId,
    processingFee: fee.amount,
    processingFeePaidFrom: fee.accountId,
  });
  // Both share the loan's id and day but get no `id`; `saveLoanEntry` finds the opening day by
  // that.
  for (const entry of [opening, fee])
    books.loanEntries.push({ ...entry, loanId: fieldOf(saved, 'data'), day, interest: 0 });
}

/** Whether a loan would stand below 0 with one entry in the place of another. */
export function isOverpaid({ books }: Shop, stored: LoanEntry | undefined, entry?: LoanEntry): boolean {
  // The old entry is taken out before the new one counts. With 1000 borrowed and 600 paid back,
  // another 500 would leave -100, but changing the 600 to 900 leaves 100.
  const loanEntries = [...books.loanEntries.filter((other) => other !== stored), ...(entry ? [entry] : [])];
  return Object.values(figuresOn({ ...books, loanEntries }).loans).some((owed) => owed < 0);
}

/** An instalment, more money borrowed or a charge; new, or changed. */
export async function saveLoanEntry(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  if (books.loanEntries.length === 0) await takeLoan(shop);
  const some = random.pick(books.loanEntries);
  const stored = some.id && random.oneIn(3) ? some : undefined;
  const type = stored?.type ?? random.pick([INSTALMENT, INSTALMENT, TOP_UP, Type.TXN_TYPE_LOAN_CHARGES]);
  const openingDay = books.loanEntries.find(({ id, loanId }) => !id && loanId === some.loanId)!.day;
  // A changed entry keeps its loan and type. The later of the two days is taken, so nothing is
  // dated before the loan was opened.
  const entry = {
    type,
    loanId: some.loanId,
    day: [randomDay(shop), openingDay].sort().at(-1)!,
    accountId: anyAccount(shop),
    amount: random.amount(2000),
    interest: type === INSTALMENT ? random.amount(150) : 0,
  };
  const request = send('LOAN_TRANSACTION_SAVE', {
    txnId: stored?.id,
    accountId: entry.loanId,
    txnType: type,
    amount: entry.amount,
    interestAmount: entry.interest,
    date: entry.day,
    paymentId: entry.accountId,
    description: 'Late fee',
  });
  // A top-up can be refused as well: one that is corrected to a smaller amount may no longer cover
  // what was paid back since.
  if (isOverpaid(shop, stored, entry))
    return mustBeRefused(request, type === INSTALMENT ? 'cannot exceed outstanding' : 'cannot be less than zero');
  note(books.loanEntries, { ...entry, id: fieldOf(await request, 'data') }, stored);
}

export async function deleteLoanEntry(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const entry = random.pick(books.loanEntries.filter(({ id }) => id));
  if (!entry) return;
  const request = send('LOAN_TRANSACTION_DELETE', entry.id!);
  // Without money that was borrowed later, the instalments may come to more than the loan, and
  // then the entry must stay.
  if (isOverpaid(shop, entry)) return mustBeRefused(request, 'Loan transaction deletion failed');
  await request;
  books.loanEntries = books.loanEntries.filter((other) => other !== entry);
}

export async function deleteSomeLoan(shop: Shop): Promise<void> {
  const entry = shop.random.pick(shop.books.loanEntries);
  if (entry) await deleteLoan(shop, entry.loanId);
}

export async function deleteLoan({ send, books }: Shop, loanId: number): Promise<void> {
  await send('LOAN_ACCOUNT_DELETE', loanId);
  // The opening balance and the fee go along with the rest, as they carry the same `loanId`.
  books.loanEntries = books.loanEntries.filter((entry) => entry.loanId !== loanId);
}
