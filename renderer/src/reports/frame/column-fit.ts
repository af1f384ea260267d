import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { fitToContent, givenWidth } from '@renderer/foundation/reports/column-widths';
import type { Measure } from '@renderer/foundation/reports/text-width';
import { sumOf } from '@shared/format/lenient-numbers';
import { LOW_VALUE_FIELDS } from './column-order';

/** What a window of 1,024 pixels has left beside the navigation. */
const LEAST_ROOM = 740;

/** The columns of a wide report give way to each other. */
export function fitColumns(
  columns: GridColumn[],
  rows: readonly object[],
  totals: Readonly<Record<string, unknown>> | undefined,
  measure?: Measure,
): GridColumn[] {
  const shown = columns.filter(({ field }) => !LOW_VALUE_FIELDS.includes(field));
  return sumOf(shown, givenWidth) <= LEAST_ROOM ? columns : fitToContent(columns, rows, totals, measure);
}
