import type { HandlerResult } from '../answers';
import type { Payload } from '../schemas';

export type P2PTransferInput = Payload<'PARTY_TO_PARTY_SAVE'>;

/** An amount that one party paid to another through the business: received from the one, paid to the other. */
export interface P2PTransferRow {
  p2pTxnId: number;
  amount: number;
  /** As stored. */
  date: string;
  description: string | null;
  firmId: number | null;
  imageId: number | null;
  paidTxnId: number;
  receivedTxnId: number;
  fromNameId: number | null;
  fromNameText: string | null;
  toNameId: number | null;
  toNameText: string | null;
  /** What is linked to documents of the paying party, and of the receiving one. */
  receivedLinked: number;
  paidLinked: number;
}

export interface PartyTransferOperations {
  PARTY_TO_PARTY_GET_LIST(): P2PTransferRow[];
  /** A new transfer answers its id. */
  PARTY_TO_PARTY_SAVE(transfer: P2PTransferInput): HandlerResult<number | undefined>;
  PARTY_TO_PARTY_GET_IMAGE(p2pTxnId: number): string | null;
  /** The id is the transfer's own, never that of one of its two transactions. */
  PARTY_TO_PARTY_DELETE(p2pTxnId: number, request?: { passcode?: string | null } | null): HandlerResult<undefined>;
}
