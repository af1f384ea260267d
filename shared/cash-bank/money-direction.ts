import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

type MoneyDirection = 1 | -1 | 0;
/** Where an amount is paid: in cash, through a bank account, or by cheque. */
type PaidThrough = 'cash' | 'bank' | 'cheque';

const IN = 1;
const OUT = -1;

/** Which way each kind of record moves money. Whatever the table leaves out moves none. */
const DIRECTIONS: Readonly<Record<number, Partial<Record<PaidThrough, MoneyDirection>>>> = {
  [Type.TXN_TYPE_SALE]: { cash: IN, bank: IN, cheque: IN },
  [Type.TXN_TYPE_CASHIN]: { cash: IN, bank: IN, cheque: IN },
  [Type.TXN_TYPE_PURCHASE_RETURN]: { cash: IN, bank: IN, cheque: IN },
  [Type.TXN_TYPE_OTHER_INCOME]: { cash: IN, bank: IN, cheque: IN },
  [Type.TXN_TYPE_SALE_ORDER]: { cash: IN, bank: IN, cheque: IN },
  [Type.TXN_TYPE_PURCHASE]: { cash: OUT, bank: OUT, cheque: OUT },
  [Type.TXN_TYPE_CASHOUT]: { cash: OUT, bank: OUT, cheque: OUT },
  [Type.TXN_TYPE_SALE_RETURN]: { cash: OUT, bank: OUT, cheque: OUT },
  [Type.TXN_TYPE_EXPENSE]: { cash: OUT, bank: OUT, cheque: OUT },
  [Type.TXN_TYPE_PURCHASE_ORDER]: { cash: OUT, bank: OUT, cheque: OUT },

  // The two legs of a transfer between parties cancel each other.
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED]: { cash: IN },
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID]: { cash: OUT },

  [Type.TXN_TYPE_CASH_OPENINGBALANCE]: { cash: IN },
  [Type.TXN_TYPE_CASH_ADJ_ADD]: { cash: IN },
  [Type.TXN_TYPE_CASH_ADJ_REDUCE]: { cash: OUT },

  [Type.TXN_TYPE_BANK_ADJ_ADD]: { cash: OUT, bank: IN },
  [Type.TXN_TYPE_BANK_ADJ_REDUCE]: { cash: IN, bank: OUT },
  [Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH]: { bank: IN },
  [Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH]: { bank: OUT },
  // As the sending bank sees it.
  [Type.TXN_TYPE_BANK_TO_BANK]: { bank: OUT },

  [Type.TXN_TYPE_LOAN_STARTING_BALANCE]: { cash: IN, bank: IN },
  [Type.TXN_TYPE_LOAN_ADJUSTMENT]: { cash: IN, bank: IN },
  [Type.TXN_TYPE_LOAN_EMI_PAYMENT]: { cash: OUT, bank: OUT },
  [Type.TXN_TYPE_LOAN_PROCESSING_FEE]: { cash: OUT, bank: OUT },
  [Type.TXN_TYPE_LOAN_CHARGES]: { cash: OUT, bank: OUT },
};

export const moneyDirection = (type: number, through: PaidThrough): MoneyDirection => DIRECTIONS[type]?.[through] ?? 0;

/** What is paid with an order is an advance. Orders outlive a close of the books, so that carries no advance forward. */
export const isAdvance = (type: number): boolean =>
  type === Type.TXN_TYPE_SALE_ORDER || type === Type.TXN_TYPE_PURCHASE_ORDER;

/** Which way a closed cheque moves the account that it went to. The cheque of an order counts in no account. */
export const closedChequeDirection = (type: number): MoneyDirection =>
  isAdvance(type) ? 0 : moneyDirection(type, 'cheque');
