import { formatDate, readMoment } from '@renderer/foundation/dates/day-keys';

/** The record without the fields that hold nothing. */
export const withoutAbsent = <Fields extends object>(record: Fields): Fields =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Fields;

export const unlessZero = (value: number | null | undefined): number | undefined => Number(value) || undefined;

export const unlessBlank = (text: string | null | undefined): string | undefined => (text?.trim() ? text : undefined);

export const idOrNone = (id: number | null | undefined): number | undefined => (id && id > 0 ? id : undefined);

function storedMoment(text: string | null): Date | undefined {
  const moment = readMoment(text ?? '');
  return Number.isNaN(moment.getTime()) ? undefined : moment;
}

export const timeStampOf = (stored: string | null): string | undefined =>
  stored ? storedMoment(stored)?.toISOString() : undefined;

export const shortDateOf = (stored: string | null): string | undefined =>
  stored && storedMoment(stored) ? formatDate(stored) : undefined;
