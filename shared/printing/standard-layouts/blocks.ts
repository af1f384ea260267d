import { escapeHtml } from '../../format/html';
import type { EscapedPrintData } from '../escaped-data';
import { nl2br } from '../print-text';
import type { ModernPrintView } from './document-view';

/** One of the standard layouts. They share their content, and differ in its arrangement and wording. */
export interface StandardLayout {
  pageTitle: string;
  /** Comes after the rules that all layouts share. */
  style: string;
  body(document: EscapedPrintData, view: ModernPrintView): string;
}

/** A user's text keeps its lines, and its direction of writing does not reorder what stands beside it. */
export const ownText = (html: string | undefined): string => (html ? `<bdi>${html}</bdi>` : '');

/** A block for each text that is not empty. */
export const lines = (...texts: (string | false | undefined)[]): string =>
  texts.map((text) => (text ? `<div>${text}</div>` : '')).join('');

/** The title and, where there is one, the number. */
export const titleBlock = (title: string, { reference }: ModernPrintView): string =>
  `<div class="end"><div class="title">${title}</div>${reference && `<div class="reference"># ${reference}</div>`}</div>`;

export function firmBlock({ firm }: EscapedPrintData, { options, firmTax }: ModernPrintView, separator: string) {
  const phone = options.companyPhone && firm.firmPhone && `Ph: ${firm.firmPhone}`;
  const contact = [phone, options.companyEmail && firm.firmEmail].filter(Boolean).join(' | ');
  const firmLines = [options.companyAddress && ownText(firm.firmAddress), contact, firmTax].filter(Boolean);
  const name = options.companyName ? `<div data-company-name>${ownText(firm.firmName)}</div>` : '';
  return `<div class="firm">${name}<div data-company-info>${firmLines.join(separator)}</div></div>`;
}

/** The fallback label serves only documents that were built without a tax entry. */
export function partyTaxHtml({ tax, gstin }: EscapedPrintData['party'], fallbackLabel?: string): string {
  if (tax) return `${tax.label} Number: ${tax.value}`;
  return tax === undefined && gstin && fallbackLabel ? `${fallbackLabel}: ${gstin}` : '';
}

export const renderShipTo = ({ shipping }: EscapedPrintData, opening: string, closing: string): string =>
  shipping?.address
    ? `${opening}${escapeHtml(shipping.header)}${closing}<div>${ownText(nl2br(escapeHtml(shipping.address)))}</div>`
    : '';

export const partyLines = ({ party }: EscapedPrintData, phoneLabel: string, taxLabel: string): string =>
  lines(
    `<b>${ownText(party.fullName)}</b>`,
    ownText(party.address),
    party.phoneNumber && `${phoneLabel}: ${party.phoneNumber}`,
    partyTaxHtml(party, taxLabel),
  );

/** The totals with the notes beside and below them; the separator stands between a note's title and its text. */
export function totalsAndNotes(
  totals: string,
  { transaction }: EscapedPrintData,
  view: ModernPrintView,
  separator: string,
): string {
  const note = (title: string, text: string | undefined) =>
    text ? `<div class="note"><b>${title}:</b>${separator}${ownText(text)}</div>` : '';
  const notes = [
    note('Amount in words', view.amountInWords),
    view.options.description ? note('Description', nl2br(transaction.description ?? '')) : '',
    note('Terms and conditions', view.terms),
  ];
  const taxes = view.taxDetails && `<div data-tax-details>${view.taxDetails}</div>`;
  return `<div class="sums">${totals}${notes.join('')}</div>${taxes}`;
}

export function footerLine(view: ModernPrintView, usualNote?: string): string {
  const note = view.footerNote ?? usualNote;
  return note ? `<div data-footer-note>${ownText(note)}</div>` : '';
}
