import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { LINE_AMOUNT } from '@main/repositories/items/line-amounts';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { getSettingByKey } from '@main/repositories/settings/settings-store';
import { compareTexts } from '@shared/format/compare-texts';
import { isDay } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import type { Gstr2Row, Gstr3Row, Gstr4Row, Gstr9ARow, Gstr9Row, GstTransactionRow } from '@shared/reports/rows/taxes';
import type { SalePurchaseRow } from '@shared/reports/rows/transactions';
import { Queries } from '@shared/settings/keys';
import { Country } from '@shared/vocabulary/countries';
import { firstMonthOfFinancialYear } from '@shared/vocabulary/financial-year';
import { TaxCodeConstants as RateType } from '@shared/vocabulary/tax-codes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { getTotalTaxAmount } from './profit-and-loss';
import { NOT_COMPLETED_CLAUSE, txnClause } from './rules/clauses';
import { TXN_TOTAL } from './rules/columns';
import { entryOf } from './rules/figures';
import type { Query } from './rules/query';
import { PURCHASE_TYPES, SALE_TYPES } from './rules/trade';
import { loadTxnRows } from './rules/txn-rows';

type GstQuery = Query<'firmId'>;
type GstFigures = Pick<
  GstTransactionRow,
  'txnId' | 'date' | 'tax' | 'sign' | 'taxable' | 'cgst' | 'sgst' | 'igst' | 'invoiceValue'
>;

const OUTWARD = 'Outward supplies';
const INWARD = 'Inward supplies';

const gstClause = (query: GstQuery): string => `${txnClause(query, 'firmId')} AND txn_name_id IS NOT NULL`;

/** The tax codes that hold a cess or the tax on trade between states, and which part of their tax these are. */
const PARTS_OF_TAX = `(
  SELECT code.tax_code_id AS codeId,
    total(rate.tax_rate) FILTER (WHERE rate.tax_rate_type = ${RateType.IGST}) / total(rate.tax_rate) AS igst,
    total(rate.tax_rate) FILTER (WHERE rate.tax_rate_type IN (${RateType.CESS}, ${RateType.STATE_SPECIFIC_CESS}))
      / total(rate.tax_rate) AS cess
  FROM kb_tax_code AS code
    LEFT JOIN kb_tax_mapping ON tax_mapping_group_id = code.tax_code_id AND code.tax_code_type = ${RateType.taxGroup}
    JOIN kb_tax_code AS rate ON rate.tax_code_id = ifnull(tax_mapping_code_id, code.tax_code_id)
  GROUP BY 1 HAVING igst > 0 OR cess > 0)`;

/** The part of the tax of a transaction, on the bill and on its lines. */
const partOfTax = (part: 'igst' | 'cess'): string =>
  `${orZero('txn_tax_amount')} * ifnull(ofBill.${part}, 0) + total(lineitem_tax_amount * ofLine.${part})`;

const IS_TAXED = '(lineitem_tax_id + 0 > 0 OR lineitem_tax_amount + 0 > 0)';
const GOODS = `(quantity * priceperunit - ${orZero('lineitem_discount_amount')})`;

/**
 * What a bill charges its tax on, as the report by rate has it: the goods, and neither charges nor round-off. A discount
 * on the bill comes off after the tax of its lines, so it lowers only the lines without one.
 */
const TAXABLE = `iif(count(lineitem_txn_id) = 0,
  ${TXN_TOTAL} - ${orZero('txn_tax_amount')} - ${orZero('txn_round_off_amount')},
  total(${GOODS}) FILTER (WHERE ${IS_TAXED}) + total(${GOODS}) FILTER (WHERE ifnull(${IS_TAXED}, 0) = 0)
    * (1 - ifnull(${orZero('txn_discount_amount')} / nullif(total(${LINE_AMOUNT}), 0), 0)))`;

/** The tax is that of the bill and of its lines; a cess has no column in the returns. */
function gstFigures(db: DataSource, types: readonly number[], query: GstQuery): GstFigures[] {
  const { roundAmount } = reportRounding(db);
  // biome-ignore format: in the order of the columns
  type Stored = [txnId: number, type: number, date: string, total: number, tax: number, igst: number, cess: number, taxable: number];
  const sql = `SELECT txn_id, txn_type, ${dayColumn('txn_date')}, ${TXN_TOTAL}, ${orZero('txn_tax_amount')} + total(lineitem_tax_amount),
       ${partOfTax('igst')}, ${partOfTax('cess')}, ${TAXABLE}
     FROM kb_transactions AS t LEFT JOIN kb_lineitems ON lineitem_txn_id = txn_id
       LEFT JOIN ${PARTS_OF_TAX} AS ofBill ON ofBill.codeId = txn_tax_id
       LEFT JOIN ${PARTS_OF_TAX} AS ofLine ON ofLine.codeId = lineitem_tax_id
     WHERE txn_type IN (${types}) ${gstClause(query)} ${NOT_COMPLETED_CLAUSE} GROUP BY txn_type, txn_date, txn_id`;
  const figures: GstFigures[] = [];
  db.scan<Stored>(sql, query, ([txnId, type, date, total, tax, igstPart, cess, value]) => {
    const sign = type === Type.TXN_TYPE_SALE_RETURN || type === Type.TXN_TYPE_PURCHASE_RETURN ? -1 : 1;
    const invoiceValue = roundAmount(sign * total);
    const taxable = roundAmount(sign * value);
    const igst = roundAmount(sign * igstPart);
    const withinState = roundAmount(sign * (tax - cess) - igst);
    const cgst = roundAmount(withinState / 2);
    const sgst = roundAmount(withinState - cgst);
    figures.push({ txnId, date, tax, sign, taxable, cgst, sgst, igst, invoiceValue });
  });
  return figures;
}

