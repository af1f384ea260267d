import * as gst from '@main/data-loader/gst-returns';
import { txnClause } from '@main/data-loader/rules/clauses';
import { TXN_TOTAL } from '@main/data-loader/rules/columns';
import { PURCHASE_TYPES, SALE_TYPES } from '@main/data-loader/rules/trade';
import { getTaxListForTaxReport, getTaxReport } from '@main/data-loader/tax';
import { getTaxListForTaxRateReport, getTaxRateReport } from '@main/data-loader/tax-rate';
import type { DataSource } from '@main/db/data-source';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { firstValue } from '../operations';
import { type Id, ofFirm, query, type ReportDay } from './arguments';

const hsnLines =
  (usualTypes: readonly number[]) =>
  (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, types?: readonly number[] | null) => {
    const asked = query(from, to, { firmId });
    return db.all(
      `SELECT line.*, txn_date, txn_type, txn_name_id, item_hsn_sac_code AS item_hsn_code, item_name, unit_name,
         full_name AS party_name, name_gstin_number
       FROM kb_transactions AS t JOIN kb_lineitems AS line ON lineitem_txn_id = txn_id
         LEFT JOIN kb_items USING (item_id) LEFT JOIN kb_item_units ON unit_id = base_unit_id
         LEFT JOIN kb_names ON name_id = txn_name_id
       WHERE txn_type IN (SELECT value FROM json_each(@types)) ${txnClause(asked, 'firmId')} ORDER BY txn_date DESC`,
      { ...asked, types: JSON.stringify(Array.isArray(types) ? types : usualTypes) },
    );
  };

/** Returns are taken off, as in the quarters of the return itself. */
const turnover = ofFirm((db, asked) => {
  const sql = `SELECT total(iif(txn_type = ${Type.TXN_TYPE_SALE}, 1, -1) * ${TXN_TOTAL}) FROM kb_transactions AS t
    WHERE txn_type IN (${SALE_TYPES}) ${txnClause(asked, 'firmId')}`;
  return firstValue(db, sql, asked)!;
});

export const taxes = {
  loadGstTransactions: (db: DataSource, types: readonly number[], from?: ReportDay, to?: ReportDay, firmId?: Id) =>
    // Today's loader writes the types into its statement.
    gst.loadGstTransactions(db, types.map(Number).filter(Number.isInteger), query(from, to, { firmId })),
  loadTransactionsForGSTR1Report: ofFirm(gst.loadTransactionsForGSTR1Report),
  loadTransactionsForGSTR2Report: ofFirm(gst.loadTransactionsForGSTR2Report),
  loadTransactionsForGSTR3Report: ofFirm(gst.loadTransactionsForGSTR3Report),
  loadTransactionsForGSTR4Report: ofFirm(gst.loadTransactionsForGSTR4Report),
  loadTransactionsForGSTR9Report: ofFirm(gst.loadTransactionsForGSTR9Report),
  loadTransactionsForGSTR9AReport: ofFirm(gst.loadTransactionsForGSTR9AReport),
  loadTransactionsForGSTR1HsnReport: hsnLines(SALE_TYPES),
  loadTransactionsForGSTR2HsnReport: hsnLines(PURCHASE_TYPES),
  loadTurnOverForGSTR4Report: turnover,
  loadTurnOverForGSTR9AReport: turnover,
  getTaxListForTaxRateReport: ofFirm(getTaxListForTaxRateReport),
  getTaxListForTaxReport: ofFirm(getTaxListForTaxReport),
  getTaxReport: ofFirm(getTaxReport),
  getTaxRateReport: ofFirm(getTaxRateReport),
};
