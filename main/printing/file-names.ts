const LONGEST_TITLE = 80;

/** A document's title as a file may be named on every system; the fallback when nothing of it is left. */
export function titleForFile(title: string, fallback: string): string {
  const plain = title.replace(/\.pdf$/i, '').replace(/[^\p{L}\p{M}\p{N} ._-]+/gu, '_');
  return plain.replace(/^[ .]+|[ .]+$/g, '').slice(0, LONGEST_TITLE) || fallback;
}

/** A name to propose in a save dialog. A document's number may hold what no file name can: "INV/25-7". */
export const safeFileName = (name: string): string => name.replace(/[/\\:*?"<>|\p{Cc}]/gu, '_');
