import type { DataReply } from '../answers';

/** An item or a party whose stored figure is not the one that its transactions give. */
export interface DataMismatch {
  id: number;
  name: string;
  /** Neither is there for a user who may not see it. */
  currentValue: number | null;
  expectedValue: number | null;
}

export interface DataCheckReport {
  /** What the database says of its own file: the one line "ok" when it is sound. */
  integrity: string[];
  items: DataMismatch[];
  parties: DataMismatch[];
}

interface DataFixSummary {
  itemsFixed: number;
  partiesFixed: number;
}

export interface VerifyDataOperations {
  DATA_VERIFY(): DataReply<DataCheckReport>;
  DATA_VERIFY_FIX(itemIds: number[], partyIds: number[]): DataReply<DataFixSummary>;
}