/** Oldest first. Tax that names no kind counts as charged within the state: half central, half the state's. */
export function loadGstTransactions(db: DataSource, types: readonly number[], query: GstQuery): GstTransactionRow[] {
  const figuresById = new Map(gstFigures(db, types, query).map((figures) => [figures.txnId, figures]));
  const rows = loadTxnRows(db, types, gstClause(query), query) as (SalePurchaseRow & GstTransactionRow)[];
  // Field by field: rows that are spread or assigned to take twice as long to cross the bridge.
  for (const row of rows) {
    const figures = figuresById.get(row.txnId)!;
    row.tax = figures.tax;
    row.taxAmount = figures.tax;
    row.sign = figures.sign;
    row.taxable = figures.taxable;
    row.cgst = figures.cgst;
    row.sgst = figures.sgst;
    row.igst = figures.igst;
    row.invoiceValue = figures.invoiceValue;
  }
  return rows;
}

export const loadTransactionsForGSTR1Report = (db: DataSource, query: GstQuery): GstTransactionRow[] =>
  loadGstTransactions(db, SALE_TYPES, query);

export const loadTransactionsForGSTR2Report = (db: DataSource, query: GstQuery): Gstr2Row[] =>
  loadGstTransactions(db, PURCHASE_TYPES, query).map((row) =>
    Object.assign(row, {
      supplierName: row.partyName,
      invoiceNo: row.number,
      invoiceDate: row.txnDate,
      taxableValue: row.taxable,
    }),
  );

/** The tax due is that of the balance sheet: with reverse charge, cess and expenses, and only what can be claimed. */
export function loadTransactionsForGSTR3Report(db: DataSource, query: GstQuery): Gstr3Row[] {
  const { roundAmount } = reportRounding(db);
  const taxableOf = (types: readonly number[]) => sumOf(gstFigures(db, types, query), (row) => row.taxable);
  const { payableTax, receivableTax } = getTotalTaxAmount(db, query);
  return Object.entries({
    'Outward taxable supplies': taxableOf(SALE_TYPES),
    'Output tax': payableTax,
    'Inward taxable supplies': taxableOf(PURCHASE_TYPES),
    'Input tax credit': receivableTax,
    'Net tax payable': payableTax - receivableTax,
  }).map(([category, total]) => ({ id: category, category, total: roundAmount(total) }));
}

interface Quarter {
  /** "2024-25" */
  year: string;
  number: number;
}

/** The quarter of a month, "yyyy-mm", in a financial year that begins in this month, counted from 0. */
function quarterOf(month: string, firstMonth: number): Quarter {
  const passed = Number(month.slice(5)) - 1 - firstMonth;
  const start = Number(month.slice(0, 4)) - (passed < 0 ? 1 : 0);
  return { year: `${start}-${String(start + 1).slice(-2)}`, number: Math.floor(((passed + 12) % 12) / 3) + 1 };
}

/** The rounded sums of each span of time that has documents, in the order of their labels. */
function sumsBy(db: DataSource, types: readonly number[], query: GstQuery, labelOf: (quarter: Quarter) => string) {
  const { roundAmount } = reportRounding(db);
  const country = getSettingByKey(db, Queries.SETTING_USER_COUNTRY) || Country.getDefaultCountry().countryCode;
  const firstMonth = firstMonthOfFinancialYear(country.toUpperCase());
  const labels = new Map<string, string>();
  const spans = new Map<string, GstFigures[]>();
  for (const row of gstFigures(db, types, query)) {
    const month = row.date.slice(0, 7);
    const label = entryOf(labels, month, () => (isDay(`${month}-01`) ? labelOf(quarterOf(month, firstMonth)) : ''));
    if (label) entryOf(spans, label, () => []).push(row);
  }
  return [...spans]
    .sort(([one], [other]) => compareTexts(one, other))
    .map(([label, rows]) => ({
      label,
      value: roundAmount(sumOf(rows, (row) => row.invoiceValue)),
      taxable: roundAmount(sumOf(rows, (row) => row.taxable)),
      tax: roundAmount(sumOf(rows, (row) => row.cgst + row.sgst + row.igst)),
    }));
}

export const loadTransactionsForGSTR4Report = (db: DataSource, query: GstQuery): Gstr4Row[] =>
  sumsBy(db, SALE_TYPES, query, ({ year, number }) => `FY ${year} Q${number}`).map(({ label, value, tax }) => ({
    id: label,
    quarter: label,
    category: OUTWARD,
    totalTurnover: value,
    taxPayable: tax,
  }));

const annualRows = (db: DataSource, query: GstQuery, head: Gstr9Row['headDescription']): Gstr9Row[] =>
  sumsBy(db, head === OUTWARD ? SALE_TYPES : PURCHASE_TYPES, query, ({ year }) => year).map(
    ({ label, taxable, tax }) => ({
      id: `${label}|${head}`,
      financialYear: label,
      headDescription: head,
      taxableValue: taxable,
      totalTax: tax,
    }),
  );

export const loadTransactionsForGSTR9Report = (db: DataSource, query: GstQuery): Gstr9Row[] =>
  [...annualRows(db, query, INWARD), ...annualRows(db, query, OUTWARD)].sort((one, other) =>
    compareTexts(one.id, other.id),
  );

export const loadTransactionsForGSTR9AReport = (db: DataSource, query: GstQuery): Gstr9ARow[] =>
  annualRows(db, query, OUTWARD).map(({ taxableValue, totalTax, ...year }) => ({
    ...year,
    turnover: taxableValue,
    taxAmount: totalTax,
  }));
