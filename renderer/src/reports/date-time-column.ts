import { formatReportDate } from '@renderer/foundation/reports/cell-texts';
import { dateCol } from '@renderer/foundation/reports/report-columns';
import { MyDate } from '@shared/format/my-date';

/** The day, and behind it the row's time of day where the company records one. */
export const dateTimeCol = <Field extends string>(field: Field, width: number, timeOn: boolean) =>
  dateCol(field, 'Date', {
    width,
    valueFormatter: (day: string, { time }) =>
      formatReportDate(day) + (timeOn && time ? `, ${MyDate.convertSecondsToTimeString(time)}` : ''),
  });
