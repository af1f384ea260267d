/** The few elements that the themes are built of. Content is HTML already, and whatever is empty or false drops out. */

export type Content = string | false | undefined | readonly Content[];
export type Align = 'left' | 'center' | 'right';

export interface Look {
  class?: Content;
  style?: Content;
  /** In per cent. */
  width?: number;
  align?: Align;
  valign?: 'top' | 'middle' | 'bottom';
  /** Further attributes, written out. */
  with?: string;
}

export function joined(content: Content, separator = ''): string {
  if (!content || typeof content === 'string') return content || '';
  return content
    .map((part) => joined(part, separator))
    .filter(Boolean)
    .join(separator);
}

function attributes(look: Look): string {
  const { width, align, valign } = look;
  const classes = joined(look.class, ' ');
  const style = joined(
    [
      width !== undefined && `width:${width}%`,
      align && `text-align:${align}`,
      valign && `vertical-align:${valign}`,
      look.style,
    ],
    ';',
  );
  return joined([classes && ` class="${classes}"`, style && ` style="${style}"`, look.with && ` ${look.with}`]);
}

const element =
  (name: string) =>
  (content?: Content, look?: Look): string =>
    `<${name}${look ? attributes(look) : ''}>${joined(content)}</${name}>`;

export const div = element('div');
export const p = element('p');
export const bold = element('b');
export const td = element('td');
export const th = element('th');
export const tr = element('tr');
export const thead = element('thead');
export const tbody = element('tbody');
export const tfoot = element('tfoot');

/** As wide as its content. */
export const narrowTable = element('table');

export const table = (rows: Content, look?: Look): string => narrowTable(rows, { width: 100, ...look });

/** A table of one row. */
export const columns = (cells: Content, look?: Look): string => table(tr(cells), look);

/** A row of one cell. */
export const row = (content: Content, look?: Look): string => tr(td(content, look));

/** A paragraph for each text that is not empty. */
export const paragraphs = (texts: readonly Content[], look?: Look): string =>
  joined(texts.map((text) => text && p(text, look)));

export const image = (source: string, style: string): string => `<img src="${source}" alt="" style="${style}">`;

/** The classes that draw a thin grey line along these sides of a cell. */
export const ruled = (...sides: ('Top' | 'Right' | 'Bottom' | 'Left')[]): string =>
  [...sides.map((side) => `border${side}ForTxn`), 'borderColorGrey'].join(' ');

export const ALL_RULED = ruled('Top', 'Right', 'Bottom', 'Left');

/** A cell that holds a whole block. */
export const holder = (content: Content, width: number, rules?: Content): string =>
  td(content, { width, valign: 'top', class: ['noPadding', rules] });

export const ON_ONE_PAGE = { class: 'onOnePage' } satisfies Look;

/** For the last block of a document: on a sheet of its own it would tell nobody what was signed. */
export const WITH_THE_REST = { class: 'onOnePage withTheRest' } satisfies Look;

/** A text that goes on the next line as a whole rather than in two parts. */
export const whole = (text: string | undefined): string => (text ? `<span class="whole">${text}</span>` : '');
