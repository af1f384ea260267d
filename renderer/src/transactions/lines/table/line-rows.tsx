/*
 * Draws a chosen part of the lines and fills the room of the others with empty rows, so that the
 * scroll height stays that of the whole bill. The visible range, the active line and the
 * unfinished lines are merged into one sorted list of indexes, and each drawn line is preceded by
 * a gap for what was skipped.
 */
import { useVisibleRows } from '@renderer/foundation/state/use-visible-rows';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import type { ComponentProps } from 'react';
import { hasItem, hasWrong, type TxnLineRow } from '../../amounts/line-row';
import type { StockView } from '../item-picker/stock-view';
import type { Rows } from '../rules/grid-rows';
import { hasWrongSerials, missingTracking } from '../rules/tracked-lines';
import { LineRow } from './line-row';
import { ROW_HEIGHT } from './table-frame';

interface LineRowsProps extends Pick<ComponentProps<typeof LineRow>, 'scope' | 'columns' | 'onPicked' | 'onRemove'> {
  rows: Rows;
  box: HTMLElement | null;
  activeIndex: number | null;
  stockOf: (row: TxnLineRow) => StockView | null;
}

/**
 * With 0 and 20 drawn next to each other in the list, the gap before 20 stands for 20 - 0 - 1 = 19
 * rows. Neighbours get none.
 */
const gap = (key: string, rows: number) =>
  rows > 0 && (
    <tr key={key} className="gap" style={{ height: rows * ROW_HEIGHT }}>
      <td />
    </tr>
  );

/**
 * Only the lines in sight are drawn, and those that the focus may go to: the one in use with its neighbours, the first,
 * the last, and any that a refused save leads to.
 */
export function LineRows({ rows, box, activeIndex, stockOf, ...line }: LineRowsProps) {
  const { first, end } = useVisibleRows(box, ROW_HEIGHT, rows.length);
  const inSight = Array.from({ length: end - first }, (_, offset) => first + offset);
  const inUse = activeIndex === null ? [] : [activeIndex - 1, activeIndex, activeIndex + 1];
  const isDone = (row: TxnLineRow) =>
    hasItem(row) &&
    !hasWrong(row) &&
    (row.description ?? '').length <= DESCRIPTION_MAX &&
    !hasWrongSerials(row, line.scope.txnType) &&
    !missingTracking(row, line.scope);
  const toMend = rows.flatMap((row, index) => (isDone(row) ? [] : index));
  // The set drops doubles, and the filter drops places outside the bill, such as -1 before the
  // first line or when there are no lines.
  const drawn = [...new Set([0, ...inSight, ...inUse, ...toMend, rows.length - 1])]
    .filter((index) => rows[index])
    .sort((a, b) => a - b);

  return drawn.flatMap((index, place) => {
    const row = rows[index]!;
    const stock = stockOf(row);
    return [
      gap(`before ${row.id}`, index - (drawn[place - 1] ?? -1) - 1),
      <LineRow key={row.id} {...line} row={row} index={index} stockText={stock?.text} stockLow={stock?.low} />,
    ];
  });
}
