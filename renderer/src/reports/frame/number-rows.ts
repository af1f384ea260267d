/** The rows with their places, under the field that the number columns of reports bear. */
export const numberRows = <Row>(rows: readonly Row[]) => rows.map((row, place) => ({ ...row, sno: place + 1 }));
