import OpenInNew from '@mui/icons-material/OpenInNew';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { formatCurrency } from '@shared/format/currency';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';

/** Whether the items can be ordered online, and where. */
export function OnlineStorePage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.onlineStore' });
  const read = async () => {
    const reply = await borvik.db.ONLINE_STORE_GET_STATUS();
    return 'isEnabled' in reply ? reply : undefined;
  };
  const { value: status, loading, error, reload } = useLoaded(read, t('loadFailed'));

  const url = status?.storeUrl;
  const live = Boolean(status?.isEnabled && url);
  return (
    <PageShell maxWidth={1200}>
      <PageHeader
        title={t('title')}
        info={t('info')}
        onRefresh={reload}
        refreshing={loading}
        primaryAction={
          <Button variant="contained" disabled={!live} endIcon={<OpenInNew />} onClick={() => window.open(url)}>
            {t('openLive')}
          </Button>
        }
      />
      {error && <Alert severity="error">{error}</Alert>}
      {!live && !loading && <Alert severity="info">{t('notConfiguredHint')}</Alert>}
      <Box sx={{ display: 'grid', gap: 2, gridTemplateColumns: { md: '1fr 1fr' } }}>
        <Fact label={t('statusLabel')} value={t(live ? 'active' : 'notConfigured')}>
          <Chip color={live ? 'success' : 'default'} label={t(live ? 'chipSynced' : 'chipNotConfigured')} />
        </Fact>
        <Fact label={t('domainLabel')} value={url || t('noUrl')}>
          <Typography variant="secondary">
            {t('minOrder', { amount: formatCurrency(status?.minOrderAmount ?? 0) })}
          </Typography>
        </Fact>
      </Box>
    </PageShell>
  );
}

const Fact = ({ label, value, children }: { label: string; value: string; children: ReactNode }) => (
  <Panel>
    <Typography variant="label" component="h2" color="textSecondary">
      {label}
    </Typography>
    <Typography variant="detailTitle" component="p" sx={{ my: 1, overflowWrap: 'anywhere' }}>
      {value}
    </Typography>
    {children}
  </Panel>
);
