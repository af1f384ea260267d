import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { todayYmd } from '@shared/format/days';
import type { SalePurchaseRow } from '@shared/reports/rows/transactions';
import { dueDaysFrom } from '@shared/transactions/overdue';
import { NOT_COMPLETED_CLAUSE } from './clauses';
import { JOIN_PREFIX, orEmpty, PREFIX } from './columns';
import { entryOf } from './figures';
import { accountLookup } from './names';

// biome-ignore format: in the order of the columns
type StoredTxn = [
  id: number, date: string, dueDate: string, prefix: string, number: string, description: string, nameId: number,
  cash: number, balance: number, currentBalance: number, tax: number, discount: number, roundOff: number,
  txnType: number, txnSubtype: number, firmId: number, paymentStatus: number, paymentTypeId: number,
];

// biome-ignore format: in the order of the type above
const NUMBER_COLUMNS = [
  'txn_name_id',
  'txn_cash_amount', 'txn_balance_amount', 'txn_current_balance', 'txn_tax_amount', 'txn_discount_amount', 'txn_round_off_amount',
  'txn_type', 'txn_sub_type', 'txn_firm_id', 'txn_payment_status', 'txn_payment_type_id',
].map(orZero);

const NO_PARTY = { id: 0, name: '', gstin: '', state: '', phone: '', email: '' };

/** Read once and shared by the rows: joined, the same texts would be made again for each of them. */
function readParties(db: DataSource): Map<number, typeof NO_PARTY> {
  const parties = db.all<typeof NO_PARTY>(
    `SELECT name_id AS id, ${orEmpty('full_name')} AS name, ${orEmpty('name_gstin_number')} AS gstin,
       ${orEmpty('name_state')} AS state, ${orEmpty('phone_number')} AS phone, ${orEmpty('email')} AS email
     FROM kb_names`,
  );
  return new Map(parties.map((party) => [party.id, party]));
}

const buildTxnQuery = (types: readonly number[], clauses: string): string =>
  `SELECT txn_id, ${dayColumn('txn_date')}, ${dayColumn('txn_due_date')}, ${PREFIX}, ${orEmpty('txn_ref_number_char')},
       ${orEmpty('txn_description')}, ${NUMBER_COLUMNS}
     FROM kb_transactions AS t ${JOIN_PREFIX}
     WHERE +txn_type IN (${types}) ${clauses} ${NOT_COMPLETED_CLAUSE} ORDER BY txn_date, txn_id`;

/** The transactions of these types that meet the clauses on `t`, oldest first and without completed orders. */
export function loadTxnRows(
  db: DataSource,
  types: readonly number[],
  clauses: string,
  bound: object,
): SalePurchaseRow[] {
  const parties = readParties(db);
  const accountName = accountLookup(db);
  const today = todayYmd();
  const daysOverdue = new Map<string, number>();

  function mapTxnRow(values: StoredTxn): SalePurchaseRow {
    // biome-ignore format: as in the type
    const [
      id, date, dueDate, prefix, reference, description, nameId,
      cash, balance, currentBalance, tax, discount, roundOff,
      txnType, txnSubtype, firmId, paymentStatus, paymentTypeId,
    ] = values;
    const party = parties.get(nameId) ?? NO_PARTY;
    const number = prefix + (reference === '' ? id : reference);
    const total = cash + balance;
    return {
      id,
      txnId: id,
      date,
      txnDate: date,
      number,
      txnNumber: number,
      party: party.name,
      partyName: party.name,
      nameId,
      paymentType: accountName(paymentTypeId),
      total,
      totalAmount: total,
      cash,
      cashAmount: cash,
      balance,
      balanceAmount: balance,
      currentBalance,
      received: total - currentBalance,
      tax,
      taxAmount: tax,
      discount,
      discountAmount: discount,
      roundOff,
      txnType,
      txnSubtype,
      firmId,
      gstin: party.gstin,
      placeOfSupply: party.state,
      phone: party.phone,
      email: party.email,
      description,
      paymentStatus,
      paymentTypeId,
      dueDate,
      overdueDays: entryOf(daysOverdue, dueDate, () => dueDaysFrom(dueDate, today)),
      refNo: reference === '' ? '' : number,
    };
  }

  const rows: SalePurchaseRow[] = [];
  db.scan<StoredTxn>(buildTxnQuery(types, clauses), bound, (values) => rows.push(mapTxnRow(values)));
  return rows;
}
