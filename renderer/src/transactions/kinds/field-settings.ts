/*
 * Works out from a document's type, the settings and its saved values what its form shows and
 * whether a preview follows the save. For the fields, txnTransactionSettings takes a common set of
 * flags and lays the differences of the type over it, so a type names only what departs from the
 * common set. Nothing is kept between calls; each setting comes through the reader that is passed
 * in.
 */
import { Queries } from '@shared/settings/keys';
import { isOne, notZero, type SettingReader } from '@shared/settings/stored-settings';
import { isPurchasePriceTxn, isSalePriceTxn } from '@shared/transactions/price-sides';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { TXN_FORM_SETTING_KEYS as KEYS, truthy } from './setting-keys';

/** The saved values that keep a field in view although its setting is off. */
export interface TxnSavedFields {
  paymentTerms?: number | null;
  dueDate?: string | null;
  placeOfSupply?: string | null;
  displayName?: string | null;
  PONo?: string | null;
  PODate?: string | null;
  eWayBillNo?: string | null;
  discountAmount?: number | null;
  discountPercent?: number | null;
  taxAmount?: number | null;
}

/**
 * What is false here appears only for the types that switch it on in differencesOf, and what is
 * true stays unless a type switches it off. A new flag therefore needs a value here that suits
 * every type without an entry of its own.
 */
function baseFields(editing: boolean, saved: TxnSavedFields, read: SettingReader) {
  return {
    invoiceNo: isOne(read, KEYS.txnRefNo),
    transactionTime: isOne(read, KEYS.txnTime),
    placeOfSupply: truthy(saved.placeOfSupply) || notZero(read, KEYS.placeOfSupply),
    lineItems: isOne(read, KEYS.itemEnabled),
    discount: truthy(saved.discountAmount) || truthy(saved.discountPercent) || isOne(read, KEYS.discount),
    tax: truthy(saved.taxAmount) || isOne(read, KEYS.tax),
    linkPayment: isOne(read, KEYS.billToBill),
    saveAndNewButton: !editing,
    saveAndPrintButton: true,
    transportationDetails: true,
    paymentType: true,
    image: true,
    description: true,
    received: true,
    balance: true,
    reverseCharge: false,
    paymentTerms: false,
    dueDate: false,
    displayName: false,
    returnNo: false,
    PODetails: false,
    eWayBillNo: false,
    generateEwayBill: false,
    invoiceType: false,
    billingAddress: false,
    shippingAddress: false,
  };
}

/**
 * Follows from baseFields, so a flag has to be added there before a type can change it.
 */
export type TxnFieldsVisibility = ReturnType<typeof baseFields>;

export interface TxnFormLabels {
  invoiceNo: string;
  invoiceDate: string;
  received: string;
}

/**
 * Both parts may be incomplete: a flag left out keeps its base value, a label left out its
 * default.
 */
type Differences = [fields: Partial<TxnFieldsVisibility>, labels?: Partial<TxnFormLabels>];

/**
 * NO_PAYMENT and PLAIN are built on this, so a change here reaches expenses without GST, other
 * income, challans and the default case.
 */
const NOTHING_OWED = { received: false, balance: false, linkPayment: false };
const NO_PAYMENT = { ...NOTHING_OWED, paymentType: false };
const PLAIN = { ...NOTHING_OWED, placeOfSupply: false, transportationDetails: false, discount: false, tax: false };
const BILL_LABELS = { invoiceNo: 'Bill Number', invoiceDate: 'Bill Date' };
const ORDER_LABELS = { invoiceNo: 'Order No.', invoiceDate: 'Order Date', received: 'ADVANCE AMOUNT' };

function differencesOf(txnType: number, saved: TxnSavedFields, read: SettingReader, withGst: boolean): Differences {
  const payTerm = isOne(read, KEYS.paymentTerm);
  // Used by sales, purchases and expenses with GST. Other types leave out the payment terms, and
  // orders and challans set the due date themselves.
  const terms = {
    paymentTerms: truthy(saved.paymentTerms) || payTerm,
    dueDate: truthy(saved.dueDate) || payTerm,
    PODetails: truthy(saved.PONo) || truthy(saved.PODate) || notZero(read, KEYS.poDetails),
  };
  const eWayBillNo = truthy(saved.eWayBillNo) || notZero(read, KEYS.ewayBill);
  // All three settings have to be on, and no saved value makes up for one. The plain number field
  // above, by contrast, stays for a document that has a number.
  const generateEwayBill = [KEYS.generateEwayBill, KEYS.ewayBill, Queries.SETTING_GST_ENABLED].every((key) =>
    isOne(read, key),
  );
  // The invoice type is shown only together with the number field, hence the second setting.
  const invoiceType = isOne(read, KEYS.taxInvoice) && isOne(read, KEYS.txnRefNo);
  const displayName = truthy(saved.displayName) || isOne(read, KEYS.displayName);
  const addresses = { billingAddress: true, shippingAddress: isOne(read, KEYS.partyShippingAddress) };
  const reverseCharge = isOne(read, KEYS.reverseCharge);
  const returnNo = isOne(read, KEYS.txnRefNo);

  switch (txnType) {
    case Type.TXN_TYPE_SALE:
      return [{ ...terms, ...addresses, displayName, eWayBillNo, generateEwayBill, invoiceType }];
    case Type.TXN_TYPE_PURCHASE:
      return [
        { ...terms, reverseCharge, eWayBillNo },
        { ...BILL_LABELS, received: 'PAID' },
      ];
    case Type.TXN_TYPE_PURCHASE_RETURN:
      return [{ reverseCharge, returnNo }, BILL_LABELS];
    case Type.TXN_TYPE_SALE_RETURN:
      return [{ ...addresses, returnNo }, { received: 'PAID AMOUNT' }];
    case Type.TXN_TYPE_SALE_ORDER:
      // Orders show the due date whatever the payment term setting says, and linkPayment is off
      // for them even with bill-to-bill in use.
      return [{ ...addresses, displayName, dueDate: true, linkPayment: false }, ORDER_LABELS];
    case Type.TXN_TYPE_PURCHASE_ORDER:
      return [{ dueDate: true, linkPayment: false }, ORDER_LABELS];
    case Type.TXN_TYPE_EXPENSE:
      // Expenses are the only type that looks at withGst. Without it PLAIN takes away discount,
      // tax, balance and place of supply, and the date label changes as well.
      return withGst
        ? [terms, { invoiceNo: 'Expense No', invoiceDate: 'Bill Date', received: 'PAID' }]
        : [PLAIN, { invoiceNo: 'Expense No', invoiceDate: 'Date' }];
    case Type.TXN_TYPE_OTHER_INCOME:
      return [{ ...PLAIN, invoiceNo: false }, { invoiceDate: 'Date' }];
    case Type.TXN_TYPE_DELIVERY_CHALLAN:
      return [{ ...NO_PAYMENT, ...addresses, displayName, dueDate: true }, { invoiceNo: 'Challan No.' }];
    default:
      // Catches every type without a case of its own, which then shows no payment fields.
      return [{ ...NO_PAYMENT, displayName, transportationDetails: false }, { invoiceNo: 'Ref No.' }];
  }
}

