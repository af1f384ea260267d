import { escapeHtml } from '../format/html';
import { sumOf } from '../format/lenient-numbers';
import { MyDouble } from '../format/my-double';
import type { SettingReader } from '../settings/stored-settings';
import { StateCode } from '../vocabulary/state-codes';
import { TaxCodeConstants as RateType } from '../vocabulary/tax-codes';
import { TxnTypeConstant as T } from '../vocabulary/transaction-types';
import type { LabelledText } from './document-amounts';
import { txnTypeOf } from './document-kinds';
import { ADDITIONAL_CESS_COLUMN, ADDITIONAL_CESS_HEADER_SETTING } from './item-columns';
import type { InvoicePrintData, PrintTaxCode } from './print-data';
import { percentText } from './print-text';
import { type TaxOfCode, taxDistribution, taxesByCode } from './tax-distribution';
import { textOnThemeColor } from './theme-colors';

export const EXEMPTED_TAX_TEXT = 'Exmp.';
export const STATE_SPECIFIC_CESS_TEXT = 'Flood CESS';

export const TAX_DETAIL_TYPES: readonly number[] = [
  T.TXN_TYPE_SALE,
  T.TXN_TYPE_PURCHASE,
  T.TXN_TYPE_EXPENSE,
  T.TXN_TYPE_SALE_RETURN,
  T.TXN_TYPE_PURCHASE_RETURN,
  T.TXN_TYPE_SALE_ORDER,
  T.TXN_TYPE_ESTIMATE,
  T.TXN_TYPE_DELIVERY_CHALLAN,
  T.TXN_TYPE_PURCHASE_ORDER,
];

interface TaxTableStyle {
  /** The number of the theme; the standard layouts draw the table of theme 1. */
  theme: number;
  color: string;
  ratio: number;
}

/** What the state's share of GST is called where the firm is. */
export const stateTaxPlace = ({ firm }: Pick<InvoicePrintData, 'firm'>): string =>
  StateCode.isUnionTerritory(firm.firmState) ? 'UTGST' : 'SGST';

/** As HTML. */
export const additionalCessHeader = (get: SettingReader): string =>
  escapeHtml(get(ADDITIONAL_CESS_HEADER_SETTING) || ADDITIONAL_CESS_COLUMN.headerDefault);

/** In the order in which they are listed. */
const rateTypeNames = (stateTax: string) =>
  new Map<number, string>([
    [RateType.IGST, 'IGST'],
    [RateType.CGST, 'CGST'],
    [RateType.SGST, stateTax],
    [RateType.CESS, 'CESS'],
    [RateType.STATE_SPECIFIC_CESS, STATE_SPECIFIC_CESS_TEXT],
    [RateType.OTHER, 'Other'],
    [RateType.Exempted, EXEMPTED_TAX_TEXT],
  ]);

export function rateTypeLabel({ rateType, name }: PrintTaxCode, stateTax: string): string {
  if (rateType === RateType.OTHER || rateType === RateType.STATE_SPECIFIC_CESS) return name;
  return rateTypeNames(stateTax).get(rateType) ?? '';
}

const money = MyDouble.getAmountWithDecimalAndCurrency;
const row = (cells: string[]): string => `<tr>${cells.join('')}</tr>`;

const HEADINGS = [
  ['Tax type', 27, 'left'],
  ['Taxable amount', 27, 'right'],
  ['Rate', 19, 'right'],
  ['Tax amount', 27, 'right'],
] as const;

function rowPerCode(taxes: TaxOfCode[], cess: LabelledText | undefined, stateTax: string, style: TaxTableStyle) {
  const space = `${20 * style.ratio}px`;
  const look =
    style.theme === 4
      ? `padding-top:${space}`
      : `background-color:${style.color};color:${textOnThemeColor(style.color)}`;
  const headings = HEADINGS.map(
    ([text, width, align]) => `<td style="width:${width}%;text-align:${align};font-weight:bold;${look}">${text}</td>`,
  );
  const right = (text: string) => `<td style="text-align:right">${text}</td>`;
  const rows = taxes.map(({ code, taxable, tax }) => [
    `<td>${escapeHtml(rateTypeLabel(code, stateTax))}</td>`,
    ...[money(taxable), percentText(code.rate), money(tax)].map(right),
  ]);
  if (cess) rows.push([`<td colspan="2">${cess[0]}</td>`, `<td colspan="2" style="text-align:right">${cess[1]}</td>`]);
  const margin = [5, 6, 7].includes(style.theme) ? 'margin:0' : `margin-bottom:${space}`;
  return `<table style="width:100%;${margin}">${[headings, ...rows].map(row).join('')}</table>`;
}

function columnPerRate(taxes: TaxOfCode[], cess: LabelledText | undefined, stateTax: string) {
  const cell = (text: string, attributes = '') =>
    `<td class="borderBottomForTxn borderRightForTxn"${attributes}>${text}</td>`;
  const right = (text: string, span = 1) => cell(text, ` colspan="${span}" style="text-align:right"`);
  // In the order of their texts: 12, 18, 28, 5.
  const rates = [...new Set(taxes.map(({ code }) => code.rate))].sort();

  const rows = [[cell('Tax details'), ...(rates.length ? rates.map((rate) => right(percentText(rate))) : [cell('')])]];
  for (const [rateType, name] of rateTypeNames(stateTax)) {
    const ofType = taxes.filter(({ code }) => code.rateType === rateType);
    const taxAt = (rate: number) => sumOf(ofType, ({ code, tax }) => (code.rate === rate ? tax : 0));
    const amounts = rates.map((rate) => right(MyDouble.getAmountForInvoicePrint(taxAt(rate), rate !== 0)));
    if (ofType.length > 0) rows.push([cell(name), ...amounts]);
  }
  if (cess) rows.push([cell(cess[0]), right(cess[1], rates.length || 1)]);
  return `<table style="width:100%">${rows.map(row).join('')}</table>`;
}

/** The taxes of a document by rate; empty when it has none, or its kind prints none. */
export function taxDetailsTable(
  document: InvoicePrintData,
  get: SettingReader,
  on: boolean,
  style: TaxTableStyle,
): string {
  if (!on || !TAX_DETAIL_TYPES.includes(txnTypeOf(document))) return '';
  const distribution = taxDistribution(document);
  const taxes = taxesByCode(document, distribution);
  const { additionalCess } = distribution;
  const cess: LabelledText | undefined =
    additionalCess > 0 ? [additionalCessHeader(get), money(additionalCess)] : undefined;
  if (taxes.length === 0 && !cess) return '';
  const stateTax = stateTaxPlace(document);
  return style.theme === 8 ? columnPerRate(taxes, cess, stateTax) : rowPerCode(taxes, cess, stateTax, style);
}
