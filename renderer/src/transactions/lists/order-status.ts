import { dateKey, todayLocal } from '@renderer/foundation/dates/day-keys';
import type { OrderListRow } from '@shared/ipc/operations/documents';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import type { TxnFilters } from './use-txn-list';

type StatusRow = Pick<OrderListRow, 'status' | 'dueDate'>;

export const ORDER_STATUSES = ['OPEN', 'OVERDUE', 'COMPLETED'] as const;
export const DOC_STATUSES = ['OPEN', 'CONVERTED'] as const;

export const isConverted = ({ status }: StatusRow): boolean => Number(status) === TransactionStatus.TXN_ORDER_COMPLETE;

/** Unlike an invoice, an order is overdue as soon as its due day has begun. */
export function orderListStatus(row: StatusRow, today = todayLocal()): (typeof ORDER_STATUSES)[number] {
  if (isConverted(row)) return 'COMPLETED';
  const due = dateKey(row.dueDate);
  return due && due <= today ? 'OVERDUE' : 'OPEN';
}

/** The status of an estimate or a delivery challan. */
export const docStatus = (row: StatusRow): (typeof DOC_STATUSES)[number] => (isConverted(row) ? 'CONVERTED' : 'OPEN');

export const orderStatusMatch = (row: StatusRow, { ostatus }: TxnFilters): boolean =>
  !ostatus || orderListStatus(row) === ostatus;

export const docStatusMatch = (row: StatusRow, { dstatus }: TxnFilters): boolean =>
  !dstatus || docStatus(row) === dstatus;
