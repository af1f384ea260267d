import type { GridRowId } from '@mui/x-data-grid';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';

interface BulkRow {
  id: GridRowId;
  label: string;
}

/** What became of each row of a bulk action, in the order of the rows. */
export interface BulkOutcome {
  done: BulkRow[];
  refused: (BulkRow & { reason: string })[];
}

interface PerRowOptions<Row, Answer> {
  idOf: (row: Row) => GridRowId;
  labelOf: (row: Row) => string;
  run: (row: Row) => Promise<Answer>;
  /** Why the answer is a refusal, or nothing when the row is done. */
  failureOf: (answer: Answer) => string | null | undefined;
  fallback?: string;
}

/** Sends one request for each row, in order; a refused row does not stop the rest. */
export async function runPerRow<Row, Answer>(
  rows: readonly Row[],
  { idOf, labelOf, run, failureOf, fallback = 'The operation failed.' }: PerRowOptions<Row, Answer>,
): Promise<BulkOutcome> {
  const outcome: BulkOutcome = { done: [], refused: [] };
  for (const row of rows) {
    const told = { id: idOf(row), label: labelOf(row) };
    let reason: string | null | undefined;
    try {
      reason = failureOf(await run(row));
    } catch (error) {
      reason = ipcErrorMessage(error, fallback);
    }
    if (reason) outcome.refused.push({ ...told, reason });
    else outcome.done.push(told);
  }
  return outcome;
}
