/*
 * Puts periods into words for the period button, the empty state of a report and the periods kept
 * in the preferences.
 */
import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { PERIOD_PRESETS } from '@renderer/foundation/reports/report-periods';
import type { RememberedPeriod } from '../prefs/report-prefs';
import type { ReportPeriod } from './view-state';

type Text = (english: string) => string;

const presetLabel = (period: string) => PERIOD_PRESETS.find(({ id }) => id === period)?.label ?? '';

/**
 * One open end shows as an ellipsis; with both ends open the text is empty, which callers take as
 * the sign to fall back to the label.
 */
const rangeText = (from = '', to = '') => (from || to ? `${uiDate(from) || '…'} – ${uiDate(to) || '…'}` : '');

/** The day of a report of balances. */
export const asOfDayText = ({ period, toDate }: ReportPeriod, text: Text): string =>
  period === 'today' || !toDate ? text('Today') : uiDate(toDate);

/**
 * A custom range stands alone, while a preset puts its label before the days it covers.
 */
export function periodButtonText(shown: ReportPeriod, text: Text, asOf = false): string {
  if (asOf) return `${text('As of')} ${asOfDayText(shown, text)}`;
  const { period, fromDate, toDate } = shown;
  const range = rangeText(fromDate, toDate);
  if (!range) return text(presetLabel(period));
  return period === 'custom' ? range : `${text(presetLabel(period))} · ${range}`;
}

/**
 * A remembered preset shows its label without days, and so does a custom period that has neither
 * end.
 */
export const rememberedPeriodText = ({ period, from, to }: RememberedPeriod, text: Text): string =>
  (period === 'custom' && rangeText(from, to)) || text(presetLabel(period));
