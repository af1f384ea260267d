/** The longest texts that a request may carry, in characters. The fields of the window stop there. */

/** Of the remark on a document, a payment, an expense, a loan, a transfer between parties or cash in hand. */
export const REMARK_MAX = 2000;
/**
 * Of the description of a document's line, and of the remark on a bank account's entry or a cheque. The forms of
 * documents, expenses and cash in hand stop here as well.
 */
export const DESCRIPTION_MAX = 1024;
/** Of the details of a stock adjustment. */
export const ADJUSTMENT_DETAILS_MAX = 500;
export const PARTY_ADDRESS_MAX = 2000;
export const DOCUMENT_ADDRESS_MAX = 10_000;
export const ITEM_NAME_MAX = 256;
/** Of the number of a document or a payment, without its prefix. */
export const REF_NUMBER_MAX = 64;
export const PREFIX_MAX_LENGTH = 15;
/** Labels take shorter ones: `BARCODE_CODE_MAX`. */
export const ITEM_CODE_MAX_LENGTH = 30;

/** These count the trimmed text. A longer one that is already stored may stay. */
export const BANK_TEXT_MAX = 30;
export const LOAN_NAME_MAX = 50;
export const LOAN_LENDER_MAX = 50;
export const LOAN_NUMBER_MAX = 30;
export const LOAN_CHARGE_NAME_MAX = 20;
