import type { SalePurchaseRow } from '@shared/reports/rows/transactions';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

const INVOICES: readonly number[] = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_PURCHASE];
const RETURNS: readonly number[] = [Type.TXN_TYPE_SALE_RETURN, Type.TXN_TYPE_PURCHASE_RETURN];

type Row = Pick<SalePurchaseRow, 'txnType' | 'total' | 'currentBalance' | 'overdueDays'>;

/** Returns count against what is paid and open. */
export function salePurchaseTotals(rows: readonly Row[], checksOverdue: boolean) {
  const sums = { paid: 0, unpaid: 0, overdue: 0, gross: 0, returns: 0 };
  for (const { txnType, total, currentBalance, overdueDays } of rows) {
    const isReturn = RETURNS.includes(txnType);
    if (!isReturn && !INVOICES.includes(txnType)) continue;
    const sign = isReturn ? -1 : 1;
    sums.paid += sign * (total - currentBalance);
    sums[checksOverdue && overdueDays > 0 ? 'overdue' : 'unpaid'] += sign * currentBalance;
    sums[isReturn ? 'returns' : 'gross'] += total;
  }
  return { ...sums, total: sums.paid + sums.unpaid + sums.overdue };
}
