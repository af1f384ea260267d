import BackupOutlined from '@mui/icons-material/BackupOutlined';
import SettingsBackupRestore from '@mui/icons-material/SettingsBackupRestore';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { inWords } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { BACKUP_CANCELED, type BackupStatus } from '@shared/ipc/operations/backup';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ProgressNote, UTILITY_PAGE_WIDTH } from '../progress-note';
import { formatBackupTime, loadBackupStatus } from './backup-status';
import { hasSucceeded, OutcomeAlert, useOutcome } from './outcome';

export function BackupPage() {
  const { t } = useTranslation('utilities', { keyPrefix: 'backup' });
  const { t: navText } = useTranslation('nav', { keyPrefix: 'backup' });
  const navigate = useNavigate();
  const { value: status, reload } = useLoaded(loadBackupStatus, '');
  const { busy, outcome, setOutcome, run } = useOutcome();
  const mayRestore = useUrpSession().canCall('BACKUP_RESTORE');

  async function backUp(): Promise<void> {
    await run(t('failed'), async () => {
      const reply = await borvik.db.BACKUP_CREATE();
      if (hasSucceeded(reply)) return { ok: true, text: reply.message || t('done') };
      return reply.message === BACKUP_CANCELED ? undefined : { ok: false, text: inWords(reply.message) ?? t('failed') };
    });
    await reload();
  }

  const lastBackup = status?.lastBackupAt
    ? t(status.lastBackupKind === 'auto' ? 'lastAuto' : 'last', { when: formatBackupTime(status.lastBackupAt) })
    : t('never');

  return (
    <PageShell maxWidth={UTILITY_PAGE_WIDTH}>
      <PageHeader
        title={navText('toComputer')}
        info={t('description')}
        actions={[
          mayRestore && {
            id: 'restore',
            kind: 'secondary',
            label: navText('restore'),
            icon: <SettingsBackupRestore />,
            onClick: () => requestLeave(() => navigate('/utilities/restore')),
          },
        ]}
      />
      <OutcomeAlert outcome={outcome} onClose={() => setOutcome(undefined)} />
      <Panel>
        <Stack direction="row" sx={{ alignItems: 'center', flexWrap: 'wrap', gap: 2 }}>
          <Button
            variant="contained"
            startIcon={<BackupOutlined />}
            loading={busy}
            loadingPosition="start"
            onClick={backUp}
          >
            {t('createBtn')}
          </Button>
          <Typography variant="body2" color="textSecondary">
            {status && lastBackup}
          </Typography>
        </Stack>
        {busy && <ProgressNote>{t('creating')}</ProgressNote>}
      </Panel>
      <AutoBackupPanel status={status} onConfigure={() => requestLeave(() => navigate('/settings/backup'))} />
    </PageShell>
  );
}

function AutoBackupPanel({ status, onConfigure }: { status?: BackupStatus; onConfigure: () => void }) {
  const { t } = useTranslation('utilities', { keyPrefix: 'backup' });
  const { autoBackup: auto, autoFailure: failure } = status ?? {};
  const lastRun = auto?.lastAt ? ` · ${t('autoLastRun', { when: formatBackupTime(auto.lastAt) })}` : '';
  return (
    <Panel sx={{ display: 'flex', alignItems: 'center', gap: 2 }}>
      <Box sx={{ flex: 1 }}>
        <Stack direction="row" sx={{ alignItems: 'center', gap: 1, mb: 0.5 }}>
          <Typography variant="sectionTitle" component="h2">
            {t('autoTitle')}
          </Typography>
          {auto && (
            <Chip
              size="small"
              color={auto.enabled ? 'success' : 'default'}
              label={t(auto.enabled ? 'autoOn' : 'autoOff')}
            />
          )}
        </Stack>
        <Typography variant="body2" color="textSecondary">
          {auto && (auto.enabled ? t('autoEvery', { count: auto.periodDays }) + lastRun : t('autoOffHint'))}
        </Typography>
        {auto?.enabled && failure && (
          <Typography variant="body2" color="error">
            {t('autoFailed', { when: formatBackupTime(failure.at), reason: inWords(failure.message) ?? t('failed') })}
          </Typography>
        )}
      </Box>
      <Button variant="outlined" onClick={onConfigure}>
        {t('configure')}
      </Button>
    </Panel>
  );
}
