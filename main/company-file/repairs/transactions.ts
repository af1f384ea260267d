/*
 * Repairs stored rows of an open company database in place, in one transaction, and counts the
 * changed rows under a label for each repair. Each update's where clause picks only rows still in
 * the old form, so a second run finds nothing left to do for rows already repaired. Repairs that
 * touch columns a file may lack are skipped after a look at the schema. The firm repairs come last
 * because they depend on a default firm being found.
 */
import type { DataSource } from '@main/db/data-source';
import { defaultFirmId } from '@main/repositories/settings/default-firm';
import { DOCUMENT_TYPES } from '@shared/transactions/document-types';
import { columnPresent } from './presence';

/**
 * A glob checks the shape only: month 19 or day 39 would pass, but text in another layout is left
 * alone.
 */
const DAY = '[0-9][0-9][0-9][0-9]-[01][0-9]-[0-3][0-9]';
/**
 * The closing star also accepts fractions of a second after the seconds.
 */
const DAY_WITH_TIME = `${DAY} [0-2][0-9]:[0-5][0-9]:[0-5][0-9]*`;

/** Columns that hold a day as the stamp of its midnight. */
const days = [
  ['kb_transactions', 'txn_date'],
  ['kb_transactions', 'txn_due_date'],
  ['party_to_party_transfer', 'p_txn_date'],
  ['kb_bank_adjustments', 'bank_adj_date'],
  ['kb_cash_adjustments', 'cash_adj_date'],
  ['kb_cheque_status', 'cheque_transfer_date'],
  ['kb_cheque_status', 'check_modification_date'],
  ['kb_paymentTypes', 'paymentType_opening_date'],
] as const;

/** Puts what earlier builds stored into its present form; answers the changed rows by what was wrong with them. */
export function repairModernTxnWrites(ds: DataSource): Record<string, number> {
  const changed: Record<string, number> = {};
  // A repair that ran and matched nothing is recorded as 0, while a skipped one has no key at all.
  const repair = (label: string, sql: string, ...values: unknown[]) => {
    changed[label] = ds.run(sql, ...values).changes;
  };

  ds.transaction(() => {
    for (const [table, column] of days) {
      // An update naming an absent column would raise and end the whole transaction.
      if (!columnPresent(ds, table, column)) continue;
      repair(
        `${table}.${column}`,
        `update ${table} set ${column} = ${column} || ' 00:00:00'
        where length(${column}) = 10 and ${column} glob '${DAY}'`,
      );
    }
    // SQLite computes both assignments from the old row, so the time is read before the date is
    // cut. '2024-03-05 14:30:15' with no txn_time gives 14 * 3600 + 30 * 60 + 15 = 52215 and
    // '2024-03-05 00:00:00'. A txn_time already set wins over the one in the date.
    repair(
      'kb_transactions.txn_date (time of day)',
      `update kb_transactions set
        txn_time = case when coalesce(txn_time, 0) = 0
          then substr(txn_date, 12, 2) * 3600 + substr(txn_date, 15, 2) * 60 + substr(txn_date, 18, 2)
          else txn_time end,
        txn_date = substr(txn_date, 1, 10) || ' 00:00:00'
      where txn_type in (1, 2, 3, 4, 21, 23, 24, 27, 28, 30)
        and substr(txn_date, 12, 8) <> '00:00:00' and txn_date glob '${DAY_WITH_TIME}'`,
    );
    // Only legs without any link get their full amount back as balance. The subqueries drop nulls
    // because a single null in the list would keep NOT IN from ever being true.
    repair(
      'kb_transactions.txn_current_balance (party-to-party legs)',
      `update kb_transactions set txn_current_balance = txn_cash_amount
      where txn_type in (50, 51) and txn_payment_status = 1 and coalesce(txn_current_balance, 0) = 0
        and txn_cash_amount > 0
        and txn_id not in (select txn_links_txn_1_id from kb_txn_links where txn_links_txn_1_id is not null)
        and txn_id not in (select txn_links_txn_2_id from kb_txn_links where txn_links_txn_2_id is not null)`,
    );
    // The plus keeps it from the index on the type, which would take it four times as long as reading all rows.
    repair(
      'kb_transactions.txn_current_balance (overpaid documents)',
      `update kb_transactions set txn_current_balance = txn_balance_amount
      where txn_balance_amount < 0 and txn_current_balance = 0 and +txn_type in (${DOCUMENT_TYPES})
        and txn_id not in (select txn_links_txn_1_id from kb_txn_links where txn_links_txn_1_id is not null)
        and txn_id not in (select txn_links_txn_2_id from kb_txn_links where txn_links_txn_2_id is not null)`,
    );
    // Items whose catalogue status is null or 0 lose the flag; images of other items keep theirs.
    if (
      columnPresent(ds, 'kb_item_images', 'item_image_is_dirty') &&
      columnPresent(ds, 'kb_items', 'item_catalogue_status')
    ) {
      repair(
        'kb_item_images.item_image_is_dirty',
        `update kb_item_images set item_image_is_dirty = 0
        where item_image_is_dirty = 1
          and item_id in (select item_id from kb_items where coalesce(item_catalogue_status, 0) = 0)`,
      );
    }
    // Clearing the category in the same update keeps a later run from overwriting the name again.
    if (columnPresent(ds, 'kb_transactions', 'txn_category_id')) {
      repair(
        'kb_transactions.txn_name_id (other income category)',
        `update kb_transactions set txn_name_id = txn_category_id, txn_category_id = null
        where txn_type = 29 and txn_category_id > 0`,
      );
    }
    // The case has no else, so name type 3 gets null. Rows already null don't match, since NOT IN
    // on null is not true.
    if (columnPresent(ds, 'kb_names', 'name_expense_type')) {
      repair(
        'kb_names.name_expense_type',
        `update kb_names set name_expense_type = case name_type when 2 then '2' end
        where name_type in (2, 3) and name_expense_type not in ('1', '2')`,
      );
    }
    if (columnPresent(ds, 'kb_cheque_status', 'transferred_To_Account')) {
      repair(
        'kb_cheque_status (closed into the Cheque account)',
        `update kb_cheque_status set cheque_current_status = 0, cheque_close_desc = ''
        where cheque_current_status = 1 and transferred_To_Account = 2`,
      );
    }
    const firm = defaultFirmId(ds);
    // This leaves only the transaction callback: the repairs above stand and their counts are
    // still returned.
    if (firm === undefined) return;
    repair(
      'kb_transactions.txn_firm_id',
      'update kb_transactions set txn_firm_id = ? where txn_type in (7, 29, 50, 51) and txn_firm_id is null',
      firm,
    );
    if (columnPresent(ds, 'party_to_party_transfer', 'p_txn_firm_id')) {
      repair(
        'party_to_party_transfer.p_txn_firm_id',
        'update party_to_party_transfer set p_txn_firm_id = ? where p_txn_firm_id is null',
        firm,
      );
    }
  });
  return changed;
}
