import { TextExchange } from '@renderer/foundation/state/text-exchange';
import { useLayoutEffect, useMemo, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import type { FilterValues, ReportFilterSpec } from '../filters/filter-spec';
import { updateReportPrefs, useReportPref } from '../prefs/prefs-store';
import { rememberPeriod } from '../prefs/report-prefs';
import {
  type DateMode,
  decodeReportState,
  encodeReportState,
  type ReportPeriod,
  sameParams,
  toRemembered,
  withPeriod,
  withRememberedPeriod,
} from './view-state';

/** The period and the filter values of a report, which live in the address. */
export function useReportView(reportId: string, specs: readonly ReportFilterSpec[], mode: DateMode) {
  const { search, state } = useLocation();
  const navigate = useNavigate();
  const remembered = useReportPref(({ periods }) => (mode.hideDateRange ? undefined : periods[reportId]));

  const { view, query } = useMemo(() => {
    const address = new URLSearchParams(search);
    const view = decodeReportState(withRememberedPeriod(address, remembered), specs, mode);
    return { view, query: mode.hideDateRange ? address : withPeriod(address, toRemembered(view)) };
  }, [search, remembered, specs, mode]);

  // Several changes may come before the address is drawn again: each builds on the one before.
  const [address] = useState(() => new TextExchange(search));
  useLayoutEffect(() => void address.hear(search), [address, search]);

  function write(change: (present: URLSearchParams) => URLSearchParams, flushSync: boolean) {
    const next = change(new URLSearchParams(address.last));
    if (sameParams(next, new URLSearchParams(address.last))) return;
    address.tell(next.size ? `?${next}` : '');
    void navigate({ search: address.last }, { replace: true, state, flushSync });
  }

  const viewOf = (present: URLSearchParams) =>
    decodeReportState(withRememberedPeriod(present, remembered), specs, mode);

  return {
    view,
    /** The address with the shown period filled in, even a remembered or default one. Links to other reports take this. */
    query,
    setFilters(patch: FilterValues) {
      write((present) => {
        const before = viewOf(present);
        const next = { ...before, filters: { ...before.filters, ...patch } };
        return encodeReportState(next, specs, present, mode, remembered);
      }, true);
    },
    setPeriod(period: ReportPeriod) {
      write((present) => encodeReportState({ ...viewOf(present), ...period }, specs, present, mode), true);
      updateReportPrefs((prefs) => rememberPeriod(prefs, reportId, toRemembered(period)));
    },
    /** Sets or removes keys of the address that are the screen's own. */
    setParams(patch: Readonly<Record<string, string | undefined>>) {
      write((present) => {
        for (const [key, value] of Object.entries(patch)) {
          if (value === undefined) present.delete(key);
          else present.set(key, value);
        }
        return present;
      }, false);
    },
  };
}
