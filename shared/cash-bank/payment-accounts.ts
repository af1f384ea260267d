export const CASH_PAYMENT_TYPE_ID = 1;
/** Holds the cheques that are still open. Money paid through it counts in no balance until the cheque is closed. */
export const CHEQUE_ACCOUNT_ID = 2;

/** Every payment account after the two fixed ones is a bank. */
export const isBankAccountId = (accountId: number): boolean => accountId > CHEQUE_ACCOUNT_ID;
