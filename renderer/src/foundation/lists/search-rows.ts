type Text = string | null | undefined;

/** The rows in which any of the texts contains the search, ignoring case; all rows for a blank search. */
export function searchRows<Row>(
  rows: readonly Row[],
  search: string,
  textsOf: (row: Row) => readonly Text[],
): readonly Row[] {
  const wanted = search.trim().toLowerCase();
  if (!wanted) return rows;
  return rows.filter((row) => textsOf(row).some((text) => text?.toLowerCase().includes(wanted)));
}
