import type { ImportField } from '@shared/imports/fields';
import { MAX_MONEY, MAX_QUANTITY } from '@shared/value-schemas';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { parseImportAmount } from './cell-values';

export type RowTexts<Field extends string> = Partial<Record<Field, string>>;

/** The code of each faulty field of a row. */
export type RowProblems<Field extends string> = Partial<Record<Field, string>>;

export interface ReadRow<Field extends string> {
  values: RowTexts<Field>;
  /** The fields whose cell holds an error, or a formula without a result. */
  broken: ReadonlySet<string>;
}

/** What may be wrong with a cell whatever the sheet is of. */
export const CELL_ERROR_TEXT = {
  noResult: StringConstants.IMPORT_NO_RESULT,
  notPositive: StringConstants.IMPORT_NOT_POSITIVE,
  tooLarge: StringConstants.IMPORT_TOO_LARGE,
  tooLong: StringConstants.IMPORT_TOO_LONG,
  totals: StringConstants.IMPORT_TOTALS,
};

const TOTAL = /^(sub)?totals?$/;
/** What else the name of a sum may say: "G. Total", "Total balance (Rs.)", "Total items: 12". */
const WORDS_OF_TOTALS = new Set([
  ...['grand', 'g', 'sub', 'net', 'overall', 'of', 'all', 'the', 'to', 'in', 'rs', 'pkr', 'inr', 'pcs'],
  ...['amount', 'balance', 'value', 'due', 'dues', 'outstanding', 'receive', 'receivable', 'receivables'],
  ...['pay', 'payable', 'payables', 'debit', 'credit', 'dr', 'cr', 'qty', 'quantity', 'stock', 'opening', 'closing'],
  ...['item', 'items', 'product', 'products', 'party', 'parties', 'customers', 'suppliers', 'debtors', 'creditors'],
]);

/** "Total" is a brand too, so a name with any other word is that of an item. */
export function namesTotals(name = ''): boolean {
  const words = name.toLowerCase().match(/\p{L}+/gu) ?? [];
  return words.some((word) => TOTAL.test(word)) && words.every((word) => TOTAL.test(word) || WORDS_OF_TOTALS.has(word));
}

/** The sums below a list would be stored as one more item, or as a party that owes what all others do. */
const isTotals = (fields: readonly ImportField[], values: RowTexts<string>): boolean =>
  namesTotals(values.name) &&
  fields.every(({ field, holds, toldBy }) => field === 'name' || holds || toldBy || !values[field]);

const LONGEST = 256;

function limitProblem({ holds, longest = LONGEST }: ImportField, text: string): keyof typeof CELL_ERROR_TEXT | false {
  if (!holds) return text.length > longest && 'tooLong';
  const greatest = holds === 'money' ? MAX_MONEY : MAX_QUANTITY;
  return Math.abs(parseImportAmount(text) ?? 0) > greatest && 'tooLarge';
}

/** Cleans the texts of a row in place, in the order of the fields, and answers what is wrong with them. */
export function checkCells<Field extends string>(
  fields: readonly ImportField<Field>[],
  { values, broken }: ReadRow<Field>,
  clean: (field: Field, text: string) => string,
  check: (field: Field, text: string) => string | false,
): RowProblems<Field> {
  const errors: RowProblems<string> = isTotals(fields, values) ? { name: 'totals' } : {};
  for (const importField of fields) {
    const { field } = importField;
    const cell = values[field];
    if (cell === undefined) continue;
    const text = broken.has(field) ? cell : clean(field, cell);
    values[field] = text;
    const problem = broken.has(field) ? 'noResult' : check(field, text) || limitProblem(importField, text);
    if (problem) errors[field] = problem;
  }
  return errors as RowProblems<Field>;
}
