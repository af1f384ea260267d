import type { DataSource } from '@main/db/data-source';
import { asSeen, withPlainBlanks } from '@shared/format/as-seen';
import { sumOf, ungrouped } from '@shared/format/lenient-numbers';
import { DISCOUNT_TYPE_AMOUNT, DISCOUNT_TYPE_PERCENT, EXCLUSIVE, INCLUSIVE } from '@shared/imports/cell-words';
import { type ImportField, ITEM_IMPORT_FIELDS, type ItemField } from '@shared/imports/fields';
import { itemSettingType, newItemType } from '@shared/items/item-types';
import { WHOLESALE_ERROR_TEXT, wholesaleInputError } from '@shared/items/wholesale';
import { Queries } from '@shared/settings/keys';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { getSettingByKey } from '../settings/settings-store';
import { CELL_ERROR_TEXT, checkCells, namesTotals, type ReadRow, type RowProblems, type RowTexts } from './cell-checks';
import { importNumber, parseImportAmount, priceText, quantityText } from './cell-values';
import { type Resolver, unitResolver } from './resolvers';
import { taxFinder } from './taxes';

export const ITEM_IMPORT_ERROR_TEXT = {
  ...CELL_ERROR_TEXT,
  ...WHOLESALE_ERROR_TEXT,
  nameEmpty: StringConstants.IMPORT_ITEM_NAME_EMPTY,
  nameDuplicate: StringConstants.IMPORT_ITEM_NAME_DUPLICATE,
  codeDuplicate: StringConstants.IMPORT_ITEM_CODE_DUPLICATE,
  hsn: StringConstants.IMPORT_ITEM_INVALID_HSN,
  salePrice: StringConstants.IMPORT_ITEM_INVALID_SALE_PRICE,
  purchasePrice: StringConstants.IMPORT_ITEM_INVALID_PURCHASE_PRICE,
  discount: StringConstants.IMPORT_ITEM_INVALID_DISCOUNT,
  openingStock: StringConstants.IMPORT_ITEM_INVALID_OPEN_STOCK,
  minStock: StringConstants.IMPORT_ITEM_INVALID_MIN_STOCK,
  taxRate: StringConstants.IMPORT_ITEM_UNKNOWN_TAX,
  conversionRate: StringConstants.IMPORT_ITEM_INVALID_CONVERSION_RATE,
  secondaryUnitNeedsBase: StringConstants.IMPORT_ITEM_BASEUNIT_CONVERSIONRATE_EMPTY,
  sameUnits: StringConstants.IMPORT_ITEM_INVALID_SECONDARY_UNIT,
};

type Problem = keyof typeof ITEM_IMPORT_ERROR_TEXT;
type Values = RowTexts<ItemField>;
type FindTax = ReturnType<typeof taxFinder>;

const INCLUSIVE_WORDS = ['inclusive', 'y', 'yes', 'true'];
/** A price column may say so itself: "Rate (incl. GST)". The price on a packet, the MRP, always holds its tax. */
const INCLUSIVE_HEADING = /\b(incl|inclusive|including|mrp)\b/i;
const taxInclusion = (text: string): string =>
  INCLUSIVE_WORDS.includes(text.toLowerCase()) || INCLUSIVE_HEADING.test(text) ? INCLUSIVE : EXCLUSIVE;

function cleanValue(field: ItemField, cell: string, findTax: FindTax): string {
  const text = withPlainBlanks(cell);
  switch (field) {
    case 'description':
      return cell;
    case 'discountType':
      return text && (/%|percent/i.test(text) ? DISCOUNT_TYPE_PERCENT : DISCOUNT_TYPE_AMOUNT);
    case 'inclusiveOfTax':
      return taxInclusion(text);
    case 'purchaseInclusiveOfTax':
      return text && taxInclusion(text);
    case 'taxRate': {
      const tax = findTax(text);
      return tax === undefined ? text : (tax?.name ?? '');
    }
    case 'discount':
      return ungrouped(text.replace(/%$/, ''));
    case 'salePrice':
    case 'purchasePrice':
    case 'cess':
    case 'wholesalePrice':
      return priceText(text);
    case 'conversionRate':
    case 'wholesaleMinQty':
      return ungrouped(text);
    case 'openingStock':
    case 'minStock':
    case 'stockValue':
      return ungrouped(quantityText(text));
    default:
      return text;
  }
}

function checkField(field: ItemField, text: string, values: Values, findTax: FindTax): Problem | false {
  const { discountType, openingStock } = values;
  switch (field) {
    case 'name':
      return !text && 'nameEmpty';
    case 'hsn':
      return !/^[\d. ]*$/.test(text) && field;
    case 'salePrice':
    case 'purchasePrice':
    case 'conversionRate':
      return !StringConstants.positiveNumRegex.test(text) && field;
    case 'discount':
      if (discountType === DISCOUNT_TYPE_PERCENT) return !(Number(text) >= 0 && Number(text) <= 100) && field;
      return !StringConstants.positiveNumRegex.test(text) && 'notPositive';
    case 'openingStock':
    case 'minStock':
      return parseImportAmount(text) === undefined && field;
    case 'taxRate':
      return findTax(text) === undefined && field;
    case 'stockValue':
      // Goods that were sold before they were bought have a value below 0, which is not stored.
      if (importNumber(openingStock) < 0 && parseImportAmount(text) !== undefined) return false;
      return !StringConstants.positiveNumRegex.test(text) && 'notPositive';
    case 'cess':
      return !StringConstants.positiveNumRegex.test(text) && 'notPositive';
    default:
      return false;
  }
}

