import { escapeHtml } from '../../format/html';
import { sumOf } from '../../format/lenient-numbers';
import { Queries } from '../../settings/keys';
import { isOne } from '../../settings/stored-settings';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import { billDiscountShare, itemLinesOf, lineTaxable } from '../document-amounts';
import { columnDef } from '../item-columns';
import type { InvoicePrintData } from '../print-data';
import { percentText, printNumber } from '../print-text';
import { additionalCessHeader, TAX_DETAIL_TYPES } from '../tax-details';
import { ratesByType } from '../tax-distribution';
import { gstOn } from '../text-settings';
import { splitKinds } from './item-table-columns';
import { ruled, table, tbody, td, th, thead, tr } from './markup';
import { money, type V8Theme } from './v8-theme';

/** The taxes of theme 9, summed for each pair of HSN code and tax code. */

interface HsnTaxEntry {
  hsn: string;
  taxable: number;
  additionalCess: number;
  taxTotal: number;
  rates: Map<number, number>;
}

function hsnTaxEntries(document: InvoicePrintData): HsnTaxEntry[] {
  const entries = new Map<string, HsnTaxEntry>();
  function distOf(hsn: string, taxId: number): HsnTaxEntry {
    const key = `${taxId} ${hsn}`;
    if (!entries.has(key))
      entries.set(key, { hsn, taxable: 0, additionalCess: 0, taxTotal: 0, rates: ratesByType(document, taxId) });
    return entries.get(key)!;
  }
  function add(hsn: string, taxId: number, taxable: number, tax: number, cess = 0): void {
    const entry = distOf(hsn, taxId);
    entry.taxable += taxable;
    entry.additionalCess += cess;
    entry.taxTotal += tax + cess;
  }

  const { taxId, taxPercent } = document.transaction;
  const discountShare = billDiscountShare(document);
  for (const line of itemLinesOf(document)) {
    const hsn = line.hsnCode ?? '';
    const cess = printNumber(line.additionalCess);
    if (line.taxId || cess) add(hsn, printNumber(line.taxId), lineTaxable(line), printNumber(line.taxAmount), cess);
    const total = printNumber(line.totalAmount);
    const base = total - total * discountShare;
    if (taxId) add(hsn, printNumber(taxId), base, (base * printNumber(taxPercent)) / 100);
  }
  return [...entries.values()].sort((a, b) => a.hsn.toUpperCase().localeCompare(b.hsn.toUpperCase()));
}

/** A kind of tax has two cells, for its rate and its amount; every other column has one. */
interface TaxColumn {
  heading: string;
  weight: number;
  cells: (entry: HsnTaxEntry) => string[];
  totals: string[];
}

function taxColumns(t: V8Theme, entries: HsnTaxEntry[]): TaxColumn[] {
  /** A column of amounts, which is left out when no entry has one. */
  function amounts(heading: string, weight: number, of: (entry: HsnTaxEntry) => number | undefined): TaxColumn[] {
    if (entries.every((entry) => of(entry) === undefined)) return [];
    const cells = (entry: HsnTaxEntry) => [of(entry) === undefined ? '' : money(of(entry))];
    return [{ heading, weight, cells, totals: [money(sumOf(entries, of))] }];
  }
  const rateCells = ([rateType, heading]: [number, string]): TaxColumn[] =>
    amounts(heading, 1.6, ({ rates, taxable }) =>
      rates.has(rateType) ? (rates.get(rateType)! * taxable) / 100 : undefined,
    ).map((column) => ({
      ...column,
      cells: (entry) => [
        entry.rates.has(rateType) ? percentText(entry.rates.get(rateType)) : '',
        ...column.cells(entry),
      ],
      totals: ['', ...column.totals],
    }));
  const header = (id: 'hsn' | 'taxable') => escapeHtml(t.get(columnDef(id).headerKey) || columnDef(id).headerDefault);
  const kinds = splitKinds(t);
  return [
    { heading: header('hsn'), weight: 2, cells: ({ hsn }) => [escapeHtml(hsn)], totals: ['Total'] },
    ...amounts(header('taxable'), 1.4, ({ taxable }) => taxable),
    ...kinds.filter(([rateType]) => rateType !== RateType.OTHER).flatMap(rateCells),
    ...amounts(additionalCessHeader(t.get), 1.2, ({ additionalCess }) =>
      additionalCess > 0 ? additionalCess : undefined,
    ),
    ...amounts('Exempted Tax', 1.6, ({ rates }) => (rates.has(RateType.Exempted) ? 0 : undefined)),
    ...kinds.filter(([rateType]) => rateType === RateType.OTHER).flatMap(rateCells),
    ...amounts('Total Tax Amount', 1.6, ({ taxTotal }) => taxTotal),
  ];
}

const rulesOf = (index: number): string => (index === 0 ? ruled('Bottom', 'Right', 'Left') : ruled('Bottom', 'Right'));

function headingRows(shown: TaxColumn[]): string {
  const whole = sumOf(shown, ({ weight }) => weight);
  const isPair = ({ totals }: TaxColumn) => totals.length === 2;
  const look = (index: number, weight: number) =>
    ({ align: 'center', class: rulesOf(index), width: (weight * 100) / whole }) as const;
  const upper = shown.map((column, index) =>
    th(column.heading, { ...look(index, column.weight), with: isPair(column) ? 'colspan="2"' : 'rowspan="2"' }),
  );
  const lower = shown
    .filter(isPair)
    .map(({ weight }) => ['Rate', 'Amount'].map((text) => th(text, look(1, weight / 2))));
  return thead([tr(upper), tr(lower)]);
}

export function taxCodeDistributionTableForTheme9(t: V8Theme): string {
  const isOn = t.options.taxDetails && gstOn(t.get) && isOne(t.get, Queries.SETTING_HSN_SAC_ENABLED);
  const entries = isOn && TAX_DETAIL_TYPES.includes(t.txnType) ? hsnTaxEntries(t.raw) : [];
  if (entries.length === 0) return '';
  const shown = taxColumns(t, entries);
  const rows = entries.map((entry) =>
    shown
      .flatMap(({ cells }) => cells(entry))
      .map((text, index) => td(text, { align: index === 0 ? 'left' : 'right', class: ['noWrap', rulesOf(index)] })),
  );
  const totals = shown
    .flatMap((column) => column.totals)
    .map((text, index) => td(text, { align: 'right', class: ['boldText noWrap', rulesOf(index)] }));
  return table([headingRows(shown), tbody([...rows, totals].map((cells) => tr(cells)))], {
    class: 'txnItemTableForPrint',
  });
}
