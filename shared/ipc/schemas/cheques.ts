import { z } from 'zod';
import { args, ignoredArgs } from './argument-list';
import { dateLike, id, idOrZero, text } from './common';

const OPEN = 0;
const CHEQUE_ACCOUNT = 2;

const chequeStatus = z
  .object({
    chequeId: id,
    chequeCurrentStatus: z.literal([OPEN, 1]),
    transferredToAccount: idOrZero.nullish(),
    chequeCloseDescription: text(1024).nullish(),
    transferDate: dateLike.nullish(),
    chequeModificationDate: dateLike.nullish(),
  })
  .refine(
    ({ chequeCurrentStatus, transferredToAccount }) =>
      chequeCurrentStatus === OPEN || (!!transferredToAccount && transferredToAccount !== CHEQUE_ACCOUNT),
    {
      message: 'a deposit / withdrawal needs Cash or a bank account (not 2, the Cheque account)',
      path: ['transferredToAccount'],
    },
  )
  .refine(({ chequeCurrentStatus, transferDate }) => chequeCurrentStatus === OPEN || transferDate != null, {
    message: 'a deposit / withdrawal needs its date',
    path: ['transferDate'],
  });

export const chequesSchemas = {
  CHEQUE_GET_LIST: ignoredArgs,
  CHEQUE_UPDATE_STATUS: args(chequeStatus),
};
