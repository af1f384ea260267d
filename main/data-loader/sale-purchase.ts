/*
 * Lists sale and purchase documents in two stages. The type, party, firm, creator and payment
 * filters go into the database query, while the quick search runs afterwards on the loaded rows,
 * against texts built as the screen shows them. Those texts depend on whether due dates are in
 * use, which is read from the settings once for each search.
 */
import type { DataSource } from '@main/db/data-source';
import { readSettings } from '@main/repositories/settings/settings-store';
import { todayYmd } from '@shared/format/days';
import { typedAmount } from '@shared/format/plain-numbers';
import { isInPhone } from '@shared/parties/contact-texts';
import type { SalePurchaseRow } from '@shared/reports/rows/transactions';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { FEATURE_SETTINGS, isFeatureOn } from '@shared/settings/feature-switches';
import { isOverdue, overdueEnabled } from '@shared/transactions/overdue';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { paymentStatusClause, paymentTypeClause, txnClause } from './rules/clauses';
import type { Query } from './rules/query';
import { matchesQuickSearch, quickSearchWords } from './rules/quick-search';
import { loadTxnRows } from './rules/txn-rows';

export interface SalePurchaseQuery extends Query<'firmId' | 'nameId' | 'createdBy'> {
  /** Any but one of the report's two types narrows nothing. */
  txnType: number;
  /**
   * Bound to the query as JSON text, since an SQLite parameter cannot hold an array.
   */
  paymentTypeIds: number[];
  paymentStatus: number;
  search: string;
}

const salePurchaseClause = (query: SalePurchaseQuery): string =>
  txnClause(query, 'firmId', 'nameId', 'createdBy') +
  paymentTypeClause(query.paymentTypeIds) +
  paymentStatusClause(query.paymentStatus);

/** Documents and their returns, oldest first. */
export function loadSalePurchaseRows(
  db: DataSource,
  types: readonly number[],
  query: SalePurchaseQuery,
): SalePurchaseRow[] {
  // The JSON text must come after the spread, or the array would replace it again.
  const rows = loadTxnRows(
    db,
    types.includes(query.txnType) ? types.filter((type) => type === query.txnType) : types,
    salePurchaseClause(query),
    { ...query, paymentTypeIds: JSON.stringify(query.paymentTypeIds), today: todayYmd() },
  );
  const words = quickSearchWords(query.search);
  // Without search words the rows go back as loaded, and the settings are not read.
  if (words.length === 0) return rows;
  const withDueDates = showsDueDates(db);
  // A match in the phone number is enough by itself; otherwise the words are looked for in the
  // shown fields.
  return rows.filter(
    (row) =>
      isInPhone(row.phone, query.search) || matchesQuickSearch(words, salePurchaseSearchFields(row, withDueDates)),
  );
}

function showsDueDates(db: DataSource): boolean {
  const { bill_to_bill_enabled: linking, payment_terms_enabled: terms } = FEATURE_SETTINGS;
  const settings = readSettings(db, linking.v8Key!, terms.v8Key!, 'payment_terms_enabled');
  return overdueEnabled({
    billToBill: isFeatureOn(settings, 'bill_to_bill_enabled'),
    paymentTerms: isFeatureOn(settings, 'payment_terms_enabled'),
  });
}

/**
 * Turns `2024-03-05` into `05/03/2024`; a text of any other form becomes empty.
 */
const shownDay = (day: string): string => /^(\d{4})-(\d\d)-(\d\d)$/.exec(day)?.slice(1).reverse().join('/') ?? '';

/** What the screen shows of a row, so that whatever can be read there is found. */
function salePurchaseSearchFields(row: SalePurchaseRow, withDueDates: boolean): (string | number)[] {
  // Amounts are given both as plain numbers and as `typedAmount` writes them, so either form can
  // match. The due date counts only while a balance is open. An overdue row carries its overdue
  // label in place of the payment status, such as `Overdue (1 day)` or `Overdue (3 days)`.
  return [
    shownDay(row.date),
    row.refNo,
    row.party,
    row.phone,
    txnTypeLabel(row.txnType),
    TxnTypeConstant.getTxnTypeForUI(row.txnType),
    row.paymentType,
    row.total,
    typedAmount(row.total),
    row.currentBalance,
    typedAmount(row.currentBalance),
    withDueDates && row.currentBalance !== 0 ? shownDay(row.dueDate) : '',
    withDueDates && isOverdue(row.paymentStatus, row.overdueDays > 0)
      ? `Overdue (${row.overdueDays} ${row.overdueDays === 1 ? 'day' : 'days'})`
      : Status.getPaymentStatusForUI(row.txnType, row.paymentStatus),
  ];
}
