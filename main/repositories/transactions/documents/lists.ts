import type { DataSource } from '@main/db/data-source';
import { fromDay, upToDay } from '@shared/format/days';
import { txnDay } from '@shared/format/stored-days';
import type { ListedPeriod, OrderListRow, TxnListRow } from '@shared/ipc/operations/documents';
import type { OrderListFilter } from '@shared/ipc/operations/orders';
import { fullRefNumber, isPrefixTxnType } from '@shared/vocabulary/number-prefixes';
import { mayViewType, shownCreator } from '../../users/txn-visibility';

const LIST_COLUMNS = `txn_id, txn_date, txn_due_date, txn_ref_number_char, txn_prefix_id, txn_name_id, txn_firm_id,
  txn_cash_amount, txn_balance_amount, txn_current_balance, txn_payment_status, txn_payment_type_id`;

type Stored = number | null;
type ListValues = [
  id: number,
  date: string,
  dueDate: string | null,
  number: string | null,
  prefixId: Stored,
  nameId: Stored,
  firmId: Stored,
  cash: Stored,
  balance: Stored,
  open: Stored,
  paymentStatus: Stored,
  accountId: Stored,
];

/** Every document of the type that the signed-in user is shown, the newest first. */
export function listDocuments(db: DataSource, txnType: number, period?: ListedPeriod): TxnListRow[] {
  const rows = db.values<ListValues>(
    `SELECT ${LIST_COLUMNS} FROM kb_transactions
     WHERE txn_type = @txnType AND (@creator IS NULL OR created_by = @creator)
       AND (@from = '' OR txn_date BETWEEN @from AND @to)
     ORDER BY txn_date DESC, txn_id DESC`,
    { txnType, creator: shownCreator(db, txnType), from: fromDay(period?.fromDate), to: upToDay(period?.toDate) },
  );
  return rows.map(listRowMaker(db, isPrefixTxnType(txnType)));
}

/** The same for orders, estimates and challans. Each of the types stands under its own right. */
export function listOrders(db: DataSource, txnTypes: readonly number[], filter: OrderListFilter = {}): OrderListRow[] {
  const shown = txnTypes.filter((type) => mayViewType(db, type)).map((type) => [type, shownCreator(db, type)]);
  const rows = db.values<[txnType: number, status: Stored, ...ListValues]>(
    `SELECT txn_type, txn_status, ${LIST_COLUMNS}
     FROM (SELECT value ->> 0 AS shown_type, value ->> 1 AS creator FROM json_each(@shown)) CROSS JOIN kb_transactions
     WHERE txn_type = shown_type AND (creator IS NULL OR created_by = creator)
       AND txn_date BETWEEN @from AND @to AND (@status IS NULL OR txn_status = @status)
     ORDER BY txn_date DESC, txn_id DESC`,
    {
      shown: JSON.stringify(shown),
      from: fromDay(filter.fromDate && txnDay(filter.fromDate)),
      to: upToDay(filter.toDate && txnDay(filter.toDate)),
      status: filter.status ?? null,
    },
  );
  const listRow = listRowMaker(db, true);
  return rows.map(([txnType, status, ...values]) => Object.assign(listRow(values), { txnType, status }));
}

/** A list holds every document there is, so the names that its rows repeat are read once instead of with each row. */
function txnListMeta(db: DataSource) {
  const byId = (sql: string) => new Map(db.values<[Stored, string | null]>(sql));
  return {
    parties: byId('SELECT name_id, full_name FROM kb_names'),
    prefixes: byId('SELECT prefix_id, prefix_value FROM kb_prefix'),
    accounts: byId(
      "SELECT paymentType_id, ifnull(nullif(paymentType_name, ''), paymentType_type) FROM kb_paymentTypes",
    ),
  };
}

function listRowMaker(db: DataSource, isPrefixed: boolean): (values: ListValues) => TxnListRow {
  const { parties, prefixes, accounts } = txnListMeta(db);
  return ([id, date, dueDate, number, prefixId, nameId, firmId, cash, balance, open, paymentStatus, accountId]) => ({
    id,
    partyName: parties.get(nameId) ?? '',
    date,
    refNumber: isPrefixed ? fullRefNumber(prefixes.get(prefixId), number) : (number ?? ''),
    cashAmount: cash,
    balanceAmount: balance,
    currentBalance: open ?? 0,
    totalAmount: (Number(cash) || 0) + (Number(balance) || 0),
    paymentStatus,
    nameId,
    firmId,
    dueDate,
    paymentTypeId: accountId,
    paymentType: accounts.get(accountId) || 'Cash',
  });
}
