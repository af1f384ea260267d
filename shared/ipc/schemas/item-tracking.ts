import { z } from 'zod';
import { id, idOrZero, looseObj, text } from '../../value-schemas';
import { args } from './argument-list';
import { idArg } from './id-args';

const txnType = z.int().gt(0);

/** Which batches or serials may an item line take? */
const trackingPick = z.object({
  itemId: id,
  txnType,
  nameId: idOrZero.nullish(),
  lineItemId: idOrZero.nullish(),
  /** The batches are told as they were before this document. */
  txnId: idOrZero.nullish(),
  convertToSale: z.boolean().nullish(),
});

export const itemTrackingSchemas = {
  SERIAL_NUMBERS_GET_BY_ITEM: idArg,
  SERIAL_NUMBER_SAVE: args(looseObj),
  SERIAL_NUMBER_DELETE: idArg,
  ITEM_TRACKING_OPENING_GET: idArg,
  ITEM_TRACKING_BATCHES_GET: args(trackingPick),
  ITEM_TRACKING_SERIALS_GET: args(trackingPick),
  ITEM_TRACKING_TXN_SERIALS_GET: args(id, z.boolean().optional()),
  ITEM_TRACKING_SCAN_GET: args(z.object({ code: text(256), txnType, nameId: idOrZero.nullish() })),
};
