import { paymentStatusWithOverdue } from '@renderer/foundation/reports/payment-status';
import { paymentStatusCol } from '@renderer/foundation/reports/report-columns';

export const overdueStatusColumn = (overdueLabel?: (days: number) => string) =>
  paymentStatusCol('paymentStatus', 'Payment Status', {
    width: 160,
    valueGetter: (_status, row) => paymentStatusWithOverdue(row, overdueLabel),
  });
