import { MyDouble } from '../../format/my-double';
import { printNumber } from '../print-text';
import type { ThermalSettings } from './receipt-settings';

type Align = 'left' | 'center' | 'right';

export const BOLD = 'bold';
/** Twice as wide as other text. */
export const LARGE = 'large';
type Style = typeof BOLD | typeof LARGE;

/** One printed line. A plain one is filled up with blanks; a marked one has its bare text and an alignment. */
export interface ReceiptRow {
  text: string;
  align?: Align;
  style?: Style;
}

export interface Column {
  text: string;
  /** It may have a fraction. */
  width: number;
  align?: Align;
  /** Its last character stays blank. */
  gap?: boolean;
}

/** A column with a gap needs room for one character beside it. */
export const NARROWEST_COLUMN = 2;

/** An amount without symbol or grouping. */
export const amt = (amount: unknown): string => MyDouble.getAmountForThermalPrinter(printNumber(amount));

/** A control character in a name would be a command to the printer, or a line that nobody counted. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
const clean = (text: string): string => text.replace(/[\u0000-\u001f\u007f]/g, ' ');

/** An odd blank of a centred text goes behind it. */
export function fill(text: string, width: number, align: Align = 'left'): string {
  const blanks = Math.max(0, Math.ceil(width) - text.length);
  const before = { left: 0, center: Math.floor(blanks / 2), right: blanks }[align];
  return ' '.repeat(before) + text + ' '.repeat(blanks - before);
}

/** The lines that a text takes, broken at blanks. Only a word that is longer than a line is cut; an empty text is one line. */
function linesOf(text: string, width: number): string[] {
  const most = Math.max(1, Math.trunc(width));
  const lines: string[] = [];
  let rest = text;
  while (rest.length > most) {
    const blank = rest.lastIndexOf(' ', most);
    const end = rest.slice(0, blank + 1).trim() ? blank : most;
    lines.push(rest.slice(0, end));
    rest = rest.slice(end).trimStart();
  }
  return [...lines, rest];
}

/** The room for text in a column. */
const roomIn = ({ width, gap }: Column): number => (gap ? Math.ceil(width) - 1 : Math.trunc(width));

export const keepsWords = (column: Column): boolean =>
  clean(column.text)
    .split(' ')
    .every((word) => word.length <= roomIn(column));

/** Figures at the right edges of their columns. One that is too long pushes those before it to the left. */
export function inLine(figures: readonly Column[]): string {
  let line = '';
  let behind = 0;
  for (const column of figures.toReversed()) {
    const text = clean(column.text);
    const blanks = Math.max(behind + (column.gap ? 1 : 0) - line.length, line ? 1 : 0);
    if (text) line = text + ' '.repeat(blanks) + line;
    behind += column.width;
  }
  return line;
}

/** Collects the rows of one copy, none of them wider than the roll. */
export class V8ThermalText {
  readonly rows: ReceiptRow[] = [];
  readonly width: number;
  readonly #withMarks: boolean;

  constructor({ columns, escPos }: Pick<ThermalSettings, 'columns' | 'escPos'>) {
    this.width = columns;
    this.#withMarks = escPos;
  }

  printText(text: string, align: Align = 'left'): void {
    for (const piece of linesOf(clean(text), this.width)) this.rows.push({ text: fill(piece, this.width, align) });
  }

  printTextOnLeft(text: string): void {
    this.printText(text, 'left');
  }

  printTextOnRight(text: string): void {
    this.printText(text, 'right');
  }

  printTextInCenter(text: string): void {
    this.printText(text, 'center');
  }

  /** Each line of a text on rows of its own; a blank text prints nothing. */
  printLines(text: string | undefined, align?: Align): void {
    if (text?.trim()) for (const line of text.split('\n')) this.printText(line, align);
  }

  /** Centred. */
  printHeading(text: string, style: Style): void {
    if (this.#withMarks) {
      const width = style === LARGE ? Math.floor(this.width / 2) : this.width;
      for (const piece of linesOf(clean(text), width)) this.rows.push({ text: piece, align: 'center', style });
    } else this.printTextInCenter(text);
  }

  printDashLine(): void {
    this.printText('-'.repeat(this.width));
  }

  /** Each text that is too long goes on under itself. Columns narrower than the roll stand at the given side of it. */
  printColumns(columns: Column[], side: Align = 'left'): void {
    const cells = columns.map((column) =>
      linesOf(clean(column.text), roomIn(column)).map((line) =>
        fill(line + (column.gap ? ' ' : ''), column.width, column.align),
      ),
    );
    const height = Math.max(...cells.map((lines) => lines.length));
    for (let line = 0; line < height; line++)
      this.printText(cells.map((lines, index) => lines[line] ?? fill('', columns[index]!.width)).join(''), side);
  }

  /** The second text ends the first row, and the first wraps before it, or stands above it where that takes less paper. */
  printIn2Cols(first: string, second: string, width = this.width, side: Align = 'left'): void {
    const room = width - second.length;
    const beside = { text: first, width: room, gap: true };
    const above = linesOf(clean(first), width);
    if (keepsWords(beside) && linesOf(clean(first), roomIn(beside)).length <= above.length + 1)
      this.printColumns([beside, { text: second, width: second.length }], side);
    else {
      if (first) this.printColumns([{ text: first, width }], side);
      this.printTextOnRight(second);
    }
  }
}
