const LONGEST_TITLE = 80;

/** A document's title as a file may be named on every system; the fallback when nothing of it is left. */
export function titleForFile(title: string, fallback: string): string {
  const plain = title.replace(/\.pdf$/i, '').replace(/[^\p{L}\p{M}\p{N} ._-]+/gu, '_');
  return plain.replace(/^[ .]+|[ .]+$/g, '').slice(0, LONGEST_TITLE) || fallback;
}
