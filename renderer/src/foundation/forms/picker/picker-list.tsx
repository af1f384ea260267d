/*
 * Shows the open list of a picker under its field and draws only the rows near the visible part.
 * Rows, highlight and ids come from the picker, and a click hands the row back to its choose. The
 * focus stays in the field, which takes the keys, so the highlighted row is marked by attributes
 * and scrolled into view here instead of being focused.
 */
import Paper from '@mui/material/Paper';
import Popper from '@mui/material/Popper';
import { alpha, styled } from '@mui/material/styles';
import { useVisibleRows } from '@renderer/foundation/state/use-visible-rows';
import { radiusSx, type, typeStyle } from '@renderer/theme/tokens';
import { type ReactNode, useLayoutEffect, useState } from 'react';
import type { Picker } from './use-picker';

const PLACEMENT = [
  { name: 'offset', options: { offset: [0, 2] } },
  { name: 'preventOverflow', options: { padding: 8 } },
];

const Surface = styled(Paper)(({ theme }) => ({
  ...typeStyle(type.body2),
  maxWidth: 'calc(100vw - 16px)',
  overflow: 'hidden',
  borderRadius: radiusSx.menu,
  border: `1px solid ${theme.palette.divider}`,
  '& header, & [role=option]': { display: 'flex', alignItems: 'center', gap: 8, paddingInline: 12 },
  // The header keeps the same room for a scroll bar as the rows, so that their columns line up.
  '& header, & [role=listbox]': { scrollbarGutter: 'stable' },
  '& header': {
    ...typeStyle(type.tableHeader),
    height: 36,
    overflow: 'hidden',
    color: theme.palette.text.secondary,
    borderBottom: `1px solid ${theme.palette.divider}`,
  },
  '& header button': { paddingInline: 4 },
  '& [role=listbox]': { maxHeight: 'min(320px, 40vh)', overflowY: 'auto', overflowAnchor: 'none' },
  '& [role=option]': { cursor: 'pointer' },
  '& [aria-selected=false]:hover': { backgroundColor: theme.palette.action.hover },
  '& [aria-selected=true]': { backgroundColor: alpha(theme.palette.primary.main, 0.16) },
  '& p': { margin: 12, color: theme.palette.text.secondary },
  '& p[role=alert]': { color: theme.palette.error.main },
}));

interface PickerListProps<Row> {
  picker: Picker<Row>;
  minWidth: number;
  /**
   * In pixels, and the same for all rows: the drawn range, the full height of the list and the
   * scroll position are all reckoned from it, so content that needs more room would not fit its
   * place.
   */
  rowHeight: number;
  header?: ReactNode;
  renderRow: (row: Row) => ReactNode;
  noRows: string;
  /** Said under the rows, and in place of `noRows`. */
  note?: string;
}

/** The open list of a picker. Pressing it leaves the focus in the field. */
export function PickerList<Row>({
  picker,
  minWidth,
  rowHeight,
  header,
  renderRow,
  noRows,
  note,
}: PickerListProps<Row>) {
  const { rows, index, listId, typed } = picker;
  const field = picker.field.current;
  // The list hangs from the outlined frame, not from the bare input inside it, so that it lines up
  // with the border and is as wide.
  const frame = field?.closest<HTMLElement>('.MuiInputBase-root') ?? field;
  // Kept as state, not as a ref, so that the list is drawn again once the element exists and its
  // rows can be measured and scrolled.
  const [box, setBox] = useState<HTMLElement | null>(null);
  // Measured once, when the list opens: a field of 250 with a minimum of 400 gives 400, and the
  // width then holds while the matches change.
  const [width] = useState(() => Math.max(minWidth, frame?.offsetWidth ?? 0));
  // The rows from first up to, but without, end are drawn. Padding above them stands in for the
  // earlier ones, so the scroll bar shows the length of the whole list.
  const { first, end } = useVisibleRows(box, rowHeight, rows.length);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new text starts at the top again
  useLayoutEffect(() => {
    if (!box) return;
    const top = Math.max(0, index) * rowHeight;
    // Scrolls no further than needed. With rows of 36 in a box of 320, row 10 starts at 360: from
    // 0 the box goes to 76, where that row is the last one wholly in view. From 400 it goes up to
    // 360, and from 200 it stays.
    box.scrollTop = Math.min(top, Math.max(box.scrollTop, top + rowHeight - box.clientHeight));
  }, [box, index, rowHeight, typed]);

  return (
    <Popper
      open
      anchorEl={frame}
      role="presentation"
      placement="bottom-start"
      modifiers={PLACEMENT}
      // Below the window it would make the page scroll.
      popperOptions={{ strategy: 'fixed' }}
      sx={{ zIndex: 'modal', '&[data-popper-reference-hidden]': { visibility: 'hidden' } }}
    >
      <Surface elevation={8} style={{ width }} onMouseDown={(event) => event.preventDefault()}>
        {header && <header>{header}</header>}
        <div ref={setBox} id={listId} role="listbox" tabIndex={-1}>
          <div style={{ height: rows.length * rowHeight, paddingTop: first * rowHeight, boxSizing: 'border-box' }}>
            {rows.slice(first, end).map((row, offset) => {
              // The place among all rows, not among the drawn ones: with first at 20, the fourth
              // drawn row is 23. The field names its highlighted row by an id built from this same
              // number.
              const at = first + offset;
              return (
                // biome-ignore lint/a11y/useKeyWithClickEvents: the field takes the keys
                <div
                  key={at}
                  id={`${listId}-${at}`}
                  role="option"
                  tabIndex={-1}
                  aria-selected={at === index}
                  aria-posinset={at + 1}
                  aria-setsize={rows.length}
                  style={{ height: rowHeight }}
                  onClick={() => picker.choose(row)}
                >
                  {renderRow(row)}
                </div>
              );
            })}
          </div>
        </div>
        {note ? <p role="alert">{note}</p> : rows.length === 0 && <p>{noRows}</p>}
      </Surface>
    </Popper>
  );
}
