import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { type NavigateOptions, parsePath, type To, useLocation, useNavigate } from 'react-router';
import { reportNameFor, reportTitle } from './catalog';

/** The report from which a screen was opened. */
interface ReportOrigin {
  title: string;
  href: string;
}

export function originOf(state: unknown): ReportOrigin | undefined {
  const { title, href } = (state as { from?: Partial<ReportOrigin> } | null)?.from ?? {};
  return typeof title === 'string' && typeof href === 'string' ? { title, href } : undefined;
}

/** Another view of the report that the user came from is no way back. */
export const showOrigin = (origin: ReportOrigin | undefined, path: string): origin is ReportOrigin =>
  origin !== undefined && parsePath(origin.href).pathname !== path;

/** Opens a screen that knows the way back to this report. Another view of the same report keeps the way it had. */
export function useReportNavigate(): (to: To | number, options?: NavigateOptions) => void {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { pathname, search, state } = useLocation();
  return useCallback(
    (to, options) => {
      if (typeof to === 'number') return void navigate(to);
      const report = reportNameFor(pathname);
      const stays = ((typeof to === 'string' ? parsePath(to) : to).pathname ?? pathname) === pathname;
      const from = stays ? originOf(state) : report && { title: reportTitle(t, report.id), href: pathname + search };
      void navigate(to, { ...options, state: { ...options?.state, ...(from && { from }) } });
    },
    [navigate, pathname, search, state, t],
  );
}

/** Goes to an address afresh, without a way back, once the leave guards agree. */
export function useGoTo(): (to: string) => void {
  const navigate = useNavigate();
  return (to) => requestLeave(() => navigate(to));
}
