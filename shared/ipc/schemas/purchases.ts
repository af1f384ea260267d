import { args } from './argument-list';
import { requiringParty, txnBase } from './document-save';
import { periodArgs } from './filter-args';
import { idArg, txnDeleteArgs } from './id-args';

/** Whatever type the record names, it is saved as a purchase. */
const forcedTypeSave = requiringParty(txnBase);

export const purchasesSchemas = {
  PURCHASE_GET_LIST: periodArgs,
  PURCHASE_GET_BY_ID: idArg,
  PURCHASE_SAVE: args(forcedTypeSave),
  PURCHASE_DELETE: txnDeleteArgs,
};
