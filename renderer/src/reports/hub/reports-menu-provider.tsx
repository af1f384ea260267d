import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { type ReactNode, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { loadReportPrefs } from '../prefs/prefs-store';
import { companyKeyFor } from '../prefs/report-prefs';
import { ReportsMenuContext } from '../reports-menu';

/** The address may be ahead of the screen, while the code of the next one is read. */
const currentHashPath = () => window.location.hash.slice(1).split(/[?#]/)[0] || '/';

/** Holds the quick menu open or closed, and makes the report preferences follow the company and the user. */
export function ReportsMenuProvider({ children }: { children: ReactNode }) {
  useReportPrefsOfUser();
  const { pathname, search, hash, state } = useLocation();
  const navigate = useNavigate();
  const [open, setOpen] = useState(false);
  const openedAt = useRef<string>(undefined);

  const arriveAt = useEffectEvent((path: string) => {
    if (state?.reportsMenu) {
      setOpen(true);
      // Going back to this entry must not open the menu again.
      void navigate({ pathname, search, hash }, { replace: true, state: {} });
    } else if (openedAt.current !== path) setOpen(false);
    openedAt.current = undefined;
  });
  useEffect(() => arriveAt(pathname), [pathname]);

  const controls = useMemo(() => {
    const show = (next: boolean) => () => {
      openedAt.current = currentHashPath();
      setOpen(next);
    };
    return { open, openMenu: show(true), toggleMenu: show(!open), closeMenu: () => setOpen(false) };
  }, [open]);
  return <ReportsMenuContext value={controls}>{children}</ReportsMenuContext>;
}

function useReportPrefsOfUser(): void {
  const userId = useUrpSession().user?.userId;
  const { value: path, loading } = useLoaded(async () => accepted(await borvik.db.COMPANY_LIST()).activePath, '');
  useEffect(() => {
    if (!loading) void loadReportPrefs(userId, companyKeyFor(path));
  }, [loading, userId, path]);
}
