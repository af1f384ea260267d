import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

/** The kinds of documents that can be printed. */
export const PRINTABLE_TXN_TYPES: ReadonlySet<number> = new Set(
  TxnTypeConstant.getPrintCenterFilterOptions().map(({ value }) => value),
);

export const txnPreviewRoute = (txnId: number): string => `/transactions/${txnId}/preview`;
