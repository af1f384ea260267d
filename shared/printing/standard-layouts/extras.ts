/*
 * Builds the logo, the block of extras after a layout's body, and the acknowledgement slip. Each
 * part yields an empty or falsy value when its option is off or its data is missing, and the
 * callers filter these out, so no empty frames are printed. Document texts are raw here and need
 * escaping, whereas texts from the view are HTML already.
 */
import { escapeHtml } from '../../format/html';
import { sumOf } from '../../format/lenient-numbers';
import { MyDouble } from '../../format/my-double';
import { ADJUSTED, paymentStatusOf } from '../document-amounts';
import { ACKNOWLEDGED_AS } from '../document-kinds';
import { qrSvg, safeImageSrc } from '../pictures';
import type { InvoicePrintData } from '../print-data';
import { dmy, nl2br, printedQuantityText, symbolAndAmount } from '../print-text';
import { lines, ownText } from './blocks';
import type { ModernPrintView } from './document-view';
import { settledLabel } from './totals';

/** What stands above and below every layout. It is made from the document itself, so its texts are escaped here. */

export function renderLogo({ firm }: InvoicePrintData, { options }: ModernPrintView): string {
  // The source enters the attribute unescaped, so it must pass through safeImageSrc, which gives
  // nothing for an address containing a quotation mark.
  const source = options.logo && safeImageSrc(firm.logoDataUrl);
  return source ? `<div class="logo" style="text-align:${options.logoAlign}"><img src="${source}" alt=""></div>` : '';
}

function stamp(document: InvoicePrintData): string | undefined {
  const status = paymentStatusOf(document);
  // The status is also the CSS class, in lower case, so renaming a status means changing the style
  // rules too.
  return status && `<div data-payment-status class="${status.toLowerCase()}">${status}</div>`;
}

function totalsSummary({ lineItems }: InvoicePrintData, withFree: boolean): string {
  // With 3 sold and 1 free, the count is 4 when free quantities are shown and 3 otherwise.
  const free = withFree ? sumOf(lineItems, (line) => line.freeQuantity) : 0;
  const quantity = printedQuantityText(sumOf(lineItems, (line) => line.quantity) + free);
  return `<div class="counts"><span>Total items: <b>${lineItems.length}</b></span> <span>Total quantity: <b>${quantity}</b></span></div>`;
}

function settledLine(document: InvoicePrintData, { received, adjusted, balance }: ModernPrintView): string {
  // Compares with undefined instead of testing for a falsy value, because a balance of 0 must
  // still print.
  const part = (label: string, amount: number | undefined) =>
    amount === undefined ? '' : `<span>${label}: <b>${symbolAndAmount(amount)}</b></span> `;
  const parts = part(settledLabel(document), received) + part(ADJUSTED, adjusted) + part('Balance due', balance);
  return parts && `<div data-settled>${parts}</div>`;
}

function paymentQr(text: string): string {
  // A text too long for a code gives an empty string, and then the caption goes as well.
  const code = qrSvg(text);
  return code && `<div data-payment-qr><b>Scan to pay (Raast / IBAN)</b><div>${code}</div></div>`;
}

function signature({ firm }: InvoicePrintData, label: string): string {
  const source = safeImageSrc(firm.signatureDataUrl);
  // Without a picture, an empty box keeps the room to sign by hand.
  const picture = source ? `<img src="${source}" alt="">` : '<div class="blank"></div>';
  return `<div class="signature">${picture}<div class="caption">${ownText(label)}</div></div>`;
}

/** `withReceived` is for the layouts whose totals box does not say what is settled and what is open. */
export function renderFooterExtras(document: InvoicePrintData, withReceived: boolean, view: ModernPrintView): string {
  const { options } = view;
  const { reverseCharge, paymentMode, ownFields = [] } = document.transaction;
  const { bankDetails, paymentQrText } = document.firm;
  // An empty list of bank details yields 0 here, which the filter removes before it could be
  // printed.
  const closing = [
    bankDetails?.length && `<div>${lines("<b>Company's Bank details:</b>", ...bankDetails.map(escapeHtml))}</div>`,
    options.paymentQr && paymentQrText && paymentQr(paymentQrText),
    options.signature && signature(document, view.signatureLabel),
  ]
    .filter(Boolean)
    .join('\n');
  // The order of this list is the order on paper. An own field without a name prints its value
  // alone, with no colon: "Driver: Karim", but just "Gate 4".
  const parts = [
    ...ownFields.map(({ name, value }) => `<div>${escapeHtml(name && `${name}: `)}<b>${escapeHtml(value)}</b></div>`),
    reverseCharge && '<b>Tax is payable on reverse charge: Yes</b>',
    options.paymentStatus && !options.hideAmounts && stamp(document),
    options.totalsSummary && totalsSummary(document, options.showFreeQty),
    withReceived && settledLine(document, view),
    options.paymentMode && paymentMode && `<div>Payment Mode: <b>${escapeHtml(paymentMode)}</b></div>`,
    closing && `<div class="closing">${closing}</div>`,
  ].filter(Boolean);
  return parts.length > 0 ? `<div class="extras">${parts.join('\n')}</div>` : '';
}

/** The slip that the receiver signs and hands back. */
export function acknowledgementHtml({ firm, party, transaction }: InvoicePrintData, view: ModernPrintView): string {
  // The type of document picks the word that starts each detail; a type without an entry gets no
  // slip.
  const word = ACKNOWLEDGED_AS[view.txnType];
  if (!view.options.acknowledgement || !word) return '';
  // Escaping comes before the line breaks are turned into tags, or the tags themselves would be
  // printed as text.
  const text = (value: string | undefined) => ownText(nl2br(escapeHtml(value)));
  // The date is formatted from the ISO value, and the document's own date text serves when that
  // gives nothing.
  const details = lines(
    view.reference && `${word} No. : ${view.reference}`,
    `${word} Date : ${dmy(transaction.txnDateIso) || escapeHtml(transaction.txnDate)}`,
    !view.options.hideAmounts && `${word} Amount : ${MyDouble.getAmountForInvoicePrint(view.total)}`,
  );
  return `<div data-acknowledgement>
<div class="heading">Acknowledgment</div><div class="issuer">${text(firm.firmName)}</div>
<table><tr><td>${lines(`<b>${text(party.fullName)}</b>`, text(party.address))}</td><td>${details}</td></tr></table>
<div class="seal">Receiver's Seal &amp; Sign</div></div>`;
}
