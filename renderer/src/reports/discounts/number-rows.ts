/** Documents carry these numbers; a grid numbers its rows as they are sorted. */
export const numberRows = <Row>(rows: readonly Row[]) => rows.map((row, place) => ({ ...row, sno: place + 1 }));
