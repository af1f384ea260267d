import { args, ignoredArgs } from './argument-list';
import { id, txnDeleteArgs } from './common';
import { returnSave } from './document-save';

export const purchaseReturnsSchemas = {
  PURCHASE_RETURN_GET_LIST: ignoredArgs,
  PURCHASE_RETURN_GET_BY_ID: args(id),
  PURCHASE_RETURN_SAVE: args(returnSave),
  PURCHASE_RETURN_DELETE: txnDeleteArgs,
};
