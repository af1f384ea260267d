import { args } from './argument-list';
import { idArg, txnDeleteArgs } from './common';
import { documentSave, withParty } from './document-save';
import { periodArgs } from './filter-args';

export const purchasesSchemas = {
  PURCHASE_GET_LIST: periodArgs,
  PURCHASE_GET_BY_ID: idArg,
  PURCHASE_SAVE: args(withParty(documentSave)),
  PURCHASE_DELETE: txnDeleteArgs,
};
