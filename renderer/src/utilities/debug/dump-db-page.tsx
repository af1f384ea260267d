import SaveAlt from '@mui/icons-material/SaveAlt';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { CenteredCard, WindowPage } from '@renderer/foundation/page/screens';
import { useTranslation } from 'react-i18next';

/** Asks the core for a backup of the open company; the core's own dialog is all that is seen of it. */
export function DumpDbPage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.dumpDb' });
  return (
    <WindowPage maxWidth={800}>
      <PageHeader title={t('title')} info={t('info')} />
      <CenteredCard>
        <SaveAlt color="primary" sx={{ display: 'block', mx: 'auto', mb: 2, fontSize: '3.5rem' }} />
        <Button variant="contained" onClick={() => borvik.db.BACKUP_CREATE().catch(console.error)}>
          {t('button')}
        </Button>
      </CenteredCard>
    </WindowPage>
  );
}
