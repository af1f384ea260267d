/*
 * Builds the addresses that lead from one report to another, or to a party. The period and chosen
 * filters are read from the present query, blank ones are dropped, and what the caller sets is
 * added last.
 */
import type { PeriodPreset } from '@renderer/foundation/reports/report-periods';

export const PERIOD_PARAMS = ['period', 'from', 'to'] as const;

export const hasPeriodParams = (query: URLSearchParams): boolean => PERIOD_PARAMS.some((key) => query.has(key));

export const linkWith = (route: string, query: URLSearchParams): string => (query.size ? `${route}?${query}` : route);

/**
 * A missing key and an empty one are treated alike: "?from=&to=2025-03-31" gives only the pair for
 * "to".
 */
const filledPairs = (query: URLSearchParams, keys: readonly string[]): string[][] =>
  keys.map((key) => [key, query.get(key) ?? '']).filter(([, value]) => value);

/** Another report over the same period, with some filters carried along and others set. */
export function drillLink(
  route: string,
  query: URLSearchParams,
  carried: readonly string[] = [],
  set: Readonly<Record<string, string | number>> = {},
  defaultPeriod: PeriodPreset = 'allTime',
): string {
  // This starts with the period alone, because the size check below asks whether a period was
  // found. Filters added before it would hide that none was.
  const next = new URLSearchParams(filledPairs(query, PERIOD_PARAMS));
  // A link always names its period, or the target would put in the one it remembers.
  if (next.size === 0) next.set('period', defaultPeriod);
  // Later pairs replace earlier ones with the same key, so a value in `set` wins over a carried
  // one.
  for (const [key, value] of [...filledPairs(query, carried), ...Object.entries(set)]) next.set(key!, String(value));
  return linkWith(route, next);
}

export const carryReportLink = (route: string, query: URLSearchParams, carried: readonly string[]): string =>
  drillLink(route, query, carried);

/** A report over exactly these days. */
export const periodDetailLink = (
  route: string,
  from: string,
  to: string,
  query: URLSearchParams,
  carried: readonly string[],
): string => linkWith(route, new URLSearchParams([['from', from], ['to', to], ...filledPairs(query, carried)]));

export type ReportView = 'table' | 'chart';

export function withReportView(link: string, view: ReportView): string {
  const [route = '', search] = link.split('?');
  const query = new URLSearchParams(search);
  // The table has no mark of its own in the address: going back to it takes "view" out, and
  // linkWith then drops the "?" if nothing else is left.
  if (view === 'chart') query.set('view', view);
  else query.delete('view');
  return linkWith(route, query);
}

export const partyPageLink = (nameId: number): string => `/parties/${nameId}`;

export const partyStatementLink = (nameId: number): string => `/reports/party-statement?nameId=${nameId}`;

export const billWiseLink = (nameId: number, query: URLSearchParams): string =>
  drillLink('/reports/bill-wise-profit-loss', query, [], { nameId });

export const groupPartiesLink = (partyGroupId: number, query: URLSearchParams): string =>
  drillLink('/reports/sale-purchase-by-party', query, ['firmId'], { partyGroupId });
