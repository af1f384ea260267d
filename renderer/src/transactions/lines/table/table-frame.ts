/*
 * Holds the measures of the line table and the styled box around it. The measures are shared with
 * code that calculates: the row height decides which lines are drawn and how tall the gaps are,
 * and the widths go into the header's column widths. The box styles its content by tag, class and
 * data attribute, so the cells must keep to names such as `number`, `actions`, `framed` and
 * `problem` to get their look. Header, footer and the first two cells of a row are sticky, and the
 * scroll padding keeps a focused cell from ending up beneath them.
 */
import { styled } from '@mui/material/styles';
import { darkColors, heights, lightColors, radiusSx, type, typeStyle, weight } from '@renderer/theme/tokens';

/**
 * The cells take this height from the styles below, and `LineRows` reckons with it: 19 skipped
 * lines become a gap of 19 times this value. Rows that came out taller would put the gaps and the
 * visible range out of step with the scroll position.
 */
export const ROW_HEIGHT = heights.row;

/**
 * In pixels. `number` is also the offset at which the item cell sticks, and `number` + `item` =
 * 256 is the sideways scroll padding. `table` is the least that the whole table narrows to.
 */
export const WIDTH = { number: 36, item: 220, actions: 72, table: 640 };

/** A word under the text of an input, within its frame. */
const BELOW = { position: 'absolute', fontSize: 10, lineHeight: '10px', pointerEvents: 'none' } as const;

/**
 * The three belong together: the ellipsis appears only where the text is kept from wrapping and
 * the overflow is clipped. It also keeps a long text from making its row taller.
 */
