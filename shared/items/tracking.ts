import { ymd } from '../format/days';
import { Queries, type SettingKey } from '../settings/keys';
import { serialNumberHeader } from '../settings/serial-number-header';
import { getter, isOne, raw, type SettingsMap } from '../settings/stored-settings';
import type { BatchValues } from './tracking-schemas';

/** How an item keeps its stock: as a plain quantity, in batches, or by serial numbers. */
export const IstType = { NORMAL: 0, BATCH: 1, SERIAL: 2 } as const;
export type IstType = (typeof IstType)[keyof typeof IstType];

export const TRACKING_DATE_TYPE = { DAY_MONTH_YEAR: '1', MONTH_YEAR: '2' } as const;

export const TRACKING_SETTING = {
  serialEnabled: Queries.SETTING_ITEM_SERIAL_TRACKING_ENABLED,
  serialName: Queries.SETTING_SERIAL_NUMBER_HEADER,
  misspeltSerialName: Queries.WRONG_SETTING_SERIAL_NUMBER_HEADER,
} as const;

export interface BatchField {
  field: keyof BatchValues;
  /** What the settings call it. */
  label: string;
  enabledKey: SettingKey;
  nameKey: SettingKey;
  defaultName: string;
  dateTypeKey?: SettingKey;
  defaultDateType?: string;
}

/** The six values that tell one batch from another, in the order they are shown. */
export const BATCH_FIELDS: readonly BatchField[] = [
  {
    field: 'mrp',
    label: 'MRP/Price',
    enabledKey: Queries.SETTING_ENABLE_ITEM_MRP,
    nameKey: Queries.SETTING_ITEM_MRP_VALUE,
    defaultName: 'MRP',
  },
  {
    field: 'batchNumber',
    label: 'Batch No.',
    enabledKey: Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER,
    nameKey: Queries.SETTING_ITEM_BATCH_NUMBER_VALUE,
    defaultName: 'Batch No.',
  },
  {
    field: 'expiryDate',
    label: 'Exp Date',
    enabledKey: Queries.SETTING_ENABLE_ITEM_EXPIRY_DATE,
    nameKey: Queries.SETTING_ITEM_EXPIRY_DATE_VALUE,
    defaultName: 'Exp. Date',
    dateTypeKey: Queries.SETTING_EXPIRY_DATE_TYPE,
    defaultDateType: TRACKING_DATE_TYPE.MONTH_YEAR,
  },
  {
    field: 'mfgDate',
    label: 'Mfg Date',
    enabledKey: Queries.SETTING_ENABLE_ITEM_MANUFACTURING_DATE,
    nameKey: Queries.SETTING_ITEM_MANUFACTURING_DATE_VALUE,
    defaultName: 'Mfg. Date',
    dateTypeKey: Queries.SETTING_MANUFACTURING_DATE_TYPE,
    defaultDateType: TRACKING_DATE_TYPE.DAY_MONTH_YEAR,
  },
  {
    field: 'modelNumber',
    label: 'Model No.',
    enabledKey: Queries.SETTING_ENABLE_ITEM_MODEL_NUMBER,
    nameKey: Queries.SETTING_ITEM_MODEL_NUMBER_VALUE,
    defaultName: 'Model No.',
  },
  {
    field: 'size',
    label: 'Size',
    enabledKey: Queries.SETTING_ENABLE_ITEM_SIZE,
    nameKey: Queries.SETTING_ITEM_SIZE_VALUE,
    defaultName: 'Size',
  },
];

export interface TrackingField extends BatchField {
  on: boolean;
  /** What the company calls it. */
  name: string;
  /** A date that is entered and shown without its day. */
  monthYear: boolean;
}

export interface TrackingConfig {
  fields: TrackingField[];
  anyBatch: boolean;
  serialOn: boolean;
  serialName: string;
}

export function trackingConfig(settings: SettingsMap): TrackingConfig {
  const read = getter(settings);
  const fields = BATCH_FIELDS.map((field) => ({
    ...field,
    on: isOne(read, field.enabledKey),
    name: raw(read, field.nameKey) || field.defaultName,
    monthYear:
      field.dateTypeKey !== undefined &&
      (read(field.dateTypeKey) ?? field.defaultDateType) === TRACKING_DATE_TYPE.MONTH_YEAR,
  }));
  return {
    fields,
    anyBatch: fields.some(({ on }) => on),
    serialOn: isOne(read, TRACKING_SETTING.serialEnabled),
    serialName: serialNumberHeader(settings),
  };
}

export const hasBatchData = (values: BatchValues): boolean =>
  Boolean(
    values.batchNumber?.trim() ||
      values.modelNumber?.trim() ||
      (values.mrp ?? 0) > 0 ||
      values.expiryDate ||
      values.mfgDate ||
      values.size?.trim(),
  );

/** The form in which the dates of a batch are stored and compared. */
export function storedDay(value: Date | string | null | undefined): string | null {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : ymd(value);
  return typeof value === 'string' && /^\d{4}-\d\d-\d\d/.test(value) ? ymd(value) : null;
}

export interface BatchKey {
  mrp: number;
  batchNumber: string;
  expiryDate: string | null;
  mfgDate: string | null;
  modelNumber: string;
  size: string;
}

/** One batch of an item; its days are "yyyy-mm-dd", and an MRP of 0 is none. */
export interface BatchRow extends BatchKey {
  istId: number;
  itemId: number;
  currentQuantity: number;
}

/** The values of a batch as they are stored. Two keys name the same batch when only their letter case differs. */
export const istKey = (values: BatchValues): BatchKey => ({
  mrp: Number(values.mrp) || 0,
  batchNumber: String(values.batchNumber ?? ''),
  expiryDate: storedDay(values.expiryDate),
  mfgDate: storedDay(values.mfgDate),
  modelNumber: String(values.modelNumber ?? ''),
  size: String(values.size ?? ''),
});

/** The same text for two sets of values that name the same batch. */
export const batchId = (values: BatchValues): string => JSON.stringify(istKey(values)).toLowerCase();

/** Serial numbers as they are recorded: trimmed, none empty, none twice. */
export const cleanSerials = (serials: readonly string[] | null | undefined): string[] =>
  [...new Set(serials?.map((serial) => serial.trim()))].filter((serial) => serial !== '');
