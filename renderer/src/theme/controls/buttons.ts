import { alpha } from '@mui/material/styles';
import { FORCED_COLORS, heights, radiusSx, rem, space, type, typeStyle, weight } from '../tokens';
import type { Controls, Look } from './look';

/** A disabled button still shows its tooltip. */
const showsTooltipWhenDisabled = { '&.Mui-disabled': { pointerEvents: 'auto', cursor: 'default' } } as const;

/** The one of several that is chosen, where its own background would be gone. */
const CHOSEN = { forcedColorAdjust: 'none', color: 'HighlightText', backgroundColor: 'Highlight' } as const;

export const buttons = ({ mode, colors }: Look): Controls => ({
  MuiButton: {
    // The ring shows the focus; a pulsing fill beside it only disturbs.
    defaultProps: { size: 'medium', disableElevation: true, disableFocusRipple: true },
    styleOverrides: {
      root: {
        borderRadius: radiusSx.control,
        whiteSpace: 'nowrap',
        variants: [
          { props: { size: 'medium' }, style: { minHeight: heights.row, padding: '6px 16px' } },
          { props: { size: 'small' }, style: { minHeight: heights.control, padding: '4px 10px' } },
          { props: { size: 'large' }, style: { minHeight: 40, padding: '8px 22px', fontSize: rem(14) } },
          // The default half-transparent outline is under the contrast that a control's edge needs.
          { props: { variant: 'outlined' }, style: { borderColor: 'currentColor' } },
          {
            props: { variant: 'destructive' },
            style: {
              color: colors.error.main,
              border: `1px solid ${colors.error.main}`,
              '&:hover': {
                backgroundColor: alpha(colors.error.main, mode === 'dark' ? 0.16 : 0.08),
                borderColor: colors.error.dark,
              },
              '&.Mui-disabled': { borderColor: colors.divider },
            },
          },
        ],
      },
    },
  },
  MuiButtonGroup: { defaultProps: { disableElevation: true, disableFocusRipple: true } },
  MuiIconButton: {
    defaultProps: { size: 'small', disableFocusRipple: true },
    styleOverrides: {
      root: {
        minWidth: heights.row,
        minHeight: heights.row,
        borderRadius: radiusSx.control,
        ...showsTooltipWhenDisabled,
        variants: [
          {
            props: { size: 'small' },
            style: {
              minWidth: heights.control,
              minHeight: heights.control,
              padding: 5,
              '& .MuiSvgIcon-root': { fontSize: rem(20) },
            },
          },
          { props: { size: 'medium' }, style: { padding: 6 } },
        ],
      },
    },
  },
  MuiToggleButtonGroup: { defaultProps: { size: 'small' } },
  MuiToggleButton: {
    defaultProps: { size: 'small', disableFocusRipple: true },
    styleOverrides: {
      root: {
        ...typeStyle(type.button),
        borderRadius: radiusSx.control,
        borderColor: colors.outline,
        textTransform: 'none',
        variants: [{ props: { size: 'small' }, style: { padding: '5px 10px' } }],
        [FORCED_COLORS]: { '&&.Mui-selected': CHOSEN },
      },
    },
  },
  MuiChip: {
    defaultProps: { size: 'small' },
    styleOverrides: {
      root: {
        borderRadius: radiusSx.control,
        fontWeight: weight.medium,
        variants: [{ props: { size: 'small' }, style: { height: 24, fontSize: rem(12) } }],
      },
    },
  },
  MuiBadge: {
    styleOverrides: {
      // The toolkit writes the place on the element itself, where it would not be mirrored.
      badge: { left: 'auto', right: 0, transform: 'scale(1) translate(50%, -50%)' },
    },
  },
  MuiCheckbox: { defaultProps: { size: 'small', disableFocusRipple: true }, styleOverrides: { root: { padding: 6 } } },
  MuiTabs: { styleOverrides: { root: { minHeight: heights.bar }, indicator: { height: 2, [FORCED_COLORS]: CHOSEN } } },
  MuiTab: {
    styleOverrides: {
      root: {
        ...typeStyle(type.button),
        minHeight: heights.bar,
        paddingTop: space.xs,
        paddingBottom: space.xs,
        textTransform: 'none',
        '&.Mui-selected': { fontWeight: weight.bold },
        '&.Mui-focusVisible': { outlineOffset: -2 },
      },
    },
  },
});
