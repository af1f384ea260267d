import { type DataSource, getRequiredDataSource, type NoPromise } from '@main/db/data-source';
import { ok, orFailure, raisingLogged } from './result';

/** The open company, for the requests that say in these words that there is none. */
export const initializedCompany = (): DataSource => getRequiredDataSource('Database not initialized');

/** Runs the work in the open company; what it raises goes into the log under these words, and on to the window. */
export const inCompany = <Answer>(what: string, work: (db: DataSource) => NoPromise<Answer>): Answer =>
  raisingLogged<Answer>(what, () => work(initializedCompany()));

/** `{ ok: true, data }` or a failure. The log tells a failure of the `work` from a `request` without a company. */
export const writeInCompany = <Data>(
  write: (db: DataSource) => Data,
  fallbackMessage: string,
  logAs: { request: string; work: string },
) =>
  orFailure(
    () => {
      const db = initializedCompany();
      return orFailure(() => ok(write(db)), fallbackMessage, logAs.work);
    },
    fallbackMessage,
    logAs.request,
  );
