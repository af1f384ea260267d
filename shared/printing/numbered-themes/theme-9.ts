/*
 * Draws theme 9 as a grid of ruled halves. The top grid has company and party on the left and the
 * document's facts on the right; below the items come the amount in words beside the amounts, then
 * terms beside bank details and signature. Neighbouring boxes share their lines: each cell rules
 * only some of its sides, so a changed border in one cell can double or open a line next to it.
 * The middle grid and the tax table drop out together when amounts are hidden.
 */
import { TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { KINDS } from '../document-kinds';
import { termsFor } from '../terms';
import { acknowledgement } from './acknowledgement';
import { amountTable } from './amount-tables';
import {
  amountWordsHeading,
  bankRows,
  descriptionText,
  HANDWRITTEN_ROWS,
  headed,
  headingRow,
  printedPaymentMode,
  signatureBlock,
  termsText,
  totalInWords,
  upiSlot,
} from './foot-parts';
import { documentFacts, type Fact, firmLineByLine, isTold, logo, shippingOf } from './head-parts';
import { taxCodeDistributionTableForTheme9 } from './hsn-tax-table';
import { itemDetails } from './item-table';
import {
  ALL_RULED,
  bold,
  type Content,
  columns,
  div,
  holder,
  joined,
  ON_ONE_PAGE,
  row,
  ruled,
  table,
  td,
  tr,
  WITH_THE_REST,
} from './markup';
import { partyInfoTable, transactionHeader } from './party-header';
import type { V8Theme } from './v8-theme';

/** A grid of half-page boxes without any colour. */

const halves = (left: Content, right: Content): string =>
  columns([holder(left, 50, ALL_RULED), holder(right, 50, ruled('Top', 'Bottom', 'Right'))], ON_ONE_PAGE);

/** The text stands beside the logo, or below one that leaves it no room. */
function companyHeaderForTheme9(t: V8Theme): string {
  // The text asks for 55% of the row and may grow. If the logo and the gap leave less than that,
  // the text wraps below and takes the full width.
  const content = [logo(t, 105), div(firmLineByLine(t), { style: 'flex:1 1 55%' })];
  const sideBySide = div(content, { style: `display:flex;flex-wrap:wrap;align-items:center;gap:${t.px(10)}` });
  return table(row(sideBySide, { class: ruled('Bottom') }));
}

/**
 * Gathers label and text pairs in print order, with the user's own fields last. The number's label
 * comes from the document kind and falls back to 'No.'.
 */
function gridFacts(t: V8Theme): Fact[] {
  const facts = documentFacts(t);
  const all: Fact[] = [
    [KINDS[t.txnType]?.refLabel ?? 'No.', facts.number],
    ['Date', joined([facts.date, facts.time], ', ') || ' '],
    ['Due Date:', facts.dueDate],
    ['E-way Bill number', facts.ewayBill],
    ['Place of supply', facts.place],
    ['Reverse charge', facts.reverseCharge],
    ['PO date', facts.poDate],
    ['PO number', facts.poNumber],
    [`${facts.returned} No.`, facts.returnedNumber],
    [`${facts.returned} date`, facts.returnedDate],
    ...facts.ownFields.map(({ name, value }): Fact => [name, value]),
  ];
  // Filtering has to come before the facts are paired into rows, so that the remaining ones close
  // up and leave no holes in the grid.
  return all.filter(isTold);
}

function txnDataHeaderForTheme9(t: V8Theme): string {
  const texts = gridFacts(t).map(([label, text]) => `${label}<br/>${bold(text)}`);
  // Two facts go in each row. Five facts give three rows, and the last reads `texts[5]`, which is
  // undefined; its cell is still drawn, so the ruled line runs across the full width.
  const rows = Array.from({ length: Math.ceil(texts.length / 2) }, (_, index) =>
    tr([
      td(texts[2 * index], { width: 50, class: ruled('Bottom', 'Right') }),
      td(texts[2 * index + 1], { width: 50, class: ruled('Bottom') }),
    ]),
  );
  // Direction and address each span both columns, as they are not part of the pairs above.
  const shipping = shippingOf(t);
  const shippingRows =
    shipping && [`Ship ${shipping.direction}`, shipping.address].map((text) => row(text, { with: 'colspan="2"' }));
  return table([rows, shippingRows], { with: 'id="txnHeader"' });
}

function amountInWordsAndDescriptionForTheme9(t: V8Theme): string {
  // The heading is bound to its text, so an empty description or payment mode leaves out both
  // rows. The amount in words has no such check, because the whole block is built only when
  // amounts are shown.
  const note = (heading: string, text: string) => text && [row(heading, { class: ruled('Top') }), row(bold(text))];
  return table([
    row(amountWordsHeading(t)),
    row(bold(totalInWords(t))),
    note('Description', descriptionText(t)),
    note('Payment Mode', printedPaymentMode(t)),
  ]);
}

function termsAndSignatureForTheme9(t: V8Theme): string {
  const terms = termsText(t);
  // Two conditions must hold: the document prints as a challan, and the terms settings for
  // delivery challans are on. The other themes in these files look at the first alone.
  const handsOver = t.printDeliveryChallan && termsFor(t.get, T.TXN_TYPE_DELIVERY_CHALLAN)?.on;
  const left = joined([
    headed(headingRow('Terms and conditions:'), terms && row(terms)),
    handsOver && table([headingRow('Received By:'), HANDWRITTEN_ROWS, headingRow('Delivered By:'), HANDWRITTEN_ROWS]),
    upiSlot(t),
  ]);
  const bank = headed(headingRow("Company's Bank details:"), bankRows(t));
  const signed = signatureBlock(t);
  // Leaves before the frame is built, or a document with none of the three would end in an empty
  // ruled box.
  if (!left && !bank && !signed) return '';
  const right = table([
    bank && row(bank, { class: 'noPadding' }),
    signed && row(signed, { class: ['noPadding', ruled('Top', 'Left')] }),
  ]);
  // Both cells are drawn even if one side is empty, so the other keeps its half. The right one is
  // aligned to the bottom, which keeps the signature at the foot when the terms are long.
  return columns(
    [
      holder(left, 50, ruled('Bottom', 'Left')),
      td(right, { width: 50, valign: 'bottom', class: ['noPadding', ruled('Bottom', 'Right')] }),
    ],
    WITH_THE_REST,
  );
}

const companyPartyAndTxnHeaderForTheme9 = (t: V8Theme): string =>
  halves([companyHeaderForTheme9(t), partyInfoTable(t)], txnDataHeaderForTheme9(t));

const amountAndDescriptionHTMLForTheme9 = (t: V8Theme): string =>
  halves(amountInWordsAndDescriptionForTheme9(t), amountTable(t));

export const theme9 = (t: V8Theme): Content => [
  transactionHeader(t, 5),
  companyPartyAndTxnHeaderForTheme9(t),
  itemDetails(t),
  t.amountsShown && [amountAndDescriptionHTMLForTheme9(t), taxCodeDistributionTableForTheme9(t)],
  termsAndSignatureForTheme9(t),
  acknowledgement(t),
];
