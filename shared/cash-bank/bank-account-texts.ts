export const BANK_NAME_EMPTY = 'Account Display Name Cannot Be Empty';
/** For an account that is printed on invoices. */
export const BANK_NUMBER_EMPTY = 'Account Number Cannot Be Empty';

/** The texts of an account, in the order in which they are checked. */
export const BANK_TEXT_LABELS = {
  accountName: 'Account Display Name',
  bankName: 'Bank Name',
  accountNumber: 'Account Number',
  branchCode: 'Branch Code',
  raastId: 'RAAST ID',
  accountHolderName: 'Account Holder Name',
} as const;
export type BankTextField = keyof typeof BANK_TEXT_LABELS;

export type BankTexts = Record<BankTextField, string>;

export const BANK_TEXT_FIELDS = Object.keys(BANK_TEXT_LABELS) as BankTextField[];

export const trimmedBankTexts = (account?: { [Field in BankTextField]?: string | null }) =>
  Object.fromEntries(BANK_TEXT_FIELDS.map((field) => [field, account?.[field]?.trim() ?? ''])) as BankTexts;
