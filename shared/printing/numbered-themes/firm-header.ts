import { labelled } from '../print-text';
import { firmNameLine, firmTexts, HEADER_FIELDS, logo } from './head-parts';
import { type Align, type Content, columns, div, joined, paragraphs, row, table, td, whole } from './markup';
import type { V8Theme } from './v8-theme';

/** The firm at the top of themes 1 to 4. */

type FirmTexts = ReturnType<typeof firmTexts>;

const NAME_ID = 'id="headerFirmName"';

const firmTaxLine = (firm: FirmTexts): string => joined([firm.strnLine, firm.stateLine, firm.tinLine], ', ');

const emailText = ({ email }: FirmTexts): string => labelled(' ', whole(labelled('Email: ', email)));

/** The firm in up to four lines: name, address, phone with e-mail, and tax number with state. */
export function firmDetails(t: V8Theme, align: Align, nameAttributes?: string): Content {
  const firm = firmTexts(t);
  const contact = labelled('Phone no.: ', firm.phone) + emailText(firm);
  return [
    firmNameLine(firm.name, align, nameAttributes),
    paragraphs([firm.address, contact, firmTaxLine(firm)], { align, class: 'bigTextSize' }),
    HEADER_FIELDS,
  ];
}

/** Address, phone and e-mail run on in one paragraph. */
function centredDetails(firm: FirmTexts, address: string, nameAttributes?: string): Content {
  const contact = address + labelled(address ? ', Ph. no.: ' : 'Phone no.: ', firm.phone) + emailText(firm);
  return [
    firmNameLine(firm.name, 'center', nameAttributes),
    paragraphs([contact, firmTaxLine(firm)], { align: 'center', class: 'bigTextSize partyAddressPadding' }),
    HEADER_FIELDS,
  ];
}

function detailsWithLogo(t: V8Theme, picture: string): string {
  const details = (align: Align) => firmDetails(t, align, NAME_ID);
  switch (t.options.logoAlign) {
    case 'center':
      return table([row(picture, { align: 'center' }), row(details('center'))]);
    case 'right':
      return columns([td(details('left'), { width: 60 }), td(picture, { width: 40, align: 'right' })]);
    default:
      return columns([td(picture, { width: 40 }), td(details('right'), { width: 60 })]);
  }
}

export function companyHeader(t: V8Theme): string {
  const firm = firmTexts(t);
  const picture = logo(t);
  const address = firm.phone ? firm.address : firm.addressInOneLine;
  const content = picture ? detailsWithLogo(t, picture) : centredDetails(firm, address, NAME_ID);
  const colors = t.theme === 3 ? t.bar : 'background-color:#ffffff;color:#000000';
  return div(div(content, { style: colors }), { style: `padding-bottom:${t.px(10)}` });
}

/** Theme 4 has neither logo nor colour. */
export function oldCompanyHeader(t: V8Theme): Content {
  const firm = firmTexts(t);
  return centredDetails(firm, labelled('Address: ', firm.addressInOneLine));
}
