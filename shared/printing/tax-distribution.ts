import { MyDouble } from '../format/my-double';
import { itemLinesOf, lineTaxable, sumOf } from './document-amounts';
import type { InvoicePrintData, PrintTaxCode } from './print-data';
import { printNumber } from './print-text';

export interface TaxDistribution {
  /** The amounts that each tax code applies to, by its id, in the order in which the codes were first met. */
  bases: Map<number, number[]>;
  additionalCess: number;
}

export const taxCodeOf = (document: Pick<InvoicePrintData, 'taxCodes'>, id: unknown): PrintTaxCode | undefined =>
  document.taxCodes?.find((code) => code.id === Number(id));

/** A group is not listed itself: each of its members applies to the whole amount. */
export function taxDistribution(document: InvoicePrintData, withLines = true, withTxnTax = true): TaxDistribution {
  const bases = new Map<number, number[]>();
  function record(taxId: number | undefined, base: number): void {
    const code = taxCodeOf(document, taxId);
    if (!code) return;
    for (const id of code.members?.length ? code.members : [code.id]) {
      if (!bases.has(id)) bases.set(id, []);
      bases.get(id)!.push(base);
    }
  }

  const lines = itemLinesOf(document);
  const { taxId, discountAmount } = document.transaction;
  if (withLines) for (const line of lines) record(line.taxId, lineTaxable(line));
  if (withTxnTax) record(taxId, sumOf(lines, (line) => line.totalAmount) - printNumber(discountAmount));
  return { bases, additionalCess: withLines ? sumOf(lines, (line) => line.additionalCess) : 0 };
}

export interface TaxOfCode {
  code: PrintTaxCode;
  taxable: number;
  tax: number;
}

/** Each amount is rounded before it is added, as the lines themselves were. */
export const taxesByCode = (document: InvoicePrintData, { bases }: TaxDistribution): TaxOfCode[] =>
  [...bases].flatMap(([id, amounts]) => {
    const code = taxCodeOf(document, id);
    if (!code) return [];
    const taxable = sumOf(amounts, MyDouble.getAmountWithDecimal);
    return { code, taxable, tax: sumOf(amounts, (base) => MyDouble.getAmountWithDecimal((code.rate * base) / 100)) };
  });
