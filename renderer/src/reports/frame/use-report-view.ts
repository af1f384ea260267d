import { readMoment } from '@renderer/foundation/dates/day-keys';
import { useToday } from '@renderer/foundation/dates/today';
import { useAddressQuery, withParams } from '@renderer/foundation/page/address-query';
import { useMemo } from 'react';
import { useLocation } from 'react-router';
import type { FilterValues, ReportFilterSpec } from '../filters/filter-spec';
import { updateReportPrefs, useReportPref } from '../prefs/prefs-store';
import { rememberPeriod } from '../prefs/report-prefs';
import {
  type DateMode,
  decodeReportState,
  encodeReportState,
  type ReportPeriod,
  toRemembered,
  withPeriod,
  withRememberedPeriod,
} from './view-state';

/** The period and the filter values of a report, which live in the address. */
export function useReportView(reportId: string, specs: readonly ReportFilterSpec[], mode: DateMode) {
  const { search } = useLocation();
  const changeQuery = useAddressQuery();
  const remembered = useReportPref(({ periods }) => (mode.hideDateRange ? undefined : periods[reportId]));

  const today = useToday();
  const { view, query } = useMemo(() => {
    const address = new URLSearchParams(search);
    const view = decodeReportState(withRememberedPeriod(address, remembered), specs, mode, readMoment(today));
    return { view, query: mode.hideDateRange ? address : withPeriod(address, toRemembered(view)) };
  }, [search, remembered, specs, mode, today]);

  const viewOf = (present: URLSearchParams) =>
    decodeReportState(withRememberedPeriod(present, remembered), specs, mode);

  return {
    view,
    /** The address with the shown period filled in, even a remembered or default one. Links to other reports take this. */
    query,
    setFilters(patch: FilterValues) {
      changeQuery((present) => {
        const before = viewOf(present);
        const next = { ...before, filters: { ...before.filters, ...patch } };
        return encodeReportState(next, specs, present, mode, remembered);
      });
    },
    setPeriod(period: ReportPeriod) {
      changeQuery((present) => encodeReportState({ ...viewOf(present), ...period }, specs, present, mode));
      updateReportPrefs((prefs) => rememberPeriod(prefs, reportId, toRemembered(period)));
    },
    /** Sets or removes keys of the address that are the screen's own. */
    setParams(patch: Readonly<Record<string, string | undefined>>) {
      changeQuery((present) => withParams(present, patch), { flushSync: false });
    },
  };
}
