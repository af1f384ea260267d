import { borvik } from '@renderer/bridge';
import { RESTORE_CANCELED } from '@shared/ipc/operations/backup';
import { openAndRestart } from '../companies/open-company';
import { hasSucceeded, type Outcome } from './outcome';

interface Words {
  done: string;
  failed: string;
}

/**
 * Restores a backup, for which the core may ask, and answers nothing when the user gave up. One of other books becomes a
 * company of its own, if the user agrees, and the program starts again to open it.
 */
export async function restoreBackup(path: string | undefined, { done, failed }: Words): Promise<Outcome | undefined> {
  const reply = await borvik.db.BACKUP_RESTORE(path);
  if ('company' in reply && reply.company) {
    await openAndRestart(reply.company);
    return { ok: true, text: reply.message };
  }
  if (hasSucceeded(reply)) return { ok: true, replaced: true, text: reply.message || done };
  return reply.message === RESTORE_CANCELED ? undefined : { ok: false, text: reply.message || failed };
}
