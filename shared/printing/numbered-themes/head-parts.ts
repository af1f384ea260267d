import { escapeHtml } from '../../format/html';
import { Queries } from '../../settings/keys';
import { isOne } from '../../settings/stored-settings';
import { TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import {
  documentDate,
  documentTime,
  dueDate,
  placeOfSupply,
  printedFirm,
  SHIPPING_DIRECTION,
  stateText,
} from '../document-details';
import { KINDS } from '../document-kinds';
import { transactionString } from '../document-title';
import { safeImageSrc } from '../pictures';
import { dmy, labelled } from '../print-text';
import { gstOn, printPartyDetails, tinText } from '../text-settings';
import { type Align, type Content, div, image, p, paragraphs, whole } from './markup';
import { multiline, type V8Theme } from './v8-theme';

/** What stands above the items in every theme, as HTML. Each theme words and places it in its own way. */

export const title = ({ raw, get }: V8Theme): string => escapeHtml(transactionString(raw, get));

const COPY_TYPES: readonly number[] = [
  T.TXN_TYPE_SALE,
  T.TXN_TYPE_PURCHASE,
  T.TXN_TYPE_EXPENSE,
  T.TXN_TYPE_SALE_RETURN,
  T.TXN_TYPE_PURCHASE_RETURN,
];

export const hasCopyBoxes = (t: V8Theme): boolean => t.options.copyTitles && COPY_TYPES.includes(t.txnType);

const logoSrc = (t: V8Theme) => t.options.logo && safeImageSrc(t.raw.firm.logoDataUrl);

/** As high as its theme wants it, but never wider than its place. */
export function logo(t: V8Theme, height = 84): string {
  const source = logoSrc(t);
  return source ? image(source, `height:${t.px(height)};max-width:100%;object-fit:contain`) : '';
}

export function firmTexts({ raw, get }: V8Theme) {
  const firm = printedFirm(raw, get);
  return {
    name: escapeHtml(firm.name),
    address: multiline(firm.address),
    addressInOneLine: escapeHtml(firm.address),
    phone: escapeHtml(firm.phone),
    email: whole(escapeHtml(firm.email)),
    strnLine: whole(labelled('STRN: ', escapeHtml(firm.gstin))),
    stateLine: whole(labelled('State: ', escapeHtml(stateText(firm.state)))),
    tinLine: labelled(`${tinText(get)}: `, escapeHtml(firm.tin)),
  };
}

export const HEADER_FIELDS = div('', { with: 'id="uDFHeaderFields"' });

export const firmNameLine = (name: string, align: Align, attributes?: string): string =>
  name && p(name, { align, class: 'companyNameHeaderTextSize boldText', with: attributes });

/** The firm with each of its particulars on a line of its own. */
export function firmLineByLine(t: V8Theme): Content {
  const { name, address, phone, email, strnLine, stateLine, tinLine } = firmTexts(t);
  const lines = [address, labelled('Phone no.: ', phone), labelled('Email: ', email), strnLine, stateLine, tinLine];
  return [firmNameLine(name, 'left'), paragraphs(lines, { align: 'left', class: 'bigTextSize' }), HEADER_FIELDS];
}

const PARTY_HEADINGS: Readonly<Record<number, string>> = {
  [T.TXN_TYPE_SALE]: 'Bill To',
  [T.TXN_TYPE_PURCHASE]: 'Bill From',
  [T.TXN_TYPE_CASHIN]: 'Received From',
  [T.TXN_TYPE_CASHOUT]: 'Paid To',
  [T.TXN_TYPE_EXPENSE]: 'Expense For',
  [T.TXN_TYPE_SALE_RETURN]: 'Return From',
  [T.TXN_TYPE_PURCHASE_RETURN]: 'Return To',
  [T.TXN_TYPE_SALE_ORDER]: 'Order From',
  [T.TXN_TYPE_ESTIMATE]: 'Estimate For',
  [T.TXN_TYPE_PURCHASE_ORDER]: 'Order To',
  [T.TXN_TYPE_OTHER_INCOME]: 'Other Income From',
  [T.TXN_TYPE_DELIVERY_CHALLAN]: 'Delivery Challan For',
  [T.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED]: 'Received From',
  [T.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID]: 'Paid To',
};

/** The switch for party details hides who the party is, but never what the tax office asks for. */
export function partyTexts({ raw: { party }, d, get, txnType }: V8Theme) {
  const detail = (text: string | undefined) => (printPartyDetails(get) ? multiline(text) : '');
  const { tax } = d.party;
  return {
    heading: PARTY_HEADINGS[txnType] ?? 'Party details',
    hasParty: party.hasParty !== false,
    name: detail(party.fullName),
    address: detail(party.address),
    phone: detail(party.phoneNumber),
    taxLabel: tax?.label === 'STRN' ? 'STRNNumber: ' : `${tax?.label} Number: `,
    taxNumber: tax?.value ?? '',
    state: gstOn(get) ? whole(escapeHtml(stateText(party.state?.trim()))) : '',
  };
}

export function shippingOf({ raw, txnType }: V8Theme): { direction: string; address: string } | undefined {
  const direction = SHIPPING_DIRECTION[txnType];
  const address = multiline(raw.shipping?.address);
  return direction && address ? { direction, address } : undefined;
}

const RETURNED_DOCUMENT: Readonly<Record<number, string>> = {
  [T.TXN_TYPE_SALE_RETURN]: 'Invoice',
  [T.TXN_TYPE_PURCHASE_RETURN]: 'Bill',
};

export function documentFacts({ raw, d, get, txnType }: V8Theme, writeDate = dmy) {
  const { transaction } = raw;
  const returned = RETURNED_DOCUMENT[txnType];
  const isBought = txnType === T.TXN_TYPE_PURCHASE || txnType === T.TXN_TYPE_PURCHASE_RETURN;
  const tellsReverseCharge = isBought && isOne(get, Queries.SETTING_ENABLE_REVERSE_CHARGE);
  return {
    numberLabel: txnType in KINDS && txnType !== T.TXN_TYPE_OTHER_INCOME ? `${KINDS[txnType]!.refLabel}: ` : '',
    number: whole(d.transaction.txnRefNumberChar?.trim()),
    date: escapeHtml(documentDate(raw, writeDate)),
    time: documentTime(raw, get),
    dueDate: dueDate(raw, get, writeDate),
    place: whole(escapeHtml(stateText(placeOfSupply(raw, get)))),
    returned,
    returnedNumber: returned && whole(d.transaction.returnRefNumber),
    returnedDate: returned && writeDate(transaction.returnDateIso),
    poDate: writeDate(transaction.poDateIso),
    poNumber: whole(d.transaction.poNumber),
    ewayBill: d.transaction.ewayBillNumber,
    ownFields: d.transaction.ownFields,
    reverseCharge: tellsReverseCharge ? (transaction.reverseCharge ? 'Yes' : 'No') : '',
  };
}

export type Fact = [label: string, text: string | undefined];

export const isTold = ([, text]: Fact): boolean => Boolean(text);

/** The papers that a document refers to, and whether its tax is under reverse charge. */
export const referenceFacts = (facts: ReturnType<typeof documentFacts>): Fact[] => [
  [`${facts.returned} No.: `, facts.returnedNumber],
  [`${facts.returned} date: `, facts.returnedDate],
  ['PO date: ', facts.poDate],
  ['PO number: ', facts.poNumber],
  ['E-way Bill number: ', facts.ewayBill],
  ['Reverse charge: ', facts.reverseCharge],
  ...facts.ownFields.map(({ name, value }): Fact => [name && `${name}: `, value]),
];
