import { inTurnWithBackups } from '@main/company-file/staging';
import { getRequiredDataSource } from '@main/db/data-source';
import { fileWords } from '@main/db/file-trouble';
import { logger } from '@main/logger';
import { closingAt } from '@main/repositories/close-book/closing';
import { canCloseBook, condenseBooks, StepFailed } from '@main/repositories/close-book/condense-books';
import { errorText } from '@main/support/error-text';
import { runningRequestsEnded } from '@main/support/running-requests';
import type { CloseBookPrefixes, CloseBookResult } from '@shared/ipc/operations/close-book';
import { isCloseBookRunning, runAsCloseBook } from './close-book-state';

const REQUEST_PATIENCE_MS = 30_000;

interface CloseBookOptions {
  prefixes?: CloseBookPrefixes;
  /** Writes a copy of the company file and answers its path. */
  backup?: () => Promise<string>;
}

const failed = (step: string, error: string): CloseBookResult => ({ ok: false, step, error });

/**
 * Closes the book of the open company at the end of a day. New requests are refused meanwhile, and running ones end
 * first, so the copy holds exactly what is then condensed.
 */
export async function closeBook(day: string, options: CloseBookOptions = {}): Promise<CloseBookResult> {
  if (isCloseBookRunning()) return failed('start', 'A close book is already in progress.');
  return runAsCloseBook(async () => {
    if (!(await runningRequestsEnded(REQUEST_PATIENCE_MS))) {
      return failed('start', 'Something else is still at work. Please try again when it has finished.');
    }
    return inTurnWithBackups(() => copyAndCondense(day, options));
  });
}

async function copyAndCondense(day: string, { prefixes, backup }: CloseBookOptions): Promise<CloseBookResult> {
  const db = getRequiredDataSource();
  const closing = closingAt(day);
  if (!canCloseBook(db, day)) {
    return failed('check', 'Cannot close the book on this date: linked opening-balance payments exist after it.');
  }
  let backupPath: string | undefined;
  try {
    backupPath = await backup?.();
  } catch (error) {
    return failed('backup', `Backup failed, nothing was changed: ${fileWords(error)}`);
  }
  try {
    condenseBooks(db, closing, prefixes);
    return { ok: true, backupPath, closingDate: day, openingDate: closing.openingDay };
  } catch (error) {
    const step = error instanceof StepFailed ? error.step : 'unknown';
    logger.error(`Close book failed at "${step}": ${errorText(error)}`);
    return { ...failed(step, errorText(error)), backupPath };
  }
}
