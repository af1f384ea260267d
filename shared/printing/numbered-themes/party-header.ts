import { labelled } from '../print-text';
import { documentFacts, hasCopyBoxes, partyTexts, referenceFacts, shippingOf, title } from './head-parts';
import { v8CopyBox } from './icons';
import { ALL_RULED, bold, type Content, columns, div, holder, p, paragraphs, row, table, td, th, tr } from './markup';
import type { V8Theme } from './v8-theme';

/** The title, the party and the particulars of themes 1 to 10. `look` is the theme whose look they take. */

const COPY_LABELS = ['Original for Recipient ', 'Duplicate for Transporter', 'Triplicate for Supplier '];

function copyBoxes(t: V8Theme, color: string | undefined): string {
  const rows = COPY_LABELS.map((label, index) =>
    tr([
      td(label, { width: 95, align: 'right', class: 'copyPrintNumberClass', style: color && `color:${color}` }),
      td(v8CopyBox(t.copy === index + 1, color ?? 'gray'), { style: `padding:1px 1px 1px ${t.px(5)}` }),
    ]),
  );
  return table(rows);
}

export function transactionHeader(t: V8Theme, look = t.theme): string {
  const color = look === 1 || look === 3 ? t.ink : undefined;
  const style = [
    color && `color:${color}`,
    (look === 1 || look === 2) && `border-top:${t.px(3)} solid`,
    look === 1 && `border-bottom:${t.px(3)} solid`,
  ];
  const large = 'biggerTextSize boldText';
  return columns(
    [
      td('', { width: 33, class: large, style }),
      td(title(t), {
        width: 34,
        align: 'center',
        class: large,
        style: [style, look === 4 && 'text-decoration:underline'],
      }),
      td(hasCopyBoxes(t) && copyBoxes(t, color), { width: 33, align: 'right', class: 'noPadding', style }),
    ],
    { style: look <= 3 && `margin-bottom:${t.px(15)}` },
  );
}

function blockHeading(t: V8Theme, look: number, heading: string): string {
  if (look === 9) return row(heading);
  return tr(th(heading, { align: 'left' }), {
    class: look === 5 && 'borderBottomForTxn',
    style: (look === 3 || look === 5) && t.bar,
  });
}

export function partyInfoTable(t: V8Theme, look = t.theme): string {
  const party = partyTexts(t);
  const heading = look === 3 || look === 9 ? party.heading : `${party.heading}:`;
  const details = [
    party.address,
    labelled('Contact No.: ', party.phone),
    labelled(party.taxLabel, party.taxNumber),
    labelled('State: ', party.state),
  ];
  return table([
    look !== 4 && blockHeading(t, look, heading),
    row([look === 4 && heading, party.name], { class: 'boldText bigTextSize' }),
    party.hasParty && details.map((line) => line && row(line)),
  ]);
}

function referenceColumn(t: V8Theme): Content {
  const facts = documentFacts(t);
  const inBold = [labelled(facts.numberLabel, facts.number), `Date: ${facts.date}`, labelled('Time: ', facts.time)];
  return [
    paragraphs([labelled('Place of supply: ', facts.place), ...inBold.map((line) => line && bold(line))]),
    facts.dueDate && p(bold(`Due Date: ${facts.dueDate}`), { class: 'topPadding' }),
    div('', { with: 'id="txnPDFUDF"' }),
    paragraphs(referenceFacts(facts).map((fact) => labelled(...fact))),
  ];
}

export function partyInfoAndTxnHeaderData(t: V8Theme, look = t.theme): string {
  const shipping = shippingOf(t);
  const width = 100 / (shipping ? 3 : 2);
  const rules = look === 5 && ALL_RULED;
  const color = look === 2 || look === 3 ? t.ink : '#000000';
  const shippingBlock =
    shipping && table([blockHeading(t, look, `Shipping ${shipping.direction}`), row(shipping.address)]);
  return columns(
    [
      holder(partyInfoTable(t, look), width, rules),
      shippingBlock && holder(shippingBlock, width, rules),
      td(referenceColumn(t), { width, align: 'right', valign: 'middle', class: rules, style: `color:${color}` }),
    ],
    { class: look === 10 && 'theme10SectionPadding' },
  );
}
