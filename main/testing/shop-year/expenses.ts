/*
 * Enters an expense or an other income, or corrects one, and notes in the books what the program
 * should hold. The entry is drawn first, then sent, and what is linked to a stored one decides
 * whether a refusal is expected. After a successful save the record is read back, because the
 * program gives the items their ids, and the entry is noted with those.
 */
import { withoutDust } from '@shared/format/rounded-amounts';
import { TxnITCConstants } from '@shared/vocabulary/input-tax-credit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { randomBill, randomPaid, randomPaymentAccount } from './bills';
import { linkedAmountOf, type Txn, takeAlong } from './books';
import { fieldOf, mustBeRefused, type Shop } from './shop';
import { CLOSED_CHEQUE, noteTxn, partyFor, pickTxn, randomDay } from './txns';

const { TXN_TYPE_EXPENSE: EXPENSE, TXN_TYPE_OTHER_INCOME: INCOME } = Type;

/** The lines name their items in words; the first entry that does creates them. */
const ITEM_NAMES = ['Tea', 'Fuel', 'Cartons'];

/** An expense or an other income, new or changed, with lines or with a total alone. */
export async function saveExpenseOrIncome(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const stored = random.oneIn(4) ? pickTxn(shop, ({ type }) => type === EXPENSE || type === INCOME) : undefined;
  const isExpense = stored ? stored.type === EXPENSE : !random.oneIn(3);
  const linked = stored ? linkedAmountOf(books, stored.txnId) : 0;
  const tax = random.oneIn(4) ? random.pick(shop.taxes) : undefined;
  // The positions 0 to 2 in `ITEM_NAMES` serve as item ids for the random bill. The request sends
  // `itemId` 0 and the name found at that position.
  const bill = random.oneIn(3) ? undefined : randomBill(shop, [...ITEM_NAMES.keys()], { taxRate: tax?.rate });
  const total = bill?.total ?? random.amount(900);
  // An expense with linked payments needs its party. Without a party the entry is paid in full, so
  // its balance is 0.
  const partyId = isExpense && (linked > 0 || random.oneIn(2)) ? partyFor(shop, stored) : undefined;
  const entry: Omit<Txn, 'txnId' | 'lines'> = {
    type: isExpense ? EXPENSE : INCOME,
    day: randomDay(shop),
    firmId: random.pick(shop.firmIds),
    categoryId: random.pick(isExpense ? shop.expenseCategoryIds : shop.incomeCategoryIds),
    partyId,
    total,
    paid: partyId ? randomPaid(shop, total) : total,
    accountId: randomPaymentAccount(shop),
    footer: bill?.footer,
  };
  const balanceAmount = withoutDust(total - entry.paid);
  const request = send(isExpense ? 'EXPENSE_SAVE' : 'INCOME_SAVE', {
    txnId: stored?.txnId,
    date: entry.day,
    firmId: entry.firmId,
    categoryId: entry.categoryId!,
    partyId,
    amount: entry.paid,
    balanceAmount,
    paymentTypeId: entry.accountId,
    lines: (bill?.lines ?? []).map((line) => ({
      ...line,
      itemId: 0,
      itemName: ITEM_NAMES[line.itemId],
      pricePerUnit: line.rate,
      totalAmount: line.total,
    })),
    discountPercent: bill?.footer.discountPercent,
    discountAmount: bill?.footer.discount,
    taxId: tax?.id ?? null,
    taxAmount: bill?.footer.tax,
    roundOffAmount: bill?.footer.roundOff,
  });
  if (stored?.cleared) return mustBeRefused(request, CLOSED_CHEQUE);
  // With 200 linked, a total of 500 and 400 paid, only 100 stays open, which is less than the
  // links need.
  if (balanceAmount < linked) return mustBeRefused(request, 'cannot be less than the selected linked payments');

  const saved = await request;
  const txnId = stored?.txnId ?? fieldOf(saved, 'data');
  const record = await send(isExpense ? 'EXPENSE_GET_BY_ID' : 'INCOME_GET_BY_ID', txnId);
  // Lines are matched by position, so the record must list them in the order in which they were
  // sent.
  const lines = (bill?.lines ?? []).map((line, index) => ({
    ...line,
    itemId: record!.lines[index]!.itemId,
    // Of the tax on an expense, all is claimed back.
    itcApplicable: TxnITCConstants.ITC_ELIGIBLE,
  }));
  const noted = noteTxn(shop, { ...entry, txnId, lines });
  if (stored) takeAlong(books, noted, stored.firmId);
}
