import { Queries } from '../settings/keys';
import { isOne, notZero, type SettingReader } from '../settings/stored-settings';
import { StateCode } from '../vocabulary/state-codes';
import { TxnTypeConstant as T } from '../vocabulary/transaction-types';
import { ITEM_TYPES, txnTypeOf } from './document-kinds';
import type { InvoicePrintData } from './print-data';
import { dmy, printNumber, timeText } from './print-text';
import { gstOn, printTimeOn } from './text-settings';

/** The particulars in the head of a numbered theme or a receipt. Each is plain text, and empty where it does not print. */

/** A state behind its GST code: 27-Maharashtra. */
export const stateText = (state: string | undefined): string =>
  state ? `${StateCode.getStateCode(state)}-${state}` : '';

export const isExpenseWithoutParty = (document: InvoicePrintData): boolean =>
  txnTypeOf(document) === T.TXN_TYPE_EXPENSE && document.party.hasParty === false;

export const documentDate = ({ transaction }: InvoicePrintData, write = dmy): string =>
  write(transaction.txnDateIso) || (transaction.txnDate ?? '');

export const documentTime = ({ transaction }: InvoicePrintData, get: SettingReader): string =>
  printTimeOn(get) && printNumber(transaction.txnTime) ? timeText(transaction.txnTime) : '';

const ORDERS: readonly number[] = [T.TXN_TYPE_SALE_ORDER, T.TXN_TYPE_PURCHASE_ORDER];
const WITH_PAYMENT_TERMS: readonly number[] = [T.TXN_TYPE_SALE, T.TXN_TYPE_PURCHASE, T.TXN_TYPE_EXPENSE];

const sameDay = (one: string | undefined, other: string | undefined): boolean =>
  dmy(one) !== '' && dmy(one) === dmy(other);

/** An order always tells its due date; a bill only when it is due on a later or earlier day than its own. */
export function dueDate(document: InvoicePrintData, get: SettingReader, write = dmy): string {
  const type = txnTypeOf(document);
  const { dueDateIso, txnDateIso } = document.transaction;
  const due = write(dueDateIso);
  if (ORDERS.includes(type)) return due;
  const hasTerms = WITH_PAYMENT_TERMS.includes(type) && isOne(get, Queries.SETTING_PAYMENT_TERM_ENABLED);
  return hasTerms && !isExpenseWithoutParty(document) && !sameDay(dueDateIso, txnDateIso) ? due : '';
}

const SUPPLIED_TO_FIRM: readonly number[] = [T.TXN_TYPE_PURCHASE, T.TXN_TYPE_EXPENSE, T.TXN_TYPE_PURCHASE_RETURN];

/** The name of a state. */
export function placeOfSupply(document: InvoicePrintData, get: SettingReader): string {
  const type = txnTypeOf(document);
  const isSupply = ITEM_TYPES.has(type) && type !== T.TXN_TYPE_OTHER_INCOME && !isExpenseWithoutParty(document);
  if (!isSupply || !gstOn(get) || !notZero(get, Queries.SETTING_ENABLE_PLACE_OF_SUPPLY)) return '';
  const usual = SUPPLIED_TO_FIRM.includes(type) ? document.firm.firmState : document.party.state;
  return document.transaction.placeOfSupply?.trim() || usual?.trim() || '';
}

/** Whether the goods go to the shipping address or come from it. The other kinds print no such address. */
export const SHIPPING_DIRECTION: Readonly<Record<number, 'To' | 'From'>> = {
  [T.TXN_TYPE_SALE]: 'To',
  [T.TXN_TYPE_PURCHASE_RETURN]: 'To',
  [T.TXN_TYPE_SALE_ORDER]: 'To',
  [T.TXN_TYPE_DELIVERY_CHALLAN]: 'To',
  [T.TXN_TYPE_PURCHASE]: 'From',
  [T.TXN_TYPE_SALE_RETURN]: 'From',
  [T.TXN_TYPE_PURCHASE_ORDER]: 'From',
};

/** What the settings let a document tell of its firm. */
export function printedFirm({ firm }: InvoicePrintData, get: SettingReader) {
  const when = (on: boolean, text: string | undefined) => (on && text) || '';
  const taxLines = isOne(get, Queries.SETTING_PRINT_TINNUMBER);
  return {
    name: when(isOne(get, Queries.SETTING_PRINT_COMPANY_NAME_ON_TXN_PDF), firm.firmName),
    address: when(isOne(get, Queries.SETTING_PRINT_COMPANY_ADDRESS_ON_TXN_PDF), firm.firmAddress?.trim()),
    phone: when(isOne(get, Queries.SETTING_PRINT_COMPANY_NUMBER_ON_TXN_PDF), firm.firmPhone),
    email: when(notZero(get, Queries.SETTING_PRINT_COMPANY_EMAIL_ON_PDF), firm.firmEmail),
    gstin: when(taxLines && gstOn(get), firm.firmGstinNumber),
    state: when(taxLines && gstOn(get), firm.firmState),
    tin: when(taxLines && !gstOn(get), firm.firmTin),
  };
}