/** Which header, payment and footer fields a type of transaction shows, and what it calls three of them. */
export function txnTransactionSettings(
  txnType: number,
  editing: boolean,
  saved: TxnSavedFields,
  read: SettingReader,
  expenseWithGst = false,
): { fieldsVisibility: TxnFieldsVisibility; labels: TxnFormLabels } {
  // Later spreads win. For a sale order with bill-to-bill on, the base has linkPayment true and
  // the differences have false, so it ends up false; the received label becomes 'ADVANCE AMOUNT'
  // in place of 'RECEIVED'.
  const [fields, labels] = differencesOf(txnType, saved, read, expenseWithGst);
  return {
    fieldsVisibility: { ...baseFields(editing, saved, read), ...fields },
    labels: { invoiceNo: 'Invoice Number', invoiceDate: 'Invoice Date', received: 'RECEIVED', ...labels },
  };
}

export function inclusiveTaxToggleShown(
  txnType: number,
  editing: boolean,
  savedInclusive: boolean,
  read: SettingReader,
) {
  if (!isSalePriceTxn(txnType) && !isPurchasePriceTxn(txnType)) return false;
  const offered = notZero(read, Queries.SETTING_ENABLE_INCLUSIVE_EXCLUSIVE_TAX_ON_TRANSACTION);
  // New documents need both settings. An edited one that was saved with inclusive prices keeps the
  // toggle without them, so its tax mode stays in view.
  return (offered && isOne(read, KEYS.itemwiseTax)) || (editing && savedInclusive);
}

/** Whether a new document starts with prices that include tax: as the last one of its side was saved. */
export function convertTaxInclusive(txnType: number, read: SettingReader): boolean {
  if (isSalePriceTxn(txnType)) return isOne(read, Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN);
  // Expenses are left out, so the inward setting does not make them start with inclusive prices.
  const isInward = isPurchasePriceTxn(txnType) && txnType !== Type.TXN_TYPE_EXPENSE;
  return isInward && isOne(read, Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN);
}

export function previewAfterSave(txnType: number, editing: boolean, converting: boolean, read: SettingReader): boolean {
  const isHandedOut =
    isSalePriceTxn(txnType) || txnType === Type.TXN_TYPE_CASHIN || txnType === Type.TXN_TYPE_PURCHASE_ORDER;
  // A conversion counts like a new document even if editing is true. The setting disables the
  // preview, so 1 means none: with it off, a plain edit of a sale gives false and a new sale true.
  return isHandedOut && (!editing || converting) && !isOne(read, Queries.SETTING_DISABLE_INVOICE_PREVIEW);
}

/**
 * The order matters: each position belongs to the same index in saved and in the answer.
 */
const CHARGE_KEYS = [Queries.SETTING_AC1_ENABLED, Queries.SETTING_AC2_ENABLED, Queries.SETTING_AC3_ENABLED];
/**
 * Typed as unknown so that includes accepts a txnType that is undefined, which then counts as a
 * type with charges.
 */
const WITHOUT_CHARGES: readonly unknown[] = [Type.TXN_TYPE_OTHER_INCOME, Type.TXN_TYPE_CASHIN, Type.TXN_TYPE_CASHOUT];

/** For each of the three additional charges; one that the document was saved with stays in view. */
export function additionalChargesShown(read: SettingReader, saved: readonly boolean[] = [], txnType?: number) {
  // One saved charge opens the group although the main setting is off. With saved as [false, true,
  // false] and items enabled, the second charge shows, and the first and third follow their own
  // settings.
  const chargesLoaded = saved.includes(true);
  const inUse = isOne(read, Queries.SETTING_AC_ENABLED) || chargesLoaded;
  // With items disabled, or for one of the types listed above, all three are hidden, saved ones
  // included.
  const any = inUse && isOne(read, KEYS.itemEnabled) && !WITHOUT_CHARGES.includes(txnType);
  return CHARGE_KEYS.map((key, index) => any && (isOne(read, key) || saved[index] === true));
}
