/*
 * Corrects one of the figures a shop started its year with, such as what a party owes, a bank
 * balance, the stock of a product or a loan, and keeps the books in step with the core. A random
 * draw chooses the corrector, which looks up the stored entry, draws new figures and sends them.
 * The books are written after the core has accepted the change. Where links or repaid principal
 * rule a change out, the refusal itself is expected and the books stay as they were.
 */
import { shiftDay } from '@shared/format/days';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { note } from './adjustments';
import { linkedAmountOf, OPENING_TYPES } from './books';
import { isOverpaid } from './loans';
import { anyAccount, mustBeRefused, OPENING_DAY, type Shop } from './shop';
import { noteTxn } from './txns';

/** What a shop began with is looked up once more, and corrected late in the year. */

const openingDay = ({ random }: Shop): string => shiftDay(OPENING_DAY, -random.below(40));

/** Also gives an opening balance to a party that began without one. */
async function correctPartyOpening(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const partyId = random.pick(shop.partyIds);
  const stored = books.txns.find((txn) => txn.partyId === partyId && OPENING_TYPES.includes(txn.type));
  // A stored opening may change sides here, though the draw can also give the same type again.
  const type = stored && !random.oneIn(3) ? stored.type : random.pick(OPENING_TYPES);
  const linked = stored ? linkedAmountOf(books, stored.txnId) : 0;
  // Exactly the linked amount is the lowest total that must still be accepted, so it is tried on
  // purpose now and then.
  const total = random.oneIn(6) && linked > 0 ? linked : random.amount(5000);
  const day = openingDay(shop);
  const request = send('parties:update', partyId, {
    openingBalance: total,
    balanceType: type === Type.TXN_TYPE_POPENBALANCE ? 'pay' : 'receive',
    openingBalanceDate: day,
  });
  // Linked money implies a stored opening, as `linked` is 0 without one. This check precedes the
  // one on the amount: when both rules are broken, the refusal about who owes it is expected.
  if (linked > 0 && type !== stored!.type) return mustBeRefused(request, 'change who owes it');
  if (total < linked) return mustBeRefused(request, 'cannot be lower than');
  await request;
  // A party that started even has no transaction in the books yet, so the id of its new opening is
  // asked for, which works only once the request is done.
  const txnId =
    stored?.txnId ?? (await send('PAYMENT_GET_UNLINKED_INVOICES', { nameId: partyId, txnType: type }))[0]!.id;
  noteTxn(shop, { txnId, type, day, firmId: 1, partyId, total, paid: 0, accountId: 1, lines: [] });
}

async function correctBankOpening(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const stored = random.pick(books.moneyEntries.filter(({ type }) => type === Type.TXN_TYPE_BANK_OPENING));
  const amount = random.amount(50_000) * random.pick([1, 1, -1]);
  const day = openingDay(shop);
  // The update carries the name too, so the present one is read and sent back unchanged.
  const { accountName } = (await send('BANK_ACCOUNT_GET_BY_ID', stored.to!))!;
  await send('BANK_ACCOUNT_UPDATE', stored.to!, { accountName, openingBalance: amount, openingDate: day });
  note(books.moneyEntries, { ...stored, day, amount }, stored);
}

async function correctOpeningStock(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const itemId = random.pick(shop.productIds);
  // Entries with an `adjId` are later adjustments, not the opening. A product that began with no
  // stock has no entry to replace.
  const stored = books.stockEntries.find((entry) => entry.itemId === itemId && !entry.adjId);
  const entry = { itemId, day: openingDay(shop), quantity: random.amount(200), price: random.amount(200) };
  await send('ITEMS_UPDATE', { itemId, stockQuantity: entry.quantity, atPrice: entry.price, date: entry.day });
  note(books.stockEntries, entry, stored);
}

/** The loan's own opening, its fee and the accounts that both went through. */
async function correctLoanOpening(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const opening = random.pick(books.loanEntries.filter(({ type }) => type === LoanTxnType.OPENING));
  if (!opening) return;
  const fee = books.loanEntries.find(
    ({ loanId, type }) => loanId === opening.loanId && type === LoanTxnType.PROCESSING_FEE,
  )!;
  const changed = { ...opening, amount: random.amount(20_000), accountId: anyAccount(shop) };
  const changedFee = { ...fee, amount: random.amount(200), accountId: anyAccount(shop) };
  const { accountName } = (await send('LOAN_ACCOUNT_GET_BY_ID', opening.loanId))!;
  const request = send('LOAN_ACCOUNT_SAVE', {
    accountId: opening.loanId,
    accountName,
    openingBalance: changed.amount,
    openingBalanceDate: opening.day,
    loanReceivedIn: changed.accountId,
    processingFee: changedFee.amount,
    processingFeePaidFrom: changedFee.accountId,
  });
  // Asked while the books still hold the old opening; after a refusal neither the loan nor its fee
  // is noted.
  if (isOverpaid(shop, opening, changed))
    return mustBeRefused(request, 'cannot be less than the principal amount paid');
  await request;
  note(books.loanEntries, changed, opening);
  note(books.loanEntries, changedFee, fee);
}

export const correctOpening = (shop: Shop): Promise<void> =>
  shop.random.pick([
    correctPartyOpening,
    correctPartyOpening,
    correctBankOpening,
    correctOpeningStock,
    correctLoanOpening,
  ])(shop);
