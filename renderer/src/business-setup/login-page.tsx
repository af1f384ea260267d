import StorefrontOutlined from '@mui/icons-material/StorefrontOutlined';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Stack from '@mui/material/Stack';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { useClaimTitleBar } from '@renderer/foundation/page/title-bar-claims';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { chromeTopPad, radiusSx, sp, space } from '@renderer/theme/tokens';
import { type FormEvent, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { type BusinessDetails, faultOf, keepBusinessDetails, readBusinessDetails } from './business-details';

const NOTHING_KEPT: BusinessDetails = { name: '', phone: '', email: '', referral: '' };

/** Asks for the business name and contact details, before anybody signs in. */
export function LoginPage() {
  useClaimTitleBar('strip', 'dark');
  const [kept, setKept] = useState<BusinessDetails>();
  useEffect(() => {
    readBusinessDetails().then(setKept, (error) => {
      console.error('Could not read the business details:', error);
      setKept(NOTHING_KEPT);
    });
  }, []);

  return (
    <Box
      component="main"
      sx={({ palette: { nav } }) => ({
        minHeight: '100vh',
        display: 'flex',
        px: sp.md,
        pb: sp.md,
        pt: chromeTopPad(space.md),
        background: `linear-gradient(135deg, ${nav.activeBg}, ${nav.bg})`,
      })}
    >
      <Paper sx={{ width: '100%', maxWidth: 600, m: 'auto', p: sp.xl, borderRadius: radiusSx.dialog }}>
        {kept && <BusinessForm kept={kept} />}
      </Paper>
    </Box>
  );
}

function BusinessForm({ kept }: { kept: BusinessDetails }) {
  const { t } = useTranslation('auth', { keyPrefix: 'businessSetup' });
  const navigate = useNavigate();
  const [details, setDetails] = useState(kept);
  const [error, setError] = useState('');
  const [saving, setSaving] = useState(false);
  const editing = kept.name !== '';

  const save = async (event: FormEvent) => {
    event.preventDefault();
    const fault = faultOf(details);
    setError(fault ? t(fault) : '');
    if (fault) return;
    setSaving(true);
    try {
      await keepBusinessDetails(details);
      navigate('/');
    } catch (error) {
      setError(ipcErrorMessage(error, t('saveFailed')));
      setSaving(false);
    }
  };

  const field = (name: keyof BusinessDetails, autoComplete: string, more?: TextFieldProps) => (
    <TextField
      label={t(name)}
      placeholder={t(`${name}Placeholder`)}
      value={details[name]}
      onChange={(event) => setDetails({ ...details, [name]: event.target.value })}
      autoComplete={autoComplete}
      size="medium"
      fullWidth
      {...more}
    />
  );

  return (
    <Stack component="form" noValidate onSubmit={save} sx={{ gap: 2 }}>
      <Stack sx={{ alignItems: 'center', textAlign: 'center', gap: 0.5, mb: 1 }}>
        <StorefrontOutlined color="primary" sx={{ fontSize: 40 }} />
        <Typography variant="detailTitle" component="h1">
          {t(editing ? 'titleEdit' : 'titleNew')}
        </Typography>
        <Typography variant="secondary">{t('subtitle')}</Typography>
      </Stack>
      {error && (
        <Alert severity="error" onClose={() => setError('')}>
          {error}
        </Alert>
      )}
      {field('name', 'organization', { required: true, autoFocus: true })}
      {field('phone', 'tel', { required: true, type: 'tel' })}
      {field('email', 'email', { type: 'email' })}
      {field('referral', 'off')}
      <Typography variant="caption" color="textSecondary" sx={{ textAlign: 'center' }}>
        {t('legal')}
      </Typography>
      <Button type="submit" variant="contained" size="large" loading={saving} loadingPosition="start">
        {t(saving ? 'saving' : editing ? 'save' : 'continue')}
      </Button>
    </Stack>
  );
}
