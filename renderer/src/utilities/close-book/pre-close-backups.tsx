import Typography from '@mui/material/Typography';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { useLast } from '@renderer/foundation/state/use-last';
import { formatSize } from '@shared/format/plain-numbers';
import type { CloseBookBackup } from '@shared/ipc/operations/close-book';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { BackupRow } from '../backup/backup-row';
import { formatBackupTime } from '../backup/backup-status';
import { OutcomeAlert, useHoldWindow, useOutcome } from '../backup/outcome';
import { restoreBackup } from '../backup/restore-backup';
import { TypedConfirmation } from './typed-confirmation';

const RESTORE_WORD = 'RESTORE';

/** The copies taken before earlier closes, and the way back to one of them. */
export function PreCloseBackups({ copies, disabled }: { copies?: readonly CloseBookBackup[]; disabled: boolean }) {
  const { t } = useTranslation('utilities', { keyPrefix: 'closeBook' });
  const [asked, setAsked] = useState<CloseBookBackup>();
  const target = useLast(asked);
  const { busy, outcome, run } = useOutcome();
  useHoldWindow(busy);

  async function handleRestore({ path }: CloseBookBackup): Promise<void> {
    await run(t('restoreFailed'), () => restoreBackup(path, { done: t('restored'), failed: t('restoreFailed') }));
    setAsked(undefined);
  }

  return (
    <>
      <div>
        <Typography variant="sectionTitle" component="h2" gutterBottom>
          {t('backupsTitle')}
        </Typography>
        {copies?.length === 0 && (
          <Typography variant="body2" color="textSecondary">
            {t('noBackups')}
          </Typography>
        )}
        {copies?.map((copy) => (
          <BackupRow
            key={copy.path}
            title={t('backupLine', { date: formatDate(copy.closingDate) })}
            details={`${formatBackupTime(copy.createdAt)} - ${formatSize(copy.sizeBytes)}`}
            disabled={disabled || busy}
            onRestore={() => setAsked(copy)}
          />
        ))}
      </div>
      <OutcomeAlert outcome={outcome} />
      {target && (
        <TypedConfirmation
          open={Boolean(asked)}
          title={t('restoreTitle', { date: formatDate(target.closingDate) })}
          word={RESTORE_WORD}
          label={t(busy ? 'restoring' : 'restore')}
          busy={busy}
          onConfirm={() => handleRestore(target)}
          onClose={() => setAsked(undefined)}
        >
          <Typography>{t('restoreText')}</Typography>
        </TypedConfirmation>
      )}
    </>
  );
}
