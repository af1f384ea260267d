import { roundOffToDecimal } from '../format/my-double';
import { isPayment, TxnTypeConstant as T } from '../vocabulary/transaction-types';
import { printNumber } from './print-text';

export interface PaymentOfDocument {
  txnType: number;
  cashAmount?: number | null;
  totalAmount?: number | null;
  /** What is open today. */
  currentBalance?: number | null;
  /** What was settled without money. */
  adjustedAmount?: number | null;
  paymentTypeName?: string | null;
  paymentReference?: string | null;
}

/** How a document was paid: "Cash (R-7)", or "Credit" while nothing is. Estimates and challans take no payment. */
export function paymentModeText(payment: PaymentOfDocument): string | null {
  const { txnType, cashAmount, totalAmount, currentBalance, adjustedAmount } = payment;
  if (txnType === T.TXN_TYPE_ESTIMATE || txnType === T.TXN_TYPE_DELIVERY_CHALLAN) return null;
  const received =
    isPayment(txnType) || !Number.isFinite(currentBalance)
      ? printNumber(cashAmount)
      : printNumber(totalAmount) - printNumber(currentBalance) - printNumber(adjustedAmount);
  if (roundOffToDecimal(received, 6) <= 0) return 'Credit';
  const name = payment.paymentTypeName?.trim();
  const reference = payment.paymentReference?.trim();
  if (!name) return null;
  return reference ? `${name} (${reference})` : name;
}
