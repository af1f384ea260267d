import type { TxnSavePayload } from '../schemas/document-save';
import type { ConvertedTo, ListedPeriod, TxnDeleteArguments, TxnDetail, TxnListRow, TxnSaveAnswer } from './documents';
import type { ItemListRow } from './items';

/** A party as pickers and document forms need it. */
export interface PartyListRow {
  /** The party code, or empty. */
  code: string;
  id: number;
  name: string | null;
  phone: string | null;
  /** Both are the party's balance; nothing for a user who may not see it. */
  balance: number | null;
  amount: number | null;
  gstin: string | null;
  tinNumber: string | null;
  state: string | null;
  customerType: number | null;
  address: string | null;
  shippingAddress: string | null;
}

export interface TaxCodeOption {
  id: number;
  name: string;
  rate: number;
  rateType: number | null;
  /** 0 a single rate, 1 a group. */
  taxType: number;
  /** The rates of a group. */
  members?: number[];
}

export type DocumentItem = Pick<ItemListRow, 'itemId' | 'itemName' | 'itemCode' | 'hsnSacCode' | 'itemType'>;

export interface SaleDetail extends TxnDetail {
  convertedTo: ConvertedTo | null;
  /** Also for those who may not see the list of parties. */
  partyName?: string;
  /** What the shop calls the charges made on it, by their number: whoever may see a document prints it alike. */
  chargeNames?: Record<number, string>;
  /** What other documents have settled of it, without any money. */
  adjustedAmount?: number;
  /** What its lines are of: products, services, and the items of expenses and other income. */
  items?: DocumentItem[];
}

export interface SaleOperations {
  SALE_GET_LIST(period?: ListedPeriod): TxnListRow[];
  /** Orders, estimates and challans are read and saved as sales are. */
  SALE_GET_BY_ID(txnId: number): SaleDetail;
  SALE_SAVE(document: TxnSavePayload): TxnSaveAnswer;
  /** False when the delete failed and nothing was changed. */
  SALE_DELETE(...request: TxnDeleteArguments): boolean;
  PARTIES_GET_LIST(): PartyListRow[];
  TAX_CODES_GET_LIST(): TaxCodeOption[];
  /**
   * Without a prefix id the firm's default prefix is meant; 0 stands for the numbers that have none. With the id of a
   * stored document it is the number that this one has in the firm.
   */
  GET_NEXT_REF_NUMBER(txnType: number, firmId?: number, prefixId?: number | null, txnId?: number): string;
}
