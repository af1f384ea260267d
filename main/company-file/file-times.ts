import { nowDateTime } from '@shared/format/stored-days';

/** A time in the name of a file, as `fileTime` writes it. */
export const FILE_TIME = '(\\d{4})(\\d\\d)(\\d\\d)-(\\d\\d)(\\d\\d)(\\d\\d)';

/** In local time, so that a person recognises it. */
export const fileTime = (time: Date): string => nowDateTime(time).replace(/[-:]/g, '').replace(' ', '-');

export function timeOfFile(name: string): Date {
  const [year = 0, month = 1, ...rest] = new RegExp(FILE_TIME).exec(name)!.slice(1).map(Number);
  return new Date(year, month - 1, ...rest);
}
