export const LOAN_TERM_MAX_DIGITS = 8;
/** A yearly rate in percent stays below this. */
export const LOAN_RATE_LIMIT = 1000;

export const LOAN_MESSAGES = {
  nameEmpty: 'Cannot be empty',
  nameNotUnique: 'Account Name should be unique',
  openingEmpty: 'Cannot be empty',
  openingNegative: 'Cannot be less than zero',
  openingBelowRepaid: 'Opening Balance cannot be less than the principal amount paid till date',
  openingDateAfterTxns: 'Opening Date cannot come after existing transactions',
  cannotOpen: 'Cannot open this transaction',
  emiZero: 'Total Amount cannot be zero.',
  emiOverOutstanding: 'Principal amount cannot exceed outstanding balance.',
  emiBeforeStart: 'EMI payment date cannot be before loan starting date.',
  adjBeforeStart: 'Loan adjustment date cannot be before loan starting date.',
  adjZero: 'Amount cannot be left zero or empty',
  adjNegative: 'Current Balance cannot be less than zero.',
  chargeBeforeStart: 'Loan charge date cannot be before loan starting date.',
  chargeNameEmpty: 'Loan charge type name cannot be empty',
  chargeZero: 'Loan charge amount cannot be left zero or empty',
} as const;
