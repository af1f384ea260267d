/*
 * Gathers the record types of the three neighbouring files in one list and holds an open company
 * file against it. A type that is left out of the list is not looked for, so its absence from the
 * file would go unreported.
 */
import type { DataSource } from '../data-source';
import { columnsOf } from '../table-columns';
import * as accounts from './account-records';
import * as partiesAndItems from './party-and-item-records';
import * as transactions from './transaction-records';

/** Every record type: a company file must have all their tables and columns. */
export const allEntities = [
  accounts.KbBankAdjustments,
  accounts.KbCashAdjustments,
  accounts.KbChequeStatus,
  transactions.KbClosedLinkTxnTable,
  transactions.KbCustomFields,
  accounts.KbExtraCharges,
  accounts.KbFirms,
  transactions.KbImages,
  partiesAndItems.KbItemAdjustments,
  partiesAndItems.KbItemCategories,
  partiesAndItems.KbItemStockTracking,
  partiesAndItems.KbItemUnits,
  partiesAndItems.KbItemUnitsMapping,
  partiesAndItems.KbItems,
  transactions.KbLineitems,
  transactions.KbLinkedTransactions,
  accounts.KbLog,
  partiesAndItems.KbNames,
  partiesAndItems.KbPartyGroups,
  partiesAndItems.KbPartyItemRate,
  accounts.KbPaymentTypes,
  accounts.KbPaymentTerms,
  accounts.KbPrefix,
  accounts.KbSettings,
  accounts.KbTaxCode,
  accounts.KbTaxMapping,
  transactions.KbTransactions,
  transactions.KbTxnLinks,
  accounts.KbTxnMessageConfig,
  transactions.KbUdfFields,
  transactions.KbUdfValues,
  accounts.UrpRole,
  accounts.UrpUsers,
  accounts.KbLoanAccounts,
  accounts.KbLoanTransactions,
  partiesAndItems.KbSerialDetails,
];

/** What the program expects and the file lacks: tables by name, columns as "table.column". */
export function findMissingSchema(ds: DataSource): string[] {
  // The answer is empty when nothing is missing. Only names are compared: neither the type of a
  // column nor extra columns in the file count.
  return allEntities.flatMap(({ table, columns }) => {
    const held = new Set(columnsOf(ds, table));
    // No columns at all means no table, which is then named once instead of once for each column.
    if (held.size === 0) return [table];
    // A `loan_accounts` table without `lender` gives "loan_accounts.lender".
    return Object.values(columns)
      .filter(([column]) => !held.has(column))
      .map(([column]) => `${table}.${column}`);
  });
}
