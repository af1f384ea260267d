import { dateKey } from '@renderer/foundation/dates/day-keys';
import type { OrderListRow } from '@shared/ipc/operations/documents';
import { isOrderOverdue } from '@shared/transactions/overdue';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import type { TxnFilters } from './use-txn-list';

type StatusRow = Pick<OrderListRow, 'status' | 'dueDate'>;

export const ORDER_STATUSES = ['OPEN', 'OVERDUE', 'COMPLETED'] as const;
export const DOC_STATUSES = ['OPEN', 'CONVERTED'] as const;

export const isConverted = ({ status }: StatusRow): boolean => Number(status) === TransactionStatus.TXN_ORDER_COMPLETE;

export function orderListStatus(row: StatusRow, today?: string): (typeof ORDER_STATUSES)[number] {
  if (isConverted(row)) return 'COMPLETED';
  return isOrderOverdue(dateKey(row.dueDate), today) ? 'OVERDUE' : 'OPEN';
}

/** The status of an estimate or a delivery challan. */
export const docStatus = (row: StatusRow): (typeof DOC_STATUSES)[number] => (isConverted(row) ? 'CONVERTED' : 'OPEN');

export const orderStatusMatch = (row: StatusRow, { ostatus }: TxnFilters): boolean =>
  !ostatus || orderListStatus(row) === ostatus;

export const docStatusMatch = (row: StatusRow, { dstatus }: TxnFilters): boolean =>
  !dstatus || docStatus(row) === dstatus;
