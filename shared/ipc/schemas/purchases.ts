import { args, ignoredArgs } from './argument-list';
import { id, txnDeleteArgs } from './common';
import { documentSave, withParty } from './document-save';

export const purchasesSchemas = {
  PURCHASE_GET_LIST: ignoredArgs,
  PURCHASE_GET_BY_ID: args(id),
  PURCHASE_SAVE: args(withParty(documentSave)),
  PURCHASE_DELETE: txnDeleteArgs,
};
