/*
 * Reports tax by rate from two sources: tax set on the whole bill and tax set on single lines.
 * Both are first summed by tax code and transaction type, then gathered by code, and only then
 * turned into named rates, where groups are split and equal names are merged. Additional cess runs
 * beside this in figures of its own and is appended last. The exported list carries these figures
 * to the report, which rounds them for display and takes the totals from the list itself.
 */
import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { LINE_AMOUNT } from '@main/repositories/items/line-amounts';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { TaxRatesRepository } from '@main/repositories/settings/tax-rates';
import { roundOffToDecimal } from '@shared/format/my-double';
import type { TaxRateReportRow, TaxSummary } from '@shared/reports/rows/taxes';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { txnClause } from './rules/clauses';
import { orEmpty, TXN_TOTAL } from './rules/columns';
import { entryOf } from './rules/figures';
import { BILL_SIDES } from './rules/name-sums';
import type { Query } from './rules/query';
import { payableTax, receivableTax, TAXED_TYPES } from './rules/tax-sides';
import { taxTotals } from './tax';

const ADDITIONAL_CESS = 'Additional CESS';
/** Sales, purchases and their returns are saved without a code for the tax on the whole bill. */
const BILL_TAX = 'Bill tax';
const NO_CODE = 0;
/**
 * Marks a row that has no percentage, so that a true rate of 0 stays distinct. The report turns it
 * into null.
 */
const NO_RATE = -1;
const CREDIT = 'lineitem_itc_applicable';

type Figures = Pick<TaxRateReportRow, 'taxIn' | 'taxOut' | 'saleTaxableValue' | 'purchaseTaxableValue'>;
type RateFigures = Figures & { taxName: string; taxPercent: number };
type Group = [taxId: number, type: number, owed: number, claimed: number, taxable: number];

const noFigures = (): Figures => ({ taxIn: 0, taxOut: 0, saleTaxableValue: 0, purchaseTaxableValue: 0 });

/** The tax that is owed and claimed, and the taxable amounts, of each rate; a group of rates is split into its members. */
export function getTaxRateReport(db: DataSource, query: Query<'firmId'>): { rows: TaxRateReportRow[] } & TaxSummary {
  const { roundAmount, roundQuantity } = reportRounding(db);
  const list = getTaxListForTaxRateReport(db, query);
  const rows = list.map((rate) => {
    // The taxable columns of this row hold quantities, not money, so they need the rounding for
    // quantities.
    const isQuantity = rate.taxName === ADDITIONAL_CESS;
    const roundTaxable = isQuantity ? roundQuantity : roundAmount;
    return {
      id: rate.taxName,
      taxName: rate.taxName,
      taxPercent: rate.taxPercent === NO_RATE ? null : roundOffToDecimal(rate.taxPercent, 3),
      saleTaxableValue: roundTaxable(rate.saleTaxableValue),
      taxIn: roundAmount(rate.taxIn),
      purchaseTaxableValue: roundTaxable(rate.purchaseTaxableValue),
      taxOut: roundAmount(rate.taxOut),
      isQuantity,
    };
  });
  // The totals come from the list before its rows are rounded, so they may differ slightly from
  // the sum of the shown rows.
  return { rows, ...taxTotals(list, roundAmount) };
}

