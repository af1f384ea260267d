import { paymentStatusWithOverdue } from '@renderer/foundation/reports/payment-status';
import { paymentStatusCol } from '@renderer/foundation/reports/report-columns';

export const statusColumn = (overdueLabel?: (days: number) => string) =>
  paymentStatusCol('paymentStatus', 'Payment Status', {
    width: 160,
    valueGetter: (_status, row) => paymentStatusWithOverdue(row, overdueLabel),
  });
