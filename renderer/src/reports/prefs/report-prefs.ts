import type { PeriodPreset } from '@renderer/foundation/reports/report-periods';

const PINNED_MAX = 24;
const RECENT_MAX = 6;

export interface RememberedPeriod {
  period: PeriodPreset;
  /** Only of a custom period. */
  from?: string;
  to?: string;
}

export interface RecentReport {
  /** The report's id, followed by ":chart" for its chart view. */
  key: string;
  href: string;
  period?: RememberedPeriod;
  at: number;
}

export const CHART_SUFFIX = ':chart';

export const reportIdOf = (key: string): string => key.split(':')[0]!;

/** What one user did with the reports of one company. The maps go by report id. */
export interface ReportPrefs {
  pinned: readonly string[];
  recent: readonly RecentReport[];
  periods: Readonly<Record<string, RememberedPeriod>>;
  summaryCollapsed: Readonly<Record<string, boolean>>;
  asideOpen: Readonly<Record<string, boolean>>;
}

export const EMPTY_PREFS: ReportPrefs = { pinned: [], recent: [], periods: {}, summaryCollapsed: {}, asideOpen: {} };

export function companyKeyFor(path: string | null | undefined): string {
  const text = (path ?? '').replaceAll('\\', '/').toLowerCase();
  if (text === '') return 'default';
  let hash = 5381;
  for (let place = 0; place < text.length; place++) hash = (hash * 33 + text.charCodeAt(place)) >>> 0;
  return hash.toString(36);
}

export const prefsKeyFor = (userId: number | undefined, companyKey = 'default'): string =>
  `borvik_report_prefs::${companyKey}::${userId ? `u${userId}` : 'default'}`;

const fieldsOf = (value: unknown): Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? { ...value } : {};

const listOf = <Item>(value: unknown, fits: (item: unknown) => item is Item): Item[] =>
  Array.isArray(value) ? value.filter(fits) : [];

const mapOf = <Item>(value: unknown, fits: (item: unknown) => item is Item) =>
  Object.fromEntries(Object.entries(fieldsOf(value)).filter(([, item]) => fits(item))) as Record<string, Item>;

const isText = (value: unknown) => typeof value === 'string';
const isFlag = (value: unknown) => typeof value === 'boolean';
const isPeriod = (value: unknown): value is RememberedPeriod => isText(fieldsOf(value).period);

function isRecent(value: unknown): value is RecentReport {
  const { key, href, at } = fieldsOf(value);
  return isText(key) && isText(href) && typeof at === 'number';
}

/** What is usable of the stored text. */
export function parsePrefs(text: string | null | undefined): ReportPrefs {
  try {
    const { pinned, recent, periods, summaryCollapsed, asideOpen } = fieldsOf(JSON.parse(text ?? ''));
    return {
      pinned: listOf(pinned, isText).slice(0, PINNED_MAX),
      recent: listOf(recent, isRecent).slice(0, RECENT_MAX),
      periods: mapOf(periods, isPeriod),
      summaryCollapsed: mapOf(summaryCollapsed, isFlag),
      asideOpen: mapOf(asideOpen, isFlag),
    };
  } catch {
    return EMPTY_PREFS;
  }
}

export function togglePinned(prefs: ReportPrefs, id: string): ReportPrefs {
  const { pinned } = prefs;
  const next = pinned.includes(id) ? pinned.filter((other) => other !== id) : [...pinned, id].slice(-PINNED_MAX);
  return { ...prefs, pinned: next };
}

export const recordRecent = (prefs: ReportPrefs, entry: RecentReport): ReportPrefs => ({
  ...prefs,
  recent: [entry, ...prefs.recent.filter(({ key }) => key !== entry.key)].slice(0, RECENT_MAX),
});

export const rememberPeriod = (prefs: ReportPrefs, id: string, period: RememberedPeriod): ReportPrefs => ({
  ...prefs,
  periods: { ...prefs.periods, [id]: period },
});

export type PrefsFlag = 'summaryCollapsed' | 'asideOpen';

export const setFlag = (prefs: ReportPrefs, flag: PrefsFlag, id: string, value: boolean): ReportPrefs => ({
  ...prefs,
  [flag]: { ...prefs[flag], [id]: value },
});
