import type { DataSource } from '../data-source';
import { columnsOf } from '../table-columns';
import {
  KbBankAdjustments,
  KbCashAdjustments,
  KbChequeStatus,
  KbExtraCharges,
  KbFirms,
  KbLoanAccounts,
  KbLoanTransactions,
  KbLog,
  KbPaymentTerms,
  KbPaymentTypes,
  KbPrefix,
  KbSettings,
  KbTaxCode,
  KbTaxMapping,
  KbTxnMessageConfig,
  UrpRole,
  UrpUsers,
} from './account-records';
import {
  KbItemAdjustments,
  KbItemCategories,
  KbItemStockTracking,
  KbItems,
  KbItemUnits,
  KbItemUnitsMapping,
  KbNames,
  KbPartyGroups,
  KbPartyItemRate,
  KbSerialDetails,
} from './party-and-item-records';
import {
  KbClosedLinkTxnTable,
  KbCustomFields,
  KbImages,
  KbLineitems,
  KbLinkedTransactions,
  KbTransactions,
  KbTxnLinks,
  KbUdfFields,
  KbUdfValues,
} from './transaction-records';

/** Every record type: a company file must have all their tables and columns. */
export const allEntities = [
  KbBankAdjustments,
  KbCashAdjustments,
  KbChequeStatus,
  KbClosedLinkTxnTable,
  KbCustomFields,
  KbExtraCharges,
  KbFirms,
  KbImages,
  KbItemAdjustments,
  KbItemCategories,
  KbItemStockTracking,
  KbItemUnits,
  KbItemUnitsMapping,
  KbItems,
  KbLineitems,
  KbLinkedTransactions,
  KbLog,
  KbNames,
  KbPartyGroups,
  KbPartyItemRate,
  KbPaymentTypes,
  KbPaymentTerms,
  KbPrefix,
  KbSettings,
  KbTaxCode,
  KbTaxMapping,
  KbTransactions,
  KbTxnLinks,
  KbTxnMessageConfig,
  KbUdfFields,
  KbUdfValues,
  UrpRole,
  UrpUsers,
  KbLoanAccounts,
  KbLoanTransactions,
  KbSerialDetails,
];

/** What the program expects and the file lacks: tables by name, columns as "table.column". */
export function findMissingSchema(ds: DataSource): string[] {
  return allEntities.flatMap(({ table, columns }) => {
    const held = new Set(columnsOf(ds, table));
    if (held.size === 0) return [table];
    return Object.values(columns)
      .filter(([column]) => !held.has(column))
      .map(([column]) => `${table}.${column}`);
  });
}
