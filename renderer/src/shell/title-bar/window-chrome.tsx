import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { GATE_Z_INDEX } from '@renderer/foundation/page/gate-card';
import {
  appMenuFor,
  hasShellClaim,
  hasTitleBarClaim,
  useTitleBarOwner,
} from '@renderer/foundation/page/title-bar-claims';
import {
  CHROME_TOP_VAR,
  heights,
  leadingInset,
  TITLE_BAR_CLASS,
  titleBar,
  trailingInset,
} from '@renderer/theme/tokens';
import { useEffect, useLayoutEffect } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { abovePage } from '../chrome/above-page';
import { chromePlatform } from '../chrome/platform';
import { useTitleBarSurface } from '../chrome/title-bar-theme';
import { buildAppMenu } from '../chrome/to-core';
import { useFullScreen, useWindowActive } from '../chrome/window-state';
import { AppMenuButton } from './app-menu-button';

const APPEAR_LATER_SX = {
  animation: 'appear 0s 500ms backwards',
  '@keyframes appear': { from: { visibility: 'hidden' } },
} as const;

/** The thin title strip of everything that fills the window outside the application frame. */
export function WindowChrome() {
  const { t } = useTranslation();
  const owner = useTitleBarOwner();
  const active = useWindowActive();
  const fullScreen = useFullScreen();
  const platform = chromePlatform();
  useTitleBarSurface(owner);

  const menu = appMenuFor(owner, hasTitleBarClaim());
  useEffect(() => buildAppMenu(menu), [menu]);

  // Over the frame the strip takes no room: the frame's own title bar lies below it.
  const takesRoom = owner.kind === 'strip' && !hasShellClaim();
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    if (takesRoom) style.setProperty(CHROME_TOP_VAR, `${heights.shell}px`);
    else style.removeProperty(CHROME_TOP_VAR);
  }, [takesRoom]);

  if (owner.kind === 'shell') return null;
  // At start-up nothing has claimed the title bar yet; usually the frame does a moment later.
  const isEarly = !hasTitleBarClaim();
  const color = owner.tone === 'dark' ? 'nav.textMuted' : 'text.secondary';
  return createPortal(
    <Box
      className={TITLE_BAR_CLASS}
      sx={{
        position: 'fixed',
        insetInline: 0,
        top: 0,
        zIndex: GATE_Z_INDEX + 1,
        display: 'flex',
        alignItems: 'center',
        gap: 1,
        height: heights.shell,
        paddingLeft: leadingInset(platform, fullScreen),
        paddingRight: trailingInset(platform),
        color,
        '& > *': { opacity: active ? 1 : titleBar.inactiveOpacity },
        ...(isEarly && APPEAR_LATER_SX),
      }}
    >
      <AppMenuButton color={color} />
      <Typography variant="caption" noWrap sx={{ fontWeight: 'fontWeightMedium' }}>
        {t('shell.appName')}
      </Typography>
    </Box>,
    abovePage,
  );
}
