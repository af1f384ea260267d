import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { NOT_CONNECTED_REASON } from '@renderer/foundation/page/not-connected';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';

/** Says that a demo cannot be booked from here; what is typed stays on the page. */
export function RequestDemoPage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.demo' });
  const [asked, setAsked] = useState(false);
  const ask = (event: FormEvent) => {
    event.preventDefault();
    setAsked(true);
  };
  return (
    <PageShell maxWidth={800}>
      <PageHeader title={t('title')} info={t('info')} />
      <Panel padding="lg">
        <Alert severity="info">
          {NOT_CONNECTED_REASON} {t('cannotBook')}
        </Alert>
        {asked && (
          <Alert severity="warning" onClose={() => setAsked(false)} sx={{ mt: 2 }}>
            {t('notSent')} {NOT_CONNECTED_REASON}
          </Alert>
        )}
        <Box
          component="form"
          onSubmit={ask}
          sx={{
            display: 'grid',
            gap: 2,
            mt: 3,
            gridTemplateColumns: { sm: '1fr 1fr' },
            '& > .wide': { gridColumn: '1 / -1' },
          }}
        >
          <TextField label={t('name')} autoComplete="name" required />
          <TextField label={t('phone')} type="tel" autoComplete="tel" required />
          <TextField label={t('business')} autoComplete="organization" required className="wide" />
          <Button type="submit" variant="contained" size="large" className="wide">
            {t('submit')}
          </Button>
        </Box>
      </Panel>
    </PageShell>
  );
}
