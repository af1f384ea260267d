import { borvik } from '@renderer/bridge';
import { useToday } from '@renderer/foundation/dates/today';
import { accepted } from '@renderer/foundation/requests/failures';
import type { Answer } from '@shared/ipc/operations';
import type { ReportChannel, ReportId, ReportRoute } from '@shared/reports/registry';
import type { REGISTRY_ROWS } from '@shared/reports/registry-rows';
import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useLocation } from 'react-router';
import { reportNameFor, reportUnavailableReason } from '../catalog/catalog';
import { useReportMenuEnv } from '../catalog/use-catalog';
import { getReportDefinition } from '../filters/definitions';
import { shownFilterSpecs, useReportFilterOptions } from '../filters/filter-options';
import type { FilterOverrides } from '../filters/filter-spec';
import { offeredSpecs } from '../filters/offered-specs';
import { useReportPrefsReady } from '../prefs/prefs-store';
import { createReportRun } from './report-run';
import { useReportView } from './use-report-view';
import { buildReportPayload, type DateMode, type ReportRequestPayload } from './view-state';

type AnyAnswer<Id extends ReportId> = Answer<Extract<(typeof REGISTRY_ROWS)[number], readonly [Id, ...unknown[]]>[2]>;

/** The core's answer to a report itself, as against the details of one of its rows. */
type ReportAnswer<Id extends ReportId> = Exclude<AnyAnswer<Id>, { details: unknown }>;

type ReportRowOf<Id extends ReportId> = ReportAnswer<Id> extends { rows: readonly (infer Row)[] } ? Row : never;

interface ReportOptions extends DateMode {
  /** Memoize them. */
  filterOverrides?: FilterOverrides;
  /** Fields of the request that are the screen's own. They win over the filters, and a change runs the report again. */
  extraPayload?: Readonly<Record<string, unknown>>;
  /** A change of it runs the report again, although the request stays the same. */
  fetchKey?: string | number | boolean;
  /** No request goes out while the screen waits for something that the request depends on. */
  hold?: boolean;
}

interface ReportRequest {
  payload: ReportRequestPayload;
  fetchKey: ReportOptions['fetchKey'];
  /** On a new day the same request has another answer. */
  today: string;
}

const NONE: readonly never[] = [];

async function callReportChannel<Id extends ReportId>(
  channel: ReportChannel,
  payload: ReportRequestPayload,
): Promise<AnyAnswer<Id>> {
  const send = borvik.db[channel] as (payload: object) => Promise<unknown>;
  return accepted(await send(payload)) as AnyAnswer<Id>;
}

/**
 * Runs a report for the view in the address; `ReportLayout` shows it. The given route decides the request and the
 * filters, and stays the same for the life of the screen. Title and remembered choices go by the path, which a chart
 * shares with its table.
 */
export function useReport<Id extends ReportId>(definitionRoute: ReportRoute<Id>, options: ReportOptions = {}) {
  const { defaultPeriod, asOfOnly, hideDateRange, filterOverrides, extraPayload, fetchKey, hold } = options;
  const { id, channel, filters, requiredKeys } = getReportDefinition(definitionRoute);
  const pageId = reportNameFor(useLocation().pathname)?.id ?? id;
  const env = useReportMenuEnv();
  const offReason = reportUnavailableReason(pageId, env);

  const mode = useMemo<DateMode>(
    () => ({ defaultPeriod, asOfOnly, hideDateRange }),
    [defaultPeriod, asOfOnly, hideDateRange],
  );
  const offered = useMemo(() => offeredSpecs(filters, env, filterOverrides), [filters, env, filterOverrides]);
  const controls = useReportView(pageId, offered, mode);
  const lists = useReportFilterOptions(offered);
  const specs = useMemo(() => shownFilterSpecs(offered, lists), [offered, lists]);

  const mayRun = useReportPrefsReady() && !offReason && !hold;
  const payload = { ...buildReportPayload(specs, controls.view), ...extraPayload };
  const wanted = JSON.stringify({ payload, fetchKey, today: useToday() } satisfies ReportRequest);
  const [run] = useState(() =>
    createReportRun(channel, (request: ReportRequest, context) =>
      callReportChannel<Id>(context.channel, request.payload),
    ),
  );
  // Before the screen is painted, and so before the lists of its filters are asked for.
  useLayoutEffect(() => run.want(mayRun ? JSON.parse(wanted) : undefined), [run, mayRun, wanted]);
  useEffect(() => () => run.want(undefined), [run]);
  const { shown, error, loading } = run.use();

  return {
    ...controls,
    /** Nothing before the first answer and after a failure. */
    answer: shown?.answer as ReportAnswer<Id> | undefined,
    rows: ((shown?.answer as { rows?: unknown } | undefined)?.rows ?? NONE) as readonly ReportRowOf<Id>[],
    /** The request that `answer` belongs to. */
    payload: shown?.request.payload,
    loading,
    refresh: run.refresh,
    /** Sends the request of the shown answer again with a key more, for the details of a row. Raises a failure. */
    askDetails: (more: object) => callReportChannel<Id>(channel, { ...(shown?.request.payload ?? payload), ...more }),
    /** What only the frame reads. */
    frame: {
      pageId,
      mode,
      specs,
      lists,
      requiredKeys,
      offReason,
      error,
      /** The rows on the screen are those of the period and the filters on the screen. */
      isUpToDate: !loading && JSON.stringify(shown?.request) === wanted,
    },
  };
}

type RunningReport<Id extends ReportId> = ReturnType<typeof useReport<Id>>;

/** Any report, as far as the frame cares. */
export type FramedReport<Row extends object = object> = Omit<
  RunningReport<'sale'>,
  'answer' | 'rows' | 'askDetails'
> & {
  answer: unknown;
  rows: readonly Row[];
};
