/*
 * Assembles the premium themes 11 and 12, which differ in the company header and in the colour of
 * the bank lines. The foot is one row, with payment, notes and signature on the left and the
 * amounts on the right. Copy boxes, hand-over boxes and payment block come from theme 10.
 * `bottomDesign11` is separate: it takes a finished body and wraps it, so it has to run after the
 * sections are drawn.
 */
import { premiumAmountTable } from './amount-tables';
import {
  amountWordsHeading,
  descriptionText,
  signatureCaption,
  signatureImg,
  termsText,
  totalInWords,
} from './foot-parts';
import { itemDetails } from './item-table';
import { type Content, columns, div, narrowTable, p, row, table, tbody, td, tfoot, WITH_THE_REST } from './markup';
import { premiumAcknowledgement } from './premium-acknowledgement';
import { companyHeader11, companyHeader12, premiumHeading, premiumPartyAndTxn } from './premium-header';
import { copyCountHTML10, deliveryBoxes, paymentBlock, SLATE } from './theme-10';
import type { V8Theme } from './v8-theme';

const premiumCopyCount = (t: V8Theme): string => copyCountHTML10(t, 'margin-bottom:10px');

function premiumLeftFooter(t: V8Theme): Content {
  // Uses theme 10's section class for the spacing, and prints no heading when the text is empty.
  const note = (heading: string, text: string) =>
    text && table([premiumHeading(t, heading), row(text)], { class: 'theme10amountSection onOnePage' });
  return [
    note('Description', descriptionText(t)),
    t.amountsShown && note(amountWordsHeading(t), totalInWords(t)),
    note('Terms And Conditions', termsText(t)),
    deliveryBoxes(t),
  ];
}

function premiumSignature(t: V8Theme): string {
  // The box has a fixed height and least width, so the line under it keeps its place whatever the
  // picture's size. At a ratio of 0.8 it is about 51px high and at least 134px wide.
  const picture = div(signatureImg(t, 64), {
    style: `height:${t.px(64)};min-width:${t.px(168)};padding:0 10px 4px;border-bottom:1px solid #ececec`,
  });
  const caption = p(signatureCaption(t), { class: 'boldText', style: `font-size:${t.px(20)}` });
  return narrowTable(row([p(`For, ${t.d.firm.firmName}`), picture, caption], { align: 'center' }), WITH_THE_REST);
}

function premiumFooter(t: V8Theme): string {
  // `premiumSignature` draws its frame without looking at the options, so the check has to be made
  // here.
  const left = [
    paymentBlock(t, premiumHeading(t, 'Pay To-'), t.theme === 12 ? SLATE : undefined),
    premiumLeftFooter(t),
    t.options.signature && premiumSignature(t),
  ];
  // The right cell stays when amounts are hidden, so the left column keeps its 60.
  return columns([
    td(left, { width: 60, valign: 'top', style: 'padding:12px 15.4px 0 0' }),
    td(t.amountsShown && premiumAmountTable(t), { width: 40, valign: 'top', style: 'padding:12px 0 0 15.4px' }),
  ]);
}

export const themes11And12 = (t: V8Theme): Content => [
  premiumCopyCount(t),
  t.theme === 11 ? companyHeader11(t) : companyHeader12(t),
  premiumPartyAndTxn(t),
  itemDetails(t),
  premiumFooter(t),
  premiumAcknowledgement(t),
];

/** The band at the foot of theme 11's sheets. The empty footer row is repeated on each sheet and keeps its room free. */
export function bottomDesign11(t: V8Theme, body: Content): Content {
  const atFoot = 'position:absolute;right:0;bottom:0';
  // The later strip is painted over the earlier one: the rounded 45px piece in the darker colour
  // covers the right 60 of the 25px strip. Its height equals that of the empty footer row in the
  // style sheet, and the two must change together or the text runs under the band.
  const band = [
    div('', { width: 100, style: [atFoot, `height:25px;background-color:${t.color}`] }),
    div('', { width: 60, style: [atFoot, `height:45px;background-color:${t.primary};border-top-left-radius:50px`] }),
  ];
  // The whole body becomes one table row, because browsers repeat a table's footer on each printed
  // page. Its cell has no padding, so the content keeps its width.
  return [
    table([tbody(row(body, { class: 'noPadding' })), tfoot(row('', { class: 'brandingDummyFooterForSpacing' }))]),
    div(band, { class: 'brandingFooter hideOnScreen' }),
  ];
}
