import { MyDate as shared } from '@shared/format/my-date';
import dayjs from 'dayjs';

const { monthNames, numberOfMilliSecondsInDay } = shared;
const daysShort = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];
const daysLong = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** The first and the last moment of a period. */
type DateRange = [start: Date, end: Date];

export const DateConstant = { indianFormat: 'd/m/y' } as const;

/** Knows the weekday too: q as the short name, Q as the long one. */
const getDate = (pattern: string, date = new Date()): string =>
  shared
    .getDate(pattern, date)
    .replace(/q/gi, (token) => String((token === 'q' ? daysShort : daysLong)[date.getDay()]));

const getDateStringForUI = (date?: Date): string => getDate(DateConstant.indianFormat, date);

/** A value beyond its range carries over, so 31 February is 2 or 3 March; what is no number makes an invalid date. */
function getDateObj(
  text: string | null | undefined,
  pattern: string,
  delimiter = '/',
  considerTime = false,
  timeDelimiter = ':',
): Date {
  if (!text) return new Date();
  const fields = pattern.toLowerCase().split(delimiter);
  const [day = '', time] = text.split(' ');
  const parts = day.split(delimiter);
  const part = (field: string) => parts[fields.indexOf(field)]?.trim() || Number.NaN;

  const timeParts = considerTime ? (time?.split(timeDelimiter) ?? []) : [];
  const [hours, minutes, seconds] = timeParts.length >= 3 ? timeParts.map(Number) : [0, 0, 0];
  return new Date(
    Number(part(fields.includes('yyyy') ? 'yyyy' : 'yy')),
    Number.parseInt(String(part('mm')), 10) - 1,
    fields.includes('dd') ? Number(part('dd')) : 1,
    hours,
    minutes,
    seconds,
  );
}

const convertStringToDateObject = (text?: string | null): Date => getDateObj(text, 'dd/MM/yyyy');

/** Reads "day/month/year hour:minute:second AM". */
function convertEWBDatetoDateObj(text: string): Date | undefined {
  const [day = '', time, marker] = text.split(' ');
  if (!time) return undefined;
  const [dayOfMonth, month, year] = day.split('/').map(Number);
  const [hour = Number.NaN, minute, second] = time.split(':').map(Number);
  const isNoonHour = hour === 12;
  const shift = marker === 'PM' && !isNoonHour ? 12 : marker === 'AM' && isNoonHour ? -12 : 0;
  return new Date(year ?? Number.NaN, (month ?? Number.NaN) - 1, dayOfMonth, hour + shift, minute, second);
}

const convertDateToStringForDB = (date?: Date | null): string | undefined =>
  date ? getDate('y-m-d H:M:S', date) : undefined;

const isSameDate = (a: Date, b: Date): boolean => getDate('y-m-d', a) === getDate('y-m-d', b);

function setTimeZero(date: Date): Date {
  date.setHours(0, 0, 0, 0);
  return date;
}

/** From the first moment of one day to the last moment of another. Months count from 0 and may lie out of range. */
const range = (
  year: number,
  month: number,
  day: number,
  lastYear: number,
  lastMonth: number,
  lastDay: number,
): DateRange => [new Date(year, month, day), new Date(lastYear, lastMonth, lastDay, 23, 59, 59, 999)];

const months = (firstMonth: number, count: number): DateRange => {
  const year = new Date().getFullYear();
  return range(year, firstMonth, 1, year, firstMonth + count, 0);
};

/** From 1 April to 31 March. */
function getThisFinancialYearFromToDate(): DateRange {
  const now = new Date();
  const year = now.getMonth() < 3 ? now.getFullYear() - 1 : now.getFullYear();
  return range(year, 3, 1, year + 1, 3, 0);
}

