import { buildDateRangeClause, NOT_COMPLETED_CLAUSE } from '@main/data-loader/rules/clauses';
import type { DataSource } from '@main/db/data-source';
import { KbPaymentTerms } from '@main/db/records/account-records';
import { KbCustomFields, KbUdfFields } from '@main/db/records/transaction-records';
import { insertRow, updateRow } from '@main/db/rows';
import { deleteBankAccount } from '@main/repositories/cash-bank/bank-accounts';
import { isUsed, PrefixRepository } from '@main/repositories/prefixes/prefixes';
import {
  deleteFirm,
  getFirmById,
  getFirmList,
  patchFirmFields,
  saveFirm,
  updateFirmById,
} from '@main/repositories/settings/firms';
import { notifyFirmsChanged } from '@main/repositories/settings/setting-changes';
import { calendarDay, nowDateTime } from '@shared/format/stored-days';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import {
  always,
  firstValue,
  type OptionalDay,
  onOpenCompany,
  orElse,
  records,
  strictPeriod,
  zeroOrOne,
} from './operations';
import { ErrorCode } from './vocabulary/status-messages';

interface FirmModel {
  firmName: string;
  firmAddress?: string;
  firmPhoneNumber?: string;
  firmEmail?: string;
  firmRegNo?: string;
  firmPanNo?: string;
}

interface PaymentModel {
  paymentName: string;
  openingBalance?: number;
  openingDate?: OptionalDay;
}

interface TermModel {
  ptName: string;
  ptDays: number;
}

interface FieldValue {
  id: number;
  value: string;
}

interface PrefixModel {
  prefixFormat: string;
  prefixFirmId: number;
  prefixTxnType: number;
  prefixIsDefault?: number | boolean;
}

interface TaxModel {
  taxName: string;
  taxRate: number;
  /** A rate or a group. */
  taxType?: number;
  /** Not stored: today a price says whether it holds its tax. A new rate is of the kind "other"; a changed one keeps its kind. */
  isIncluded?: boolean;
}

const firms = {
  getFirmList,
  getFirmById,
  // These four answer their own failures, except for the want of an open company.
  saveFirm: orElse(-1, saveFirm),
  updateFirmById: orElse(ErrorCode.FAILED, updateFirmById, 'Failed to update firm: '),
  patchFirmFields: orElse({ ok: false, message: ErrorCode.FAILED }, patchFirmFields, 'Failed to patch firm: '),
  deleteFirm: orElse(ErrorCode.FAILED, deleteFirm),
  loadAllFirms: getFirmList,
  createFirmRecord: zeroOrOne((db, firm: FirmModel) => announceFirm(db, saveFirm(db, firmFields(firm)) > 0)),
  updateFirm: zeroOrOne((db, firm: FirmModel & { firmId: number }) =>
    announceFirm(db, updateFirmById(db, firm.firmId, firmFields(firm)) === ErrorCode.SUCCESS),
  ),
};

const payments = {
  createPaymentInfo: zeroOrOne((db, account: PaymentModel & { paymentType?: string }) =>
    insertRow(db, 'kb_paymentTypes', { ...accountColumns(account), paymentType_type: account.paymentType || 'BANK' }),
  ),
  updatePaymentInfo: zeroOrOne((db, account: PaymentModel & { paymentId: number }) =>
    updateRow(db, 'kb_paymentTypes', accountColumns(account), { paymentType_id: account.paymentId }),
  ),
  // The file itself would let an account go that documents were paid through, and their money with it.
  deletePaymentInfo: zeroOrOne(deleteBankAccount),

  fetchAllPaymentTerms: (db: DataSource) => records(db, KbPaymentTerms),
  createPaymentTermRecord: zeroOrOne((db, term: TermModel & { ptIsDefault?: number | boolean }) =>
    insertRow(db, 'kb_payment_terms', {
      term_name: term.ptName,
      term_days: term.ptDays,
      is_default: Number(term.ptIsDefault ?? 0),
    }),
  ),
  updatePaymentTermRecord: zeroOrOne((db, { ptId, ptName, ptDays }: TermModel & { ptId: number }) =>
    updateRow(db, 'kb_payment_terms', { term_name: ptName, term_days: ptDays }, { payment_term_id: ptId }),
  ),
  deletePaymentTermRecord: zeroOrOne((db, { ptId }: { ptId: number }) =>
    db.run('DELETE FROM kb_payment_terms WHERE payment_term_id = ?', ptId),
  ),
};

const fields = {
  getAllCustomFields: (db: DataSource) => records(db, KbCustomFields),
  updateCustomField: zeroOrOne((db, { cfId, cfName }: { cfId: number; cfName: string }) =>
    updateRow(db, 'kb_custom_fields', { custom_field_display_name: cfName }, { custom_field_id: cfId }),
  ),
  getAllUDF: (db: DataSource) => records(db, KbUdfFields),
  updateUDFValues: zeroOrOne(writeFieldValue),
  /** The values before a failing one stay written. */
  updateUDFData: orElse(1, (db, values: FieldValue[]) => {
    for (const value of values) writeFieldValue(db, value);
    return 0;
  }),
};

