import type { BatchRow } from '../../items/tracking';
import type { Payload } from '../schemas';

/** A batch with what one adjustment, or the opening stock, put into it or took from it. */
export interface BookedBatch extends BatchRow {
  quantity: number;
}

export interface OpeningTracking {
  batches: BookedBatch[];
  serials: string[];
}

export interface SerialRecord {
  serialId: number;
  serialItemId: number;
  serialNumber: string;
  /** 1 while the piece is in stock. */
  serialCurrentQuantity: number;
}

export interface ListedSerial extends SerialRecord {
  /** The number of the sale that took the piece. */
  saleRefNo?: string;
  /** The number of the purchase that brought a piece which is in stock. */
  purchaseRefNo?: string;
}

export interface SerialPick {
  serialId: number;
  serialNumber: string;
  currentQuantity: number;
  /** It is on the line that is being edited. */
  isChecked: boolean;
}

export interface SerialSavePayload {
  serialNumber?: string;
  itemId?: number;
  serialId?: number | null;
  /** A new serial starts with 1. */
  quantity?: number | null;
}

export type ScannedBatch = BatchRow & { itemName: string };
export type ScannedSerial = Omit<SerialPick, 'isChecked'> & { itemId: number; itemName: string };

/** What a scanned code may stand for: an item's code, a model number or a serial number. */
export interface ScanResult {
  item: { itemId: number; itemName: string; istType: number } | null;
  batches: ScannedBatch[];
  serials: ScannedSerial[];
}

export interface ItemTrackingOperations {
  SERIAL_NUMBERS_GET_BY_ITEM(itemId: number): ListedSerial[];
  /** A refusal is raised, here and in the delete. */
  SERIAL_NUMBER_SAVE(serial: SerialSavePayload): SerialRecord;
  /** Whether there was such a serial. */
  SERIAL_NUMBER_DELETE(serialId: number): boolean;
  ITEM_TRACKING_OPENING_GET(itemId: number): OpeningTracking;
  /** With a line, each batch shows what it held before that line. */
  ITEM_TRACKING_BATCHES_GET(request: Payload<'ITEM_TRACKING_BATCHES_GET'>): BatchRow[];
  ITEM_TRACKING_SERIALS_GET(request: Payload<'ITEM_TRACKING_SERIALS_GET'>): SerialPick[];
  /** The serial numbers by the id of their line; a line without any has no entry. For a return, only what is left. */
  ITEM_TRACKING_TXN_SERIALS_GET(txnId: number, toReturn?: boolean): Record<number, string[]>;
  ITEM_TRACKING_SCAN_GET(request: Payload<'ITEM_TRACKING_SCAN_GET'>): ScanResult;
}
