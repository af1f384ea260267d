import { type KeyPart, Queries, type SettingKey } from '../settings/keys';
import { raw, type SettingReader } from '../settings/stored-settings';
import { TxnTypeConstant as T } from '../vocabulary/transaction-types';

export const DEFAULT_TERMS_TEXT = 'Thanks for doing business with us!';

type Stem = KeyPart<SettingKey, 'BORVIK.PRINT', 'TERMANDCONDITIONONTXNPDF'>;

const terms = (txnType: number, stem: Stem, label: string) => ({
  txnType,
  switchKey: `BORVIK.PRINT${stem}TERMANDCONDITIONONTXNPDF` as const,
  textKey: `BORVIK.${stem}TERMSANDCONDITIONS` as const,
  label,
});

/** The kinds of document that print terms and conditions. */
export const TERMS_BY_TYPE = [
  terms(T.TXN_TYPE_SALE, 'SALEINVOICE', 'Sale Invoice'),
  terms(T.TXN_TYPE_SALE_ORDER, 'SALEORDER', 'Sale Order'),
  terms(T.TXN_TYPE_DELIVERY_CHALLAN, 'DELIVERYCHALLAN', 'Delivery Challan'),
  terms(T.TXN_TYPE_ESTIMATE, 'ESTIMATEQUOTATION', 'Estimate/Quotation'),
  terms(T.TXN_TYPE_PURCHASE, 'PURCHASEBILL', 'Purchase Bill'),
  terms(T.TXN_TYPE_PURCHASE_ORDER, 'PURCHASEORDER', 'Purchase Order'),
] as const;

/** A kind's own switch and text, or the general ones where it has none. */
export function termsFor(get: SettingReader, txnType: number): { on: boolean; text: string } | undefined {
  const own = TERMS_BY_TYPE.find((row) => row.txnType === txnType);
  return (
    own && {
      on: (get(own.switchKey) || get(Queries.SETTING_PRINT_TERM_AND_CONDITION_ON_TXN_PDF)) !== '0',
      text: raw(get, own.textKey) || raw(get, Queries.SETTING_TERMS_AND_CONDITIONS) || DEFAULT_TERMS_TEXT,
    }
  );
}

/** A sale printed as a delivery challan prints the challan's terms, and only when both kinds have theirs on. */
export function printedTerms(get: SettingReader, txnType: number, asChallan: boolean): string | undefined {
  if (!termsFor(get, txnType)?.on) return undefined;
  const printed = termsFor(get, asChallan ? T.TXN_TYPE_DELIVERY_CHALLAN : txnType);
  return printed?.on ? printed.text : undefined;
}
