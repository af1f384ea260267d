import { z } from 'zod';
import { ORDER_LIKE_TYPES } from '../../items/stock-directions';
import { id, idOrZero } from '../../value-schemas';
import { TxnTypeConstant } from '../../vocabulary/transaction-types';
import { args, ignoredArgs } from './argument-list';
import { requiringParty, txnBase } from './document-save';
import { periodArgs } from './filter-args';
import { idArg, txnDeleteArgs } from './id-args';

/** Orders, estimates and challans are saved as a sale is. */
const SALE_CHANNEL_TYPES: readonly number[] = [TxnTypeConstant.TXN_TYPE_SALE, ...ORDER_LIKE_TYPES];

const saleSave = requiringParty(
  txnBase.extend({
    txnType: z
      .int()
      .refine((type) => SALE_CHANNEL_TYPES.includes(type), 'unsupported transaction type for this channel')
      .optional(),
  }),
);

export const salesSchemas = {
  SALE_GET_LIST: periodArgs,
  SALE_GET_BY_ID: idArg,
  SALE_SAVE: args(saleSave),
  SALE_DELETE: txnDeleteArgs,
  PARTIES_GET_LIST: ignoredArgs,
  TAX_CODES_GET_LIST: ignoredArgs,
  GET_NEXT_REF_NUMBER: args(idOrZero, idOrZero.optional(), idOrZero.nullish(), id.optional()),
};
