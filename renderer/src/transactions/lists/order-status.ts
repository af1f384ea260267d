/*
 * Works out the status of orders, estimates and delivery challans from the stored code and, for
 * orders, from two dates, and provides the matching filter choices. The matchers call the same
 * functions that give the status its key, so a filter cannot disagree with a column built on them.
 */
import { dateKey } from '@renderer/foundation/dates/day-keys';
import { fieldWidth } from '@renderer/theme/tokens';
import type { OrderListRow } from '@shared/ipc/operations/documents';
import { isOrderOverdue } from '@shared/transactions/overdue';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { useTranslation } from 'react-i18next';
import { useListTexts } from './list-texts';
import { useStatusOptions } from './use-txn-list';

type StatusRow = Pick<OrderListRow, 'status' | 'dueDate' | 'date'>;

/** What is open has to be done, whatever its month: the lists of these documents open with all of them. */
export const OPEN_DOCUMENTS_PERIOD = 'all';

const ORDER_STATUSES = ['OPEN', 'OVERDUE', 'COMPLETED'] as const;
const DOC_STATUSES = ['OPEN', 'CONVERTED'] as const;

/**
 * `Number` lets a code that arrives as text match too.
 */
export const isConverted = ({ status }: Pick<OrderListRow, 'status'>): boolean =>
  Number(status) === TransactionStatus.TXN_ORDER_COMPLETE;

/**
 * Completion is checked first: a completed order that was due months ago stays `COMPLETED` and
 * never turns `OVERDUE`.
 */
export function orderListStatus({ status, date, dueDate }: StatusRow, today?: string): (typeof ORDER_STATUSES)[number] {
  if (isConverted({ status })) return 'COMPLETED';
  return isOrderOverdue(dateKey(date), dateKey(dueDate), today) ? 'OVERDUE' : 'OPEN';
}

/** The status of an estimate or a delivery challan. */
export const docStatus = (row: StatusRow): (typeof DOC_STATUSES)[number] => (isConverted(row) ? 'CONVERTED' : 'OPEN');

function useStatusChoice(name: string, statuses: readonly string[]) {
  const { t } = useTranslation();
  const options = useStatusOptions(statuses, useListTexts('orders:status'));
  return { name, label: t('list.status'), options, width: fieldWidth.sm };
}

/**
 * The comparison is exact, so `chosen` must be a key such as `OPEN`. The empty choice equals no
 * key and has to be handled before a matcher is called.
 */
const hasOrderStatus = (row: StatusRow, chosen: string) => orderListStatus(row) === chosen;
const hasDocStatus = (row: StatusRow, chosen: string) => docStatus(row) === chosen;

/**
 * The names differ so that the two choices do not share a key in the address.
 */
export const useOrderStatusChoice = () => ({ ...useStatusChoice('ostatus', ORDER_STATUSES), match: hasOrderStatus });
export const useDocStatusChoice = () => ({ ...useStatusChoice('dstatus', DOC_STATUSES), match: hasDocStatus });
