import { batchesForTxn, serialsForTxn, transactionLineSerials } from '@main/repositories/item-tracking/pickers';
import { scanCode } from '@main/repositories/item-tracking/scan';
import { SerialNumberRepository } from '@main/repositories/item-tracking/serial-records';
import { openingTracking } from '@main/repositories/items/opening-stock';
import { defineArea } from '../area';
import { initializedCompany as company } from '../in-company';

const area = defineArea({
  SERIAL_NUMBERS_GET_BY_ITEM: (itemId) => SerialNumberRepository.getSerialNumbersByItemId(company(), itemId),
  SERIAL_NUMBER_SAVE: (serial) => SerialNumberRepository.saveSerialNumber(company(), serial),
  SERIAL_NUMBER_DELETE: (serialId) => SerialNumberRepository.deleteSerialNumber(company(), serialId),
  ITEM_TRACKING_OPENING_GET: (itemId) => openingTracking(company(), itemId),
  ITEM_TRACKING_BATCHES_GET: (pick) => batchesForTxn(company(), pick),
  ITEM_TRACKING_SERIALS_GET: (pick) => serialsForTxn(company(), pick),
  ITEM_TRACKING_TXN_SERIALS_GET: (txnId, toReturn) => transactionLineSerials(company(), txnId, toReturn),
  ITEM_TRACKING_SCAN_GET: (scan) => scanCode(company(), scan),
});

export const IMPLEMENTED_SERIAL_NUMBER_CHANNELS = area.channels;
export const registerSerialNumberHandlers = area.register;
