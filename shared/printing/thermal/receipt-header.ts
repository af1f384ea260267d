/*
 * Writes the top of a receipt: first the firm's block, then the lines that identify the party and
 * the document. Both entry points only append to the shared writer, so their caller decides what
 * stands between them. Most fields are optional, and the document type decides which labels and
 * tax lines appear.
 */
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
import { dayText, labelled } from '../print-text';
import { printPartyDetails, tinText } from '../text-settings';
import type { ReceiptCopy } from './receipt-copy';
import { LARGE } from './v8-thermal-text';

/**
 * Only these types print the firm's tax numbers; for the others the line is built and then left
 * out.
 */
const WITH_TAX_NUMBER: readonly number[] = [
  T.TXN_TYPE_SALE,
  T.TXN_TYPE_SALE_ORDER,
  T.TXN_TYPE_ESTIMATE,
  T.TXN_TYPE_DELIVERY_CHALLAN,
];

export function printCompanyHeader({ document, get, txnType, out }: ReceiptCopy): void {
  const firm = printedFirm(document, get);
  // A name typed over several lines becomes one heading per line.
  if (firm.name) for (const line of firm.name.split('\n')) out.printHeading(line, LARGE);
  const taxLine = labelled('STRN: ', firm.gstin) + labelled(`${tinText(get)}: `, firm.tin);
  const state = labelled('State: ', stateText(document.firm.firmState));
  for (const text of [firm.address, state, firm.phone, firm.email]) out.printLines(text, 'center');
  if (WITH_TAX_NUMBER.includes(txnType)) out.printLines(taxLine, 'center');
}

const REFERENCE_LABELS: Readonly<Record<number, string>> = {
  [T.TXN_TYPE_SALE]: 'Invoice No: ',
  [T.TXN_TYPE_PURCHASE]: 'Bill No: ',
  [T.TXN_TYPE_SALE_RETURN]: 'Return No: ',
  [T.TXN_TYPE_PURCHASE_RETURN]: 'Return No: ',
  [T.TXN_TYPE_SALE_ORDER]: 'Order No: ',
  [T.TXN_TYPE_PURCHASE_ORDER]: 'Order No: ',
  [T.TXN_TYPE_ESTIMATE]: 'Ref No.',
  [T.TXN_TYPE_DELIVERY_CHALLAN]: 'Challan No.',
  [T.TXN_TYPE_CASHIN]: 'Receipt No.',
  [T.TXN_TYPE_CASHOUT]: 'Receipt No.',
};

function getTxnRefText(txnType: number, number: string | undefined): string {
  // A sale numbered 12 gives ' Invoice No: 12'. A missing number, or a type without a label, gives
  // an empty text, which the caller takes as nothing to print.
  return number && txnType in REFERENCE_LABELS ? ` ${REFERENCE_LABELS[txnType]}${number}` : '';
}

/** The document's number ends the first of these lines, or stands alone when there is none. */
function printPartyLines({ document, get, txnType, out }: ReceiptCopy): void {
  // Only an explicit false means that there is no party. The empty object then leaves address,
  // phone and tax undefined, so none of them makes a line.
  const { address, phoneNumber, tax } = document.party.hasParty === false ? {} : document.party;
  // The party details setting hides the address and the phone, but not the tax number or the place
  // of supply.
  const detail = (text: string | undefined) => (printPartyDetails(get) && text?.trim() ? text : '');
  const tellsPlace =
    document.party.hasParty !== false && txnType !== T.TXN_TYPE_EXPENSE && txnType !== T.TXN_TYPE_PURCHASE_ORDER;
  // Blank entries are dropped before the first is taken, so without an address the next detail
  // moves up to share its row with the reference.
  const [first, ...others] = [
    detail(address),
    tellsPlace ? placeOfSupply(document, get) : '',
    labelled('Ph.: ', detail(phoneNumber)),
    tax ? (tax.label === 'STRN' ? 'STRN:' : `${tax.label}: `) + tax.value : '',
  ].filter(Boolean);

  const number = document.transaction.txnRefNumberChar?.trim();
  const reference = getTxnRefText(txnType, number);
  if (first) out.printIn2Cols(first, reference);
  else if (reference) out.printTextOnRight(reference);
  for (const line of others) out.printTextOnLeft(line);
}

function printDueDate({ document, get, txnType, out }: ReceiptCopy): void {
  if (txnType !== T.TXN_TYPE_EXPENSE) out.printLines(labelled('Due Date : ', dueDate(document, get)), 'right');
}

export function printPartyInfoAndTxnHeaderData(receipt: ReceiptCopy): void {
  const { document, get, txnType, out } = receipt;
  const { party, transaction, shipping } = document;
  // The date is printed even when the name is hidden or missing; the left column is then empty.
  const name = party.hasParty !== false && printPartyDetails(get) ? party.fullName : '';
  out.printIn2Cols(name ?? '', `Date: ${documentDate(document)}`);
  const time = documentTime(document, get);
  if (time) out.printIn2Cols('', `Time: ${time}`);
  printPartyLines(receipt);

  // Challans give false and types without a direction give undefined; both skip the shipping
  // address.
  const direction = txnType !== T.TXN_TYPE_DELIVERY_CHALLAN && SHIPPING_DIRECTION[txnType];
  if (direction && shipping?.address?.trim()) out.printLines(`Ship ${direction}:\n${shipping.address}`);
  out.printLines(labelled('PO Date : ', dayText(transaction.poDateIso, 'd/m/y')), 'right');
  out.printLines(labelled('PO No.: ', transaction.poNumber?.trim()), 'right');
  for (const { name, value } of transaction.ownFields ?? [])
    out.printLines(name ? `${name}: ${value}` : value, 'right');
  printDueDate(receipt);
}
