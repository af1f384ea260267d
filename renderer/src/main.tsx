import './texts/texts';
import Box from '@mui/material/Box';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { useEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { useTranslation } from 'react-i18next';
import { borvik } from './bridge';
import { ErrorBoundary } from './foundation/crash-views';
import { GateCard } from './foundation/gate-card';
import { ToastHost } from './foundation/toasts';
import { UtilitySettingsBootstrap } from './settings/load-settings';
import { LanguageProvider } from './texts/language';
import { ColorModeProvider } from './theme/color-mode';

/** The program and the company that is open. */
function FirstPage() {
  const { t } = useTranslation();
  const [company, setCompany] = useState('');
  useEffect(() => {
    borvik.db.COMPANY_LIST().then((reply) => setCompany(('activeName' in reply && reply.activeName) || ''));
  }, []);
  return (
    <GateCard>
      <Stack sx={{ alignItems: 'center', gap: 1 }}>
        <Box component="img" src="/favicon.ico" alt="" sx={{ width: 72, height: 72 }} />
        <Typography component="h1" variant="pageTitle">
          {t('shell.appName')}
        </Typography>
        <Typography variant="secondary">{company}</Typography>
      </Stack>
    </GateCard>
  );
}

createRoot(document.getElementById('root')!).render(
  <LanguageProvider>
    <ColorModeProvider>
      <ErrorBoundary>
        <UtilitySettingsBootstrap>
          <FirstPage />
        </UtilitySettingsBootstrap>
      </ErrorBoundary>
      <ToastHost />
    </ColorModeProvider>
  </LanguageProvider>,
);
