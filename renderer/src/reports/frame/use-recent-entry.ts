import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { updateReportPrefs, useReportPrefsReady } from '../prefs/prefs-store';
import { CHART_SUFFIX, type RecentReport, recordRecent } from '../prefs/report-prefs';
import type { FramedReport } from './use-report';
import { toRemembered } from './view-state';

const SETTLED_AFTER_MS = 400;

function record(waiting: { current?: RecentReport }): void {
  const entry = waiting.current;
  waiting.current = undefined;
  if (entry) updateReportPrefs((prefs) => recordRecent(prefs, entry));
}

/** Puts the report among the recent ones once its view has settled, or when it is left before that. */
export function useRecentEntry({ view, frame }: FramedReport, isChart: boolean): void {
  const { pathname, search } = useLocation();
  const counts = useReportPrefsReady() && !frame.offReason;
  const visit = JSON.stringify({
    key: frame.pageId + (isChart ? CHART_SUFFIX : ''),
    href: pathname + search,
    period: frame.mode.hideDateRange ? undefined : toRemembered(view),
  });
  const waiting = useRef<RecentReport>(undefined);
  useEffect(() => {
    if (!counts) return;
    waiting.current = { ...JSON.parse(visit), at: Date.now() };
    const timer = setTimeout(() => record(waiting), SETTLED_AFTER_MS);
    return () => clearTimeout(timer);
  }, [counts, visit]);
  useEffect(() => () => record(waiting), []);
}
