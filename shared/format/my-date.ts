const twoDigits = (value: number): string => String(value).padStart(2, '0');

const tokens: Record<string, (date: Date) => string> = {
  y: (date) => String(date.getFullYear()).padStart(4, '0'),
  m: (date) => twoDigits(date.getMonth() + 1),
  d: (date) => twoDigits(date.getDate()),
  H: (date) => twoDigits(date.getHours()),
  M: (date) => twoDigits(date.getMinutes()),
  S: (date) => twoDigits(date.getSeconds()),
};

/** Dates and times as texts, in the local time of the machine. */
export const MyDate = {
  monthNames: ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'],
  numberOfMilliSecondsInDay: 86_400_000,

  /** Writes a date by a pattern of one-letter tokens; every other character is copied. */
  getDate: (pattern: string, date = new Date()): string =>
    pattern.replace(/[ymdHMS]/g, (token) => String(tokens[token]?.(date))),

  /** Written by hand: newer language data put another kind of blank before AM and PM. */
  convertSecondsToTimeString(seconds: number): string {
    const minutes = Math.floor(seconds / 60);
    const hour = Math.floor(minutes / 60) % 24;
    return `${twoDigits(hour % 12 || 12)}:${twoDigits(minutes % 60)} ${hour < 12 ? 'AM' : 'PM'}`;
  },
};
