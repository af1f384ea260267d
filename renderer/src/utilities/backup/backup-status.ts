import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { BackupStatus } from '@shared/ipc/operations/backup';

/** Null when it cannot be read: backing up and restoring work without it. */
export async function loadBackupStatus(): Promise<BackupStatus | null> {
  try {
    return accepted(await borvik.db.BACKUP_STATUS_GET()).data ?? null;
  } catch {
    return null;
  }
}

export function formatBackupTime(time: string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return time;
  return date.toLocaleString(undefined, {
    day: 'numeric',
    month: 'short',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  });
}
