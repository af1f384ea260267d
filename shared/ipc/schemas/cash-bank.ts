import { z } from 'zod';
import { BANK_NAME_EMPTY } from '../../cash-bank/bank-account-texts';
import { DESCRIPTION_MAX, REMARK_MAX } from '../../text-limits';
import { dateLike, dateText, filledText, id, imageText, money, posMoney, text, whole } from '../../value-schemas';
import { TxnTypeConstant } from '../../vocabulary/transaction-types';
import { args, ignoredArgs } from './argument-list';
import { idArg, txnDeleteArgs } from './id-args';

const BANK_TRANSFER = TxnTypeConstant.TXN_TYPE_BANK_TO_BANK;

const cashAdjustmentType = z.literal(
  [TxnTypeConstant.TXN_TYPE_CASH_ADJ_ADD, TxnTypeConstant.TXN_TYPE_CASH_ADJ_REDUCE],
  'invalid cash adjustment type',
);
export const BANK_ADJUSTMENT_TYPES = [
  TxnTypeConstant.TXN_TYPE_BANK_ADJ_ADD,
  TxnTypeConstant.TXN_TYPE_BANK_ADJ_REDUCE,
  TxnTypeConstant.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH,
  TxnTypeConstant.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH,
] as const;
const bankAdjustmentType = z.literal(BANK_ADJUSTMENT_TYPES);

const bankAccount = z.object({
  accountName: filledText(256, BANK_NAME_EMPTY),
  bankName: text(256).nullish(),
  accountNumber: text(256).nullish(),
  branchCode: text(256).nullish(),
  raastId: text(256).nullish(),
  accountHolderName: text(256).nullish(),
  openingBalance: money,
  openingDate: dateLike.nullish(),
  printOnInvoices: z.boolean().optional(),
  printFirmIds: z.array(id).max(1000).nullish(),
});

/** What every movement on a bank account carries. */
const bankMovement = {
  amount: posMoney,
  date: dateLike,
  description: text(DESCRIPTION_MAX).nullish(),
  image: imageText.nullish(),
};

const bankTransfer = z
  .object({ fromBankId: id, toBankId: id, ...bankMovement })
  .refine(({ fromBankId, toBankId }) => fromBankId !== toBankId, {
    message: 'from and to account must differ',
    path: ['toBankId'],
  });

const bankAdjustment = z.object({ bankId: id, type: bankAdjustmentType, ...bankMovement });

const bankAdjustmentUpdate = z
  .object({
    id,
    bankId: id,
    toBankId: id.nullish(),
    type: z.union([bankAdjustmentType, z.literal(BANK_TRANSFER)]),
    ...bankMovement,
  })
  .refine(({ type, bankId, toBankId }) => type !== BANK_TRANSFER || (toBankId != null && toBankId !== bankId), {
    message: 'a transfer needs a different TO bank',
    path: ['toBankId'],
  });

const cashAdjustment = z.object({
  id: id.optional(),
  type: cashAdjustmentType,
  amount: posMoney,
  date: dateText,
  description: text(REMARK_MAX).nullish(),
});

const cashAdjustmentUpdate = z.object({
  adjId: id,
  adjType: cashAdjustmentType,
  adjAmount: posMoney,
  adjDate: dateLike,
  adjDescription: text(REMARK_MAX).nullish(),
});

const cashListRequest = z.object({
  page: whole(0, 1_000_000).optional(),
  pageSize: whole(0, 1000).optional(),
  search: text(200).nullish(),
  types: z.array(whole(0, 1000)).max(100).optional(),
  kinds: z
    .array(z.enum(['txn', 'cashAdjustment', 'bankAdjustment', 'cheque', 'loan']))
    .max(5)
    .optional(),
  sort: z.object({ field: z.enum(['date', 'type', 'name', 'amount']), dir: z.enum(['asc', 'desc']) }).optional(),
});

export const cashBankSchemas = {
  BANK_ACCOUNT_GET_LIST: ignoredArgs,
  BANK_ACCOUNT_GET_BY_ID: idArg,
  BANK_ACCOUNT_SAVE: args(bankAccount),
  BANK_ACCOUNT_UPDATE: args(id, bankAccount),
  BANK_ACCOUNT_DELETE: idArg,
  BANK_TRANSFER_CREATE: args(bankTransfer),
  BANK_ADJUSTMENT_SAVE: args(bankAdjustment),
  BANK_ADJUSTMENT_DELETE: txnDeleteArgs,
  BANK_ADJUSTMENT_UPDATE: args(bankAdjustmentUpdate),
  BANK_ADJUSTMENT_GET_IMAGE: idArg,
  CASH_IN_HAND_GET: ignoredArgs,
  CASH_IN_HAND_GET_TXNS: args(cashListRequest.optional()),
  CASH_ADJUSTMENT_SAVE: args(cashAdjustment),
  CASH_ADJUSTMENT_UPDATE: args(cashAdjustmentUpdate),
  CASH_ADJUSTMENT_DELETE: txnDeleteArgs,
  BANK_TRANSACTIONS_GET_LIST: idArg,
};