function checkUnits({ baseUnit, secondaryUnit, conversionRate }: Values, units: Resolver): Problem | false {
  if (!secondaryUnit) return false;
  // A stored unit has two names: "Kg" and "Kilograms" are the same one.
  const identity = (name: string) => units.find(name) ?? asSeen(name);
  if (baseUnit && identity(baseUnit) === identity(secondaryUnit)) return 'sameUnits';
  return !(baseUnit && conversionRate) && 'secondaryUnitNeedsBase';
}

function checkRow(row: ReadRow<ItemField>, units: Resolver, findTax: FindTax): RowProblems<ItemField> {
  const { values } = row;
  if (values.discount?.endsWith('%')) values.discountType = DISCOUNT_TYPE_PERCENT;
  const errors = checkCells(
    ITEM_IMPORT_FIELDS,
    row,
    (field, cell) => cleanValue(field, cell, findTax),
    (field, text) => checkField(field, text, values, findTax),
  );
  if (errors.discount === 'discount') values.discount = '';
  const unitProblem = checkUnits(values, units);
  if (unitProblem) errors.secondaryUnit = unitProblem;
  const wholesaleProblem = wholesaleInputError(values.wholesalePrice, values.wholesaleMinQty);
  if (wholesaleProblem) errors.wholesalePrice = wholesaleProblem;
  return errors;
}

/** A business that sells services alone shows no products, so its list holds services. */
export const importedItemType = (db: DataSource): number =>
  newItemType(itemSettingType(getSettingByKey(db, Queries.SETTING_ITEM_TYPE)));

/** A product may share its name with a service, but no item may share its code. */
function storedNamesAndCodes(db: DataSource) {
  const items = db.values<[type: number, name: string | null, code: string | null]>(
    'SELECT item_type, item_name, item_code FROM kb_items',
  );
  const importedType = importedItemType(db);
  return {
    name: new Set(items.filter(([type]) => type === importedType).map(([, name]) => asSeen(name))),
    code: new Set(items.map(([, , code]) => asSeen(code))),
  };
}

type ItemRow = ReadRow<ItemField>;

const SUMS = ['openingStock', 'stockValue'] as const;
const NOT_IN_GROUPS = (ITEM_IMPORT_FIELDS as readonly ImportField<ItemField>[]).filter(
  ({ field, toldBy }) => field !== 'name' && !toldBy && !SUMS.some((sum) => sum === field),
);

/** Whether the row comes to what the rows below it do. */
function isSumOf({ values }: ItemRow, below: readonly ItemRow[]): boolean {
  const sums = SUMS.filter((field) => importNumber(values[field]) !== 0);
  const difference = (field: (typeof SUMS)[number]) =>
    importNumber(values[field]) - sumOf(below, (item) => importNumber(item.values[field]));
  return sums.length > 0 && below.length > 0 && sums.every((field) => Math.abs(difference(field)) < 0.005);
}

/**
 * The headings within a stock summary, such as "Groceries": each comes to what the rows below it do, up to the next. An
 * item may have neither a price nor a unit either, so only a list that is made so from top to bottom counts.
 */
function groupRows(rows: readonly ItemRow[]): readonly ItemRow[] {
  const groups: { row: ItemRow; below: ItemRow[] }[] = [];
  for (const row of rows) {
    if (namesTotals(row.values.name)) continue;
    if (!NOT_IN_GROUPS.some(({ field }) => row.values[field])) groups.push({ row, below: [] });
    else if (groups.length === 0) return [];
    else groups.at(-1)!.below.push(row);
  }
  const isSummary =
    groups.some(({ below }) => below.length > 1) && groups.every(({ row, below }) => isSumOf(row, below));
  return isSummary ? groups.map(({ row }) => row) : [];
}

const UNIQUE_FIELDS = ['name', 'code'] as const;

/** A sound row is measured only against what is or will be stored; a faulty one against the other faulty ones too. */
export function validateItemImportRows(db: DataSource, rows: ReadRow<ItemField>[]): RowProblems<ItemField>[] {
  const units = unitResolver(db);
  const findTax = taxFinder(db);
  const valid = storedNamesAndCodes(db);
  const invalid = { name: new Set<string>(), code: new Set<string>() };
  const groups = new Set(groupRows(rows));
  return rows.map((row) => {
    const errors = checkRow(row, units, findTax);
    if (groups.has(row)) errors.name = 'totals';
    const isFaulty = Object.keys(errors).length > 0;
    for (const field of UNIQUE_FIELDS) {
      const key = asSeen(row.values[field]);
      if (key && (valid[field].has(key) || (isFaulty && invalid[field].has(key)))) errors[field] = `${field}Duplicate`;
    }
    const seen = Object.keys(errors).length > 0 ? invalid : valid;
    for (const field of UNIQUE_FIELDS) seen[field].add(asSeen(row.values[field]));
    return errors;
  });
}
