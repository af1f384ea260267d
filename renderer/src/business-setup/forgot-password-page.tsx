import LockReset from '@mui/icons-material/LockReset';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Link from '@mui/material/Link';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { GateCard } from '@renderer/foundation/page/gate-card';
import { NOT_CONNECTED_REASON } from '@renderer/foundation/page/not-connected';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';

/** Who can help when a password is forgotten. */
export function ForgotPasswordPage() {
  const { t } = useTranslation('auth', { keyPrefix: 'forgotPassword' });
  const navigate = useNavigate();
  return (
    <GateCard maxWidth={480} rootProps={{ component: 'main' }}>
      <Stack sx={{ alignItems: 'center', gap: 2 }}>
        <LockReset color="primary" sx={{ fontSize: 40 }} />
        <Typography variant="detailTitle" component="h1">
          {t('title')}
        </Typography>
        <Alert severity="info">
          {t('cannotSend')} {NOT_CONNECTED_REASON}
        </Alert>
        <Box component="ul" sx={{ m: 0, paddingInlineStart: 2.5, '& li + li': { mt: 1 } }}>
          <Typography component="li">{t('urpHint')}</Typography>
          <Typography component="li">{t('adminHint')}</Typography>
        </Box>
        <Link component="button" onClick={() => navigate('/login')}>
          {t('back')}
        </Link>
      </Stack>
    </GateCard>
  );
}
