import { type GridColumn, isControlField } from '@renderer/foundation/grid/grid-column';
import { type Measure, textWidth } from './text-width';
import { columnValue } from './to-report-document';

const CELL_PADDING = 17;
const SORT_ARROW = 10;
const CHIP_PADDING = 24;
/** Longer ones may be cut down to this before the grid scrolls sideways. */
const LONG = { text: 130, name: 180 };
/** A longer name asks for no more room than this. */
const LONGEST_NAME = 440;
/** So many different texts tell how long a column's are. */
const SAMPLE = 200;

export const givenWidth = ({ flex, width, minWidth }: GridColumn): number => (flex ? minWidth : width) ?? 0;

function shownText(column: GridColumn, value: unknown, row: object): string {
  const format = column.valueFormatter as ((value: unknown, row: object) => unknown) | undefined;
  return String((format ? format(value, row) : value) ?? '');
}

/** The rows with the least and the greatest figure: one of them has the longest. */
function extremeRows(column: GridColumn, rows: readonly object[]): object[] {
  const least = { figure: 0, row: rows[0] };
  const greatest = { ...least };
  for (const row of rows) {
    const figure = Number(columnValue(column, row));
    if (figure < least.figure) Object.assign(least, { figure, row });
    if (figure > greatest.figure) Object.assign(greatest, { figure, row });
  }
  return [least.row, greatest.row].filter((row) => row !== undefined);
}

/** The wider line of a header that is broken where that makes it narrowest. */
const brokenHeaderWidth = (title: string, measure: Measure): number => {
  const words = title.split(' ');
  const lines = (place: number) => [words.slice(0, place), words.slice(place)].map((line) => line.join(' '));
  return Math.min(...words.map((_, place) => Math.max(...lines(place).map((line) => measure(line, 'tableHeader')))));
};

/** From the last row, with its highest number, back. */
function lastTexts(column: GridColumn, rows: readonly object[]): Set<string> {
  const texts = new Set<string>();
  for (let place = rows.length - 1; place >= 0 && texts.size < SAMPLE; place--) {
    texts.add(shownText(column, columnValue(column, rows[place]!), rows[place]!));
  }
  return texts;
}

/** Names differ in length more than other texts do, so all of them are looked at. */
function longestTexts(column: GridColumn, rows: readonly object[]): string[] {
  const texts = new Set(rows.map((row) => shownText(column, columnValue(column, row), row)));
  return [...texts].sort((a, b) => b.length - a.length).slice(0, SAMPLE);
}

/** What the column needs to show everything in one line, and what it can do with. */
function widthsOf(column: GridColumn, rows: readonly object[], total: unknown, measure: Measure) {
  const { headerName = '', cellClassName, renderCell } = column;
  const isFigure = column.type === 'number';
  // A long name may be cut, but a cut figure would read as another.
  const mayBeCut = !isFigure && column.align !== 'right';
  // What takes the spare room of its grid is a name.
  const isName = mayBeCut && Boolean(column.flex);
  const texts = isName ? longestTexts(column, rows) : lastTexts(column, isFigure ? extremeRows(column, rows) : rows);
  // A coloured cell is as bold as the totals.
  const longest = Math.max(0, ...[...texts].map((text) => measure(text, cellClassName ? 'total' : 'body1')));
  const cells = longest + (renderCell ? CHIP_PADDING : 0);
  const totals = total === undefined ? 0 : measure(shownText(column, total, {}), 'total');
  const content = mayBeCut ? Math.min(cells, isName ? LONGEST_NAME : givenWidth(column)) : cells;
  const widthWith = (header: number, content: number) =>
    Math.ceil(Math.max(header + SORT_ARROW, totals, content) + CELL_PADDING);
  return {
    whole: widthWith(measure(headerName, 'tableHeader'), content),
    least: widthWith(
      brokenHeaderWidth(headerName, measure),
      mayBeCut ? Math.min(content, isName ? LONG.name : LONG.text) : content,
    ),
  };
}

/**
 * The columns share the room by what they need to show everything. Where there is too little of it, headers take a
 * second line and long texts are cut, and only then does the grid scroll sideways.
 */
export const fitToContent = <Column extends GridColumn>(
  columns: readonly Column[],
  rows: readonly object[],
  totals?: Readonly<Record<string, unknown>>,
  measure = textWidth,
): Column[] =>
  columns.map((column) => {
    if (isControlField(column.field) || column.resizable === false) return column;
    const { whole, least } = widthsOf(column, rows, totals?.[column.field], measure);
    return { ...column, flex: whole, minWidth: least };
  });
