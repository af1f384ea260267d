import { z } from 'zod';
import { isDay, ymd } from './format/days';
import { ungrouped } from './format/lenient-numbers';
import { isDateText } from './format/stored-days';

/**
 * The building blocks of the payload schemas. A schema only decides: it never converts, fills or strips, because the
 * handler gets what was sent. A record accepts fields that it does not list, unless it is made with `strictObject`.
 */

export const MAX_MONEY = 1e12;
export const MAX_QUANTITY = 1e9;

const texts = new Map<string, z.ZodString>();

/**
 * A text of at most so many characters, or of `least` to `most`. They count as UTF-16 units, as the window's inputs
 * count them; the library's own length rules count otherwise. The same bounds give the same rule, made once.
 */
export function text(most: number): z.ZodString;
export function text(least: number, most: number): z.ZodString;
export function text(...bounds: [number, number?]): z.ZodString {
  const [least, most] = bounds[1] === undefined ? [0, bounds[0]] : [bounds[0], bounds[1]];
  const message = `must have ${least} to ${most} characters`;
  const made = texts.get(message);
  if (made) return made;
  const rule = z.string().refine(({ length }) => length >= least && length <= most, message);
  texts.set(message, rule);
  return rule;
}

export const whole = (least: number, most: number) => z.int().min(least).max(most);

export const id = z.int().min(1);
export const idOrZero = z.int().min(0);
export const money = z.number().min(-MAX_MONEY).max(MAX_MONEY);
export const nonNegMoney = money.min(0);
export const posMoney = money.gt(0);
export const qty = z.number().gt(0).max(MAX_QUANTITY);
export const qtyOrZero = z.number().min(0).max(MAX_QUANTITY);
export const percent = z.number().min(0).max(100);

/** Any record, whatever its fields. */
export const looseObj = z.record(z.string(), z.any());

export const filledText = (most: number, message: string) => text(most).refine((value) => value.trim() !== '', message);

export const dateText = text(1, 40).refine(isDateText, 'invalid date');
export const dateLike = z.union([dateText, z.date()]);
/** A date picker sends the empty text for no limit. */
export const optDate = z.union([z.literal(''), dateLike]).nullish();

export const isoDay = z.string().refine(isDay, 'invalid date');
export const partyOpeningDay = z
  .union([z.literal(''), text(40).refine((value) => isDay(ymd(value)), 'invalid date')])
  .nullish();
/** An id as filters send it. */
export const looseId = z.union([idOrZero, z.string().regex(/^\d*$/)]).nullish();
/** Whether a value would be too much once it is read as a number. One that is no number is judged by who reads it. */
const isBeyondMoney = (value: unknown): boolean =>
  Math.abs(typeof value === 'string' ? Number(ungrouped(value)) : Number(value)) > MAX_MONEY;

/** Any value, of which the handler takes what it can read as an amount. */
export const looseMoney = z
  .unknown()
  .refine((value) => !isBeyondMoney(value), 'amount is too large')
  .optional();
/** An amount as forms send it. */
export const numberish = z
  .union([money, text(40).refine((value) => !isBeyondMoney(value), 'amount is too large')])
  .nullish();

export const printThemeId = text(40).regex(/^(v8:\d{1,2}|modern:[a-z]+|modern|classic|stylish|compact|thermal)$/);
/** The print-relevant settings that travel with a print request, pictures among them. */
export const printSettings = z.record(text(200), text(3_000_000).nullable());

/** A picture as it is sent: a data address, or its Base64 text alone. */
export const imageText = text(10_000_000);

/** May ride along with a save or a delete, which ask for it when the company has one. */
export const txnPasscode = text(16).nullish();
