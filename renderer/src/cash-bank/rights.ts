import { checksOf, useUrpAccess } from '@renderer/foundation/rights/access';

export type Rights = Readonly<Record<keyof ReturnType<typeof checksOf>, boolean>>;

const BANK_ACCESS_CHECKS = checksOf('BANK_ACCOUNT');
const CASH_ACCESS = checksOf('CASH_IN_HAND');
const LOAN_ACCESS_CHECKS = checksOf('LOAN_ACCOUNTS');
const TRANSFER_ACCESS_CHECKS = {
  add: { resource: 'P2P_PAID', action: 'add' },
  modify: { resource: 'P2P_PAID', action: 'modify' },
} as const;
const CHEQUE_ACCESS_CHECKS = { modify: { resource: 'CHEQUES', action: 'modify' } } as const;

export const useBankAccess = () => useUrpAccess(BANK_ACCESS_CHECKS);
export const useCashAccess = () => useUrpAccess(CASH_ACCESS);
export const useLoanAccess = () => useUrpAccess(LOAN_ACCESS_CHECKS);
export const useTransferAccess = () => useUrpAccess(TRANSFER_ACCESS_CHECKS);
export const useChequeAccess = () => useUrpAccess(CHEQUE_ACCESS_CHECKS);
