import type { z } from 'zod';
import type { filterArgs } from './filter-schema';
import type { ReportId } from './registry';

type LooseId = number | string | null;

/** What a report request sends. Each report reads the fields that it knows; an absent one narrows nothing. */
export type ReportFilters = z.infer<typeof filterArgs> & {
  showZeroCashAmountTransaction?: boolean | null;
  /** Asks the item detail for the movements of this day alone. */
  day?: string | Date | null;
  /** Asks the item-wise discount for the lines of this item alone. */
  detailItemId?: LooseId;
  loanAccountId?: LooseId;
};

export interface ReportMetadata {
  reportId: ReportId;
  generatedAt: string;
  fromDate: string | Date | null;
  toDate: string | Date | null;
  firmId: LooseId;
  appliedFilters: ReportFilters;
  /** The company's currency symbol, not an ISO code. */
  currencyCode: string;
  /** Always 2; it says nothing about how the rows are rounded. */
  decimalPlaces: number;
}

type NoSummary = Record<string, never>;

export type RowsOf<Data> = Data extends readonly unknown[]
  ? Data
  : Data extends { transactions: infer Rows }
    ? Rows
    : never[];

export interface ReportResult<Data = unknown[], Summary = NoSummary> {
  data: Data;
  /** The very list that `data` is, or holds as its `transactions`. */
  rows: RowsOf<Data>;
  summary: Summary;
  metadata: ReportMetadata;
}