/** The same figures unrounded. */
export function getTaxListForTaxRateReport(db: DataSource, query: Query<'firmId'>): RateFigures[] {
  const { roundAmount } = reportRounding(db);
  const within = `txn_type IN (${TAXED_TYPES}) ${txnClause(query, 'firmId')}`;
  // The taxable amount is the sum of the lines less the bill's discount: 1000 less 100 gives 900.
  // A bill without lines falls back on its total less tax and round-off, but counts only if it has
  // no tax code. Bills with neither a code nor tax are left out.
  const bills = db.values<Group>(
    `SELECT taxId, txn_type, total(${payableTax('tax')}), total(${receivableTax('tax', 'txn_itc_applicable')}),
       total(ifnull(lines - discount, net))
     FROM (
       SELECT txn_reverse_charge, txn_itc_applicable, max(${orZero('txn_tax_id')}, ${NO_CODE}) AS taxId, txn_type, ${orZero('txn_tax_amount')} AS tax,
         (SELECT sum(${LINE_AMOUNT}) FROM kb_lineitems WHERE lineitem_txn_id = txn_id) AS lines,
         ${orZero('txn_discount_amount')} AS discount,
         ${TXN_TOTAL} - ${orZero('txn_tax_amount')} - ${orZero('txn_round_off_amount')} AS net
       FROM kb_transactions AS t WHERE ${within} AND (taxId > 0 OR tax <> 0))
     WHERE lines IS NOT NULL OR taxId = ${NO_CODE} GROUP BY 1, 2`,
    query,
  );
  const tax = orZero('lineitem_tax_amount');
  // Keeps lines without cess out of the cess sums, above all out of the quantity.
  const hasCess = 'FILTER (WHERE lineitem_additional_cess + 0 > 0)';
  const lines = db.values<[...Group, cessOwed: number, cessClaimed: number, cessQuantity: number]>(
    `SELECT ${orZero('lineitem_tax_id')}, txn_type, total(${payableTax(tax)}), total(${receivableTax(tax, CREDIT)}),
       total(quantity * priceperunit - ${orZero('lineitem_discount_amount')}),
       total(${payableTax('lineitem_additional_cess', '0')}) ${hasCess},
       total(${receivableTax('lineitem_additional_cess', CREDIT)}) ${hasCess}, total(quantity) ${hasCess}
     FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id WHERE ${within} GROUP BY 1, 2`,
    query,
  );

  const byCode = new Map<number, Figures>();
  const cess = noFigures();
  // The sums of bills are rounded for each code and type before they join the unrounded sums of
  // lines, so rounding later would give other figures.
  for (const [taxId, type, owed, claimed, taxable] of bills) {
    add(entryOf(byCode, taxId, noFigures), type, roundAmount(owed), roundAmount(claimed), roundAmount(taxable));
  }
  for (const [taxId, type, owed, claimed, taxable, cessOwed, cessClaimed, cessQuantity] of lines) {
    // A line without a tax code belongs to no rate, but its cess still counts. The entry for
    // `NO_CODE` therefore comes from bills alone.
    if (taxId > 0) add(entryOf(byCode, taxId, noFigures), type, owed, claimed, taxable);
    add(cess, type, cessOwed, cessClaimed, cessQuantity);
  }
  const uncoded = byCode.get(NO_CODE);
  const rows = new Map<string, RateFigures>();
  for (const rate of ratesOf(db, byCode)) addTaxObject(rows, rate);
  if (uncoded) addTaxObject(rows, { taxName: BILL_TAX, taxPercent: NO_RATE, ...uncoded });
  if (cess.taxIn || cess.taxOut) addTaxObject(rows, { taxName: ADDITIONAL_CESS, taxPercent: NO_RATE, ...cess });
  return [...rows.values()];
}

function add(figures: Figures, type: number, owed: number, claimed: number, taxable: number): void {
  // Each type that the queries let through needs an entry in `BILL_SIDES`, or this line throws.
  const [side, sign] = BILL_SIDES[type]!;
  figures.taxIn += owed;
  figures.taxOut += claimed;
  // The sign applies to the taxable amount alone; the owed and claimed tax are added just as the
  // queries give them.
  figures[`${side}TaxableValue`] += sign * taxable;
}

/** Each member of a group has its share of the tax, but the whole taxable amount. */
function ratesOf(db: DataSource, byCode: ReadonlyMap<number, Figures>): RateFigures[] {
  const codes = db.all<{ id: number; name: string; rate: number; type: number; rateType: number }>(
    `SELECT tax_code_id AS id, ${orEmpty('tax_code_name')} AS name, ${orZero('tax_rate')} AS rate,
       ${orZero('tax_code_type')} AS type, tax_rate_type AS rateType FROM kb_tax_code ORDER BY tax_code_id`,
  );
  const mappings = TaxRatesRepository.mappings(db);
  return codes.flatMap((code) => {
    const figures = byCode.get(code.id);
    // Codes that were not used in the period get no row.
    if (!figures) return [];
    const shareOf = ({ name, rate, rateType }: typeof code, share: number): RateFigures => ({
      ...figures,
      taxName: name,
      taxPercent: rateType === TaxCodeConstants.Exempted ? NO_RATE : rate,
      taxIn: share * figures.taxIn,
      taxOut: share * figures.taxOut,
    });
    if (code.type === TaxCodeConstants.taxRate) return [shareOf(code, 1)];
    if (code.type !== TaxCodeConstants.taxGroup) return [];
    // A member's share is its rate over the group's rate. In a group of 18 with two members of 9,
    // a tax of 180 on 1000 becomes 90 on 1000 for each, so taxable amounts must not be summed
    // across members. A group rate of 0 gives the share 0 and avoids a division by zero.
    return mappings
      .filter(({ groupId }) => groupId === code.id)
      .flatMap(({ codeId }) => codes.filter(({ id }) => id === codeId))
      .map((member) => shareOf(member, code.rate && member.rate / code.rate));
  });
}

/** A rate may be used alone and within several groups. Its row keeps the place where it was first met. */
function addTaxObject(rows: Map<string, RateFigures>, rate: RateFigures): void {
  // A new row starts with zero figures, because the loop below adds the first rate as well and
  // would otherwise count it twice. The percentage stays that of the first rate with this name.
  const row = entryOf(rows, rate.taxName, () => ({ ...rate, ...noFigures() }));
  for (const field of Object.keys(noFigures()) as (keyof Figures)[]) row[field] += rate[field];
}
