import { FEATURE_SETTINGS } from '../settings/feature-switches';
import { type KeyPart, Queries, type SettingKey } from '../settings/keys';
import { raw, type SettingReader, settingNumber, v8Value } from '../settings/stored-settings';
import { printNumber } from './print-text';

/** A column of the numbered themes' item table. Its keys are spelt as company files hold them. */
export interface ColumnSettings {
  /** Its width, relative to the other columns. */
  ratioKey: SettingKey;
  ratioDefault: string;
  headerKey?: SettingKey;
  headerDefault?: string;
  /** In place of a header of its own: the name that the company gave this detail of its items. */
  detailKey?: SettingKey;
}

type Name = KeyPart<SettingKey, 'BORVIK.'>;

const sized = (ratio: Name, ratioDefault: string) => ({ ratioKey: `BORVIK.${ratio}` as const, ratioDefault });
const headed = (ratio: Name, ratioDefault: string, header: Name, headerDefault: string) => ({
  ...sized(ratio, ratioDefault),
  headerKey: `BORVIK.${header}` as const,
  headerDefault,
});
const detail = (ratio: Name, ratioDefault: string, name: Name) => ({
  ...sized(ratio, ratioDefault),
  detailKey: `BORVIK.${name}` as const,
});

/** A column's place here is its number in the saved order. */
const COLUMNS = {
  si: headed('SICOLUMNRATIOVALUE', '0.35', 'SICOLUMNHEADERVALUE', '#'),
  name: headed('ITEMNAMECOLUMNRATIOVALUE', '2.2', 'ITEMNAMECOLUMNHEADERVALUE', 'Item name'),
  code: headed('ITEMCODECOLUMNRATIOVALUE', '0.9', 'ITEMCODEHEADER', 'Item Code'),
  hsn: headed('HSNCODECOLUMNRATIONVALUE', '0.9', 'HSNCODECOLUMNHEADERVALUE', 'HSN/ SAC'),
  count: detail('ITEMCOUNTCOLUMNRATIOVALUE', '0.6', 'ITEMCOUNTVALUE'),
  batch: detail('BATCHNOCOLUMNRATIOVALUE', '0.8', 'ITEMBATCHNUMBERVALUE'),
  exp: detail('ITEMEXPIRYDATECOLUMNRATIOVALUE', '0.8', 'ITEMEXPIRYDATEVALUE'),
  mfg: detail('ITEMMANUFACTURINGDATECOLUMNRATIOVALUE', '0.8', 'ITEMMANUFACTURINGDATEVALUE'),
  mrp: detail('ITEMMRPCOLUMNRATIOVALUE', '0.8', 'ITEMMRPVALUE'),
  size: detail('ITEMSIZECOLUMNRATIOVALUE', '0.7', 'ITEMSIZEVALUE'),
  qty: headed('QUANTITYCOLUMNRATIOVALUE', '1', 'QUANTITYCOLUMNHEADERVALUE', 'Quantity'),
  price: headed('PRICEPERUNITCOLUMNRATIOVALUE', '1', 'PRICEPERUNITCOLUMNHEADERVALUE', 'Price/ Unit'),
  disc: headed('DISCOUNTCOLUMNRATIOVALUE', '1', 'DISCOUNTCOLUMNHEADERVALUE', 'Discount'),
  taxablePrice: headed('TAXABLEPRICECOLUMNRATIOVALUE', '1', 'TAXABLEPRICECOLUMNHEADERVALUE', 'Taxable Price/ Unit'),
  taxable: headed('TAXABLEAMOUNTCOLUNMNRATIOVALUE', '1', 'TAXABLEAMOUNTCOLUMNHEADERVALUE', 'Taxable amount'),
  tax: sized('TAXAMOUNTCOLUNMNRATIOVALUE', '1'),
  final: headed('FINALITEMPRICECOLUMNRATIOVALUE', '1', 'FINALITEMPRICECOLUMNHEADERVALUE', 'Final Rate'),
  amount: headed('TOTALAMOUNTCOLUMNRATIOVALUE', '1', 'TOTALAMOUNTCOLUMNHEADERVALUE', 'Amount'),
};

export type ItemColumnId = keyof typeof COLUMNS;

interface ItemColumn extends ColumnSettings {
  id: ItemColumnId;
  order: number;
}

export const ITEM_COLUMNS: readonly ItemColumn[] = Object.entries(COLUMNS).map(([id, column], index) => ({
  id: id as ItemColumnId,
  order: index + 1,
  ...column,
}));

/** Stands right after the quantity. */
export const UNIT_COLUMN = headed('ITEMUNITCOLUMNRATIOVALUE', '0.9', 'ITEMUNITCOLUMNHEADERVALUE', 'Unit');

/** Stands after the tax columns. */
export const ADDITIONAL_CESS_COLUMN = headed(
  'ADDITIONALCESSCOLUMNRATIOVALUE',
  '1',
  'ADDITIONALCESSCOLUMNHEADERVALUE',
  'Ad. CESS',
);

export const ADDITIONAL_CESS_HEADER_SETTING = ADDITIONAL_CESS_COLUMN.headerKey;

export const columnDef = <Id extends ItemColumnId>(id: Id): (typeof COLUMNS)[Id] => COLUMNS[id];

const COLUMN_SWITCHES = [
  ...(['si_no', 'hsn', 'item_code', 'count', 'batch', 'expiry', 'mfg_date', 'mrp', 'size', 'serial_no'] as const),
  ...(['tracking_serials', 'item_desc', 'qty', 'unit', 'rate', 'taxable_price', 'discount', 'discount_pct'] as const),
  ...(['taxable_amount', 'tax', 'tax_pct', 'total_amount', 'final_rate'] as const),
].map((name) => FEATURE_SETTINGS[`print_show_${name}`]);

/** What each switch of the item table counts as while it is unset, by its stored key. */
export const ITEM_COLUMN_SWITCH_DEFAULTS: Readonly<Record<string, '0' | '1'>> = Object.fromEntries(
  COLUMN_SWITCHES.map(({ v8Key, defaultOn }) => [v8Key, defaultOn ? '1' : '0']),
);

export const itemColumnOn = (get: SettingReader, key: string): boolean =>
  v8Value(get, key, ITEM_COLUMN_SWITCH_DEFAULTS[key] ?? '0') === '1';

export const columnRatio = (get: SettingReader, key: string, unset: string): number =>
  printNumber(v8Value(get, key, unset));

export const itemDetailHeader = (get: SettingReader, key: string): string => raw(get, key) || 'Custom Field';

/** The setting is saved as typed, and a slip of the finger must not use up the memory. This is several sheets full. */
const MOST_FILLED_ROWS = 200;

/** The table is filled up with empty rows to so many. */
export const minimumItemRows = (get: SettingReader): number =>
  Math.min(MOST_FILLED_ROWS, Math.max(0, settingNumber(get, Queries.SETTING_MIN_ITEM_ROWS_ON_TXN_PDF)));
