import { escapeHtml } from '../../format/html';
import { sumOf } from '../../format/lenient-numbers';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import { isPayment, TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import {
  ADJUSTED,
  billTaxPercent,
  grossOfLines,
  hasBillTax,
  itemLinesOf,
  partyRows,
  reverseChargeAmount,
  SETTLED_AS,
  shownAmounts,
  subTotalAmount,
} from '../document-amounts';
import { ITEM_TYPES, KINDS } from '../document-kinds';
import { percentText, printNumber } from '../print-text';
import { additionalCessHeader, rateTypeLabel, stateTaxPlace } from '../tax-details';
import { lineTaxDistribution, type TaxDistribution, taxCode, txnTaxDistribution } from '../tax-distribution';
import { printedPaymentMode } from './foot-parts';
import { type Content, joined, type Look, ON_ONE_PAGE, ruled, table, td, th, tr } from './markup';
import { money, type V8Theme } from './v8-theme';

/** The column of totals. Themes 1 to 9 start it from the lines with their tax, themes 10 to 12 from the lines without. */

const textRow = (label: string, text: string, look?: Look): string =>
  tr([td(label, look), td(text, { ...look, align: 'right' })]);

const amountRow = (label: string, amount: unknown, look?: Look): string =>
  textRow(label, `<span class="noWrap">${money(amount)}</span>`, look);

const unlessZero = (label: string, amount: unknown): Content => printNumber(amount) !== 0 && amountRow(label, amount);

const RULED_ABOVE = { class: ruled('Top') };

function paymentAndDiscountRows({ raw, txnType }: V8Theme): Content {
  const { discountAmount, discountPercent } = raw.transaction;
  if (!isPayment(txnType)) return unlessZero(`Discount (${percentText(discountPercent)})`, discountAmount);
  return [amountRow(KINDS[txnType]!.settledLabel, shownAmounts(raw).settled), unlessZero('Discount', discountAmount)];
}

const billTaxRow = ({ raw }: V8Theme, label: string): Content =>
  hasBillTax(raw) && amountRow(label, raw.transaction.taxAmount);

const chargeRows = ({ d: { transaction } }: V8Theme): Content => [
  transaction.additionalCharges.map(({ name, amount }) => unlessZero(name, amount)),
  unlessZero('Round off', transaction.roundOffAmount),
];

/** A payment without a discount has one figure only. */
const hasTotalRow = ({ raw, txnType }: V8Theme): boolean =>
  !isPayment(txnType) || printNumber(raw.transaction.discountAmount) !== 0;

function reverseChargeRows({ raw, txnType, printedTotal }: V8Theme, restLook?: Look): Content {
  const tax = reverseChargeAmount(raw);
  const rest = txnType === T.TXN_TYPE_PURCHASE ? 'Total payable amount' : 'Total receivable amount';
  return tax > 0 && [amountRow('Tax under reverse charge', tax), amountRow(rest, printedTotal - tax, restLook)];
}

function settlementRows({ raw, txnType }: V8Theme, withSettled: boolean, withOpen: boolean, openLook?: Look): Content {
  const label = SETTLED_AS[txnType];
  const { settled, adjusted, open } = shownAmounts(raw);
  return (
    label && [
      withSettled && [amountRow(label, settled), unlessZero(ADJUSTED, adjusted)],
      withOpen && amountRow('Balance', open, openLook),
    ]
  );
}

const partyBalanceRows = (t: V8Theme): Content =>
  partyRows(t.raw, t.options.partyBalance, money).map(([label, text]) => textRow(label, text));

/** `look` is the theme whose look it takes. */
export function amountTable(t: V8Theme, look = t.theme): string {
  const { raw, options } = t;
  const isSale = t.txnType === T.TXN_TYPE_SALE;
  const parts = joined([
    ITEM_TYPES.has(t.txnType) && unlessZero('Sub Total', subTotalAmount(raw)),
    paymentAndDiscountRows(t),
    billTaxRow(t, `Tax (${percentText(billTaxPercent(raw))})`),
    chargeRows(t),
  ]);
  const heading = [th('Amounts:', { width: 50, align: 'left' }), th('', { width: 50 })];
  return table(
    [
      look !== 4 && tr(heading, { style: look !== 9 && t.bar }),
      parts,
      hasTotalRow(t) && amountRow('Total', t.printedTotal, { class: ['boldText', parts && ruled('Top')] }),
      reverseChargeRows(t, RULED_ABOVE),
      settlementRows(t, !isSale || options.receivedAmount, !isSale || options.balanceAmount, RULED_ABOVE),
      (options.partyBalance || look < 5 || look > 9) && textRow('', '', RULED_ABOVE),
      partyBalanceRows(t),
    ],
    ON_ONE_PAGE,
  );
}

function taxRows10({ raw, get }: V8Theme, { bases, additionalCess }: TaxDistribution): Content {
  const rows = [...bases].map(([id, amounts]) => {
    const code = taxCode(raw, id)!;
    const name = code.rateType === RateType.Exempted ? 'Exempted' : rateTypeLabel(code, stateTaxPlace(raw));
    const tax = sumOf(amounts, (base) => (printNumber(code.rate) * base) / 100);
    return amountRow(`${escapeHtml(name)}@${percentText(code.rate)}`, tax);
  });
  return [rows, additionalCess > 0 && amountRow(additionalCessHeader(get), additionalCess)];
}

function lineRows10(t: V8Theme): Content {
  const lines = itemLinesOf(t.raw);
  if (lines.length === 0 || !ITEM_TYPES.has(t.txnType)) return '';
  const discount = sumOf(lines, (line) => line.discountAmount);
  return [
    amountRow('Sub Total', grossOfLines(lines)),
    discount > 0 && amountRow('Discount', discount),
    taxRows10(t, lineTaxDistribution(t.raw)),
  ];
}

/** The switch for the received amount also rules the balance here, and does so for every kind. */
function amountRows10(t: V8Theme, totalLook: Look): Content {
  const { receivedAmount } = t.options;
  const paymentMode = printedPaymentMode(t);
  const totalCell = { class: 'boldText noWrap', style: t.bar };
  const total = [td('Total', totalCell), td(money(t.printedTotal), { ...totalCell, align: 'right' })];
  return [
    lineRows10(t),
    paymentAndDiscountRows(t),
    printNumber(t.raw.transaction.taxId) > 0
      ? taxRows10(t, txnTaxDistribution(t.raw))
      : billTaxRow(t, `Tax@${percentText(billTaxPercent(t.raw))}`),
    chargeRows(t),
    hasTotalRow(t) && tr(total, totalLook),
    reverseChargeRows(t),
    settlementRows(t, receivedAmount, receivedAmount),
    paymentMode && textRow('Payment Mode', paymentMode),
    partyBalanceRows(t),
  ];
}

export const amountTable10 = (t: V8Theme): string =>
  table([amountRows10(t, {}), textRow('', '', { class: 'borderTopForTxn theme10BorderColor' })], {
    class: 'theme10amountSection onOnePage',
  });

export function premiumAmountTable(t: V8Theme): string {
  const isRounded = t.theme === 11;
  return table(amountRows10(t, { class: isRounded && 'theme11lastRow', style: 'height:25px' }), {
    class: ['theme10amountSection onOnePage', isRounded && 'theme11ItemTable'],
  });
}