const prefixes = {
  addNewPrefix: zeroOrOne((db, prefix: PrefixModel) =>
    insertRow(db, 'kb_prefix', {
      prefix_value: prefix.prefixFormat,
      prefix_firm_id: prefix.prefixFirmId,
      prefix_txn_type: prefix.prefixTxnType,
      prefix_is_default: Number(prefix.prefixIsDefault ?? 0),
    }),
  ),
  loadAllPrefixesByFirmId: PrefixRepository.getPrefixes,
  setPrefixForCloseBook: zeroOrOne((db, prefix: { firmId: number; txnType: number; prefixFormat: string }) =>
    db.run(
      'UPDATE kb_prefix SET prefix_value = @prefixFormat WHERE prefix_firm_id = @firmId AND prefix_txn_type = @txnType',
      prefix,
    ),
  ),
  updatePrefixDefaultValues: zeroOrOne((db, firmId: number, chosen: { txnType: number; prefixId?: number }) =>
    db.run(
      `UPDATE kb_prefix SET prefix_is_default = (prefix_id IS @prefixId)
       WHERE prefix_id = @prefixId OR (prefix_firm_id = @firmId AND prefix_txn_type = @txnType)`,
      { prefixId: chosen.prefixId ?? null, firmId, txnType: chosen.txnType },
    ),
  ),
  updatePrefixValue: zeroOrOne((db, { prefixId, prefixFormat }: { prefixId: number; prefixFormat: string }) =>
    updateRow(db, 'kb_prefix', { prefix_value: prefixFormat }, { prefix_id: prefixId }),
  ),
  removeSelectedPrefix: zeroOrOne((db, { prefixId }: { prefixId: number }) =>
    PrefixRepository.deletePrefix(db, prefixId),
  ),
  isPrefixUsedInTxn: isUsed,
};

const taxes = {
  addNewTaxRate: zeroOrOne((db, tax: TaxModel) => {
    const columns = taxColumns(tax);
    const more = { tax_rate_type: TaxCodeConstants.OTHER, tax_code_date_created: columns.tax_code_date_modified };
    insertRow(db, 'kb_tax_code', { ...columns, ...more });
  }),
  updateTaxRate: zeroOrOne((db, tax: TaxModel & { taxId: number }) =>
    updateRow(db, 'kb_tax_code', taxColumns(tax), { tax_code_id: tax.taxId }),
  ),
  deleteTaxRate: zeroOrOne((db, { taxId }: { taxId: number }) =>
    db.run('DELETE FROM kb_tax_code WHERE tax_code_id = ?', taxId),
  ),
  getToTalTaxAmount(db: DataSource, fromDate?: OptionalDay, toDate?: OptionalDay): number {
    const period = strictPeriod(fromDate, toDate);
    const sql = `SELECT total(txn_tax_amount) FROM kb_transactions AS t
      WHERE TRUE ${NOT_COMPLETED_CLAUSE} ${buildDateRangeClause(period)}`;
    return firstValue(db, sql, period)!;
  },
};

export const TaxAndFirmRepository = {
  ...onOpenCompany('tax-and-firm', { ...firms, ...payments, ...fields, ...prefixes, ...taxes }),
  getUneditablePaymentTermIds: always([1, 2, 3]),
  setupGulfTax: always(0),
  setupIndiaTax: always(0),
  setupNepaliTax: always(0),
};

const firmFields = (firm: FirmModel) => ({
  firmName: firm.firmName,
  firmAddress: firm.firmAddress,
  firmPhone: firm.firmPhoneNumber,
  firmEmail: firm.firmEmail,
  firmPan: firm.firmRegNo || firm.firmPanNo,
});

function announceFirm(db: DataSource, wasWritten: boolean): void {
  if (!wasWritten) throw new Error('The firm was not saved');
  db.afterCommit(notifyFirmsChanged);
}

const accountColumns = ({ paymentName, openingBalance, openingDate }: PaymentModel) => ({
  paymentType_name: paymentName,
  paymentType_opening_balance: openingBalance ?? 0,
  paymentType_opening_date: openingDate ? calendarDay(openingDate) : null,
});

const taxColumns = (tax: TaxModel) => ({
  tax_code_name: tax.taxName,
  tax_rate: tax.taxRate,
  tax_code_type: tax.taxType ?? TaxCodeConstants.taxRate,
  tax_code_date_modified: nowDateTime(),
});

function writeFieldValue(db: DataSource, { id, value }: FieldValue): void {
  updateRow(db, 'kb_udf_values', { udf_value: value }, { udf_value_id: id });
}
