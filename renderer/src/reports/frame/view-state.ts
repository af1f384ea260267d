import { hasPeriodParams, PERIOD_PARAMS } from '@renderer/foundation/reports/report-links';
import {
  isPeriodPreset,
  normalizeYmd,
  type PeriodPreset,
  periodRange,
  type ReportRange,
} from '@renderer/foundation/reports/report-periods';
import {
  type FilterValue,
  type FilterValues,
  findOption,
  isFilterActive,
  isIdType,
  isUnsetFilterValue,
  type OptionValue,
  pickedValues,
  type ReportFilterSpec,
} from '../filters/filter-spec';
import type { RememberedPeriod } from '../prefs/report-prefs';

/** An empty day is an open end. */
export interface ReportPeriod extends ReportRange {
  period: PeriodPreset;
}

interface ReportViewState extends ReportPeriod {
  filters: FilterValues;
}

export interface DateMode {
  /** "allTime" unless given. */
  defaultPeriod?: PeriodPreset;
  /** The report takes only an end day. */
  asOfOnly?: boolean;
  /** The report has no period. */
  hideDateRange?: boolean;
}

export type ReportRequestPayload = { fromDate: string | null; toDate: string | null } & Record<string, unknown>;

const ALL_TIME: ReportPeriod = { period: 'allTime', fromDate: '', toDate: '' };

function decodeOne({ type }: ReportFilterSpec, raw: string): OptionValue | undefined {
  const text = raw.trim();
  if (text === '') return undefined;
  if (type === 'text') return raw;
  if (type === 'date') return /^\d{4}-\d\d(-\d\d)?$/.test(text) ? text : undefined;
  if (isIdType(type)) return Number.isInteger(Number(text)) && Number(text) > 0 ? Number(text) : undefined;
  return /^-?\d+(\.\d+)?$/.test(text) ? Number(text) : text;
}

/** A value that the filter's fixed choices do not offer gives way to its default. */
function withinFixedOptions(spec: ReportFilterSpec, values: readonly OptionValue[]): FilterValue | undefined {
  const offered = [...new Set(values)].filter((value) => !spec.options || findOption(spec.options, value));
  if (offered.length === 0) return spec.default;
  return spec.multiple ? offered : offered[0];
}

function decodeFilterValue(spec: ReportFilterSpec, raw: string): FilterValue | undefined {
  if (spec.type === 'checkbox') return ['1', 'true'].includes(raw.trim());
  const read = (spec.multiple ? raw.split(',') : [raw]).flatMap((part) => decodeOne(spec, part) ?? []);
  return read.length === 0 ? undefined : withinFixedOptions(spec, read);
}

function ownDefault({ defaultPeriod = 'allTime', asOfOnly }: DateMode): PeriodPreset {
  return asOfOnly && defaultPeriod !== 'today' ? 'allTime' : defaultPeriod;
}

function decodePeriod(query: URLSearchParams, mode: DateMode, now?: Date): ReportPeriod {
  if (mode.hideDateRange) return ALL_TIME;
  const named = query.get('period');
  const fromDate = mode.asOfOnly ? '' : normalizeYmd(query.get('from'));
  const toDate = normalizeYmd(query.get('to'));
  const unnamed = fromDate || toDate ? 'custom' : ownDefault(mode);
  const period = isPeriodPreset(named) ? named : unnamed;
  if (period === 'custom') return { period, fromDate, toDate };
  if (!mode.asOfOnly) return { period, ...periodRange(period, now) };
  return period === 'today' ? { period, ...periodRange(period, now), fromDate: '' } : ALL_TIME;
}

export function decodeReportState(
  query: URLSearchParams,
  specs: readonly ReportFilterSpec[],
  mode: DateMode,
  now?: Date,
): ReportViewState {
  const filters: Record<string, FilterValue> = {};
  for (const spec of specs) {
    const raw = query.get(spec.key);
    const value = raw === null ? spec.default : decodeFilterValue(spec, raw);
    if (value !== undefined) filters[spec.key] = value;
  }
  return { ...decodePeriod(query, mode, now), filters };
}

export const toRemembered = ({ period, fromDate, toDate }: ReportPeriod): RememberedPeriod =>
  period === 'custom' ? { period, from: fromDate, to: toDate } : { period };

/** A copy of the query that names this period, or none. */
export function withPeriod(query: URLSearchParams, period: RememberedPeriod | undefined): URLSearchParams {
  const next = new URLSearchParams(query);
  for (const key of PERIOD_PARAMS) {
    next.delete(key);
    if (period?.[key]) next.set(key, period[key]);
  }
  return next;
}

/** An address that names a period always wins over the remembered one. */
export function withRememberedPeriod(query: URLSearchParams, remembered: RememberedPeriod | undefined) {
  if (!remembered || hasPeriodParams(query)) return query;
  if (remembered.period === 'custom' && !remembered.from && !remembered.to) return query;
  return withPeriod(query, remembered);
}

function encodeFilterValue(spec: ReportFilterSpec, value: FilterValue | undefined): string | undefined {
  if (isFilterActive(spec, value))
    return spec.type === 'checkbox' ? String(Number(Boolean(value))) : pickedValues(value).join(',');
  // An empty value says "unset in spite of the default".
  return spec.type !== 'checkbox' && isUnsetFilterValue(value) && spec.default !== undefined ? '' : undefined;
}

/** The query for a view: only what differs from the defaults, after the keys that belong to the screen. */
export function encodeReportState(
  view: ReportViewState,
  specs: readonly ReportFilterSpec[],
  query: URLSearchParams,
  mode: DateMode,
  remembered?: RememberedPeriod,
): URLSearchParams {
  const foreign = new URLSearchParams([...query].filter(([key]) => specs.every((spec) => spec.key !== key)));
  // Even the default period must be named where another, remembered one would take its place.
  const goesUnsaid = view.period === ownDefault(mode) && view.period === (remembered ?? view).period;
  const next = mode.hideDateRange ? foreign : withPeriod(foreign, goesUnsaid ? undefined : toRemembered(view));
  for (const spec of specs) {
    const text = encodeFilterValue(spec, view.filters[spec.key]);
    if (text !== undefined) next.set(spec.key, text);
  }
  return next;
}

export function buildReportPayload(specs: readonly ReportFilterSpec[], view: ReportViewState): ReportRequestPayload {
  const payload: ReportRequestPayload = { fromDate: view.fromDate || null, toDate: view.toDate || null };
  for (const { key, type } of specs) {
    const value = type === 'text' ? String(view.filters[key] ?? '').trim() : view.filters[key];
    if (!isUnsetFilterValue(value)) payload[key] = value;
  }
  return payload;
}
