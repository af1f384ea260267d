/*
 * Enters, returns, corrects and converts documents by request, and keeps in `shop.books` what the
 * program should then hold. A random draft goes through `save`, which sends it and notes it once
 * the answer has come; links, payments and settled returns in the books follow after that. Returns
 * and corrections first work out from the books what an invoice and its returns still allow. Now
 * and then they ask for more, and the request must then be refused, which leaves the books as they
 * were.
 */
import { ymd } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { billForQuantities, randomBill, randomPaid, randomPaymentAccount } from './bills';
import {
  CASH,
  freeSurplus,
  onAccount,
  openAmountOf,
  settlingReturns,
  type Txn,
  takeAlong,
  takePaymentsAlong,
} from './books';
import { notePaidBeside, randomPaidBeside } from './payments';
import { mustBeRefused, type Shop } from './shop';
import { CLOSED_CHEQUE, counterparts, noteTxn, partyFor, pickTxn, randomDay } from './txns';

const { TXN_TYPE_SALE: SALE, TXN_TYPE_PURCHASE: PURCHASE, TXN_TYPE_SALE_RETURN: SALE_RETURN } = Type;
const {
  TXN_TYPE_PURCHASE_RETURN: PURCHASE_RETURN,
  TXN_TYPE_ESTIMATE: ESTIMATE,
  TXN_TYPE_DELIVERY_CHALLAN: CHALLAN,
} = Type;

/**
 * Orders, estimates and challans go through the request for sales, a purchase order too, and
 * `txnType` tells them apart. The keys are also the kinds that `addDocument` draws from and
 * `editDocument` picks, so a kind added here is played as well.
 */
const SAVES = {
  [SALE]: 'SALE_SAVE',
  [PURCHASE]: 'PURCHASE_SAVE',
  [SALE_RETURN]: 'SALE_RETURN_SAVE',
  [PURCHASE_RETURN]: 'PURCHASE_RETURN_SAVE',
  [Type.TXN_TYPE_SALE_ORDER]: 'SALE_SAVE',
  [Type.TXN_TYPE_PURCHASE_ORDER]: 'SALE_SAVE',
  [ESTIMATE]: 'SALE_SAVE',
  [CHALLAN]: 'SALE_SAVE',
} as const;

const BECOMES: Record<number, number[]> = {
  [Type.TXN_TYPE_SALE_ORDER]: [SALE],
  [Type.TXN_TYPE_PURCHASE_ORDER]: [PURCHASE],
  [ESTIMATE]: [SALE],
  [CHALLAN]: [SALE, SALE_RETURN],
};

type Draft = Omit<Txn, 'txnId'> & { partyId: number; taxIncluded?: boolean };

const takesNoPayment = (type: number): boolean => type === ESTIMATE || type === CHALLAN;

function draft(shop: Shop, type: number, partyId: number): Draft {
  const { random } = shop;
  const taxIncluded = random.oneIn(4);
  const taxRate = random.pick([0, 0, 0, 3]);
  const reverseCharge = (type === PURCHASE || type === PURCHASE_RETURN) && random.oneIn(3);
  const options = { isDocument: true, taxIncluded, taxRate, reverseCharge };
  const bill = randomBill(shop, [...shop.productIds, shop.serviceId], options);
  const payment = takesNoPayment(type)
    ? { paid: 0, accountId: CASH }
    : { paid: randomPaid(shop, bill.total, true), accountId: randomPaymentAccount(shop) };
  return { ...bill, ...payment, type, partyId, taxIncluded, day: randomDay(shop), firmId: random.pick(shop.firmIds) };
}

/**
 * The document is noted after the answer, so a request that is rejected leaves no trace in the
 * books. `more` comes last in the payload and can add to it or replace a field; with a `txnId` in
 * it, a stored document is corrected.
 */
async function save(shop: Shop, { taxIncluded, ...document }: Draft, more: Partial<ReturnSavePayload>): Promise<Txn> {
  const footer = document.footer!;
  const number = String(1 + shop.random.below(9999));
  const { txnId } = await shop.send(SAVES[document.type as keyof typeof SAVES], {
    txnType: document.type,
    nameId: document.partyId,
    date: document.day,
    firmId: document.firmId,
    refNumber: number,
    paymentTypeId: document.accountId,
    cashAmount: document.paid,
    balanceAmount: withoutDust(document.total - document.paid),
    discountPercent: footer.discountPercent,
    discountAmount: footer.discount,
    taxAmount: footer.tax,
    ac1Amount: footer.charges[0],
    ac2Amount: footer.charges[1],
    ac3Amount: footer.charges[2],
    roundOffAmount: footer.roundOff,
    taxInclusive: taxIncluded ? 1 : 2,
    reverseCharge: document.reverseCharge ? 1 : 0,
    lineItems: document.lines,
    ...more,
  });
  return noteTxn(shop, { ...document, txnId, number });
}

