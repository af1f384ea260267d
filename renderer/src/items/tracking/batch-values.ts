import { texts } from '@renderer/texts/texts';
import { toNum } from '@shared/format/lenient-numbers';
import { plainAmount } from '@shared/format/plain-numbers';
import { hasBatchData, storedDay, type TrackingConfig, type TrackingField } from '@shared/items/tracking';
import type { BatchValues } from '@shared/items/tracking-schemas';
import { datePlaceholder, formatTrackingDate, INVALID_DATE, parseTrackingDate } from './tracking-dates';

type FieldName = keyof BatchValues;

/** Where dates are kept without their day, a batch is good until its month ends. */
export function isExpired({ expiryDate }: BatchValues, cfg: TrackingConfig, day: string): boolean {
  const length = fieldCfg(cfg, 'expiryDate').monthYear ? 'yyyy-mm'.length : 'yyyy-mm-dd'.length;
  return Boolean(expiryDate) && expiryDate!.slice(0, length) < day.slice(0, length);
}

const DATE_FIELDS = ['expiryDate', 'mfgDate'] as const;

/** A batch as it is typed. */
export interface BatchDraft extends Record<FieldName, string> {
  /** What the texts were made from: a field of month and year does not show the day that a stored batch may have. */
  origin?: BatchValues;
}

export const EMPTY_BATCH_DRAFT: BatchDraft = {
  mrp: '',
  batchNumber: '',
  expiryDate: '',
  mfgDate: '',
  modelNumber: '',
  size: '',
};

const fieldCfg = (cfg: TrackingConfig, name: FieldName): TrackingField =>
  cfg.fields.find(({ field }) => field === name)!;

export const shownFields = (cfg: TrackingConfig): TrackingField[] => cfg.fields.filter(({ on }) => on);

export const isDateField = ({ dateTypeKey }: TrackingField): boolean => dateTypeKey !== undefined;

/** A number above 0, or null. */
export const positiveOrNull = (value: unknown): number | null => (toNum(value) > 0 ? toNum(value) : null);

export const totalQuantity = (rows: readonly { quantity: number | string | null }[]): number =>
  Number(plainAmount(rows.reduce((sum, { quantity }) => sum + toNum(quantity), 0)));

/** The six values of a batch, without whatever else its record holds. */
export const batchOf = (row: BatchValues): BatchValues => ({
  mrp: positiveOrNull(row.mrp),
  batchNumber: row.batchNumber ?? '',
  expiryDate: storedDay(row.expiryDate),
  mfgDate: storedDay(row.mfgDate),
  modelNumber: row.modelNumber ?? '',
  size: row.size ?? '',
});

/** One value of a batch as the user reads it; empty when it has none. */
export function batchFieldText(values: BatchValues, { field, monthYear }: TrackingField): string {
  if (field === 'mrp') return String(positiveOrNull(values.mrp) ?? '');
  if (field === 'expiryDate' || field === 'mfgDate') return formatTrackingDate(values[field], monthYear);
  return values[field] ?? '';
}

export const batchSummary = (values: BatchValues, cfg: TrackingConfig): string =>
  shownFields(cfg)
    .flatMap((field) => {
      const text = batchFieldText(values, field);
      return text ? [`${field.name}: ${text}`] : [];
    })
    .join(' · ');

export function batchDraftOf(values: BatchValues | null | undefined, cfg: TrackingConfig): BatchDraft {
  if (!values) return EMPTY_BATCH_DRAFT;
  const typed = Object.fromEntries(cfg.fields.map((field) => [field.field, batchFieldText(values, field)]));
  return { ...EMPTY_BATCH_DRAFT, ...typed, origin: values };
}

/** The typed batch, and what is wrong with the first date that cannot be read. */
export function batchValuesOf(draft: BatchDraft, cfg: TrackingConfig): { values: BatchValues; error?: string } {
  const values: BatchValues = {
    mrp: positiveOrNull(draft.mrp),
    batchNumber: draft.batchNumber.trim(),
    modelNumber: draft.modelNumber.trim(),
    size: draft.size.trim(),
  };
  let error: string | undefined;
  for (const field of DATE_FIELDS) {
    const { name, monthYear } = fieldCfg(cfg, field);
    const stored = storedDay(draft.origin?.[field]);
    const isUnchanged = draft[field].trim() === formatTrackingDate(stored, monthYear);
    const day = isUnchanged ? stored : parseTrackingDate(draft[field], monthYear);
    values[field] = day === INVALID_DATE ? null : day;
    if (day === INVALID_DATE) error ??= texts.t('items:tracking.dateError', { name, form: datePlaceholder(monthYear) });
  }
  return { values: batchOf(values), error };
}

/** A date that cannot be read counts too, so that saving shows what is wrong with it. */
export function draftHasData(draft: BatchDraft, cfg: TrackingConfig): boolean {
  const { values, error } = batchValuesOf(draft, cfg);
  return error !== undefined || hasBatchData(values);
}
