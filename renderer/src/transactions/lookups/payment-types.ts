import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';

interface PaymentTypeOption {
  id: number;
  name: string;
  type: string;
}

const CASH: PaymentTypeOption = { id: CASH_PAYMENT_TYPE_ID, name: 'Cash', type: 'CASH' };

/** The accounts in an answer, each once. Cash always stands first. */
export function paymentTypeOptions(answer: unknown): PaymentTypeOption[] {
  const options = new Map<number, PaymentTypeOption>();
  for (const row of Array.isArray(answer) ? answer : []) {
    const id = Number(row.id ?? row.paymentTypeId);
    const type = row.type ?? row.paymentTypeType ?? '';
    const name = row.name || row.paymentTypeName || row.bankName || type || `Account #${id}`;
    if (id > 0 && !options.has(id)) options.set(id, { id, name, type });
  }
  return [options.get(CASH.id) ?? CASH, ...[...options.values()].filter(({ id }) => id !== CASH.id)];
}