/** A new document of any kind; some are set against what the party has open. */
export async function addDocument(shop: Shop): Promise<void> {
  const { random, books } = shop;
  const type = random.oneIn(2) ? random.pick([SALE, SALE, PURCHASE]) : Number(random.pick(Object.keys(SAVES)));
  const document = draft(shop, type, partyFor(shop));
  const other = random.oneIn(3) ? random.pick(counterparts(shop, document)) : undefined;
  // The link covers the smaller of the two amounts, whatever their signs: with 300 open on the
  // other and 120 on account here, 120 is linked. At 0 no link is sent.
  const amount = other ? Math.min(Math.abs(openAmountOf(books, other)), Math.abs(onAccount(document))) : 0;
  const { txnId } = await save(shop, document, other && amount > 0 ? { links: [{ txnId: other.txnId, amount }] } : {});
  if (other && amount > 0) books.links.push({ txnIds: [txnId, other.txnId], amount });
  takePaymentsAlong(books, txnId);
}

const returnsOf = ({ books }: Shop, invoice: Txn): Txn[] =>
  books.txns.filter(({ returnOf }) => returnOf === invoice.txnId);

/** What of each line of an invoice has not come back with these returns. */
function leftOf(invoice: Txn, returns: readonly Txn[]): number[] {
  // These are copies, because their quantities are used up below and the books must keep theirs.
  const back = returns.flatMap(({ lines }) => lines.map((line) => ({ ...line })));
  // Lines match by item and rate, and a returned quantity counts once. With two lines of 5 and 3
  // of the same goods and 6 returned, the first takes 5 and has 0 left; the second takes the
  // remaining 1 and has 2 left.
  return invoice.lines.map(({ itemId, rate, quantity }) => {
    let left = quantity;
    for (const goods of back.filter((line) => line.itemId === itemId && line.rate === rate)) {
      const taken = Math.min(left, goods.quantity);
      left = withoutDust(left - taken);
      goods.quantity = withoutDust(goods.quantity - taken);
    }
    return left;
  });
}

const withoutExtras = (bill: Txn): Txn => ({
  ...bill,
  lines: bill.lines.map((line) => ({ ...line, freeQuantity: 0 })),
  footer: { ...bill.footer!, charges: [0, 0, 0] },
});

/** Some of what can still come back of an invoice; now and then more than that, which must be refused. */
function returnedLot(shop: Shop, invoice: Txn, left: readonly number[]) {
  const { random, round } = shop;
  // With nothing left to come back, a refusal is all that can be played.
  const tooMany = random.oneIn(8) || Math.max(...left) === 0;
  const some = left.map((quantity) => random.pick([0, round(quantity / 2), quantity]));
  // If the draw comes to nothing, the whole rest comes back instead. For the refused case, 4 left
  // on the first line and 2 free pieces on the invoice make 4 + 100 + 2 = 106.
  const lot = tooMany || Math.max(...some) === 0 ? [...left] : some;
  // Far more: one hour of a service too many may still fit in for charges that are not credited.
  if (tooMany) lot[0]! += 100 + invoice.lines.reduce((sum, { freeQuantity }) => sum + freeQuantity, 0);
  return { tooMany, bill: billForQuantities(shop, withoutExtras(invoice), lot) };
}

/** Of goods more than there were, or of a service more than the invoice comes to. */
const TOO_MANY = 'would ';

/** Goods of an invoice come back, and the return settles what it can of it. Others come back without one. */
export async function returnGoods(shop: Shop): Promise<void> {
  const invoice = pickTxn(shop, ({ type }) => type === SALE || type === PURCHASE);
  if (!invoice) return;
  const type = invoice.type === SALE ? SALE_RETURN : PURCHASE_RETURN;
  const any = draft(shop, type, invoice.partyId!);
  if (shop.random.oneIn(4)) return void (await save(shop, any, {}));
  const { firmId, txnId: returnOf } = invoice;
  const { bill, tooMany } = returnedLot(shop, invoice, leftOf(invoice, returnsOf(shop, invoice)));
  // The days are text that sorts by time, so the last is the later one, and no return is dated
  // before its invoice.
  const day = [any.day, invoice.day].sort().at(-1)!;
  // The draft was paid against another total, so the payment is drawn again. `returnOf` is noted
  // however the request names the invoice.
  const goods = { ...any, ...bill, day, firmId, returnOf, paid: randomPaid(shop, bill.total) };
  // It is made from its invoice, or names it as the paper does that the customer brings along.
  const isTyped = invoice.number && shop.random.oneIn(3);
  const source = isTyped
    ? { returnRefNumber: invoice.number, returnRefDate: invoice.day }
    : { returnOfTxnId: returnOf };
  const request = save(shop, goods, source);
  if (tooMany) return mustBeRefused(request, TOO_MANY);
  // The request is under way, but `save` notes nothing before its answer, so this still sees the
  // books without the new return.
  const settleReturns = settlingReturns(shop.books, [returnOf]);
  await request;
  settleReturns();
}