/** Dates as texts and periods, all in the local time of the machine. */
export const MyDate = {
  ...shared,
  daysShort,
  daysLong,

  /** Weeks start on Sunday; the days before the first Sunday are week 1. */
  getWeekOfMonth: (date: Date): number => Math.ceil((date.getDate() - 1 - date.getDay()) / 7) + 1,
  getMonthName: (date: Date): string => String(monthNames[date.getMonth()]),
  getDaysInMonth: (month: number, year: number): number => new Date(year, month, 0).getDate(),
  getLastTwoDigitOfYear: (date: Date): string => getDate('y', date).slice(-2),
  getFirstDateOfCurrentMonthString: (): string => `01${getDateStringForUI().slice(2)}`,
  getFirstDateOfCurrentYearString: (): string => `01/01${getDateStringForUI().slice(5)}`,
  getCurrentDateStringForUI: (): string => getDateStringForUI(),
  getDateStringForUI,

  /** The pattern is the date library's own: "DD MMM YYYY". */
  getPDFDate: (pattern: string, date: Date): string => dayjs(date).format(pattern),
  /** The pattern may be written in small letters: "dd/mm/yyyy". */
  getDateStringByFormat(pattern: string | undefined, date?: Date): string | Date {
    if (!date) return '';
    return pattern ? dayjs(date).format(pattern.toUpperCase()) : date;
  },

  getDate,
  convertStringToDateObject,
  convertEWBDatetoDateObj,
  getDateObj,
  convertDateToStringForDB,
  getCurrentTimestampForDB: (): string => getDate('y-m-d H:M:S'),
  convertDateToStringForUI: (date?: Date | null): string => (date ? getDateStringForUI(date) : ''),
  convertStringToDateUsingDBFormat: (text?: string | null, considerTime = false): Date | undefined =>
    text ? getDateObj(text, 'yyyy-mm-dd', '-', considerTime) : undefined,
  convertDateToStringForDBWithEndTime: (date?: Date | null): string | undefined =>
    date ? `${getDate('y-m-d', date)} 23:59:59` : undefined,
  convertDateToStringForDBWithStartTime: (date?: Date | null): string | undefined =>
    date ? `${getDate('y-m-d', date)} 00:00:00` : undefined,
  convertStringToDateUsingUIFormat: (text?: string | null): Date | undefined =>
    text ? getDateObj(text, 'dd/mm/yyyy') : undefined,

  isSameDate,
  compareOnlyDatePart: (a: Date, b: Date): -1 | 0 | 1 => (isSameDate(a, b) ? 0 : a < b ? -1 : 1),
  addDays: (date: Date, days: number): Date => new Date(date.getTime() + days * numberOfMilliSecondsInDay),
  /** Changes the date it is given. */
  setTimeZero,
  /** Sets both dates to midnight. */
  getDiffInDays: (first: Date, second: Date): number =>
    (setTimeZero(first).getTime() - setTimeZero(second).getTime()) / numberOfMilliSecondsInDay,
  /** Reads "month/year" as the first of that month, or a whole day. */
  getDateByMonthYearString: (text?: string | null): Date | undefined =>
    text ? convertStringToDateObject(text.length < 10 ? `01/${text}` : text) : undefined,

  getTodayFromToDate: (): DateRange => {
    const now = new Date();
    return [now, new Date(now)];
  },
  /** From Monday to Sunday. */
  getThisWeekFromToDate: (): DateRange => {
    const now = new Date();
    const monday = now.getDate() - ((now.getDay() + 6) % 7);
    return range(now.getFullYear(), now.getMonth(), monday, now.getFullYear(), now.getMonth(), monday + 6);
  },
  getThisMonthFromToDate: (): DateRange => months(new Date().getMonth(), 1),
  getLastMonthFromToDate: (): DateRange => months(new Date().getMonth() - 1, 1),
  getThisYearFromToDate: (): DateRange => months(0, 12),
  getThisQuarterFromToDate: (): DateRange => months(Math.floor(new Date().getMonth() / 3) * 3, 3),
  getThisFinancialYearFromToDate,

  checkValidTimeFormat: (text: string): boolean => /(0?[1-9]|1[0-2]):[0-5]\d [ap]m/i.test(text),
  getFiscalYearTimestamps(): { start: Date; end: Date } {
    const [start, end] = getThisFinancialYearFromToDate();
    return { start, end };
  },
};
