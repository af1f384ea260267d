import Box from '@mui/material/Box';
import Link from '@mui/material/Link';
import { type RefObject, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Outlet, useLocation, useNavigate, useNavigationType } from 'react-router';
import { borvik } from '../bridge';
import { resetHistory, trackHistory } from '../foundation/history-position';
import { requestLeave } from '../foundation/leave-guards';
import { ShellHeaderSlotContext } from '../foundation/shell-header';
import { useClaimTitleBar } from '../foundation/title-bar-claims';
import { onReminderNotificationClick, reminderNotificationRoute } from '../payment-reminders/reminder-clicks';
import { featureOn } from '../settings/snapshot';
import { heights, SHELL_TOP_VAR, space } from '../theme/tokens';
import { chromePlatform } from './chrome/platform';
import { goBackOr, goForward, historyKeyFor } from './history';
import { type LayoutMode, NAV_WIDTH, useLayoutMode } from './layout-mode';
import { useAppLocked } from './lock/lock-state';
import { LeftNav } from './navigation/left-nav';
import { wireMenuNavigation } from './navigation/menu-navigation';
import { readScreensAhead } from './pages';
import { GlobalSearch } from './search/global-search';
import { isTextEntry } from './shortcuts/controls';
import { useAppShortcuts } from './shortcuts/use-app-shortcuts';
import { useWindowKeys } from './shortcuts/window-keys';
import { TitleBar } from './title-bar/title-bar';

const READ_AHEAD_AFTER_MS = 1000;

/** The application frame: navigation, title bar and the page of the current address. */
export function AppShell() {
  const layout = useLayoutMode();
  const page = useRef<HTMLElement>(null);
  const [isDrawerOpen, setDrawerOpen] = useDrawer(layout);
  useClaimTitleBar('shell');
  useHistoryPositionTracking();
  useBackAndForward();
  useAppShortcuts();
  useMenuNavigation();
  useReminderClicks();
  useScreensAhead();

  return (
    <Box sx={{ height: '100vh', display: 'flex' }}>
      <SkipLink page={page} />
      <LeftNav layout={layout} drawerOpen={isDrawerOpen} onCloseDrawer={() => setDrawerOpen(false)} />
      <MainColumn layout={layout} page={page} onMenuToggle={() => setDrawerOpen((open) => !open)} />
      <GlobalSearch />
    </Box>
  );
}

interface MainColumnProps {
  layout: LayoutMode;
  page: RefObject<HTMLElement | null>;
  onMenuToggle: () => void;
}

function MainColumn({ layout, page, onMenuToggle }: MainColumnProps) {
  const top = useRef<HTMLElement>(null);
  const [start, setStart] = useState<HTMLElement | null>(null);
  const [end, setEnd] = useState<HTMLElement | null>(null);
  const slots = useMemo(() => ({ start, end }), [start, end]);
  const isNarrow = layout === 'narrow';
  useShellTop(top);

  return (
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
      <Box ref={top} sx={{ flexShrink: 0 }}>
        <TitleBar
          onMenuToggle={onMenuToggle}
          showMenuButton={isNarrow}
          atWindowLeft={isNarrow}
          startRef={setStart}
          endRef={setEnd}
        />
      </Box>
      <Box
        component="main"
        ref={page}
        id="main-content"
        tabIndex={-1}
        sx={{ flex: 1, minHeight: 0, overflow: 'auto', outline: 'none' }}
      >
        <ShellHeaderSlotContext value={slots}>
          <Outlet />
        </ShellHeaderSlotContext>
      </Box>
    </Box>
  );
}

/** Out of sight until the keyboard reaches it, before everything else. */
function SkipLink({ page }: { page: RefObject<HTMLElement | null> }) {
  const { t } = useTranslation();
  return (
    <Link
      component="button"
      onClick={() => page.current?.focus()}
      sx={{
        position: 'fixed',
        insetInlineStart: space.xs,
        top: heights.shell + space.xs,
        zIndex: 9999,
        px: 2,
        py: 1,
        bgcolor: 'background.paper',
        boxShadow: 3,
        WebkitAppRegion: 'no-drag',
        '&:not(:focus)': { transform: 'translateY(-200px)' },
      }}
    >
      {t('shell.skipToContent')}
    </Link>
  );
}

/** The navigation of a narrow window; it closes with every change of page and whenever the window becomes narrow. */
function useDrawer(layout: LayoutMode) {
  const { pathname } = useLocation();
  const [open, setOpen] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: their change is what closes it
  useEffect(() => setOpen(false), [pathname, layout]);
  return [open, setOpen] as const;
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

function useMenuNavigation() {
  const navigate = useNavigate();
  const locked = useAppLocked();
  useEffect(() => {
    if (!locked) return wireMenuNavigation(navigate);
  }, [locked, navigate]);
}

/** By the keyboard, and by the system's own commands such as a mouse's side buttons. */
function useBackAndForward() {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const locked = useAppLocked();

  useWindowKeys((event) => {
    if (event.repeat || event.defaultPrevented) return;
    const way = historyKeyFor(event, isTextEntry(), chromePlatform() === 'mac');
    if (!way) return;
    event.preventDefault();
    if (way === 'back') goBackOr(navigate, pathname);
    else goForward(navigate);
  });

  useEffect(() => {
    if (locked) return;
    return borvik.app.onMenuAction(({ action }) => {
      if (action === 'navigateBack') goBackOr(navigate, pathname);
      if (action === 'navigateForward') goForward(navigate);
    });
  }, [locked, navigate, pathname]);
}

/** A click that comes while the application is locked waits until it is unlocked. */
function useReminderClicks() {
  const navigate = useNavigate();
  const locked = useAppLocked();
  useEffect(() => {
    if (locked) return;
    return onReminderNotificationClick((click) => {
      const route = reminderNotificationRoute(click, featureOn('payment_reminder_enabled'));
      requestLeave(() => navigate(route));
    });
  }, [locked, navigate]);
}

/** Not before the frame is seen and has answered its first clicks. */
function useScreensAhead() {
  useEffect(() => {
    const timer = setTimeout(readScreensAhead, READ_AHEAD_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
}

/** Tells the whole window how high the frame's top is, so that notices come below it. */
function useShellTop(top: RefObject<HTMLElement | null>) {
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    const size = new ResizeObserver(() =>
      style.setProperty(SHELL_TOP_VAR, `${Math.round(top.current!.offsetHeight)}px`),
    );
    size.observe(top.current!);
    return () => {
      size.disconnect();
      style.removeProperty(SHELL_TOP_VAR);
    };
  }, [top]);
}
