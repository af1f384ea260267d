import type { DataSource } from '@main/db/data-source';
import { ungrouped } from '@shared/format/lenient-numbers';
import { ItemType } from '@shared/items/item-types';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { itemKey, parseImportAmount, quantityText, sanitizeForImport } from './cell-values';
import type { ItemField } from './fields';
import { type Resolver, unitResolver } from './resolvers';
import type { RowValues } from './sheet-import';

export const ITEM_IMPORT_ERROR_TEXT = {
  nameEmpty: StringConstants.IMPORT_ITEM_NAME_EMPTY,
  nameDuplicate: StringConstants.IMPORT_ITEM_NAME_DUPLICATE,
  codeDuplicate: StringConstants.IMPORT_ITEM_CODE_DUPLICATE,
  hsn: StringConstants.IMPORT_ITEM_INVALID_HSN,
  salePrice: StringConstants.IMPORT_ITEM_INVALID_SALE_PRICE,
  purchasePrice: StringConstants.IMPORT_ITEM_INVALID_PURCHASE_PRICE,
  discount: StringConstants.IMPORT_ITEM_INVALID_DISCOUNT,
  openingStock: StringConstants.IMPORT_ITEM_INVALID_OPEN_STOCK,
  minStock: StringConstants.IMPORT_ITEM_INVALID_MIN_STOCK,
  conversionRate: StringConstants.IMPORT_ITEM_INVALID_CONVERSION_RATE,
  secondaryUnitNeedsBase: StringConstants.IMPORT_ITEM_BASEUNIT_CONVERSIONRATE_EMPTY,
  sameUnits: StringConstants.IMPORT_ITEM_INVALID_SECONDARY_UNIT,
};

type Problem = keyof typeof ITEM_IMPORT_ERROR_TEXT;
type Problems = Partial<Record<ItemField, Problem>>;
type Values = RowValues<ItemField>;

export const DISCOUNT_TYPE_PERCENT = 'Discount %';
export const DISCOUNT_TYPE_AMOUNT = 'Discount Amount';
export const INCLUSIVE = 'Inclusive';
export const EXCLUSIVE = 'Exclusive';

const PERCENT_WORDS = ['discount %', 'discount percent', 'discount percentage'];
const INCLUSIVE_WORDS = ['inclusive', 'y'];

function cleanValue(field: ItemField, cell: string): string {
  const text = sanitizeForImport(cell);
  switch (field) {
    case 'discountType':
      return PERCENT_WORDS.includes(text.toLowerCase()) ? DISCOUNT_TYPE_PERCENT : DISCOUNT_TYPE_AMOUNT;
    case 'inclusiveOfTax':
      return INCLUSIVE_WORDS.includes(text.toLowerCase()) ? INCLUSIVE : EXCLUSIVE;
    case 'salePrice':
    case 'purchasePrice':
    case 'discount':
    case 'conversionRate':
      return ungrouped(text);
    case 'openingStock':
    case 'minStock':
      return ungrouped(quantityText(text));
    default:
      return text;
  }
}

function checkField(field: ItemField, text: string, { discountType }: Values): Problem | false {
  switch (field) {
    case 'name':
      return !text && 'nameEmpty';
    case 'hsn':
      return !StringConstants.positiveIntRegex.test(text) && field;
    case 'salePrice':
    case 'purchasePrice':
    case 'conversionRate':
      return !StringConstants.positiveNumRegex.test(text) && field;
    case 'discount':
      return discountType === DISCOUNT_TYPE_PERCENT && !(Number(text) >= 0 && Number(text) <= 100) && field;
    case 'openingStock':
    case 'minStock':
      return parseImportAmount(text) === undefined && field;
    default:
      return false;
  }
}

function checkUnits({ baseUnit, secondaryUnit, conversionRate }: Values, units: Resolver): Problem | false {
  if (!secondaryUnit) return false;
  // A stored unit has two names: "Kg" and "Kilograms" are the same one.
  const identity = (name: string) => units.find(name) ?? itemKey(name);
  if (baseUnit && identity(baseUnit) === identity(secondaryUnit)) return 'sameUnits';
  return !(baseUnit && conversionRate) && 'secondaryUnitNeedsBase';
}

function checkRow(values: Values, units: Resolver): Problems {
  const errors: Problems = {};
  for (const [field, cell] of Object.entries(values) as [ItemField, string][]) {
    const text = cleanValue(field, cell);
    const problem = checkField(field, text, values);
    values[field] = problem === 'discount' ? '' : text;
    if (problem) errors[field] = problem;
  }
  const problem = checkUnits(values, units);
  if (problem) errors.secondaryUnit = problem;
  return errors;
}

/** A product may share its name with a service, but no item may share its code. */
function storedNamesAndCodes(db: DataSource) {
  const items = db.values<[type: number, name: string | null, code: string | null]>(
    'SELECT item_type, item_name, item_code FROM kb_items',
  );
  return {
    name: new Set(items.filter(([type]) => type === ItemType.ITEM_TYPE_INVENTORY).map(([, name]) => itemKey(name))),
    code: new Set(items.map(([, , code]) => itemKey(code))),
  };
}

const UNIQUE_FIELDS = ['name', 'code'] as const;

/** A sound row is measured only against what is or will be stored; a faulty one against the other faulty ones too. */
export function validateItemImportRows(db: DataSource, rows: Values[]): Problems[] {
  const units = unitResolver(db);
  const valid = storedNamesAndCodes(db);
  const invalid = { name: new Set<string>(), code: new Set<string>() };
  return rows.map((values) => {
    const errors = checkRow(values, units);
    const isFaulty = Object.keys(errors).length > 0;
    for (const field of UNIQUE_FIELDS) {
      const key = itemKey(values[field]);
      if (key && (valid[field].has(key) || (isFaulty && invalid[field].has(key)))) errors[field] = `${field}Duplicate`;
    }
    const seen = Object.keys(errors).length > 0 ? invalid : valid;
    for (const field of UNIQUE_FIELDS) seen[field].add(itemKey(values[field]));
    return errors;
  });
}
