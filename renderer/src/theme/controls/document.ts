import { FORCED_COLORS, NO_DRAG_CLASS, TITLE_BAR_CLASS } from '../tokens';
import type { Controls } from './look';

const CLICKABLE_IN_TITLE_BAR = [
  'button',
  'a',
  'input',
  'select',
  'textarea',
  '[role="button"]',
  '[role="tab"]',
  '[role="combobox"]',
  '[role="switch"]',
  '[role="menuitem"]',
  '.MuiInputBase-root',
  '.MuiTabs-root',
  '.MuiChip-clickable',
  '.MuiToggleButtonGroup-root',
  `.${NO_DRAG_CLASS}`,
];

/** Overlays over the title bar must not drag the window when they are clicked. */
const OVERLAYS = [
  '.MuiModal-root',
  '.MuiPopover-root',
  '.MuiPopper-root',
  '.MuiTooltip-popper',
  '.MuiSnackbar-root',
  '.MuiDialog-root',
  '.MuiBackdrop-root',
  '.MuiDrawer-root',
];

/** The row that Enter takes, in lists of every kind, and the one whose details stand beside its list. */
const HIGHLIGHTED = [
  // The toolkit's own lists say this of the old choice.
  '[role="option"][aria-selected="true"]:not(.MuiAutocomplete-option, .MuiMenuItem-root)',
  '.MuiAutocomplete-option.Mui-focused',
  '.MuiMenuItem-root:focus',
  '.MuiListItemButton-root:is(:focus-visible, .Mui-selected)',
  '.MuiDataGrid-row.Mui-selected',
];

/**
 * A name keeps its own direction in a window of the other one: its full stop stays at its end, and that is what is cut
 * off. It stands where the window's own texts do, so say "left" and "right", which the mirrored window turns round.
 * Cells and figures are aligned by the table or the form that they are a part of.
 */
const OWN_DIRECTION = ':where(body :not(button, td, th, [inputmode])), ::placeholder';

export const documentBaseline: Controls = {
  MuiCssBaseline: {
    styleOverrides: {
      // A swipe sideways would go back past the question about unsaved changes. Older browsers ask the body.
      'html, body': { overscrollBehavior: 'none' },
      [OWN_DIRECTION]: { unicodeBidi: 'plaintext', textAlign: '-webkit-match-parent' },
      // Amounts line up everywhere without settings of their own.
      body: { fontVariantNumeric: 'tabular-nums' },
      // A click that slips would mark some of the name, and the browser would not switch or enter what is named. What a
      // list offers to be ticked, such as serial numbers, is also copied.
      'label:not(li *)': { userSelect: 'none' },
      [`.${TITLE_BAR_CLASS}`]: { WebkitAppRegion: 'drag', userSelect: 'none' },
      [`.${TITLE_BAR_CLASS} :is(${CLICKABLE_IN_TITLE_BAR.join(', ')})`]: { WebkitAppRegion: 'no-drag' },
      [OVERLAYS.join(', ')]: { WebkitAppRegion: 'no-drag' },
      [FORCED_COLORS]: {
        [HIGHLIGHTED.join(', ')]: { outline: '2px solid Highlight', outlineOffset: '-2px' },
      },
    },
  },
};
