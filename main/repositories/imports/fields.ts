/*
 * Names the columns that an import of parties or of items knows, and narrows them to those whose
 * feature switch is on. The two lists are constants, and the unions of field names are derived
 * from them, so a new entry joins its union by itself. The switches are read from the database at
 * each call, so the answer follows the settings of that moment. The template starts from the
 * enabled item fields and may leave out the discounts as well.
 */
import type { DataSource } from '@main/db/data-source';
import type { FeatureName } from '@shared/settings/feature-switches';
import { isSwitchedOn } from '../settings/settings-store';

export interface ImportField<Name extends string = string> {
  field: Name;
  /** Heads its column in the template. */
  header: string;
  /** In lower case, the headers by which its column is found; without them, its own. */
  accepts?: readonly string[];
  /** The field whose heading tells this one, unless this one has a column of its own. */
  toldBy?: string;
  /** The switch without which it is not in use. */
  needs?: FeatureName;
}

/**
 * The literal types kept by "as const" are what the union of party fields is made of; without them
 * it would be no more than string.
 */
export const PARTY_IMPORT_FIELDS = [
  { field: 'name', header: 'Name*' },
  { field: 'phone', header: 'Contact No.' },
  { field: 'email', header: 'Email ID' },
  { field: 'address', header: 'Address' },
  { field: 'openingBalance', header: 'Opening Balance', accepts: ['opening balance', 'current balance'] },
  { field: 'openingDate', header: 'Opening Date (dd/MM/yyyy)', accepts: ['opening date (dd/mm/yyyy)', 'opening date'] },
  { field: 'gstin', header: 'STRNNo.', accepts: ['strnno.', 'tin no.', 'trn no.', 'gstin no.'], needs: 'gst_enabled' },
  { field: 'group', header: 'Group Name', needs: 'party_group_enabled' },
  { field: 'shippingAddress', header: 'Shipping Address', needs: 'party_shipping_address_enabled' },
] as const satisfies readonly ImportField[];

/**
 * Both discount fields accept these, so one column headed "Discount" can serve both: "10%" there
 * tells the type as well as the figure.
 */
const ANY_DISCOUNT = ['discount', 'discount percent', 'discount %'];

export const ITEM_IMPORT_FIELDS = [
  { field: 'name', header: 'Item name*' },
  { field: 'code', header: 'Item code' },
  { field: 'description', header: 'Description', needs: 'item_description_enabled' },
  { field: 'category', header: 'Category', needs: 'item_category_enabled' },
  { field: 'hsn', header: 'HSN' },
  { field: 'salePrice', header: 'Sale price' },
  { field: 'purchasePrice', header: 'Purchase price' },
  { field: 'discountType', header: 'Discount Type', accepts: ['discount type', ...ANY_DISCOUNT], toldBy: 'discount' },
  { field: 'discount', header: 'Sale Discount', accepts: ['sale discount', ...ANY_DISCOUNT] },
  {
    field: 'openingStock',
    header: 'Opening stock quantity',
    accepts: ['opening stock quantity', 'opening stock', 'current stock', 'current quantity', 'current stock quantity'],
    needs: 'stock_tracking_enabled',
  },
  {
    field: 'minStock',
    header: 'Minimum stock quantity',
    accepts: ['minimum stock quantity', 'min stock', 'minimum stock', 'min quantity', 'minimum quantity'],
    needs: 'stock_tracking_enabled',
  },
  { field: 'location', header: 'Item Location', needs: 'stock_tracking_enabled' },
  { field: 'taxRate', header: 'Tax Rate' },
  { field: 'inclusiveOfTax', header: 'Inclusive Of Tax' },
  { field: 'baseUnit', header: 'Base Unit (x)', needs: 'unit_conversion_enabled' },
  { field: 'secondaryUnit', header: 'Secondary Unit (y)', needs: 'unit_conversion_enabled' },
  { field: 'conversionRate', header: 'Conversion Rate (n) (x = ny)', needs: 'unit_conversion_enabled' },
] as const satisfies readonly ImportField[];

/**
 * Holds a field whether or not its switch is on, since it comes from the whole list.
 */
export type PartyField = (typeof PARTY_IMPORT_FIELDS)[number]['field'];
export type ItemField = (typeof ITEM_IMPORT_FIELDS)[number]['field'];

/**
 * A field without a switch always stays. The order of the list is kept.
 */
const inUse = <Name extends string>(db: DataSource, fields: readonly ImportField<Name>[]) =>
  fields.filter(({ needs }) => !needs || isSwitchedOn(db, needs));

export const enabledPartyImportFields = (db: DataSource) => inUse<PartyField>(db, PARTY_IMPORT_FIELDS);
export const enabledItemImportFields = (db: DataSource) => inUse<ItemField>(db, ITEM_IMPORT_FIELDS);

/** The import reads discounts in any case; the template offers them only to those who use them. */
export function itemTemplateFields(db: DataSource): ImportField<ItemField>[] {
  const discountOn = isSwitchedOn(db, 'line_item_discount_enabled');
  // With the switch off both columns go, for a type says nothing without its discount; the
  // switches of the other fields have been applied already.
  return enabledItemImportFields(db).filter(
    ({ field }) => discountOn || (field !== 'discountType' && field !== 'discount'),
  );
}
