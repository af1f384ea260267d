import type { SuccessReply } from '../answers';
import type { Payload } from '../schemas';
import type { PartySavePayload } from '../schemas/parties';

/** A customer or supplier. */
export interface Party {
  nameId: number;
  fullName: string | null;
  phoneNumber: string | null;
  email: string | null;
  /** The balance: above 0 the party owes the business, below 0 the other way; nothing for who may not see it. */
  amount: number | null;
  /** Where bills go. */
  address: string | null;
  nameType: number | null;
  nameGroupId: number | null;
  tinNumber: string | null;
  gstinNumber: string | null;
  nameState: string | null;
  nameShippingAddress: string | null;
  nameCustomerType: number | null;
}

export type PartyWithCode = Party & { partyCode: string };

export type BalanceSide = 'receive' | 'pay';

/** What the party form shows of the opening balance; `openingBalance` has no sign. */
export interface OpeningBalanceFields {
  openingBalance: number;
  openingBalanceType: BalanceSide;
  /** "yyyy-mm-dd", or empty without an opening balance. */
  openingBalanceDate: string;
}

export interface PartyExtras {
  code: string;
  /** 0 for no limit. */
  creditLimit: number;
}

/** The open sale invoices of a party that are past their due day. */
export interface PartyOverdue {
  count: number;
  amount: number;
  /** How many days the oldest is late. */
  oldestDays: number;
}

export interface PartyGroupSummary {
  id: number;
  name: string;
  partyCount: number;
  /** Nothing for a user who may not see balances, as in the two below. */
  partyTotal: number | null;
  receivableTotal: number | null;
  /** A negative amount. */
  payableTotal: number | null;
}

/** One transaction in the list of a party. */
export interface PartyTxnRow {
  id: number;
  txnId: number;
  /** "yyyy-mm-dd", as is the due date. */
  txnDate: string;
  /** Seconds since midnight. */
  txnTime: number | null;
  txnRefNumber: string;
  txnPrefix: string;
  /** The prefix and the number together. */
  txnRefNo: string;
  txnType: string;
  txnTypeId: number;
  totalAmount: number;
  balanceAmount: number;
  txnCurrentBalance: number;
  /** What the balance column shows; nothing for a blank cell. */
  balanceColumn: number | null;
  txnDueDate: string | null;
  txnPaymentStatus: number | null;
  txnStatus: number | null;
  /** The transfer that a transaction between two parties belongs to. */
  p2pTxnId: number | null;
  billToBill: boolean;
  paymentTerms: boolean;
  /** The user may not see every transaction, so the rows need not add up to the balance. */
  scoped: boolean;
}

type MovedParties =
  | { ok: true; code: string; message: string; count: number }
  | { ok: false; code: string; message: string; missingIds?: number[] };

export interface PartyOperations {
  'parties:getList'(): PartyWithCode[];
  GET_NAMES_LIST(): PartyWithCode[];
  /** The opening balance is there for those who may see it. */
  'parties:getById'(partyId: number): (Party & Partial<OpeningBalanceFields>) | null;
  'parties:save'(party: PartySavePayload): SuccessReply<{ data: Party }>;
  /** What is absent stays as it is. */
  'parties:update'(partyId: number, party: PartySavePayload): SuccessReply<{ data: Party }>;
  'parties:delete'(partyId: number): SuccessReply<{ affected: number }>;
  PARTY_CAN_DELETE(partyId: number): { ok: true } | { ok: false; message: string };
  GET_NAME_TRANSACTIONS(partyId: number): PartyTxnRow[];
  PARTY_OPENING_BALANCE_DELETE(
    txnId: number,
    request?: { nameId?: number; passcode?: string | null } | null,
  ): SuccessReply;
  /** Only of parties that have a code or a limit. */
  PARTY_EXTRA_GET_ALL(): Record<number, PartyExtras>;
  PARTY_OVERDUE_GET(partyId: number): PartyOverdue;
  'parties:getGroups'(): PartyGroupSummary[];
  GET_NAMES_GROUP_LIST(): PartyGroupSummary[];
  'parties:createGroup'(name: string): SuccessReply<{ data: { id: number; name: string } }>;
  'parties:updateGroup'(groupId: number, name: string): SuccessReply;
  'parties:deleteGroup'(groupId: number): SuccessReply;
  PARTY_GROUP_DELETE_MOVE(request: Payload<'PARTY_GROUP_DELETE_MOVE'>): SuccessReply<{ moved: number }>;
  GET_NAMES_BY_GROUP_ID(groupId: number): { nameId: number; fullName: string | null; amount: number | null }[];
  GET_NAMES_LIST_NOT_IN_GROUP(groupId: number): { nameId: number; fullName: string | null }[];
  PARTIES_MOVE_TO_GROUP(request: Payload<'PARTIES_MOVE_TO_GROUP'>): MovedParties;
}
