import { args } from './argument-list';
import { id, txnDeleteArgs } from './common';
import { documentSave, withParty } from './document-save';
import { periodArgs } from './filter-args';

export const purchasesSchemas = {
  PURCHASE_GET_LIST: periodArgs,
  PURCHASE_GET_BY_ID: args(id),
  PURCHASE_SAVE: args(withParty(documentSave)),
  PURCHASE_DELETE: txnDeleteArgs,
};
