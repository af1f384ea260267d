import { args } from './argument-list';
import { idArg, txnDeleteArgs } from './common';
import { returnSave } from './document-save';
import { periodArgs } from './filter-args';

export const saleReturnsSchemas = {
  SALE_RETURN_GET_LIST: periodArgs,
  SALE_RETURN_GET_BY_ID: idArg,
  SALE_RETURN_SAVE: args(returnSave),
  SALE_RETURN_DELETE: txnDeleteArgs,
};
