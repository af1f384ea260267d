import { listCompanyBackups } from '@main/company-file/company-backups';
import type { DataSource } from '@main/db/data-source';
import { MANUAL_BACKUP_LAST_KEY } from '@main/repositories/settings/key-kinds';
import { readSettings } from '@main/repositories/settings/settings-store';
import type { BackupStatus } from '@shared/ipc/operations/backup';
import { Queries } from '@shared/settings/keys';

export const AUTO_BACKUP_KEYS = {
  enabled: Queries.SETTING_AUTO_BACKUP_ENABLED,
  periodDays: Queries.SETTING_AUTO_BACKUP_DURATION_DAYS,
  last: Queries.SETTING_AUTO_BACKUP_LAST_BACKUP,
} as const;

const DEFAULT_PERIOD_DAYS = 7;

/** How the last automatic backup failed. The next start tries again within a minute, so nothing is stored. */
let autoFailure: BackupStatus['autoFailure'] = null;

export function noteAutoBackup(failure: BackupStatus['autoFailure']): void {
  autoFailure = failure;
}

/** Older releases stored the local time without a zone, and such a text is read as that. */
function settingTimeIso(stored: unknown): string | null {
  const time = new Date(
    String(stored ?? '')
      .trim()
      .replace(/^(\d{4}-\d\d-\d\d) (\d\d:\d\d:\d\d)$/, '$1T$2'),
  );
  return Number.isNaN(time.getTime()) ? null : time.toISOString();
}

type Stored = ReturnType<typeof readSettings>;

function autoBackupFrom(stored: Stored): BackupStatus['autoBackup'] {
  const days = Number(stored[AUTO_BACKUP_KEYS.periodDays]);
  return {
    enabled: stored[AUTO_BACKUP_KEYS.enabled] === '1',
    periodDays: Number.isFinite(days) && days >= 1 ? Math.floor(days) : DEFAULT_PERIOD_DAYS,
    lastAt: settingTimeIso(stored[AUTO_BACKUP_KEYS.last]),
  };
}

function backupStatusFrom(stored: Stored, backups: BackupStatus['backups']): BackupStatus {
  const autoBackup = autoBackupFrom(stored);
  const manualAt = settingTimeIso(stored[MANUAL_BACKUP_LAST_KEY]);
  const isManual = manualAt !== null && manualAt >= (autoBackup.lastAt ?? '');
  return {
    lastBackupAt: isManual ? manualAt : autoBackup.lastAt,
    lastBackupKind: isManual ? 'manual' : autoBackup.lastAt ? 'auto' : null,
    autoBackup,
    autoFailure,
    backups,
  };
}

const readStored = (db: DataSource): Stored =>
  readSettings(db, MANUAL_BACKUP_LAST_KEY, ...Object.values(AUTO_BACKUP_KEYS));

export const readAutoBackup = (db: DataSource) => autoBackupFrom(readStored(db));

export const readBackupStatus = async (db: DataSource): Promise<BackupStatus> =>
  backupStatusFrom(readStored(db), await listCompanyBackups(db.path));
