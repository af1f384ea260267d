import { escapeHtml } from '../../format/html';
import { StateCode } from '../../vocabulary/state-codes';
import { TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { printedFirm } from '../document-details';
import { dayText, labelled } from '../print-text';
import { tinText } from '../text-settings';
import {
  documentFacts,
  type Fact,
  firmTexts,
  isTold,
  logo,
  partyTexts,
  referenceFacts,
  shippingOf,
  title,
} from './head-parts';
import { BLACK_CONTACT_ICONS, WHITE_CONTACT_ICONS } from './icons';
import { type Content, columns, div, holder, image, p, paragraphs, row, table, td, tr } from './markup';
import type { V8Theme } from './v8-theme';

/** The upper half of themes 11 and 12. */

const HEADING = 21;

export const premiumHeadingStyle = (t: V8Theme): string => `font-size:${t.px(HEADING)};color:${t.ink}`;

export const premiumHeading = (t: V8Theme, heading: string): string => row(heading, { style: premiumHeadingStyle(t) });

/** Phone, e-mail and address side by side, each behind its picture. */
function premiumContactItems(
  t: V8Theme,
  icons: typeof WHITE_CONTACT_ICONS,
  textStyle: string,
  justify: string,
): string {
  const firm = firmTexts(t);
  const items = (['phone', 'email', 'address'] as const).map((kind) => {
    const icon = image(icons[kind], 'flex:none;height:12px;width:12px');
    const text = div(firm[kind], { class: kind !== 'address' && 'noWrap', style: textStyle });
    return firm[kind] && div([icon, text], { style: `flex:1 1 ${t.px(150)};display:flex;align-items:center;gap:5px` });
  });
  return div(items, { style: `display:flex;flex-wrap:wrap;gap:2px 10px;justify-content:${justify}` });
}

function firmTaxLines(t: V8Theme, colon: string): string {
  const { gstin, state, tin } = printedFirm(t.raw, t.get);
  const lines = [
    labelled('STRN: ', gstin),
    labelled(`State: ${StateCode.getStateCode(state)} - `, state),
    labelled(tinText(t.get) + colon, tin),
  ];
  return paragraphs(lines.map(escapeHtml), { class: 'bigTextSize' });
}

export function companyHeader11(t: V8Theme): Content {
  const dark = `background-color:${t.primary};color:white`;
  const contactText = `font-size:${t.px(17)};border-left:1px solid white;padding-left:5px`;
  const contacts = div(premiumContactItems(t, WHITE_CONTACT_ICONS, contactText, 'flex-end'), {
    style: [t.bar, 'flex:1 0 300px;box-sizing:border-box;padding:12px 12px 12px 36px;border-bottom-left-radius:150px'],
  });
  const name = paragraphs([firmTexts(t).name], { class: 'premiumThemeHeader', style: 'text-transform:capitalize' });
  const lower = [
    td([name, firmTaxLines(t, ' : ')], {
      width: 60,
      style: [dark, 'padding:6px 50px 10px 10px;border-bottom-right-radius:200px'],
    }),
    td('', { width: 5 }),
    td(title(t), { width: 35, valign: 'bottom', class: 'noPadding', style: `font-size:${t.px(40)}` }),
  ];
  return [
    div([div(logo(t), { style: 'min-width:100px;padding:6px 20px 6px 12px' }), contacts], {
      style: [dark, 'display:flex'],
    }),
    columns(lower, { style: `margin:-1px 0 ${t.px(10)}` }),
  ];
}

export const banner12 = (t: V8Theme, text: string, padding: string): string =>
  div(text, {
    align: 'center',
    class: 'boldText textUppercase',
    style: [t.bar, `font-size:${t.px(45)};padding:${padding}`],
  });

export function companyHeader12(t: V8Theme): Content {
  const name = td(firmTexts(t).name, { width: 50, class: 'premiumThemeHeader', style: `color:${t.ink}` });
  return [
    columns([holder(banner12(t, title(t), '5px 0'), 50), td(logo(t), { width: 50, align: 'right' })]),
    columns([name, td(firmTaxLines(t, ': '), { width: 25 }), td('', { width: 25 })]),
    columns(td(premiumContactItems(t, BLACK_CONTACT_ICONS, `font-size:${t.px(15)}`, 'flex-start')), {
      style: `margin-bottom:${t.px(10)}`,
    }),
  ];
}

const factRows = (facts: Fact[], labelClass: Content): Content =>
  facts
    .filter(isTold)
    .map(([label, text]) => tr([td(label, { width: 50, class: labelClass }), td(text, { width: 50 })]));

function premiumPartyInfo(t: V8Theme): string {
  const party = partyTexts(t);
  const facts: Fact[] = [
    ['Contact No.:', party.phone],
    [party.taxLabel, party.taxNumber],
    ['State: ', party.state],
  ];
  return table([
    premiumHeading(t, `${party.heading}:`),
    row(party.name, { class: 'boldText', style: `font-size:${t.px(30)}` }),
    party.address && row(party.address),
    party.hasParty && row(table(factRows(facts, t.theme === 11 && 'boldText')), { class: 'noPadding' }),
  ]);
}

function premiumTxnInfo(t: V8Theme): Content {
  const facts = documentFacts(t, (iso) => dayText(iso, 'd/m/y'));
  const numberIsHeading = t.theme === 12;
  const rows = factRows(
    [
      [facts.numberLabel, numberIsHeading ? '' : facts.number],
      ['Place of Supply:', facts.place],
      ['Date:', facts.date || ' '],
      ['Time:', facts.time],
      ['Due Date:', facts.dueDate],
      ...referenceFacts(facts),
    ],
    t.theme === 11 && 'boldText noPadding',
  );
  return [numberIsHeading && facts.number && table(premiumHeading(t, facts.numberLabel + facts.number)), table(rows)];
}

function premiumShipping(t: V8Theme): string {
  const shipping = shippingOf(t);
  if (!shipping || t.txnType === T.TXN_TYPE_SALE_ORDER || t.txnType === T.TXN_TYPE_PURCHASE_ORDER) return '';
  const heading = p(`Ship ${shipping.direction}${t.theme === 11 ? ' :' : ':'}`, { style: premiumHeadingStyle(t) });
  return columns(td([heading, p(shipping.address)], { style: `padding:${t.px(3)} 0` }));
}

export function premiumPartyAndTxn(t: V8Theme): string {
  const [party, details, shipping] = [premiumPartyInfo(t), premiumTxnInfo(t), premiumShipping(t)];
  const cells =
    t.theme === 11
      ? [holder(party, 33), holder('', 32), holder([details, shipping], 35)]
      : [holder(details, 33), holder(party, 33), holder(shipping, 34)];
  return columns(cells, { class: 'theme10SectionPadding' });
}
