import { formatDate } from '@renderer/foundation/dates/day-keys';
import { withEveryWord } from '@renderer/foundation/transactions/row-filters';
import { partyTxnDateText } from '@renderer/foundation/transactions/row-texts';
import type { TxnRight } from '@renderer/foundation/transactions/txn-rights';
import { hasTxnRoutes, txnPreviewRoute, txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { searchedAmount } from '@shared/format/plain-numbers';
import type { ChequeRow } from '@shared/ipc/operations/cheques';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { ChequeStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { cashText } from '../cash-texts';
import { labelOptions } from '../kit/type-filter';

export const STATUS_TABS = ['all', 'open', 'closed'] as const;

export interface ChequeFilter {
  search: string;
  types: string[];
  status: (typeof STATUS_TABS)[number];
}

export const EMPTY_CHEQUE_FILTER: ChequeFilter = { search: '', types: [], status: 'all' };

const CASH_OUT_TYPES: readonly number[] = [
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_SALE_RETURN,
];

export const isOpenCheque = ({ status }: ChequeRow): boolean => status === ChequeStatus.OPEN;

export const chequeTypeLabel = ({ txnType }: ChequeRow): string => txnTypeLabel(txnType);

export const chequeTypeOptions = (rows: readonly ChequeRow[], chosen: readonly string[]) =>
  labelOptions(rows.map(chequeTypeLabel), chosen);

/** The form of its transaction, or for who may not change that, the preview. A close of the books leaves neither. */
export function chequeOpenTarget({ txnId, txnType }: ChequeRow, may: TxnRight): string | null {
  if (!txnId) return null;
  return hasTxnRoutes(txnType) && may('modify', txnType) ? txnRoutes(txnType).edit(txnId) : txnPreviewRoute(txnId);
}

export const chequeDirectionText = ({ direction }: ChequeRow): string => cashText(`cheques.${direction}.direction`);

export const chequeDateText = ({ date, txnTime, txnType }: ChequeRow, timeOn: boolean): string =>
  partyTxnDateText({ txnDate: date, txnTime, txnTypeId: txnType }, timeOn);

function chequeStatusKind(row: ChequeRow) {
  if (isOpenCheque(row)) return 'open';
  if (row.accountId === CASH_PAYMENT_TYPE_ID) return CASH_OUT_TYPES.includes(row.txnType) ? 'cashOut' : 'cashIn';
  return row.direction === 'deposit' ? 'bankIn' : 'bankOut';
}

export function chequeStatusText(row: ChequeRow): string {
  const bank = row.accountName ?? cashText('cheques.status.deletedBank');
  const status = cashText(`cheques.status.${chequeStatusKind(row)}`, { bank });
  if (isOpenCheque(row) || !row.transferDate) return status;
  return cashText('cheques.status.on', { status, date: formatDate(row.transferDate) });
}

export function filterCheques(
  rows: readonly ChequeRow[],
  { search, types, status }: ChequeFilter,
  timeOn: boolean,
): readonly ChequeRow[] {
  const passes = (row: ChequeRow) =>
    (status === 'all' || isOpenCheque(row) === (status === 'open')) &&
    (types.length === 0 || types.includes(chequeTypeLabel(row)));
  return withEveryWord(rows.filter(passes), search, (row) => [
    chequeTypeLabel(row),
    row.name,
    row.refNumber,
    chequeDateText(row, timeOn),
    searchedAmount(row.amount),
    chequeStatusText(row),
    chequeDirectionText(row),
  ]);
}
