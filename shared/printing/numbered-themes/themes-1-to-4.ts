/*
 * Assembles themes 1 to 4, which share one layout: header, title, party, items, amounts with
 * notes, signature and acknowledgement. Theme 4 differs in its company header and in how `heading`
 * and `note` place a label and its text. Notes, terms and bank details are built inside the
 * amounts section, so they go when amounts are hidden, while the signature row stays.
 */
import { acknowledgement } from './acknowledgement';
import { amountTable } from './amount-tables';
import { companyHeader, oldCompanyHeader } from './firm-header';
import {
  amountWordsHeading,
  bankRows,
  descriptionText,
  HANDWRITTEN_ROWS,
  headingBar,
  printedPaymentMode,
  signatureBlock,
  taxDetailsHtml,
  termsText,
  totalInWords,
  upiSlot,
} from './foot-parts';
import { itemDetails } from './item-table';
import { bold, type Content, columns, ON_ONE_PAGE, row, table, td, WITH_THE_REST } from './markup';
import { partyInfoAndTxnHeaderData, transactionHeader } from './party-header';
import type { V8Theme } from './v8-theme';

/** Theme 4 runs a text on behind its bold label, where the others put it under a coloured bar. */
const heading = (t: V8Theme, label: string, runOn = '', above = 10): string =>
  t.theme === 4 ? row(`${bold(label)} ${runOn}`, { style: `padding-top:${t.px(above)}` }) : headingBar(t, label);

/**
 * In theme 4 the text goes into the heading row itself; elsewhere it gets a row of its own. So
 * `above` has an effect only in theme 4 and `below` only in the others: the 5 passed for the terms
 * changes nothing in theme 4.
 */
function note(t: V8Theme, label: string, text: string, { above = 10, below = 15 } = {}): Content {
  if (!text) return '';
  return [heading(t, label, text, above), t.theme !== 4 && row(text, { style: `padding-bottom:${t.px(below)}` })];
}

const termsAndConditions = (t: V8Theme): Content => note(t, 'Terms and conditions:', termsText(t), { below: 5 });

const leftCell = (t: V8Theme, content: Content, width: number): string =>
  td(content, { width, valign: 'top', style: `padding:0 ${t.px(10)} ${t.px(5)} 0` });

const rightCell = (t: V8Theme, content: Content): string =>
  td(content, { width: 45, valign: 'top', style: `padding:0 0 ${t.px(5)}` });

function amountAndDescription(t: V8Theme): string {
  const bank = bankRows(t);
  // Each group gets its own table that is kept on one page, so a page break falls between notes
  // and not inside one. Groups without text are empty strings and pass through the map without
  // becoming a table.
  const notes = [
    note(t, `${amountWordsHeading(t)}: `, totalInWords(t), { above: 20 }),
    note(t, 'Payment mode:', printedPaymentMode(t)),
    note(t, 'Description:', descriptionText(t)),
    termsAndConditions(t),
    bank && [heading(t, 'Bank details:'), bank],
  ].map((rows) => rows && table(rows, ON_ONE_PAGE));
  return columns([leftCell(t, [taxDetailsHtml(t), notes], 55), rightCell(t, amountTable(t))], {
    style: `margin-bottom:${t.px(10)}`,
  });
}

function signature(t: V8Theme): string {
  const signed = signatureBlock(t);
  const handOver = t.printDeliveryChallan ? ['Received By:', 'Delivered By:'] : [];
  // Empty blocks are removed first, because the count of those left sets the width of each.
  const blocks = [upiSlot(t), ...handOver.map((label) => table([heading(t, label), HANDWRITTEN_ROWS])), signed].filter(
    Boolean,
  );
  if (blocks.length === 0) return '';
  // The signature is first only when there is neither a payment slot nor a hand-over block. It
  // then goes to the right, in the same 55 to 45 split as the amounts above. Otherwise all blocks
  // share the row equally: slot, two hand-overs and signature get 25 each.
  const cells =
    blocks[0] === signed
      ? [leftCell(t, '', 55), rightCell(t, signed)]
      : blocks.map((block) => leftCell(t, block, 100 / blocks.length));
  return columns(cells, WITH_THE_REST);
}

export const themes1To4 = (t: V8Theme): Content => [
  t.theme === 4 ? oldCompanyHeader(t) : companyHeader(t),
  transactionHeader(t),
  partyInfoAndTxnHeaderData(t),
  itemDetails(t),
  t.amountsShown && amountAndDescription(t),
  signature(t),
  acknowledgement(t),
];
