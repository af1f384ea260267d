/** Pages are put together by position: a text replacement would read "$&" in a name or an amount as an order. */

export const htmlPage = (title: string, styles: string, body: string): string =>
  `<!DOCTYPE html>\n<html><head><meta charset="UTF-8"><title>${title}</title>\n${styles}\n</head><body>${body}</body></html>`;

/** A page without a head gets the addition in front. */
export function appendToHead(page: string, addition: string): string {
  const end = Math.max(0, page.search(/<\/head\s*>/i));
  return page.slice(0, end) + addition + page.slice(end);
}

/** What stands between the body tags; all of a text that has none. */
export function bodyOf(page: string): string {
  const opening = /<body\b[^>]*>/i.exec(page);
  const closing = [...page.matchAll(/<\/body\s*>/gi)].at(-1);
  return opening && closing ? page.slice(opening.index + opening[0].length, closing.index) : page;
}
