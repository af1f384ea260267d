/*
 * Assembles themes 5 to 8 as boxes stacked without gaps: title, company, party, items, amounts and
 * the closing row. `boxes` sets blocks side by side at equal width and is used for each row after
 * the items except the acknowledgement. Theme 5 alone swaps the tax details and the amount in
 * words between the two amount rows, so the two functions that test for it must stay opposite, or
 * one block would print twice and the other not at all.
 */
import { acknowledgement } from './acknowledgement';
import { amountTable } from './amount-tables';
import { firmDetails } from './firm-header';
import {
  amountWordsHeading,
  bankRows,
  descriptionText,
  HANDWRITTEN_ROWS,
  headed,
  headingBar,
  printedPaymentMode,
  signatureBlock,
  taxDetailsHtml,
  termsText,
  totalInWords,
  upiSlot,
} from './foot-parts';
import { logo } from './head-parts';
import { itemDetails } from './item-table';
import {
  ALL_RULED,
  type Align,
  type Content,
  columns,
  holder,
  type Look,
  ON_ONE_PAGE,
  row,
  ruled,
  td,
  WITH_THE_REST,
} from './markup';
import { partyInfoAndTxnHeaderData, transactionHeader } from './party-header';
import type { V8Theme } from './v8-theme';

/** The four themes that are a stack of ruled boxes. */

export const GST_5_TO_8: ReadonlySet<number> = new Set([5, 6, 7, 8]);

/** Boxes of one width, side by side; nothing when all are empty. */
function boxes(blocks: string[], look: Look = ON_ONE_PAGE): string {
  // Widths come from the number of blocks passed in, empty ones included. An empty block beside a
  // filled one is still drawn as a ruled cell, which callers use to hold a place.
  const cells = blocks.map((block) => holder(block, 100 / blocks.length, ALL_RULED));
  return blocks.some(Boolean) ? columns(cells, look) : '';
}

const underBar = (t: V8Theme, heading: string, text: string, align?: Align): string =>
  headed(headingBar(t, heading, align), text && row(text, { align }));

function companyHeaderForTheme5(t: V8Theme): string {
  const picture = logo(t);
  // Without a logo one centred cell carries the left, top and right lines; with one, the two cells
  // share them and draw none between picture and text.
  if (!picture) return columns(td(firmDetails(t, 'center'), { class: ruled('Top', 'Left', 'Right') }));
  return columns([
    td(picture, { width: 35, class: ruled('Top', 'Left') }),
    td(firmDetails(t, 'right'), { width: 65, class: ruled('Top', 'Right') }),
  ]);
}

const amountInWordsTable = (t: V8Theme): string =>
  underBar(t, amountWordsHeading(t), totalInWords(t), 'center') +
  underBar(t, 'Payment Mode', printedPaymentMode(t), 'center');

/** Theme 5 has the words beside the amounts and the taxes below; the others have them the other way round. */
const amountHTMLForTheme5 = (t: V8Theme): string =>
  boxes([t.theme === 5 ? amountInWordsTable(t) : taxDetailsHtml(t), amountTable(t, 5)]);

const descriptionTable = (t: V8Theme): string => underBar(t, 'Description:', descriptionText(t));

/**
 * The counterpart of the row above it: theme 5 puts the taxes here, themes 6 to 8 the words.
 */
const descriptionAndDueDateHTMLForTheme5 = (t: V8Theme): string =>
  boxes([t.theme === 5 ? taxDetailsHtml(t) : amountInWordsTable(t), descriptionTable(t)]);

function termsAndSignature(t: V8Theme): string {
  const handOver = t.printDeliveryChallan ? ['Received By:', 'Delivered By:'] : [];
  // Terms and bank details are joined into one box, while the slot and each hand-over get their
  // own. Empty ones are filtered out, since `boxes` would otherwise give them width.
  const others = [
    underBar(t, 'Terms and conditions:', termsText(t)) + headed(headingBar(t, 'Bank details:'), bankRows(t)),
    upiSlot(t),
    ...handOver.map((heading) => headed(headingBar(t, heading), HANDWRITTEN_ROWS)),
  ].filter(Boolean);
  const signed = signatureBlock(t);
  // A signature on its own gets an empty box to its left and so stays in the right half. With
  // terms, slot and two hand-overs it becomes the fifth box, each 20 wide. If there is nothing at
  // all, both strings are empty and `boxes` returns nothing.
  return boxes(others.length === 0 ? ['', signed] : [...others, ...(signed ? [signed] : [])], WITH_THE_REST);
}

export const themes5To8 = (t: V8Theme): Content => [
  transactionHeader(t, 5),
  companyHeaderForTheme5(t),
  partyInfoAndTxnHeaderData(t, 5),
  itemDetails(t),
  t.amountsShown && [amountHTMLForTheme5(t), descriptionAndDueDateHTMLForTheme5(t)],
  termsAndSignature(t),
  acknowledgement(t),
];
