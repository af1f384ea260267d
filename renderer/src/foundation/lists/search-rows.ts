import { asSought } from '@shared/format/as-seen';

type Text = string | null | undefined;

const contain = (texts: readonly Text[], wanted: string) => texts.some((text) => asSought(text).includes(wanted));

/** Whether any of the texts contains the search, ignoring case. A blank search finds everything. */
export function matchesSearch(texts: readonly Text[], search: string): boolean {
  const wanted = asSought(search);
  return !wanted || contain(texts, wanted);
}

/** The rows that the search finds by their texts. */
export function searchRows<Row>(
  rows: readonly Row[],
  search: string,
  textsOf: (row: Row) => readonly Text[],
): readonly Row[] {
  const wanted = asSought(search);
  return wanted ? rows.filter((row) => contain(textsOf(row), wanted)) : rows;
}