const ONE_LINE = { overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' } as const;

/** The scrolling box of the lines. It styles their plain cells and inputs all at once, which keeps a row cheap to draw. */
export const TableFrame = styled('div')(({ theme: { palette } }) => {
  const { subtle, outline } = palette.mode === 'dark' ? darkColors : lightColors;
  // An inset shadow takes no room in the cell, as a border would, and it moves along with a sticky
  // cell.
  const rule = `inset 0 -1px ${palette.divider}`;
  // The border and the shadow inside it look like one line of 2px, so the text does not shift when
  // the focus comes.
  const framed = (color: string) => ({ borderColor: color, boxShadow: `inset 0 0 0 1px ${color}` });
  // Rows and sticky cells inherit their background, so that what scrolls beneath them does not
  // show through. Scroll anchoring is off, as lines and gaps change places during scrolling.
  // Doubled classes such as `.framed.framed` are there for their weight: with the class once, the
  // rule for a focused input would win and draw a second frame inside the first. The 420px query
  // measures the element around the stock, which is a container of its own, and not the whole box.
  return {
    ...typeStyle(type.body2),
    containerType: 'inline-size',
    overflow: 'auto',
    overflowAnchor: 'none',
    scrollPaddingBlock: ROW_HEIGHT,
    scrollPaddingInlineStart: WIDTH.number + WIDTH.item,
    backgroundColor: palette.background.paper,
    borderTop: `1px solid ${palette.divider}`,

    '& table': { width: '100%', tableLayout: 'fixed', borderSpacing: 0 },
    '& :is(th, td)': {
      ...ONE_LINE,
      boxSizing: 'border-box',
      height: ROW_HEIGHT,
      padding: '0 3px',
      textAlign: 'left',
      boxShadow: rule,
    },
    '& :is(th, td.text)': { paddingInline: 10 },
    '& :is(th, td).end': { textAlign: 'right' },
    '& :is(th, td).number': { paddingInline: 0, textAlign: 'center', textOverflow: 'clip' },
    '& :is(th, td).actions': { paddingInline: 4, textAlign: 'right', textOverflow: 'clip' },
    '& :is(thead, tfoot)': { position: 'sticky', zIndex: 2, backgroundColor: subtle },
    '& tbody': { backgroundColor: palette.background.paper },
    // The number and the item stay in sight while many columns scroll sideways.
    '& tr': { background: 'inherit' },
    '& tr:not(.gap) > :nth-of-type(-n + 2)': {
      position: 'sticky',
      zIndex: 1,
      insetInlineStart: 0,
      background: 'inherit',
    },
    '& tr:not(.gap) > :is(th, td):nth-of-type(2)': { insetInlineStart: WIDTH.number },
    // A large amount runs on into the room beside the last button.
    '& tr:not(.gap) > td:nth-last-of-type(2)': { overflow: 'visible' },
    '& thead': { top: 0 },
    '& th': { ...typeStyle(type.tableHeader), color: palette.text.secondary },
    '& tfoot': { bottom: 0, fontWeight: weight.bold },
    '& tfoot td': { boxShadow: `inset 0 1px ${palette.divider}` },
    '& tr.gap td': { height: 'auto', boxShadow: 'none' },
    '& tbody tr:focus-within': { backgroundColor: subtle },
    '& td.text.end': { paddingInlineStart: 0 },
    '& b': { fontWeight: weight.bold },
    '& .no-lines': { width: '100cqw', padding: 24, textAlign: 'center', whiteSpace: 'normal' },
    '& .faint': { color: palette.text.secondary },
    '& .side-by-side': { display: 'flex', alignItems: 'center', gap: 4 },
    '& .name': { ...ONE_LINE, flex: 1, paddingInline: 7 },
    '& small': { ...typeStyle(type.caption), flex: 'none' },
    '& [data-low]': { color: palette.success.main },
    '& [data-low=true]': { color: palette.error.main },
    // The stock stands beside a name that has room enough, and otherwise under it.
    '& :has(> .stock)': { position: 'relative', containerType: 'inline-size' },
    '@container (max-width: 420px)': {
      '& .stock': { ...BELOW, insetInlineStart: 6, bottom: 1 },
      '& .side-by-side:has(> .stock) > :is(input, .name)': { paddingBottom: 11 },
    },
    '& .price': { position: 'relative', flex: 1 },
    '& .below': { ...BELOW, bottom: 0 },
    '& :has(> .below) > input': { paddingBottom: 8 },
    '& :is(td, .price):has(> .problem:not([hidden]))': {
      position: 'relative',
      '& > input': { borderColor: palette.error.main },
    },
    '& td > input[aria-invalid=true]': {
      borderColor: palette.error.main,
      '&:focus-within': framed(palette.error.main),
    },
    '& td > .problem': { insetInline: 6, bottom: 4 },
    '& .wholesale': { insetInlineEnd: 7, color: palette.info.main },
    '& .problem': { ...ONE_LINE, insetInline: 6, bottom: 1, color: palette.error.main },
    '& .MuiIconButton-root': { minWidth: heights.compact, minHeight: heights.compact, padding: 0 },

    '& :is(input, .framed, .cell-button, .cell-select)': {
      ...ONE_LINE,
      width: '100%',
      minWidth: 0,
      height: 30,
      padding: '0 6px',
      font: 'inherit',
      color: 'inherit',
      textAlign: 'inherit',
      background: 'none',
      border: `1px solid ${palette.divider}`,
      borderRadius: radiusSx.control,
      outline: 'none',
      '&:hover': { borderColor: outline },
      '&:focus-within': framed(palette.primary.main),
      '&::placeholder': { color: palette.text.secondary },
    },
    '& .cell-button': { color: palette.primary.main, cursor: 'pointer' },
    '& .cell-button[aria-invalid=true]': { color: palette.error.main, borderColor: palette.error.main },
    '& .framed.framed > input': { height: 28, padding: 0, border: 'none', boxShadow: 'none' },
    '& .framed.framed:has(> .problem)': {
      position: 'relative',
      borderColor: palette.error.main,
      '& > input': { paddingBottom: 10 },
    },
    '& .cell-select.cell-select': {
      outline: 'none',
      '& > .MuiSelect-select': { padding: '0 14px 0 0' },
      '& > svg': { fontSize: 20 },
    },
    '& button:disabled': { color: palette.text.disabled, cursor: 'default' },
    '& .icon-button': {
      display: 'inline-grid',
      placeItems: 'center',
      flex: 'none',
      width: heights.compact,
      height: heights.compact,
      padding: 0,
      verticalAlign: 'middle',
      color: palette.text.secondary,
      background: 'none',
      border: 'none',
      borderRadius: radiusSx.pill,
      cursor: 'pointer',
      '&:hover': { backgroundColor: palette.action.hover },
      '&:focus-visible': { outline: `2px solid ${palette.tokens.focusRing}`, outlineOffset: -2 },
    },
    '& input.blank[readonly]': {
      borderColor: 'transparent',
      borderBottom: `1px dashed ${outline}`,
      borderRadius: 0,
      cursor: 'text',
    },
  };
});
