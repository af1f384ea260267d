/*
 * Draws the header and the totals row of the line table and works out how wide its columns may be.
 * Each column has a full width and a least width; between the two it grows with the box, after the
 * item's name has got its room. `HeaderRow` puts the column menu and the scan button into
 * `ColumnHeads`, which can also stand alone with other children or none.
 */
import Add from '@mui/icons-material/Add';
import QrCodeScanner from '@mui/icons-material/QrCodeScanner';
import Button from '@mui/material/Button';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { sumOf } from '@shared/format/lenient-numbers';
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { lineTotals } from '../../amounts/line-amounts';
import type { Rows } from '../rules/grid-rows';
import { ColumnMenu, type ColumnMenuProps } from './column-menu';
import type { LineColumn } from './columns';
import { WIDTH } from './table-frame';

/**
 * Header and totals need no `Cell`, so a caller can pass columns without one.
 */
type Columns = readonly Omit<LineColumn, 'Cell'>[];

/** Most names fit into this; until the item has it, the other columns give way. */
const NAME_WIDTH = 340;
/** What other columns narrow to, unless they say it themselves. */
const LEAST_SHARE = 0.85;
/** How much narrower the item gets before the table scrolls sideways. */
const ITEM_GIVES_UP = 40;

const BUTTONS_WIDTH = WIDTH.number + WIDTH.actions;

/**
 * A column 100 wide that names no least of its own may narrow to 85.
 */
const leastOf = ({ width, least = width * LEAST_SHARE }: Columns[number]) => least;

/**
 * The fixed parts come to 36 + 72 + 220 - 40 = 288, so 640 holds until the least widths of the
 * columns add up to more than 352.
 */
export const tableMinWidth = (columns: Columns): number =>
  Math.max(WIDTH.table, BUTTONS_WIDTH + WIDTH.item - ITEM_GIVES_UP + sumOf(columns, leastOf));

/**
 * Take columns of 100 and 200, with least widths of 85 and 170. Together they can grow by 45, of
 * which the first takes 15, a share of one third. Their growth starts at 108 + 340 + 255 = 703px.
 * In a box of 733px there are 30px to spare, so they become 95 and 190 wide; from 748px on they
 * have their full widths.
 */
function columnWidth(column: Columns[number], columns: Columns): string {
  const least = leastOf(column);
  const allLeast = sumOf(columns, leastOf);
  const share = (column.width - least) / (sumOf(columns, ({ width }) => width) - allLeast);
  const taken = BUTTONS_WIDTH + NAME_WIDTH + allLeast;
  // `100cqw` is the width of the nearest size container, which `TableFrame` makes of itself. The
  // clamp holds the column at its least width in a narrower box.
  return `clamp(${least}px, ${least}px + (100cqw - ${taken}px) * ${share}, ${column.width}px)`;
}

interface HeaderRowProps extends ColumnMenuProps {
  columns: Columns;
  /**
   * Without it there is no scan button.
   */
  onScanDialog?: () => void;
}

export const HeaderRow = memo(function HeaderRow({ columns, onScanDialog, ...menu }: HeaderRowProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  return (
    <ColumnHeads columns={columns}>
      <ColumnMenu {...menu} />
      {onScanDialog && (
        <ActionIcon label={t('scan')} icon={<QrCodeScanner fontSize="small" />} onClick={onScanDialog} />
      )}
    </ColumnHeads>
  );
});

/** Its children stand above the buttons of the lines. */
export function ColumnHeads({ columns, children }: { columns: Columns; children?: ReactNode }) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  return (
    <thead>
      <tr>
        <th className="number" style={{ width: WIDTH.number }}>
          #
        </th>
        <th>{t('columns.item')}</th>
        {columns.map((column) => (
          <th
            key={column.key}
            className={column.className}
            style={{ width: columnWidth(column, columns) }}
            title={column.label === column.header ? undefined : column.label}
          >
            {column.header}
          </th>
        ))}
        <th className="actions" style={{ width: WIDTH.actions }}>
          {children}
        </th>
      </tr>
    </thead>
  );
}

interface TotalsRowProps {
  rows: Rows;
  columns: Columns;
  onAddRow?: () => void;
}

export function TotalsRow({ rows, columns, onAddRow }: TotalsRowProps) {
  const { t } = useTranslation('sales', { keyPrefix: 'lines' });
  // Worked out once for the row; each column then picks its own figure, and one without `total`
  // leaves its cell empty.
  const totals = lineTotals(rows);
  return (
    <tfoot>
      <tr>
        <td />
        <td>
          <div className="side-by-side">
            {onAddRow && (
              <Button size="small" startIcon={<Add />} onClick={onAddRow}>
                {t('addRow')}
              </Button>
            )}
            <span className="name" style={{ textAlign: 'end' }}>
              {t('total')}
            </span>
          </div>
        </td>
        {columns.map(({ key, total }) => (
          <td key={key} className="text end" data-total={key} title={total?.(totals)}>
            {total?.(totals)}
          </td>
        ))}
        <td />
      </tr>
    </tfoot>
  );
}
