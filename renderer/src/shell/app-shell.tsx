import Box from '@mui/material/Box';
import Link from '@mui/material/Link';
import { useScrollReturn } from '@renderer/foundation/page/left-views';
import { ShellHeaderSlotContext } from '@renderer/foundation/page/shell-header';
import { useClaimTitleBar } from '@renderer/foundation/page/title-bar-claims';
import { useToastsOf } from '@renderer/foundation/page/toasts';
import { readScreensAhead } from '@renderer/foundation/routes/pages';
import { Rehearsal } from '@renderer/foundation/routes/rehearsal';
import { WrongEntries, WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { ReportsMenuPanel } from '@renderer/reports/hub/reports-menu-panel';
import { heights, SHELL_TOP_VAR, space } from '@renderer/theme/tokens';
import { loadSaleForm } from '@renderer/transactions/routes';
import { type RefObject, useDeferredValue, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Outlet, useLocation } from 'react-router';
import { useHistoryTracking } from './history';
import { type LayoutMode, NAV_WIDTH, useLayoutMode } from './layout-mode';
import { LeftNav } from './navigation/left-nav';
import { GlobalSearch } from './search/global-search';
import { TitleBar } from './title-bar/title-bar';
import { useWaysToPages } from './ways-to-pages';

const READ_AHEAD_AFTER_MS = 1000;

/** The application frame: navigation, title bar and the page of the current address. */
export function AppShell() {
  const layout = useLayoutMode();
  const page = useRef<HTMLElement>(null);
  const [isDrawerOpen, setDrawerOpen] = useDrawer(layout);
  useClaimTitleBar('shell');
  useHistoryTracking();
  useWaysToPages();

  return (
    <Box sx={{ height: '100vh', display: 'flex' }}>
      <SkipLink page={page} />
      <LeftNav layout={layout} drawerOpen={isDrawerOpen} onCloseDrawer={() => setDrawerOpen(false)} />
      <MainColumn layout={layout} page={page} onMenuToggle={() => setDrawerOpen((open) => !open)} />
      <ReportsMenuPanel navWidth={NAV_WIDTH[layout]} />
      <GlobalSearch />
      <ScreensAhead />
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
  // What is wrong on a page holds no dialog of the frame, such as that of the company's details.
  const [wrongEntries] = useState(() => new WrongEntries());
  const isNarrow = layout === 'narrow';
  const { pathname, search } = useLocation();
  // The frame is there, and takes keys, before the first screen is drawn.
  const isFrameDrawn = useDeferredValue(true, false);
  useShellTop(top);
  useToastsOf(pathname);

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
        onScroll={useScrollReturn('page', page)}
        id="main-content"
        data-address={isFrameDrawn ? pathname + search : ''}
        tabIndex={-1}
        // What arrives above would else move a page that was just led back to where it was left.
        sx={{ flex: 1, minHeight: 0, overflow: 'auto', overflowAnchor: 'none', outline: 'none' }}
      >
        <ShellHeaderSlotContext value={slots}>
          <WrongEntriesContext value={wrongEntries}>{isFrameDrawn && <Outlet />}</WrongEntriesContext>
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

/**
 * Readies every screen, and most of all the sale form, which is opened with a customer waiting.
 * Delayed, so that the frame appears and reacts to clicks first.
 */
function ScreensAhead() {
  const [isTime, setIsTime] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => {
      setIsTime(true);
      void readScreensAhead();
    }, READ_AHEAD_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return isTime && <Rehearsal of={loadSaleForm} />;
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
