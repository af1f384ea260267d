import type { DataSource } from '@main/db/data-source';
import { asSeen } from '@shared/format/as-seen';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { isSwitchedOn } from '../settings/settings-store';

export interface TaxRate {
  id: number;
  name: string;
  rate: number;
  isGroup: boolean;
  rateType: number | null;
}

const NO_TAX = ['', '-', 'none', 'nil', 'no', 'no tax', 'na', 'n/a'];
/** Other words for the goods and services tax, which is a general sales tax too, and words that say nothing. */
const ANY_GENERAL_TAX = ['', 'tax', 'rate', 'gst', 'salestax', 'generalsalestax'];

const lettersOf = (text: string): string => (text.toLowerCase().match(/\p{L}/gu) ?? []).join('');
const nameKey = (text: string): string => (text.toLowerCase().match(/[\p{L}\p{N}.]+/gu) ?? []).join('');
/** Taxes of one part of a bill, which only their names can mean. */
const PARTS: (number | null)[] = [
  TaxCodeConstants.SGST,
  TaxCodeConstants.CGST,
  TaxCodeConstants.IGST,
  TaxCodeConstants.CESS,
  TaxCodeConstants.STATE_SPECIFIC_CESS,
  TaxCodeConstants.Exempted,
];

const only = <Value>(values: readonly Value[]): Value | undefined => (values.length === 1 ? values[0] : undefined);

/** Finds a tax as shops write it: "GST@18%", "gst 18", "18%", 18 or 0.18. Null is no tax, and nothing an unknown one. */
export function taxFinder(db: DataSource): (text: string) => TaxRate | null | undefined {
  const taxes = db.all<TaxRate>(
    `SELECT tax_code_id AS id, ifnull(tax_code_name, '') AS name, ifnull(tax_rate, 0) AS rate,
       tax_code_type IS ${TaxCodeConstants.taxGroup} AS isGroup, tax_rate_type AS rateType
     FROM kb_tax_code ORDER BY tax_code_id`,
  );
  const gstOn = isSwitchedOn(db, 'gst_enabled');
  const atRate = (rate: number) => taxes.filter((tax) => Math.abs(tax.rate - rate) < 1e-9);

  /** A bare rate means the tax that is charged as a whole, provided that there is one such tax. */
  function byRate(rate: number, kind: string): TaxRate | undefined {
    const named = atRate(rate).filter((tax) => lettersOf(tax.name) === kind);
    if (kind && named.length > 0) return only(named);
    if (!ANY_GENERAL_TAX.includes(kind)) return undefined;
    return only(atRate(rate).filter(({ isGroup, rateType }) => isGroup || !PARTS.includes(rateType)));
  }

  function find(text: string): TaxRate | null | undefined {
    const sameName = taxes.find(({ name }) => name === text) ?? taxes.find(({ name }) => asSeen(name) === asSeen(text));
    if (sameName) return sameName;
    if (NO_TAX.includes(asSeen(text))) return null;
    const sameWords = only(taxes.filter(({ name }) => nameKey(name) === nameKey(text)));
    if (sameWords) return sameWords;
    if (/^exempt/i.test(text)) return only(taxes.filter(({ rateType }) => rateType === TaxCodeConstants.Exempted));
    const written = only(text.match(/\d*\.?\d+/g) ?? []);
    if (written === undefined || text.startsWith('-')) return undefined;
    const [rate, kind] = [Number(written), lettersOf(text)];
    if (rate === 0 && !kind && !gstOn) return null;
    // A column of percentages may hold 18% as 0.18.
    const asFraction = rate < 1 && text === written ? byRate(rate * 100, '') : undefined;
    return only([byRate(rate, kind), asFraction].filter((tax) => tax !== undefined));
  }

  // A long sheet names few taxes.
  const found = new Map<string, TaxRate | null | undefined>();
  return (text) => {
    if (!found.has(text)) found.set(text, find(text));
    return found.get(text);
  };
}
