/** A party as pickers and document forms need it. */
export interface PartyListRow {
  /** The party code, or empty. */
  code: string;
  id: number;
  name: string | null;
  phone: string | null;
  /** Both are the party's balance. */
  balance: number;
  amount: number;
  gstin: string | null;
  tinNumber: string | null;
  state: string | null;
  customerType: number | null;
  address: string | null;
  shippingAddress: string | null;
}

export interface SaleOperations {
  PARTIES_GET_LIST(): PartyListRow[];
}
