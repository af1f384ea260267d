import { hasPeriodParams, linkWith } from '@renderer/foundation/reports/report-links';
import { parsePath } from 'react-router';
import { entriesOf, type ReportMenuEntry, type ReportMenuSection } from '../catalog/catalog';
import { withPeriod } from '../frame/view-state';
import { type RecentReport, type ReportPrefs, reportIdOf } from '../prefs/report-prefs';

export interface QuickEntry {
  key: string;
  entry: ReportMenuEntry;
  href: string;
  recent?: RecentReport;
}

export interface QuickGroup {
  id: 'pinned' | 'recent';
  entries: QuickEntry[];
}

/** A default or remembered period did not stand in the address, and the report may remember another by now. */
function hrefOf({ href, period }: RecentReport): string {
  const { pathname = '', search } = parsePath(href);
  const query = new URLSearchParams(search);
  return hasPeriodParams(query) ? href : linkWith(pathname, withPeriod(query, period));
}

/** The pinned and the recent reports, as far as the menu lists them now. */
export function quickGroups(menu: readonly ReportMenuSection[], prefs: ReportPrefs): QuickGroup[] {
  const listed = (key: string) => entriesOf(menu).filter(({ id }) => id === reportIdOf(key));
  const groups: QuickGroup[] = [
    {
      id: 'pinned',
      entries: prefs.pinned.flatMap((key) => listed(key).map((entry) => ({ key, entry, href: entry.route }))),
    },
    {
      id: 'recent',
      entries: prefs.recent.flatMap((recent) =>
        listed(recent.key).map((entry) => ({ key: recent.key, entry, href: hrefOf(recent), recent })),
      ),
    },
  ];
  return groups.filter(({ entries }) => entries.length > 0);
}
