import type { HandlerResult } from '../answers';
import type { Payload } from '../schemas';
import type { PaymentLinkRequest } from '../schemas/payments';

/** A document that the party has open for linking. */
export interface LinkCandidate {
  txnId: number;
  txnType: number;
  firmId: number | null;
  /** As stored. */
  date: string;
  /** With its prefix. */
  refNumber: string;
  /** Nothing of a document that the user may not open. */
  total: number | null;
  open: number;
}

/** One link, seen from one of its sides. */
export interface TxnLinkEntry {
  linkId: number;
  amount: number;
  /** Empty, as is the total, when the other side is gone. */
  otherTxnId: number | null;
  otherTxnType: number | null;
  otherRefNumber: string;
  /** YYYY-MM-DD. */
  otherDate: string | null;
  otherTotal: number | null;
  /** The other side went with the close of a book. */
  closed: boolean;
}

/** The payment history of a document. */
export interface TxnLinkHistory {
  txnId: number;
  txnType: number;
  refNumber: string;
  /** YYYY-MM-DD. */
  date: string | null;
  partyName: string;
  totalAmount: number;
  /** What was paid with the document itself; 0 for a payment. */
  cashAtTxn: number;
  currentBalance: number;
  links: TxnLinkEntry[];
  totalLinked: number;
}

export interface LinkOperations {
  PAYMENT_LINK_INVOICES(request: PaymentLinkRequest): HandlerResult<undefined>;
  TXN_LINKS_GET(txnId: number): HandlerResult<TxnLinkHistory>;
  TXN_LINKS_UNLINK(request: Payload<'TXN_LINKS_UNLINK'>): HandlerResult<{ removed: number }>;
}
