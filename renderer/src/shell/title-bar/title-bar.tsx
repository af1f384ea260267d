import ArrowBack from '@mui/icons-material/ArrowBack';
import ArrowForward from '@mui/icons-material/ArrowForward';
import ViewSidebarOutlined from '@mui/icons-material/ViewSidebarOutlined';
import Box from '@mui/material/Box';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { canGoForward, useHistoryPosition } from '@renderer/foundation/page/history-position';
import { KEEPS_TYPING } from '@renderer/foundation/page/left-field';
import { useTitleBarOwner } from '@renderer/foundation/page/title-bar-claims';
import {
  heights,
  leadingInset,
  MIRROR_IN_RTL_SX,
  TITLE_BAR_CLASS,
  titleBar,
  trailingInset,
} from '@renderer/theme/tokens';
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { chromePlatform } from '../chrome/platform';
import { useFullScreen, useWindowActive } from '../chrome/window-state';
import { canGoBackFrom, goBackOr, goForward } from '../history';
import { Kbd } from '../shortcuts/kbd';
import { AppMenuButton } from './app-menu-button';
import { COLLAPSE, useCollapseLevel } from './collapse';
import { CommandCenter } from './command-center';
import { NewButton } from './new-button';
import { OverflowButton } from './overflow-button';

interface TitleBarProps {
  onMenuToggle: () => void;
  /** True while the navigation is hidden in its drawer. */
  showMenuButton?: boolean;
  /** Whether the bar begins where the window does. */
  atWindowLeft?: boolean;
  /** Receive the places for the page's header. */
  startRef: (slot: HTMLElement | null) => void;
  endRef: (slot: HTMLElement | null) => void;
}

const CELL_SX = { display: 'flex', alignItems: 'center' } as const;

/** The top of the application frame: the window's controls, the page's header, search and the shell's actions. */
export function TitleBar({
  onMenuToggle,
  showMenuButton = false,
  atWindowLeft = false,
  startRef,
  endRef,
}: TitleBarProps) {
  const bar = useRef<HTMLElement>(null);
  const level = useCollapseLevel(bar);
  const active = useWindowActive();
  const fullScreen = useFullScreen();
  const platform = chromePlatform();

  return (
    <Box
      component="header"
      ref={bar}
      className={TITLE_BAR_CLASS}
      sx={{
        position: 'relative',
        zIndex: 'appBar',
        boxSizing: 'border-box',
        display: 'grid',
        gridTemplateColumns: 'auto minmax(0, max-content) 1fr auto auto',
        alignItems: 'center',
        columnGap: `${level >= COLLAPSE.tightGaps ? titleBar.gapTight : titleBar.gap}px`,
        height: heights.shell,
        paddingLeft: atWindowLeft ? leadingInset(platform, fullScreen) : `${titleBar.padding}px`,
        paddingRight: trailingInset(platform),
        borderBottom: 1,
        borderColor: 'divider',
        bgcolor: 'background.paper',
        '& > *': { opacity: active ? 1 : titleBar.inactiveOpacity },
      }}
    >
      <Lead onMenuToggle={onMenuToggle} showMenuButton={showMenuButton} />
      <Box ref={startRef} sx={{ ...CELL_SX, minWidth: 0, height: '100%', overflow: 'hidden' }} />
      {/* Buttons never shrink; the other parts make room for them. */}
      <Box ref={endRef} sx={{ ...CELL_SX, minWidth: 'max-content', justifySelf: 'end' }} />
      {/* Beside the shell's own buttons it stands in the same place on every page. */}
      <CommandCenter compact={level >= COLLAPSE.pillIcon} />
      <Box {...KEEPS_TYPING} sx={{ ...CELL_SX, gap: 0.5 }}>
        <NewButton compact={level >= COLLAPSE.newIcon} />
        <OverflowButton />
      </Box>
    </Box>
  );
}

function Lead({ onMenuToggle, showMenuButton }: Pick<TitleBarProps, 'onMenuToggle' | 'showMenuButton'>) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const position = useHistoryPosition();
  return (
    <Box {...KEEPS_TYPING} sx={{ ...CELL_SX, gap: 0.5 }}>
      <AppMenuButton color="text.secondary" listenForAlt={useTitleBarOwner().kind === 'shell'} />
      {showMenuButton && (
        <ActionIcon
          label={t('shell.openNav')}
          icon={<ViewSidebarOutlined sx={MIRROR_IN_RTL_SX} />}
          onClick={onMenuToggle}
        />
      )}
      <ActionIcon
        label={t('shell.back')}
        tooltip={<KeyTip label={t('shell.back')} combo="Alt+ArrowLeft" />}
        icon={<ArrowBack sx={MIRROR_IN_RTL_SX} />}
        disabled={!canGoBackFrom(position, pathname)}
        onClick={() => goBackOr(navigate, pathname)}
      />
      <ActionIcon
        label={t('shell.forward')}
        tooltip={<KeyTip label={t('shell.forward')} combo="Alt+ArrowRight" />}
        icon={<ArrowForward sx={MIRROR_IN_RTL_SX} />}
        disabled={!canGoForward(position)}
        onClick={() => goForward(navigate)}
      />
    </Box>
  );
}

function KeyTip({ label, combo }: { label: string; combo: string }) {
  return (
    <Box component="span" sx={{ display: 'inline-flex', alignItems: 'center', gap: 1 }}>
      {label}
      <Kbd combo={combo} />
    </Box>
  );
}
