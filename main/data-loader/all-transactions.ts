import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { todayYmd } from '@shared/format/days';
import { CUSTOM_REPORT_TXN_TYPES } from '@shared/reports/custom-report-types';
import type { CustomReportRow } from '@shared/reports/rows/transactions';
import { P2P_TYPES } from '@shared/transactions/document-types';
import { dueDaysFrom } from '@shared/transactions/overdue';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { udfFilterClause } from './additional-fields';
import { firmClause, NOT_COMPLETED_CLAUSE, paymentStatusClause, txnClause } from './rules/clauses';
import { FULL_REF_NUMBER, JOIN_PREFIX, orEmpty, SETTLED_TOTAL } from './rules/columns';
import { entryOf } from './rules/figures';
import { loanCosts } from './rules/loan-rows';
import { nameLookup } from './rules/names';
import { sortByDayThenId } from './rules/order';
import type { Query } from './rules/query';

interface AllTransactionsQuery extends Query<'nameId' | 'firmId' | 'createdBy'> {
  /** Any one type, also one that is not listed otherwise; or 0. */
  txnType: number;
  paymentStatus: number;
  /** The key of an additional field, and the trimmed text or day sought in it; an empty one narrows nothing. */
  udfField: string;
  udfValue: string;
  allowLoanTxns: boolean;
}

const MONEY_ALONE = [Type.TXN_TYPE_CASHIN, Type.TXN_TYPE_CASHOUT, ...P2P_TYPES];
const WITHOUT_MONEY: readonly number[] = [Type.TXN_TYPE_ESTIMATE, Type.TXN_TYPE_DELIVERY_CHALLAN];

/** Oldest first. The costs of loans stand with the expenses, unless a filter asks for what they do not have. */
export function loadCustomReportRows(db: DataSource, query: AllTransactionsQuery): CustomReportRow[] {
  const showsExpenses = query.txnType <= 0 || query.txnType === Type.TXN_TYPE_EXPENSE;
  const showsLoans = query.allowLoanTxns && showsExpenses && !(query.nameId || query.paymentStatus || query.udfValue);
  return sortByDayThenId([...txnRows(db, query), ...(showsLoans ? loanCostRows(db, query) : [])]);
}

// biome-ignore format: in the order of the columns
type StoredTxn = [
  txnId: number, txnType: number, date: string, refNo: string, nameId: number | null, categoryId: number | null,
  total: number, cash: number, unpaid: number, open: number, paymentStatus: number | null, dueDate: string, description: string,
];

function txnRows(db: DataSource, query: AllTransactionsQuery): CustomReportRow[] {
  const today = todayYmd();
  const sql = `SELECT txn_id, txn_type, ${dayColumn('txn_date')}, ${FULL_REF_NUMBER}, txn_name_id, txn_category_id, ${SETTLED_TOTAL},
       ${orZero('txn_cash_amount')}, ${orZero('txn_balance_amount')}, ${orZero('txn_current_balance')},
       txn_payment_status, ${dayColumn('txn_due_date')}, ${orEmpty('txn_description')}
     FROM kb_transactions AS t ${JOIN_PREFIX}
     WHERE ${query.txnType > 0 ? 'txn_type = @txnType' : `+txn_type IN (${CUSTOM_REPORT_TXN_TYPES})`}
       ${txnClause(query, 'nameId', 'createdBy')} ${firmClause(query)} ${NOT_COMPLETED_CLAUSE}
       ${paymentStatusClause(query.paymentStatus, 'zeroBalanceNeverDue')}
       ${query.udfValue && udfFilterClause(db, query.udfField)}`;
  const nameOf = nameLookup(db);
  const daysOverdue = new Map<string, number>();
  const rows: CustomReportRow[] = [];
  db.scan<StoredTxn>(sql, { ...query, today }, (values) => {
    // biome-ignore format: as in the type
    const [
      txnId, txnType, date, refNo, nameId, categoryId,
      total, cash, unpaid, open, paymentStatus, dueDate, description,
    ] = values;
    const isExpenseOnAccount = txnType === Type.TXN_TYPE_EXPENSE && nameId !== null;
    const fallsDue = txnType === Type.TXN_TYPE_SALE || txnType === Type.TXN_TYPE_PURCHASE || isExpenseOnAccount;
    const showsCash = isExpenseOnAccount || MONEY_ALONE.includes(txnType);
    const received = showsCash ? cash : txnType === Type.TXN_TYPE_EXPENSE ? total : total - open;
    rows.push({
      id: `txn-${txnId}`,
      txnId,
      loanAccountId: null,
      txnType,
      date,
      refNo,
      party: nameOf(nameId),
      categoryName: nameOf(categoryId),
      total,
      received: WITHOUT_MONEY.includes(txnType) ? null : received,
      balance: WITHOUT_MONEY.includes(txnType) || MONEY_ALONE.includes(txnType) ? null : open,
      paymentStatus,
      dueDate: fallsDue && open !== 0 ? dueDate : '',
      overdueDays: unpaid === 0 ? 0 : entryOf(daysOverdue, dueDate, () => dueDaysFrom(dueDate, today)),
      description,
      sortId: txnId,
    });
  });
  return rows;
}

/** Whoever entered them. */
const loanCostRows = (db: DataSource, query: AllTransactionsQuery): CustomReportRow[] =>
  loanCosts(db, { ...query, createdBy: 0 })
    .filter(({ cost }) => cost !== 0)
    .map(({ id, loanAccountId, txnType, date, label, cost }) => ({
      id: `loan-${id}`,
      txnId: null,
      loanAccountId,
      txnType,
      date,
      refNo: '',
      party: '',
      categoryName: label,
      total: cost,
      received: cost,
      balance: 0,
      paymentStatus: null,
      dueDate: '',
      overdueDays: 0,
      description: label,
      sortId: id,
    }));
