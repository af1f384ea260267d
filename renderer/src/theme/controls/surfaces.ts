import { ALERT_DENSE_CLASS, heights, radiusSx, SHELL_TOP_VAR, shadow, space, type, typeStyle } from '../tokens';
import type { Controls, Look } from './look';

/** Seen only where a high-contrast setting has taken away backgrounds and shadows. */
const edge = { outline: '1px solid transparent', outlineOffset: -1 };

/** Menus, popovers, pop-ups and dialogs: in dark mode a shadow alone would not set them off. */
export const floatingSurface = ({ mode, colors }: Look, level: 'menu' | 'dialog', borderRadius: string) => ({
  borderRadius,
  boxShadow: shadow[mode][level],
  border: mode === 'dark' ? `1px solid ${colors.divider}` : 'none',
  ...edge,
});

/** What is closed is gone at once. */
const menuDuration = { enter: 200, exit: 0 };

export const surfaces = (look: Look): Controls => {
  const { colors } = look;
  const resting = { border: `1px solid ${colors.divider}`, boxShadow: 'none' };
  const menu = floatingSurface(look, 'menu', radiusSx.menu);
  return {
    MuiPaper: {
      defaultProps: { elevation: 0 },
      styleOverrides: {
        root: {
          // Dark mode would lighten raised papers.
          backgroundImage: 'none',
          variants: [
            { props: { square: false }, style: { borderRadius: radiusSx.surface } },
            { props: { elevation: 0 }, style: resting },
          ],
        },
      },
    },
    MuiCard: {
      defaultProps: { elevation: 0 },
      styleOverrides: { root: { ...resting, borderRadius: radiusSx.surface } },
    },
    MuiAppBar: { styleOverrides: { root: { border: 0, borderRadius: 0 } } },
    MuiDrawer: { styleOverrides: { paper: { borderRadius: 0 } } },
    MuiAccordion: {
      // A part of a page, right below its title.
      defaultProps: { slotProps: { heading: { component: 'h2' } } },
      // Its own border sets it off from what stands above.
      styleOverrides: { root: { '&&': { borderRadius: radiusSx.surface }, '&::before': { display: 'none' } } },
    },
    MuiPopover: {
      defaultProps: { transitionDuration: menuDuration },
      // It covers nothing but its own place, so that a press beside it does what it hits.
      styleOverrides: { root: { pointerEvents: 'none' }, paper: { ...menu, pointerEvents: 'auto' } },
    },
    MuiMenu: {
      defaultProps: { elevation: 3, transitionDuration: menuDuration },
      styleOverrides: { paper: { ...menu, minWidth: 160 } },
    },
    MuiMenuItem: {
      styleOverrides: {
        root: {
          ...typeStyle(type.button),
          gap: space.xs,
          '& .MuiListItemIcon-root': { minWidth: 0 },
          variants: [
            // In a rule of its own, or the toolkit's rule for wide windows would win.
            { props: { dense: false }, style: { '&': { minHeight: heights.row } } },
          ],
          '[role="listbox"] > &': { minHeight: heights.control },
        },
      },
    },
    MuiListItemButton: {
      styleOverrides: {
        root: {
          minHeight: heights.row,
          paddingTop: 4,
          paddingBottom: 4,
          variants: [{ props: { dense: true }, style: { minHeight: heights.control } }],
        },
      },
    },
    MuiDialog: {
      defaultProps: { maxWidth: 'sm', fullWidth: true },
      styleOverrides: {
        root: ({ theme }) => ({ zIndex: theme.zIndex.snackbar - 1 }),
        paper: floatingSurface(look, 'dialog', radiusSx.dialog),
      },
    },
    MuiDialogTitle: { styleOverrides: { root: { ...typeStyle(type.pageTitle), padding: '16px 24px 8px' } } },
    MuiDialogContent: { styleOverrides: { root: { '&&': { padding: '8px 24px 16px' } } } },
    MuiDialogActions: { styleOverrides: { root: { padding: '8px 24px 16px' } } },
    MuiAlert: {
      styleOverrides: {
        root: {
          ...typeStyle(type.body2),
          borderRadius: radiusSx.menu,
          variants: [
            { props: { variant: 'standard' }, style: { border: 0 } },
            { props: { variant: 'filled' }, style: { border: 0, ...edge } },
          ],
          [`&.${ALERT_DENSE_CLASS}`]: {
            alignItems: 'center',
            paddingTop: 0,
            paddingBottom: 0,
            '& .MuiAlert-icon, & .MuiAlert-message': { paddingTop: 4, paddingBottom: 4 },
          },
        },
      },
    },
    MuiTooltip: {
      // A tooltip often lies over the next row's button, which must still get the click.
      defaultProps: { arrow: true, enterDelay: 300, disableInteractive: true },
      styleOverrides: {
        tooltip: {
          ...typeStyle(type.caption),
          borderRadius: radiusSx.control,
          padding: '4px 8px',
          backgroundColor: colors.tooltipBg,
          ...edge,
        },
        arrow: { color: colors.tooltipBg },
      },
    },
    MuiSnackbar: {
      defaultProps: { anchorOrigin: { vertical: 'bottom', horizontal: 'right' } },
      styleOverrides: {
        // Below the frame's top block, so that a top notice never covers the page header's actions.
        anchorOriginTopLeft: belowShell,
        anchorOriginTopCenter: belowShell,
        anchorOriginTopRight: belowShell,
      },
    },
  };
};

const belowShell = { '&&': { top: `calc(var(${SHELL_TOP_VAR}, 40px) + 8px)` } };
