import Box from '@mui/material/Box';
import Drawer from '@mui/material/Drawer';
import List from '@mui/material/List';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { KEEPS_TYPING } from '@renderer/foundation/page/left-field';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { useReportsMenu } from '@renderer/reports/reports-menu';
import { heights, TITLE_BAR_CLASS } from '@renderer/theme/tokens';
import { isFeatureOn } from '@shared/settings/feature-switches';
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate, useNavigation } from 'react-router';
import { chromePlatform } from '../chrome/platform';
import { useFullScreen } from '../chrome/window-state';
import { type LayoutMode, LEFT_NAV_WIDTH, NAV_WIDTH } from '../layout-mode';
import { activeNavRoute } from './active-route';
import { CompanyHeader } from './company-header';
import { useExpandedGroups } from './expanded-groups';
import { NavContext } from './nav-context';
import { getNavItems, isGroup, NAV_CHECKS, navLeafRoutes } from './nav-entries';
import { GroupItem, LeafItem } from './nav-rows';

interface LeftNavProps {
  layout: LayoutMode;
  /** In a narrow window the navigation is a drawer over the page. */
  drawerOpen: boolean;
  onCloseDrawer: () => void;
}

/** The main menu at the window's left edge. */
export function LeftNav({ layout, drawerOpen, onCloseDrawer }: LeftNavProps) {
  const { t } = useTranslation();
  const surface = { bgcolor: 'nav.bg', color: 'nav.text', display: 'flex', flexDirection: 'column' } as const;
  if (layout === 'narrow') {
    return (
      <Drawer
        open={drawerOpen}
        onClose={onCloseDrawer}
        keepMounted
        slotProps={{
          paper: { component: 'nav', 'aria-label': t('shell.navAria'), sx: { ...surface, width: LEFT_NAV_WIDTH } },
        }}
      >
        <NavContent compact={false} onLeave={onCloseDrawer} />
      </Drawer>
    );
  }
  return (
    <Box
      component="nav"
      aria-label={t('shell.navAria')}
      {...KEEPS_TYPING}
      sx={{
        ...surface,
        position: 'fixed',
        insetBlock: 0,
        insetInlineStart: 0,
        width: NAV_WIDTH[layout],
        transition: 'width 0.2s',
      }}
    >
      <NavContent compact={layout === 'compact'} />
    </Box>
  );
}

/** The entries that the user may see, and which of them is current. */
function useEntries(reportsMenuOpen: boolean, mayOpen: Readonly<Record<string, boolean>>) {
  const shown = useLocation();
  // A click is answered at once, also when the code of its screen is still to be read.
  const { pathname, search } = useNavigation().location ?? shown;
  const { canCall } = useUrpSession();
  const settings = useSettingsSnapshot();
  const entries = useMemo(
    () => getNavItems(canCall, (feature) => isFeatureOn(settings, feature), mayOpen),
    [canCall, settings, mayOpen],
  );
  const routes = navLeafRoutes(entries);
  return { entries, activeRoute: reportsMenuOpen ? '/reports' : activeNavRoute(routes, pathname, search) };
}

function NavContent({ compact, onLeave }: { compact: boolean; onLeave?: () => void }) {
  const { t } = useTranslation('nav');
  const navigate = useNavigate();
  const { allowed } = useUrpAccess(NAV_CHECKS);
  const { open: reportsMenuOpen, closeMenu } = useReportsMenu();
  const { entries, activeRoute } = useEntries(reportsMenuOpen, allowed);
  // A Mac puts its own buttons at the window's top left.
  const hasWindowButtons = !useFullScreen() && chromePlatform() === 'mac';
  const activeGroup = entries
    .filter(isGroup)
    .find(({ children }) => children.some(({ route }) => route === activeRoute));
  const groups = useExpandedGroups(activeGroup && t(activeGroup.label));

  const go = useCallback(
    (route: string) => {
      closeMenu();
      onLeave?.();
      requestLeave(() => navigate(route));
    },
    [closeMenu, onLeave, navigate],
  );
  const state = useMemo(
    () => ({ compact, reportsMenuOpen, mayOpen: allowed, go }),
    [compact, reportsMenuOpen, allowed, go],
  );

  return (
    <NavContext value={state}>
      <Box
        className={TITLE_BAR_CLASS}
        sx={{ height: heights.shell, flexShrink: 0, borderBottom: 1, borderColor: 'nav.divider' }}
      >
        {!hasWindowButtons && <CompanyHeader compact={compact} />}
      </Box>
      {hasWindowButtons && <CompanyHeader compact={compact} />}
      <List
        disablePadding
        sx={{
          flex: 1,
          minHeight: 0,
          overflowX: 'hidden',
          overflowY: 'auto',
          colorScheme: 'dark',
          scrollbarWidth: 'thin',
        }}
      >
        {entries.map((entry, index) =>
          isGroup(entry) ? (
            <GroupItem
              key={entry.label}
              group={entry}
              index={index}
              activeRoute={entry === activeGroup ? activeRoute : undefined}
              expanded={groups.isExpanded(t(entry.label))}
              onToggle={groups.toggle}
            />
          ) : (
            <LeafItem
              key={entry.route}
              leaf={entry}
              icon={entry.icon}
              index={index}
              selected={entry.route === activeRoute}
            />
          ),
        )}
      </List>
    </NavContext>
  );
}
