/*
 * Gives the transaction form short names for the stored settings it depends on, so that its rules
 * can say KEYS.freeQty instead of the long key. The values are keys, not answers: a caller passes
 * one to isOne together with a reader to learn whether the feature is on. Two small helpers sit
 * beside the table. One tests saved values rather than settings, and by its rule the number 0,
 * null and empty text are not filled in, which lets a form tell a stored amount from a blank one.
 */
import { Queries } from '@shared/settings/keys';
import { isOne, type SettingReader } from '@shared/settings/stored-settings';

/** The setting behind each feature of the form. */
export const TXN_FORM_SETTING_KEYS = {
  taxInvoice: Queries.SETTING_TAXINVOICE_ENABLED,
  txnRefNo: Queries.SETTING_TXNREFNO_ENABLED,
  defaultCashSale: Queries.SETTING_ENABLE_DEFAULT_CASH_SALE,
  txnTime: Queries.SETTING_TXN_TIME_ENABLED,
  paymentTerm: Queries.SETTING_PAYMENT_TERM_ENABLED,
  placeOfSupply: Queries.SETTING_ENABLE_PLACE_OF_SUPPLY,
  displayName: Queries.SETTING_ENABLE_DISPLAY_NAME,
  poDetails: Queries.SETTING_PO_DETAILS_ENABLED,
  ewayBill: Queries.SETTING_ENABLE_EWAY_BILL_NUMBER,
  generateEwayBill: Queries.SETTING_GENERATE_ENABLE_EWAY_BILL_NUMBER,
  itemEnabled: Queries.SETTING_ITEM_ENABLED,
  discount: Queries.SETTING_DISCOUNT_ENABLED,
  tax: Queries.SETTING_TAX_ENABLED,
  roundOff: Queries.SETTING_IS_ROUND_OFF_ENABLED,
  billToBill: Queries.SETTING_BILL_TO_BILL_ENABLED,
  partyShippingAddress: Queries.SETTING_PARTY_SHIPPING_ADDRESS_ENABLED,
  reverseCharge: Queries.SETTING_ENABLE_REVERSE_CHARGE,
  itemDescription: Queries.SETTING_ENABLE_ITEM_DESCRIPTION,
  itemCount: Queries.SETTING_ENABLE_ITEM_COUNT,
  modelNumber: Queries.SETTING_ENABLE_ITEM_MODEL_NUMBER,
  batchNumber: Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER,
  expiryDate: Queries.SETTING_ENABLE_ITEM_EXPIRY_DATE,
  mfgDate: Queries.SETTING_ENABLE_ITEM_MANUFACTURING_DATE,
  mrp: Queries.SETTING_ENABLE_ITEM_MRP,
  size: Queries.SETTING_ENABLE_ITEM_SIZE,
  freeQty: Queries.SETTING_FREE_QTY_ENABLED,
  itemUnit: Queries.SETTING_IS_ITEM_UNIT_ENABLED,
  itemwiseTax: Queries.SETTING_ITEMWISE_TAX_ENABLED,
  itemwiseDiscount: Queries.SETTING_ITEMWISE_DISCOUNT_ENABLED,
  additionalCess: Queries.SETTING_ENABLE_ADDITIONAL_CESS_ON_ITEM,
  lastFiveSalePrice: Queries.SETTING_SHOW_LAST_FIVE_SALE_PRICE,
  quickEntry: Queries.SETTING_QUICK_ENTRY_ENABLED,
  showItemCode: Queries.SETTING_SHOW_ITEM_CODE_IN_LINE_ITEM,
  showItemCategory: Queries.SETTING_SHOW_ITEM_CATEGORY_IN_LINE_ITEM,
  showItemHsn: Queries.SETTING_SHOW_ITEM_HSN_SAC_CODE_IN_LINE_ITEM,
  multiFirm: Queries.SETTING_MULTIFIRM_ENABLED,
} as const;

/** Whether a saved value is filled in; the text "0" is. */
export const truthy = (value: unknown): boolean => Boolean(value);

/**
 * Takes the reader as an argument instead of fetching settings itself, so the answer is as current
 * as the reader that is passed in.
 */
export const quickEntryOn = (read: SettingReader): boolean => isOne(read, TXN_FORM_SETTING_KEYS.quickEntry);
