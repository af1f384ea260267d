import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import type { ResourceName } from '@shared/permissions/resources';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { featureKeys, isFeatureStoredOn } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { readSettings } from '../settings/settings-store';
import { isSalesmanSession } from '../users/own-records';
import { isActionAllowed, isLimitedViewable } from '../users/permission-check';
import { isPartyVisible } from './visible-parties';

const BILL_TO_BILL = Queries.SETTING_BILL_TO_BILL_ENABLED;

/** Types whose balance column stays blank, for they leave nothing open. Without bill-to-bill, payments are blank too. */
const WITHOUT_BALANCE: readonly number[] = [
  Type.TXN_TYPE_ESTIMATE,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
  Type.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE,
  Type.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE,
];
const NO_BALANCE_WITHOUT_BILL_TO_BILL: readonly number[] = [
  ...WITHOUT_BALANCE,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];

/** The view right needed for each type. Types that follow from purchases need the right to view purchases. */
const RIGHTS: readonly (readonly [type: number, resource: ResourceName])[] = [
  ...TXN_TYPE_URP_RESOURCE,
  [Type.TXN_TYPE_PURCHASE_ORDER, 'PURCHASE'],
  [Type.TXN_TYPE_PURCHASE_RETURN, 'PURCHASE'],
  [Type.TXN_TYPE_CASHOUT, 'PURCHASE'],
  [Type.TXN_TYPE_ROPENBALANCE, 'PARTY_OPENING_BALANCE'],
  [Type.TXN_TYPE_POPENBALANCE, 'PARTY_OPENING_BALANCE'],
];

const typesWhere = (holds: (resource: ResourceName) => boolean): number[] =>
  RIGHTS.filter(([, resource]) => holds(resource)).map(([type]) => type);

const partyTxnExcludedTypes = (db: DataSource): number[] =>
  typesWhere((resource) => !isActionAllowed(db, resource, 'view'));

type StoredRow = Omit<PartyTxnRow, 'txnRefNo' | 'txnType' | 'balanceColumn' | 'billToBill' | 'paymentTerms' | 'scoped'>;

/** The transactions of a party that the signed-in user may see, the newest first; converted orders are left out. */
export function listPartyTransactions(db: DataSource, partyId: number): PartyTxnRow[] {
  if (!isPartyVisible(db, partyId)) return [];
  const isSalesman = isSalesmanSession();
  const hiddenTypes = partyTxnExcludedTypes(db);
  const ownTypes = typesWhere((resource) => isLimitedViewable(db, resource));
  const rows = db.all<StoredRow>(
    `SELECT txn_id AS id, txn_id AS txnId, substr(txn_date, 1, 10) AS txnDate, txn_time AS txnTime,
       ifnull(txn_ref_number_char, '') AS txnRefNumber,
       CASE WHEN txn_ref_number_char <> '' THEN ifnull(prefix_value, '') ELSE '' END AS txnPrefix,
       txn_type AS txnTypeId,
       ifnull(txn_cash_amount, 0) + ifnull(txn_balance_amount, 0)
         + iif(txn_type IN (${Type.TXN_TYPE_CASHIN}, ${Type.TXN_TYPE_CASHOUT}), ifnull(txn_discount_amount, 0), 0) AS totalAmount,
       ifnull(txn_balance_amount, 0) AS balanceAmount, ifnull(txn_current_balance, 0) AS txnCurrentBalance,
       substr(txn_due_date, 1, 10) AS txnDueDate, txn_payment_status AS txnPaymentStatus, txn_status AS txnStatus,
       p_txn_id AS p2pTxnId
     FROM kb_transactions
       LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
       LEFT JOIN party_to_party_transfer
         ON txn_type IN (${Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED}, ${Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID}) AND (txn_id = p_paid_txn_id OR txn_id = p_received_txn_id)
     WHERE txn_name_id = ? AND txn_status IS NOT 4 AND txn_type NOT IN (SELECT value FROM json_each(?))
       AND (created_by = ? OR NOT (? OR txn_type IN (SELECT value FROM json_each(?))))
     ORDER BY txn_date DESC, txn_id DESC`,
    partyId,
    JSON.stringify(hiddenTypes),
    currentUserId(),
    Number(isSalesman),
    JSON.stringify(ownTypes),
  );

  const settings = readSettings(db, BILL_TO_BILL, ...featureKeys('payment_terms_enabled'));
  const billToBill = settings[BILL_TO_BILL] === '1';
  const marks = {
    billToBill,
    paymentTerms: billToBill && isFeatureStoredOn(settings, 'payment_terms_enabled'),
    scoped: isSalesman || hiddenTypes.length > 0 || ownTypes.length > 0,
  };
  const blank = billToBill ? WITHOUT_BALANCE : NO_BALANCE_WITHOUT_BILL_TO_BILL;
  // Rows are changed in place: copying thousands of them with a spread is ten times slower.
  return rows.map((row) =>
    Object.assign(row, marks, {
      txnRefNo: row.txnPrefix + row.txnRefNumber,
      txnType: txnTypeLabel(row.txnTypeId),
      balanceColumn: blank.includes(row.txnTypeId) ? null : row.txnCurrentBalance,
    }),
  );
}
