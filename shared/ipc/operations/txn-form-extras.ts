import type { Payload } from '../schemas';
import type { LinkCandidate } from './links';

/** One of the four additional fields of a type of document. */
export interface UdfFieldSlot {
  /** Null until the field is first named. */
  fieldId: number | null;
  fieldNo: number;
  name: string;
  /** 0 a text, 1 a date. */
  dataType: number;
  /** How paper shows a date: 1 as a day, 2 as a month. */
  dateFormat: number | null;
  /** 1 when the form shows it. */
  status: number;
  printOnInvoice: number;
}

export interface TransportField {
  id: number;
  name: string;
  visible: number;
}

export interface LineUnits {
  units: { id: number; name: string; shortName: string }[];
  mappings: { id: number; baseUnitId: number; secondaryUnitId: number; conversionRate: number }[];
}

/** Price and quantity are those of the item's base unit. */
export interface LastSalePrice {
  txnId: number;
  date: string;
  price: number;
  quantity: number;
}

export interface TxnFormExtraOperations {
  TXN_FORM_EXTRAS_GET(request: Payload<'TXN_FORM_EXTRAS_GET'>): {
    udfFields: UdfFieldSlot[];
    transportFields: TransportField[];
    /** The labels of the additional charges by their number, also for who may not open their settings. */
    chargeNames: Record<number, string>;
  };
  TXN_FORM_EXTRAS_SAVE(request: Payload<'TXN_FORM_EXTRAS_SAVE'>): { success: true };
  TXN_LINE_UNITS_GET(): LineUnits;
  TXN_LAST_SALE_PRICES(request: Payload<'TXN_LAST_SALE_PRICES'>): LastSalePrice[];
  TXN_LINK_CANDIDATES(request: Payload<'TXN_LINK_CANDIDATES'>): LinkCandidate[];
  /** Whose invoice a return names: the given firm's, or that of another one if only that has it. */
  TXN_RETURNED_FIRM_GET(request: Payload<'TXN_RETURNED_FIRM_GET'>): number | null;
}