/** A return and its invoice are corrected to what fits the other; now and then not, which must be refused. */
function correctedGoods(shop: Shop, stored: Txn) {
  const { random, books } = shop;
  const invoice = books.txns.find(({ txnId }) => txnId === stored.returnOf);
  if (invoice) {
    // The return does not count against itself. Of 10 sold, with 3 in this return and 2 in
    // another, 8 can come back.
    const others = returnsOf(shop, invoice).filter((other) => other !== stored);
    return returnedLot(shop, invoice, leftOf(invoice, others));
  }
  const returns = returnsOf(shop, stored);
  if (returns.length === 0) return undefined;
  const left = leftOf(stored, returns);
  // What has come back is the least that the invoice may be corrected to. Of 10 sold with 4
  // returned, the line becomes 4, 5 or 9; in the refused case it is halved to 2.
  const returned = stored.lines.map(({ quantity }, index) => withoutDust(quantity - left[index]!));
  const tooMany = random.oneIn(8);
  const quantities = returned.map((quantity) => quantity + (tooMany ? 0 : random.pick([0, 1, 5])));
  if (tooMany) quantities[returned.findIndex((quantity) => quantity > 0)]! /= 2;
  return { tooMany, bill: billForQuantities(shop, tooMany ? withoutExtras(stored) : stored, quantities) };
}

/** Goods and total change, even to less than is linked; who has paid what stays as it was, or changes with all the rest. */
export async function editDocument(shop: Shop): Promise<void> {
  const stored = pickTxn(shop, ({ type }) => type in SAVES);
  if (!stored) return;
  const goods = correctedGoods(shop, stored);
  const changed = { ...draft(shop, stored.type, partyFor(shop, stored)), ...goods?.bill, returnOf: stored.returnOf };
  const { partyId = changed.partyId, day, firmId, accountId, paid } = stored;
  const corrected = shop.random.oneIn(2) ? { ...changed, partyId, day, firmId, accountId, paid } : changed;
  const request = save(shop, corrected, { txnId: stored.txnId });
  // The order of the cases decides which refusal is expected: a converted document that also asks
  // for too many goods must be refused as closed.
  if (stored.convertedTo) await mustBeRefused(request, 'it is already closed');
  else if (stored.cleared) await mustBeRefused(request, CLOSED_CHEQUE);
  else if (goods?.tooMany) await mustBeRefused(request, TOO_MANY);
  else {
    // A return is settled by way of its invoice, another document by its own id. This too comes
    // before the answer, after which the books have changed.
    const settleReturns = settlingReturns(shop.books, [stored.returnOf ?? stored.txnId]);
    const saved = await request;
    takeAlong(shop.books, saved, stored.firmId);
    freeSurplus(shop.books, saved, onAccount(stored));
    settleReturns();
  }
}

export async function convertDocument(shop: Shop): Promise<void> {
  const source = pickTxn(shop, ({ type, convertedTo }) => type in BECOMES && !convertedTo);
  if (!source) return;
  const type = shop.random.pick(BECOMES[source.type]!);
  // The copy keeps goods, total, payment and firm. It still carries the source's id, but `save`
  // does not send that and notes the new one over it.
  const copy = { ...source, type, partyId: source.partyId!, day: shop.today };
  const atOnce = takesNoPayment(source.type) && shop.random.oneIn(3);
  const paidBeside = takesNoPayment(source.type) ? undefined : randomPaidBeside(shop);
  const made = atOnce
    ? await convertAtOnce(shop, source, type)
    : await save(shop, copy, { convertFromTxnId: source.txnId, paidBeside });
  if (paidBeside) await notePaidBeside(shop, made, paidBeside);
  // Set last, so a failed conversion leaves the source open. From now on it is not converted
  // again, and `editDocument` expects a refusal.
  source.convertedTo = made.txnId;
}

/** Without the form the new document is dated by the clock, long after the year. */
async function convertAtOnce(shop: Shop, source: Txn, type: number): Promise<Txn> {
  const toInvoice = source.type === ESTIMATE ? 'CONVERT_ESTIMATE_TO_INVOICE' : 'CONVERT_CHALLAN_TO_INVOICE';
  const { newTxnId } = await shop.send(type === SALE ? toInvoice : 'CONVERT_CHALLAN_TO_RETURN', source.txnId);
  // The source's number must not stay on the new document, or `returnGoods` could name the invoice
  // by it.
  return noteTxn(shop, { ...source, txnId: newTxnId, type, day: ymd(new Date()), number: undefined });
}
