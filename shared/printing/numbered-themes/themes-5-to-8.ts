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
  paymentModeText,
  signatureBlock,
  taxDetailsHtml,
  termsText,
  totalInWords,
  upiSlot,
} from './foot-parts';
import { logo } from './head-parts';
import { itemDetails } from './item-table';
import { ALL_RULED, type Align, type Content, columns, holder, ON_ONE_PAGE, row, ruled, td } from './markup';
import { partyInfoAndTxnHeaderData, transactionHeader } from './party-header';
import type { V8Theme } from './v8-theme';

/** The four themes that are a stack of ruled boxes. */

/** Boxes of one width, side by side; nothing when all are empty. */
function boxes(...blocks: string[]): string {
  const cells = blocks.map((block) => holder(block, 100 / blocks.length, ALL_RULED));
  return blocks.some(Boolean) ? columns(cells, ON_ONE_PAGE) : '';
}

const underBar = (t: V8Theme, heading: string, text: string, align?: Align): string =>
  headed(headingBar(t, heading, align), text && row(text, { align }));

function companyHeaderForTheme5(t: V8Theme): string {
  const picture = logo(t);
  if (!picture) return columns(td(firmDetails(t, 'center'), { class: ruled('Top', 'Left', 'Right') }));
  return columns([
    td(picture, { width: 35, class: ruled('Top', 'Left') }),
    td(firmDetails(t, 'right'), { width: 65, class: ruled('Top', 'Right') }),
  ]);
}

function amountBoxes(t: V8Theme): Content {
  const words =
    underBar(t, amountWordsHeading(t), totalInWords(t), 'center') +
    underBar(t, 'Payment Mode', paymentModeText(t), 'center');
  const [upper, lower] = t.theme === 5 ? [words, taxDetailsHtml(t)] : [taxDetailsHtml(t), words];
  return [boxes(upper, amountTable(t, 5)), boxes(lower, underBar(t, 'Description:', descriptionText(t)))];
}

function termsAndSignature(t: V8Theme): string {
  const handOver = t.printDeliveryChallan ? ['Received By:', 'Delivered By:'] : [];
  const others = [
    underBar(t, 'Terms and conditions:', termsText(t)) + headed(headingBar(t, 'Bank details:'), bankRows(t)),
    upiSlot(t),
    ...handOver.map((heading) => headed(headingBar(t, heading), HANDWRITTEN_ROWS)),
  ].filter(Boolean);
  const signed = signatureBlock(t);
  return others.length === 0 ? boxes('', signed) : boxes(...others, ...(signed ? [signed] : []));
}

export const themes5To8 = (t: V8Theme): Content => [
  transactionHeader(t, 5),
  companyHeaderForTheme5(t),
  partyInfoAndTxnHeaderData(t, 5),
  itemDetails(t),
  t.amountsShown && amountBoxes(t),
  termsAndSignature(t),
  acknowledgement(t),
];
