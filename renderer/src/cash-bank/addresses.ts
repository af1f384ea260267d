export const BANK_ACCOUNTS_ROUTE = '/cash-bank/bank-accounts';
export const NEW_BANK_ACCOUNT_ROUTE = `${BANK_ACCOUNTS_ROUTE}/new`;
export const ADJUSTMENT_ROUTE = '/cash-bank/account-adjustment';
export const CHEQUES_ROUTE = '/cash-bank/cheques';
export const LOAN_ACCOUNTS_ROUTE = '/cash-bank/loan-accounts';

export const bankAccountRoute = (id: number): string => `${BANK_ACCOUNTS_ROUTE}/${id}`;
export const editBankAccountRoute = (id: number): string => `${BANK_ACCOUNTS_ROUTE}/edit/${id}`;
export const loanAccountRoute = (id: number): string => `${LOAN_ACCOUNTS_ROUTE}/${id}`;

/** The id that a piece of an address names; 0 when it names none. */
export const idIn = (text: string | null | undefined): number => (/^\d{1,15}$/.test(text ?? '') ? Number(text) : 0);
