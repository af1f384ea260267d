import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';

/** Backing up and restoring work without it. */
export const loadBackupStatus = async () => accepted(await borvik.db.BACKUP_STATUS_GET()).data;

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
