/*
 * Lays out theme 10 as a list of HTML sections from top to bottom: copy boxes, company, title,
 * party, items, foot and acknowledgement. Each section draws on the same `V8Theme`, and one with
 * nothing to show gives an empty or false value instead of a frame. The foot is the part that
 * changes shape, depending on whether there is both a payment block and a signature. The copy
 * boxes, hand-over boxes, payment block and slate colour are exported because themes 11 and 12 use
 * them too.
 */
import { acknowledgement } from './acknowledgement';
import { amountTable10 } from './amount-tables';
import {
  amountWordsHeading,
  bankRows,
  descriptionText,
  HANDWRITTEN,
  headingRow,
  signatureBlock,
  termsText,
  totalInWords,
  upiSlot,
} from './foot-parts';
import { firmLineByLine, hasCopyBoxes, logo, title } from './head-parts';
import { v8CopyBox } from './icons';
import { itemDetails } from './item-table';
import {
  type Content,
  columns,
  holder,
  type Look,
  ON_ONE_PAGE,
  paragraphs,
  row,
  table,
  td,
  th,
  tr,
  WITH_THE_REST,
} from './markup';
import { partyInfoAndTxnHeaderData } from './party-header';
import type { V8Theme } from './v8-theme';

/** The open layout with grey fields that a new company prints in. Themes 11 and 12 borrow from it. */

export const SLATE = 'color:#2B4C56';

/**
 * The wide empty cell pushes the boxes to the right. `t.copy` counts from 1 and the index from 0,
 * so copy 2 ticks 'Duplicate' and copy 0 ticks nothing.
 */
export function copyCountHTML10(t: V8Theme, style?: string): string {
  if (!hasCopyBoxes(t)) return '';
  const copies = ['Original', 'Duplicate', 'Triplicate'].map((name, index) => [
    td(v8CopyBox(t.copy === index + 1, 'gray'), { class: 'copyPrintNumberCheckBoxClass', style: 'width:5px' }),
    td(name, { width: 13, class: 'copyPrintNumberCheckBoxClass paddingLeft' }),
  ]);
  return columns([td('', { width: 55 }), copies], { style });
}

function companyHeaderForTheme10(t: V8Theme): string {
  const picture = logo(t);
  // Without a logo the text takes the full width instead of 65.
  return columns([
    td(firmLineByLine(t), { width: picture ? 65 : 100 }),
    picture && td(picture, { width: 35, align: 'right' }),
  ]);
}

const transactionHeaderForTheme10 = (t: V8Theme): string =>
  table(row(title(t), { align: 'center', class: 'theme10TxnHeaderTextSize boldText', style: `color:${t.ink}` }), {
    style: `margin-bottom:${t.px(15)}`,
  });

/**
 * An empty body comes back as it is, so no heading is printed over nothing.
 */
const box10 = (heading: string, body: string): string =>
  body &&
  table([tr(th(heading, { align: 'left', class: 'theme10BoxHeading' })), row(body, { class: 'theme10BoxStyle' })], {
    class: 'theme10amountSection onOnePage',
  });

export const deliveryBoxes = (t: V8Theme): Content =>
  t.printDeliveryChallan && ['Received By', 'Delivered By'].map((heading) => box10(heading, paragraphs(HANDWRITTEN)));

const leftFooter10 = (t: V8Theme): Content => [
  box10('DESCRIPTION', descriptionText(t)),
  t.amountsShown && box10(amountWordsHeading(t).toUpperCase(), totalInWords(t)),
  box10('TERMS AND CONDITIONS', termsText(t)),
  deliveryBoxes(t),
];

/** The payment slot, and beside it the bank lines under their heading. */
export function paymentBlock(t: V8Theme, heading: string, bankStyle?: string): string {
  // Bank lines and slot share the width only when both exist; a single one takes all of it, and
  // with neither the result is empty. The caller supplies the heading, because the premium themes
  // draw theirs differently.
  const lines = bankRows(t);
  const bank = lines && table([heading, lines], { ...ON_ONE_PAGE, style: bankStyle });
  const slot = upiSlot(t);
  return bank && slot ? columns([holder(slot, 50), holder(bank, 50)], ON_ONE_PAGE) : bank || slot;
}

const signature10 = (t: V8Theme): string => signatureBlock(t, 64, SLATE);

function txnFooterDetails10(t: V8Theme): Content {
  // `inner` names the side that faces the middle, so the gap between the columns is twice the
  // padding: at a ratio of 1.1 that is 22px from each half, 44px together.
  const half = (content: Content, inner: string) =>
    td(content, { width: 50, valign: 'top', style: `padding-top:0;padding-${inner}:${t.px(20)}` });
  const twoColumns = (left: Content, right: Content, look?: Look) =>
    columns([half(left, 'right'), half(right, 'left')], look);
  const amounts = t.amountsShown && amountTable10(t);
  const payment = paymentBlock(t, headingRow('Pay To-'), SLATE);
  const signed = signature10(t);
  // With both payment and signature, they form a second row and start at the same height however
  // long the texts above are. If one is missing, a single row is enough: payment follows the left
  // texts and the signature follows the amounts.
  return payment && signed
    ? [twoColumns(leftFooter10(t), amounts), twoColumns(payment, signed, WITH_THE_REST)]
    : twoColumns([leftFooter10(t), payment], [amounts, signed]);
}

export const theme10 = (t: V8Theme): Content => [
  copyCountHTML10(t),
  companyHeaderForTheme10(t),
  transactionHeaderForTheme10(t),
  partyInfoAndTxnHeaderData(t),
  itemDetails(t),
  txnFooterDetails10(t),
  acknowledgement(t),
];
