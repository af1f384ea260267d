import dayjs, { type Dayjs } from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';

dayjs.extend(customParseFormat);

const DAY_TEXT = 'YYYY-MM-DD';

/** The day of a text "yyyy-mm-dd"; none for the empty text and for anything that names no day. */
export function fromIsoDate(text: string | null | undefined): Dayjs | null {
  const day = dayjs(text ?? '', DAY_TEXT, true);
  return day.isValid() ? day : null;
}

export function toIsoDate(day: Dayjs | null | undefined): string {
  return day?.isValid() ? day.format(DAY_TEXT) : '';
}
