type Text = string | null | undefined;

/** The rows of which some text holds what is searched for, in either letter case; all for a blank search. */
export function searchRows<Row>(
  rows: readonly Row[],
  search: string,
  textsOf: (row: Row) => readonly Text[],
): readonly Row[] {
  const wanted = search.trim().toLowerCase();
  if (!wanted) return rows;
  return rows.filter((row) => textsOf(row).some((text) => text?.toLowerCase().includes(wanted)));
}
