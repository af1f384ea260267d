import { dateKey } from '@renderer/foundation/dates/day-keys';
import type { ListSummaryItem } from '@renderer/foundation/page/screens';
import { todayYmd } from '@shared/format/days';
import { toNum } from '@shared/format/lenient-numbers';
import { roundToCents } from '@shared/format/rounded-amounts';
import { isPastDue, overdueEnabled } from '@shared/transactions/overdue';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { type ListedTxn, openBalance, useTxnListSettings } from './txn-status';

type Figure = 'total' | 'paid' | 'unpaid' | 'overdue';
type TxnTotals = Record<Figure, number>;

interface TotalsOptions {
  today?: string;
  /** Sets what is past due apart from what is unpaid. */
  checkOverdue?: boolean;
  balanceOf?: (row: ListedTxn) => number;
}

export function txnTotals(rows: readonly ListedTxn[], options: TotalsOptions = {}): TxnTotals {
  const { today = todayYmd(), checkOverdue = false, balanceOf = openBalance } = options;
  let paid = 0;
  let unpaid = 0;
  let overdue = 0;
  for (const row of rows) {
    const balance = balanceOf(row);
    paid += toNum(row.totalAmount ?? toNum(row.cashAmount) + toNum(row.balanceAmount)) - balance;
    if (checkOverdue && isPastDue(dateKey(row.dueDate), today)) overdue += balance;
    else unpaid += balance;
  }
  return {
    total: roundToCents(paid + unpaid + overdue),
    paid: roundToCents(paid),
    unpaid: roundToCents(unpaid),
    overdue: roundToCents(overdue),
  };
}

function txnSummaryItems(totals: TxnTotals, checkOverdue: boolean, labels: Record<Figure, string>): ListSummaryItem[] {
  const item = (id: Figure, color?: string) => ({ id, label: labels[id], amount: totals[id], color });
  const owed = (id: Figure) => item(id, totals[id] > 0 ? 'error.main' : undefined);
  return [item('total'), item('paid', 'success.main'), owed('unpaid'), ...(checkOverdue ? [owed('overdue')] : [])];
}

/** The figures under a list of documents that are to be paid. */
export function useTxnSummary(paid: string): (rows: readonly ListedTxn[]) => ListSummaryItem[] {
  const { t } = useTranslation();
  const checkOverdue = overdueEnabled(useTxnListSettings());
  return useCallback(
    (rows) =>
      txnSummaryItems(txnTotals(rows, { checkOverdue }), checkOverdue, {
        total: t('list.total'),
        paid,
        unpaid: t('list.unpaid'),
        overdue: t('list.overdue'),
      }),
    [t, checkOverdue, paid],
  );
}
