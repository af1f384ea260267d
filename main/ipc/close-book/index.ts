/*
 * Answers the window's close-book requests: whether a day can be closed, the closing itself and
 * the list of its backups. The two lookups wrap their data in dataReply, while run passes on the
 * reply of closeBook unchanged.
 */
import { createCloseBookBackup, listCloseBookBackups } from '@main/company-file/close-book-backups';
import { getDatabasePath } from '@main/company-file/open-company';
import { getRequiredDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { canCloseBook } from '@main/repositories/close-book/condense-books';
import { closeBook } from '@main/services/close-book';
import type { CloseBookResult, CloseBookRunRequest } from '@shared/ipc/operations/close-book';
import { defineArea } from '../area';
import { dataReply } from '../result';

const area = defineArea({
  CLOSE_BOOK_CAN_CLOSE: (day) => dataReply(() => canCloseBook(getRequiredDataSource(), day)),
  CLOSE_BOOK_RUN: run,
  CLOSE_BOOK_BACKUPS_GET: () => dataReply(() => listCloseBookBackups(getDatabasePath())),
});

export const IMPLEMENTED_CLOSE_BOOK_CHANNELS = area.channels;
export const registerCloseBookIpcHandlers = area.register;

async function run({ closingDate, prefixes }: CloseBookRunRequest): Promise<CloseBookResult> {
  // Passed as a function, so that closeBook settles when the copy is made; the path of the open
  // company is read only at that moment.
  const backup = () => createCloseBookBackup(getRequiredDataSource().path, closingDate);
  const result = await closeBook(closingDate, { prefixes, backup });
  if (result.ok) logger.info(`Book closed at ${closingDate}; backup ${result.backupPath}`);
  return result;
}
