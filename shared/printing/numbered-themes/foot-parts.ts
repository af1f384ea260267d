import { escapeHtml } from '../../format/html';
import { Queries } from '../../settings/keys';
import { isOne } from '../../settings/stored-settings';
import { TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { CurrencyHelper } from '../amount-in-words';
import { paymentStatusOf } from '../document-amounts';
import { qrSvg, safeImageSrc } from '../pictures';
import { taxDetailsTable } from '../tax-details';
import { printedTerms } from '../terms';
import { signatureText } from '../text-settings';
import { type Align, bold, type Content, div, image, joined, ON_ONE_PAGE, p, row, table, th, tr } from './markup';
import { multiline, type V8Theme } from './v8-theme';

/** What stands below the items in every theme, as HTML; empty where it does not print. */

const AMOUNT_WORDS_PREFIX: Readonly<Record<number, string>> = {
  [T.TXN_TYPE_SALE]: 'Invoice ',
  [T.TXN_TYPE_PURCHASE]: 'Bill ',
  [T.TXN_TYPE_SALE_ORDER]: 'Order ',
  [T.TXN_TYPE_PURCHASE_ORDER]: 'Order ',
  [T.TXN_TYPE_DELIVERY_CHALLAN]: 'Delivery Challan ',
  [T.TXN_TYPE_ESTIMATE]: 'Estimate ',
};

const amountWordsPrefix = (t: V8Theme): string => AMOUNT_WORDS_PREFIX[t.txnType] ?? '';

export const amountWordsHeading = (t: V8Theme): string => `${amountWordsPrefix(t)}Amount In Words`;

export const totalInWords = (t: V8Theme): string => CurrencyHelper.getAmountInWords(t.printedTotal);

export function printedPaymentMode({ options, txnType, raw }: V8Theme): string {
  const isPayable = txnType !== T.TXN_TYPE_ESTIMATE && txnType !== T.TXN_TYPE_DELIVERY_CHALLAN;
  return options.paymentMode && isPayable ? escapeHtml(raw.transaction.paymentMode) : '';
}

export const descriptionText = ({ get, raw }: V8Theme): string =>
  isOne(get, Queries.SETTING_PRINT_DESCRIPTION_ON_TXN_PDF) ? multiline(raw.transaction.description) : '';

export const termsText = (t: V8Theme): string => multiline(printedTerms(t.get, t.txnType, t.printDeliveryChallan));

export function taxDetailsHtml({ raw, get, options, theme, color, r }: V8Theme): string {
  const taxes = taxDetailsTable(raw, get, options.taxDetails, { theme, color, ratio: r });
  return taxes && div(taxes, { class: 'taxDetails onOnePage' });
}

export const bankRows = (t: V8Theme): string =>
  t.printDeliveryChallan ? '' : joined(t.raw.firm.bankDetails?.map((line) => row(escapeHtml(line))));

export const headingRow = (heading: string, style?: string): string => tr(th(heading, { align: 'left', style }));

export const headingBar = (t: V8Theme, heading: string, align: Align = 'left'): string =>
  tr(th(heading, { align }), { style: t.bar });

/** Left blank, for those who hand over and take the goods. */
export const HANDWRITTEN = ['Name: ', 'Comment: ', 'Date: ', 'Signature: '];

export const HANDWRITTEN_ROWS = joined(
  HANDWRITTEN.map((label) => row(label, { style: label === HANDWRITTEN.at(-1) && 'padding-bottom:10px' })),
);

const STAMP_COLORS = { PAID: '#166534', PARTIAL: '#92400E', UNPAID: '#991B1B' };

function stamp(t: V8Theme): string {
  const status = paymentStatusOf(t.raw);
  if (!status) return '';
  const frame = 'display:inline-block;letter-spacing:1px;border:2px solid;border-radius:4px;padding:2px 10px';
  return p(bold(status, { style: [frame, `color:${STAMP_COLORS[status]}`], with: 'data-payment-status' }));
}

function paymentQr(t: V8Theme): string {
  const text = t.raw.firm.paymentQrText;
  const code = text && qrSvg(text);
  if (!code) return '';
  const caption = p('Scan to pay (Raast / IBAN)', { class: 'boldText' });
  return div([caption, div(code, { style: `width:${t.px(110)}` })], { ...ON_ONE_PAGE, with: 'data-payment-qr' });
}

/** The stamp that says whether the document is paid, and the code to pay it by. */
export function upiSlot(t: V8Theme): string {
  const slot = joined([t.options.paymentStatus && t.amountsShown && stamp(t), t.options.paymentQr && paymentQr(t)]);
  return slot && div(slot, { style: `padding:${t.px(3)}` });
}

export function signatureImg(t: V8Theme, height: number): string {
  const source = safeImageSrc(t.raw.firm.signatureDataUrl);
  return source ? image(source, `height:${t.px(height)};width:${t.px(168)}`) : '';
}

export const signatureCaption = (t: V8Theme): string => escapeHtml(signatureText(t.get));

/** Without a picture there is room to sign by hand. */
export function signatureBlock(t: V8Theme, pictureHeight = 84, firmStyle?: string): string {
  if (!t.options.signature) return '';
  return table(
    [
      row(`For, ${t.d.firm.firmName}`, { align: 'center', style: firmStyle }),
      row(signatureImg(t, pictureHeight), { align: 'center', style: `height:${t.px(84)}` }),
      row(signatureCaption(t), { align: 'center' }),
    ],
    ON_ONE_PAGE,
  );
}

/** A table of a heading row over other rows; nothing without those. */
export const headed = (heading: string, rows: Content): string => (joined(rows) ? table([heading, rows]) : '');
