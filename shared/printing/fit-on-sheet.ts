/** Marks the block that shall take one sheet if it can, and a table that must not be wider than that block. */
export const ONE_SHEET = 'data-one-sheet';
export const KEEPS_WIDTH = 'data-keeps-width';

/**
 * Sets a drawn document a little smaller where its last lines would need another sheet, and a table whose columns would
 * reach over the edge. Only the browser knows how much room a text takes in the fonts of this computer. What is too
 * long for one sheet is set on two where that is enough, and else keeps its size. This function is also injected as
 * text, so it must not use anything outside itself.
 */
export function fitOnSheet(page: Document = document): void {
  const SMALLEST_SCALE = 0.75;
  const SMALLEST_TYPE_PX = 9;
  /** Thin lines between columns stay as thick as they are. */
  const SHARE_WITHOUT_LINES = 0.985;

  const { body, documentElement } = page;
  const styleOf = (element: Element) => page.defaultView!.getComputedStyle(element);
  const pixels = (...lengths: string[]) => lengths.reduce((sum, length) => sum + (Number.parseFloat(length) || 0), 0);
  const marked = (parent: ParentNode, attribute: string) => [...parent.querySelectorAll<HTMLElement>(`[${attribute}]`)];
  const zoom = ({ style }: HTMLElement, scale: number, usual = 1) => {
    style.zoom = scale < 1 ? (scale * usual).toFixed(3) : '';
  };

  // A batch is hidden from the screen, and can only be measured while it shows.
  body.style.display = 'block';
  for (const element of [...marked(page, 'data-one-sheet'), ...marked(page, 'data-keeps-width')]) zoom(element, 1);
  const sheet = styleOf(documentElement);
  const margins = styleOf(body);
  const paper = pixels(sheet.minHeight) - pixels(sheet.paddingTop, sheet.paddingBottom) - 2;
  const room = paper - pixels(margins.marginTop, margins.marginBottom);

  const blocks = marked(page, 'data-one-sheet').map((element) => {
    const { width, height } = element.getBoundingClientRect();
    const tables = marked(element, 'data-keeps-width')
      .map((table) => ({ table, box: table.getBoundingClientRect() }))
      .filter(({ box }) => box.width > width * 1.001)
      .map(({ table, box }) => ({ table, height: box.height, share: (SHARE_WITHOUT_LINES * width) / box.width }));
    const saved = tables.reduce((sum, table) => sum + table.height * (1 - table.share), 0);
    const { fontSize, zoom: usual } = styleOf(element);
    const smallest = Math.max(SMALLEST_SCALE, SMALLEST_TYPE_PX / pixels(fontSize));
    const fullHeight = height - saved;
    return {
      element,
      tables,
      usual: Number(usual) || 1,
      smallest,
      scale: 1,
      fullHeight,
      height: fullHeight,
      fails: false,
    };
  });

  const draw = (block: (typeof blocks)[number], scale: number) => {
    block.scale = scale;
    zoom(block.element, scale, block.usual);
    // A smaller document has more room for its columns.
    for (const { table, share } of block.tables) zoom(table, share / scale);
  };

  // All are changed before any is measured again: each change to and fro lays the whole batch out anew.
  let waiting = blocks.filter(({ height, tables }) => height > room || tables.length > 0);
  while (waiting.length > 0) {
    for (const block of waiting) {
      const scale = block.height > room ? block.scale * 0.995 * (room / block.height) ** 0.75 : block.scale;
      block.fails = scale < block.smallest;
      draw(block, block.fails ? 1 : scale);
    }
    waiting = waiting.filter(({ fails }) => !fails);
    for (const block of waiting) block.height = block.element.getBoundingClientRect().height;
    waiting = waiting.filter(({ height }) => height > room);
  }

  // Laid out in columns as high as a sheet, a document breaks as it will on paper.
  const aboveTwoSheets = (some: typeof blocks) => {
    const styles = some.map(({ element }) => element.style.cssText);
    // The browser repeats the head of a table on paper only.
    const repeated = some.map(({ element }) =>
      [...element.querySelectorAll('thead, tfoot')].reduce((sum, row) => sum + row.getBoundingClientRect().height, 0),
    );
    some.forEach(({ element, scale, usual }, place) => {
      const height = (paper - repeated[place]!) / (scale * usual);
      element.style.cssText += `;columns:1;column-gap:0;column-fill:auto;height:${height}px`;
    });
    const above = some.filter(({ element }) => element.scrollWidth > 2.5 * element.clientWidth);
    some.forEach(({ element }, place) => {
      element.style.cssText = styles[place]!;
    });
    return above;
  };
  waiting = aboveTwoSheets(blocks.filter(({ fails, fullHeight }) => fails && fullHeight < 3 * room));
  while (waiting.length > 0) {
    for (const block of waiting) {
      const scale = block.scale * 0.95;
      draw(block, scale < block.smallest ? 1 : scale);
    }
    waiting = aboveTwoSheets(waiting.filter(({ scale }) => scale < 1));
  }
  body.style.display = '';
}
