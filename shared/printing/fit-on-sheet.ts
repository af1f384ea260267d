/** Marks the block that shall take one sheet if it can, and a table that must not be wider than that block. */
export const ONE_SHEET = 'data-one-sheet';
export const KEEPS_WIDTH = 'data-keeps-width';

/**
 * Sets a drawn document a little smaller where its last lines would need another sheet, and a table whose columns would
 * reach over the edge. Only the browser knows how much room a text takes in the fonts of this computer. A document for
 * which that is not enough keeps its size and its sheets. This function is also injected as text, so it must not use
 * anything outside itself.
 */
export function fitOnSheet(page: Document = document): void {
  const SMALLEST_SCALE = 0.75;
  const SMALLEST_TYPE_PX = 9;
  /** Thin lines between columns stay as thick as they are. */
  const LINES_SHARE = 0.985;

  const { body, documentElement } = page;
  const styleOf = (element: Element) => page.defaultView!.getComputedStyle(element);
  const pixels = (...lengths: string[]) => lengths.reduce((sum, length) => sum + (Number.parseFloat(length) || 0), 0);
  const scaled = (scale: number) => (scale < 1 ? scale.toFixed(3) : '');

  // A batch is hidden from the screen, and can only be measured while it shows.
  body.style.display = 'block';
  const marked = [...page.querySelectorAll<HTMLElement>('[data-one-sheet], [data-keeps-width]')];
  for (const { style } of marked) style.zoom = '';
  const blocks = [...page.querySelectorAll<HTMLElement>('[data-one-sheet]')].map((element) => {
    const { zoom, fontSize } = styleOf(element);
    const { width } = element.getBoundingClientRect();
    const tables = [...element.querySelectorAll<HTMLElement>('[data-keeps-width]')].map((table) => ({
      table,
      share: width / table.getBoundingClientRect().width,
    }));
    const smallest = Math.max(SMALLEST_SCALE, SMALLEST_TYPE_PX / pixels(fontSize));
    return { element, tables, smallest, ownZoom: Number(zoom) || 1, scale: 1 };
  });
  function draw({ element, tables, ownZoom, scale }: (typeof blocks)[number]) {
    element.style.zoom = scale < 1 ? scaled(ownZoom * scale) : '';
    // A smaller document has more room for its columns.
    for (const { table, share } of tables)
      table.style.zoom = share < 0.999 ? scaled((LINES_SHARE * share) / scale) : '';
  }
  blocks.forEach(draw);

  const sheet = styleOf(documentElement);
  const { marginTop, marginBottom } = styleOf(body);
  const room = pixels(sheet.minHeight) - pixels(sheet.paddingTop, sheet.paddingBottom, marginTop, marginBottom) - 2;
  for (let waiting = blocks; waiting.length > 0; ) {
    const heights = waiting.map(({ element }) => element.getBoundingClientRect().height);
    waiting = waiting.filter((block, index) => {
      const share = room / heights[index]!;
      if (share >= 1) return false;
      const scale = block.scale * 0.995 * share ** 0.6;
      const fits = scale >= block.smallest;
      block.scale = fits ? scale : 1;
      draw(block);
      return fits;
    });
  }
  body.style.display = '';
}
