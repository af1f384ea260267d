/*
 * Brings the loan tables of a company file into one stored form in a single transaction. ISO
 * stamps become local times first, then accounts without an opening entry get one built from their
 * own balance and day, and last the accounts copy balance and day back from their earliest opening
 * entry. That last step also covers rows just added, so one run settles an account whose opening
 * day was null. Repaired rows no longer meet the conditions of the queries, which is why the
 * repair needs no marker and can run again.
 */
import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { nowDateTime } from '@shared/format/stored-days';
import { tablePresent } from './presence';

/** Counts the loans that the repair skips. It is only reported, and is not a number of changes. */
export const LOAN_REPAIR_SKIPPED = 'loan accounts left alone (opening entered as Take more loan)';

/**
 * The T between day and time tells an ISO stamp from a local one, which has a space there. The
 * open end admits seconds, fractions and a zone.
 */
const ISO_TIME = '[0-9][0-9][0-9][0-9]-[01][0-9]-[0-3][0-9]T[0-2][0-9]:[0-5][0-9]*';

/**
 * Table, stamp column and key column. They go into the SQL as text, since names cannot be bound as
 * parameters.
 */
const stamps = [
  ['loan_accounts', 'loan_created_date', 'loan_account_id'],
  ['loan_accounts', 'loan_modified_date', 'loan_account_id'],
  ['loan_transactions', 'loan_txn_created_date', 'loan_txn_id'],
  ['loan_transactions', 'loan_txn_modified_date', 'loan_txn_id'],
] as const;

/** Stamps that were stored as ISO times become local ones. */
function localizeStamps(ds: DataSource): number {
  // Counts stamps, not rows: a loan with both of its stamps in ISO form adds two.
  let changed = 0;
  for (const [table, column, key] of stamps) {
    const rows = ds.all<{ id: number; stamp: string }>(
      `select ${key} as id, ${column} as stamp from ${table} where ${column} glob '${ISO_TIME}'`,
    );
    for (const { id, stamp } of rows) {
      // A stamp with a Z is shifted to local time; one without a zone is already read as local and
      // only changes its form.
      const moment = new Date(stamp);
      // The pattern lets impossible days through, such as 2024-19-39. Such a stamp stays as it is.
      if (Number.isNaN(moment.getTime())) continue;
      changed += Number(updateRow(ds, table, { [column]: nowDateTime(moment) }, { [key]: id }));
    }
  }
  return changed;
}

/** Adds the Opening Loan (type 40) of accounts without one, except where the user entered the opening by hand. */
function addOpeningLoans(ds: DataSource): { added: number; enteredByHand: number } {
  // An account with a type 40 or 44 entry is no candidate. By hand means a type 42 entry on the
  // opening day with the same amount to four decimals; a zero or null balance never counts as
  // that.
  const candidates = ds.all<{ id: number; byHand: number }>(
    `select loan_account_id as id, coalesce(opening_bal, 0) <> 0 and exists (
        select 1 from loan_transactions as taken
        where taken.loan_account_id = account.loan_account_id and loan_txn_type = 42
          and substr(txn_date, 1, 10) = substr(opening_date, 1, 10)
          and round(coalesce(principal_amount, 0), 4) = round(opening_bal, 4)
      ) as byHand
    from loan_accounts as account
    where loan_account_id not in (
      select loan_account_id from loan_transactions where loan_txn_type in (40, 44)
    )
    order by loan_account_id`,
  );
  // SQLite answers the condition as 0 or 1, so the two calls split the candidates without overlap.
  const idsOf = (byHand: number) => candidates.filter((account) => account.byHand === byHand).map(({ id }) => id);
  const now = nowDateTime();
  // The ids travel as one JSON parameter, so their number does not matter, and an empty list
  // inserts nothing. A balance that is not stored as a number becomes 0, and a null opening day
  // becomes an empty text.
  const { changes } = ds.run(
    `insert into loan_transactions (loan_account_id, loan_txn_type, principal_amount, interest_amount, payment_acc_id,
      txn_date, loan_txn_created_date, loan_txn_modified_date, created_by, updated_by)
    select loan_account_id, 40, case when typeof(opening_bal) in ('integer', 'real') then opening_bal else 0 end, 0, 1,
      coalesce(substr(opening_date, 1, 10), ''), ?, ?, created_by, updated_by
    from loan_accounts where loan_account_id in (select value from json_each(?)) order by loan_account_id`,
    now,
    now,
    JSON.stringify(idsOf(0)),
  );
  const enteredByHand = idsOf(1);
  if (enteredByHand.length > 0) {
    console.warn(
      '[repairLoanWrites] Opening Loan not added; the opening was entered as Take more loan on the opening day:',
      enteredByHand,
    );
  }
  return { added: changes, enteredByHand: enteredByHand.length };
}

/** An account's opening balance and day are those of its first Opening Loan, until a closing of the books (type 44). */
const followOpeningLoans = (ds: DataSource): number =>
  ds.run(
    `update loan_accounts set opening_bal = opening.principal_amount, opening_date = opening.day
    from (
      select loan_account_id as account_id, min(loan_txn_id), principal_amount, substr(txn_date, 1, 10) as day
      from loan_transactions where loan_txn_type = 40 group by loan_account_id
    ) as opening
    where loan_account_id = opening.account_id
      and loan_account_id not in (select loan_account_id from loan_transactions where loan_txn_type = 44)
      and (
        round(coalesce(opening_bal, 0), 4) <> round(coalesce(opening.principal_amount, 0), 4)
        or substr(opening_date, 1, 10) is not opening.day
      )`,
  ).changes;

/** Puts stored loans into their present form; answers the changed rows by what was wrong with them. */
export function repairLoanWrites(ds: DataSource): Record<string, number> {
  if (!tablePresent(ds, 'loan_accounts') || !tablePresent(ds, 'loan_transactions')) return {};
  // The properties are evaluated in order, so the accounts follow their opening entries only after
  // the missing ones were added. An error in any step undoes them all.
  return ds.transaction(() => {
    const localized = localizeStamps(ds);
    const { added, enteredByHand } = addOpeningLoans(ds);
    return {
      'loan stamps (ISO to local)': localized,
      'loan_transactions (Opening Loan added)': added,
      [LOAN_REPAIR_SKIPPED]: enteredByHand,
      'loan_accounts.opening_bal / opening_date (from the Opening Loan)': followOpeningLoans(ds),
    };
  });
}
