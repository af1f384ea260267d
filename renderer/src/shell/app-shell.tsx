import Box from '@mui/material/Box';
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Outlet, useLocation, useNavigate, useNavigationType } from 'react-router';
import { resetHistory, trackHistory } from '../foundation/history-position';
import { requestLeave } from '../foundation/leave-guards';
import { ShellHeaderSlotContext } from '../foundation/shell-header';
import { useClaimTitleBar } from '../foundation/title-bar-claims';
import { onReminderNotificationClick, reminderNotificationRoute } from '../payment-reminders/reminder-clicks';
import { featureOn } from '../settings/snapshot';
import { heights } from '../theme/tokens';
import { type LayoutMode, NAV_WIDTH, useLayoutMode } from './layout-mode';
import { LeftNav } from './navigation/left-nav';
import { wireMenuNavigation } from './navigation/menu-navigation';
import { GlobalSearch } from './search/global-search';

/** The application frame: navigation, title bar and the page of the current address. */
export function AppShell() {
  const { t } = useTranslation();
  const layout = useLayoutMode();
  const [start, setStart] = useState<HTMLElement | null>(null);
  const [end, setEnd] = useState<HTMLElement | null>(null);
  const slots = useMemo(() => ({ start, end }), [start, end]);
  const page = useRef<HTMLElement>(null);
  const drawer = useDrawer(layout);
  useClaimTitleBar('shell');
  useHistoryPositionTracking();
  useReminderClicks();
  const navigate = useNavigate();
  useEffect(() => wireMenuNavigation(navigate), [navigate]);

  return (
    <Box sx={{ height: '100vh', display: 'flex' }}>
      <LeftNav layout={layout} drawerOpen={drawer.open} onCloseDrawer={drawer.close} />
      <Box
        sx={{
          flex: 1,
          minWidth: 0,
          display: 'flex',
          flexDirection: 'column',
          marginInlineStart: `${NAV_WIDTH[layout]}px`,
          transition: 'margin 0.2s',
        }}
      >
        <Box component="header" sx={{ display: 'flex', height: heights.shell, px: 1, bgcolor: 'background.paper' }}>
          <Box ref={setStart} sx={{ flex: 1, minWidth: 0 }} />
          <Box ref={setEnd} />
        </Box>
        <Box
          component="main"
          ref={page}
          id="main-content"
          tabIndex={-1}
          aria-label={t('shell.appName')}
          sx={{ flex: 1, minHeight: 0, overflow: 'auto', outline: 'none' }}
        >
          <ShellHeaderSlotContext value={slots}>
            <Outlet />
          </ShellHeaderSlotContext>
        </Box>
      </Box>
      <GlobalSearch />
    </Box>
  );
}

/** The navigation of a narrow window; it closes with every change of page and whenever the window becomes narrow. */
function useDrawer(layout: LayoutMode) {
  const { pathname } = useLocation();
  const [open, setOpen] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: their change is what closes it
  useEffect(() => setOpen(false), [pathname, layout]);
  return { open, close: () => setOpen(false), toggle: () => setOpen((open) => !open) };
}

/** The frame begins a history of its own; what was before it cannot be gone back to. */
function useHistoryPositionTracking() {
  const { key } = useLocation();
  const kind = useNavigationType();
  const begun = useRef(false);
  useLayoutEffect(() => {
    if (begun.current) trackHistory(kind, key);
    else resetHistory(key);
    begun.current = true;
  }, [kind, key]);
}

function useReminderClicks() {
  const navigate = useNavigate();
  useEffect(
    () =>
      onReminderNotificationClick((click) => {
        const route = reminderNotificationRoute(click, featureOn('payment_reminder_enabled'));
        requestLeave(() => navigate(route));
      }),
    [navigate],
  );
}
