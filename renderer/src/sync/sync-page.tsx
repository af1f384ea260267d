import CloudDone from '@mui/icons-material/CloudDone';
import CloudOff from '@mui/icons-material/CloudOff';
import Sync from '@mui/icons-material/Sync';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import LinearProgress from '@mui/material/LinearProgress';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { CenteredCard, PageShell } from '@renderer/foundation/page/screens';
import { GENERIC_FAILURE } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { radiusSx } from '@renderer/theme/tokens';
import { useCallback, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';

/** Whether the company is shared with other computers. */
export function SyncPage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.sync' });
  const [on, setOn] = useState(false);
  const [result, setResult] = useState<{ severity: 'success' | 'error'; text: string }>();
  const { busy, run } = useAction((error) => setResult({ severity: 'error', text: t('error', { error }) }));

  const readStatus = useCallback(async () => {
    try {
      const status = await borvik.db.SYNC_GET_STATUS();
      setOn('isSyncEnabled' in status && status.isSyncEnabled);
    } catch (error) {
      console.error('Failed to get sync status:', error);
    }
  }, []);
  useEffect(() => void readStatus(), [readStatus]);

  const check = async () => {
    setResult(undefined);
    await run(GENERIC_FAILURE, async () => {
      const reply: { success?: boolean; message?: string } = await borvik.db.SYNC_TRIGGER();
      setResult(
        reply.success
          ? { severity: 'success', text: reply.message || t('done') }
          : { severity: 'error', text: reply.message || t('notConfigured') },
      );
    });
    await readStatus();
  };

  return (
    <PageShell maxWidth={900}>
      <PageHeader title={t('title')} info={t('info')} />
      {result && (
        <Alert severity={result.severity} onClose={() => setResult(undefined)}>
          {result.text}
        </Alert>
      )}
      <CenteredCard>
        {on ? (
          <CloudDone color="success" sx={{ fontSize: 64 }} />
        ) : (
          <CloudOff sx={{ fontSize: 64, color: 'text.secondary' }} />
        )}
        <Box sx={{ display: 'flex', flexWrap: 'wrap', justifyContent: 'center', alignItems: 'center', gap: 1, mt: 1 }}>
          <Typography variant="detailTitle" component="h2">
            {t(on ? 'statusOn' : 'statusOff')}
          </Typography>
          <Chip color={on ? 'success' : 'default'} label={t(on ? 'chipOn' : 'chipOff')} />
        </Box>
        <Typography variant="secondary" component="p" sx={{ my: 2 }}>
          {t(on ? 'textOn' : 'textOff')}
        </Typography>
        <Button variant="contained" size="large" startIcon={<Sync />} disabled={busy} onClick={check}>
          {t(busy ? 'running' : 'run')}
        </Button>
        {busy && <LinearProgress sx={{ height: 8, borderRadius: radiusSx.pill, mt: 2 }} />}
      </CenteredCard>
    </PageShell>
  );
}
