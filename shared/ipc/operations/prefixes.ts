import type { HandlerFailure, HandlerResult } from '../answers';
import type { Payload } from '../schemas';

/** A text in front of a document's number; documents store its id. */
export interface Prefix {
  prefixId: number;
  prefixFirmId: number | null;
  prefixTxnType: number | null;
  prefixValue: string | null;
  /** 1 when new documents of its firm and type start with it. */
  prefixIsDefault: number | null;
}

/** The prefixes of one document type. */
export interface PrefixTypeSettings {
  txnType: number;
  label: string;
  defaultId: number | null;
  prefixes: { id: number; value: string; isDefault: boolean; used: boolean }[];
}

export interface PaymentTerm {
  id: number;
  name: string;
  days: number;
  isDefault: boolean;
}

export interface PrefixOperations {
  PREFIX_GET_LIST(request: Payload<'PREFIX_GET_LIST'>): Prefix[];
  /** The new prefix becomes the default unless the request says no. */
  PREFIX_SAVE(request: Payload<'PREFIX_SAVE'>): Prefix | HandlerFailure;
  PREFIX_UPDATE(request: Payload<'PREFIX_UPDATE'>): Prefix | HandlerFailure | null;
  PREFIX_DELETE(request: Payload<'PREFIX_DELETE'>): HandlerResult<void>;
  PREFIX_GET_SETTINGS(request?: Payload<'PREFIX_GET_SETTINGS'>): PrefixTypeSettings[];
  PAYMENT_TERMS_GET_LIST(): PaymentTerm[];
}
