import { z } from 'zod';
import { REPORT_FORMATS, REPORT_TEXT_LIMITS, type ReportCell, type ReportRow } from '../../reports/report-document';
import { args } from './argument-list';
import { idOrZero, looseId, money, optDate, text } from './common';
import { filterArgs, filteredArgs } from './filter-args';

const profitRequest = z.object({ fromDate: optDate, toDate: optDate, nameId: idOrZero.nullish() });

const serialRequest = z.object({
  itemId: looseId,
  item: looseId,
  itemName: text(200).nullish(),
  showOnlyStockItem: z.boolean().nullish(),
});

/** A day, or a month alone. */
const batchFilterDay = z
  .string()
  .regex(/^(\d{4}-\d\d(-\d\d)?)?$/)
  .nullish();

const batchRequest = z.object({
  itemId: looseId,
  item: looseId,
  showOnlyStockItem: z.boolean().nullish(),
  showInactiveItems: z.boolean().nullish(),
  itemName: text(200).nullish(),
  batchNumber: text(200).nullish(),
  modelNumber: text(200).nullish(),
  size: text(200).nullish(),
  mfgFrom: batchFilterDay,
  mfgTo: batchFilterDay,
  expFrom: batchFilterDay,
  expTo: batchFilterDay,
});

const KEY_LENGTH = 200;
const ENOUGH_FAULTS = 10;

const isRecord = (value: unknown): boolean => Object.prototype.toString.call(value) === '[object Object]';
const isCell = (value: unknown): value is ReportCell =>
  typeof value === 'string' ? value.length <= REPORT_TEXT_LIMITS.cell : value == null || Number.isFinite(value);

/** Checked by hand: a long report has millions of cells, for which the library's own rules take seconds. */
const reportRows = z
  .array(z.custom<ReportRow>())
  .max(200_000)
  .check(({ value: rows, issues }) => {
    const blame = (message: string, ...path: (string | number)[]) =>
      issues.push({ code: 'custom', input: undefined, message, path });
    for (const [index, row] of rows.entries()) {
      if (issues.length >= ENOUGH_FAULTS) return;
      if (!isRecord(row)) {
        blame('must be a record', index);
        continue;
      }
      for (const key of Object.keys(row)) {
        if (key.length > KEY_LENGTH) blame('has a key that is too long', index);
        else if (!isCell(row[key])) blame('must be a number, null or a text that is not too long', index, key);
      }
    }
  });

const key = text(KEY_LENGTH);

/** A finished report: the window has worked everything out, the core only lays it out on paper or in a worksheet. */
const reportDoc = z.object({
  reportName: text(300),
  firmName: text(300).optional(),
  period: text(200).optional(),
  /** When the document was made, as the window words it. */
  generatedAt: text(100).optional(),
  currencySymbol: text(20).optional(),
  columns: z
    .array(
      z.object({
        key,
        header: text(300),
        /** In characters of a worksheet. */
        width: z.number().min(1).max(200).optional(),
        format: z.enum(REPORT_FORMATS).optional(),
      }),
    )
    .max(200),
  data: reportRows,
  totals: z.record(key, money).optional(),
  /** "Total" when absent. */
  totalsLabel: text(100).optional(),
  subtitleLines: z.array(text(REPORT_TEXT_LIMITS.subtitleLine)).max(20).optional(),
  filtersLine: text(REPORT_TEXT_LIMITS.filtersLine).optional(),
  summary: z
    .array(
      z.object({
        label: text(300),
        value: money,
        /** "currency" when absent. */
        format: z.enum(['currency', 'number', 'percent']).optional(),
      }),
    )
    .max(30)
    .optional(),
});
export type ReportDocument = z.infer<typeof reportDoc>;

export const reportsSchemas = {
  REPORT_SALE_GET: filteredArgs,
  REPORT_PURCHASE_GET: filteredArgs,
  REPORT_PROFIT_LOSS_GET: filteredArgs,
  REPORT_BALANCE_SHEET_GET: filteredArgs,
  REPORT_STOCK_SUMMARY_GET: filteredArgs,
  REPORT_STOCK_DETAIL_GET: filteredArgs,
  REPORT_PARTY_GET: filteredArgs,
  REPORT_PARTY_STATEMENT_GET: filteredArgs,
  REPORT_ITEM_DETAIL_GET: args(filterArgs.extend({ day: optDate }).optional()),
  REPORT_GSTR1_GET: filteredArgs,
  REPORT_GSTR2_GET: filteredArgs,
  REPORT_GSTR3_GET: filteredArgs,
  REPORT_GSTR4_GET: filteredArgs,
  REPORT_GSTR9_GET: filteredArgs,
  REPORT_GSTR9A_GET: filteredArgs,
  REPORT_TAX_GET: filteredArgs,
  REPORT_TAX_RATE_GET: filteredArgs,
  REPORT_DISCOUNT_GET: filteredArgs,
  REPORT_EXPENSE_GET: filteredArgs,
  REPORT_OTHER_INCOME_GET: filteredArgs,
  REPORT_LOAN_STATEMENT_GET: args(filterArgs.extend({ loanAccountId: looseId }).optional()),
  REPORT_STOCK_SUMMARY_BY_CATEGORY_GET: filteredArgs,
  REPORT_EXPENSE_CATEGORY_GET: filteredArgs,
  REPORT_EXPENSE_ITEM_GET: filteredArgs,
  REPORT_INCOME_CATEGORY_GET: filteredArgs,
  REPORT_INCOME_ITEM_GET: filteredArgs,
  REPORT_CUSTOM_GET: filteredArgs,
  REPORT_CUSTOM_UDF_FIELDS_GET: args(z.strictObject({ firmId: looseId }).optional()),
  REPORT_CASHFLOW_GET: filteredArgs,
  REPORT_DAYBOOK_GET: filteredArgs,
  REPORT_ORDER_ITEM_GET: filteredArgs,
  REPORT_ORDER_TXN_GET: filteredArgs,
  REPORT_SALE_AGEING_GET: filteredArgs,
  REPORT_PARTY_LAST_ACTIVITY_GET: filteredArgs,
  REPORT_ITEM_WISE_PL_GET: filteredArgs,
  REPORT_BILL_WISE_PL_GET: args(profitRequest),
  REPORT_PARTY_WISE_PL_GET: args(profitRequest),
  REPORT_PARTY_BY_ITEM_GET: filteredArgs,
  REPORT_ITEM_BY_PARTY_GET: filteredArgs,
  REPORT_SALE_PURCHASE_BY_PARTY_GET: filteredArgs,
  REPORT_PARTY_GROUP_SALE_PURCHASE_GET: filteredArgs,
  REPORT_LOW_STOCK_GET: filteredArgs,
  REPORT_BANK_STATEMENT_GET: filteredArgs,
  REPORT_SERIAL_NUMBER_GET: args(serialRequest.nullish()),
  REPORT_ITEM_BATCH_GET: args(batchRequest.nullish()),
  REPORT_ITEM_CATEGORY_SALE_PURCHASE_GET: filteredArgs,
  REPORT_ITEM_WISE_DISCOUNT_GET: args(filterArgs.extend({ detailItemId: looseId }).optional()),
  REPORT_SALE_GRAPH_GET: filteredArgs,
  REPORT_EXPENSE_GRAPH_GET: filteredArgs,
  REPORT_EXCEL_EXPORT: args(reportDoc),
  REPORT_PRINT: args(reportDoc),
};
