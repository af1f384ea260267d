import StorefrontOutlined from '@mui/icons-material/StorefrontOutlined';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Stack from '@mui/material/Stack';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { useForm } from '@renderer/foundation/forms/use-form';
import { useClaimTitleBar } from '@renderer/foundation/page/title-bar-claims';
import { chromeTopPad, radiusSx, sp, space } from '@renderer/theme/tokens';
import type { FormEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { type BusinessDetails, faultOf, keepBusinessDetails, readBusinessDetails } from './business-details';

const NOTHING_KEPT: BusinessDetails = { name: '', phone: '', email: '', referral: '' };

/** Details that cannot be read are asked for anew. */
const keptOrNothing = () =>
  readBusinessDetails().catch((error) => {
    console.error('Could not read the business details:', error);
    return NOTHING_KEPT;
  });

/** Asks for the business name and contact details, before anybody signs in. */
export function LoginPage() {
  useClaimTitleBar('strip', 'dark');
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
      <BusinessForm />
    </Box>
  );
}

function BusinessForm() {
  const { t } = useTranslation('auth', { keyPrefix: 'businessSetup' });
  const navigate = useNavigate();
  const form = useForm({
    initial: NOTHING_KEPT,
    stored: { id: 'business', load: keptOrNothing, toValues: (kept) => kept, failed: '' },
    validate: (details) => {
      const fault = faultOf(details);
      return fault && t(fault);
    },
  });
  if (!form.record) return null;
  const editing = form.record.name !== '';

  const save = async (event: FormEvent) => {
    event.preventDefault();
    if (await form.save(t('saveFailed'), keepBusinessDetails)) navigate('/');
  };

  const field = (name: keyof BusinessDetails, autoComplete: string, more?: TextFieldProps) => (
    <TextField
      label={t(name)}
      placeholder={t(`${name}Placeholder`)}
      {...form.field(name)}
      autoComplete={autoComplete}
      size="medium"
      fullWidth
      {...more}
    />
  );

  return (
    <Paper
      sx={{ width: '100%', maxWidth: 600, m: 'auto', overflow: 'hidden', border: 0, borderRadius: radiusSx.dialog }}
    >
      <Stack
        sx={({ palette: { nav } }) => ({
          alignItems: 'center',
          textAlign: 'center',
          gap: 0.5,
          p: sp.lg,
          color: nav.text,
          background: `linear-gradient(135deg, ${nav.bannerStart}, ${nav.bannerEnd})`,
        })}
      >
        <StorefrontOutlined sx={{ fontSize: 40 }} />
        <Typography variant="detailTitle" component="h1">
          {t(editing ? 'titleEdit' : 'titleNew')}
        </Typography>
        <Typography variant="body2">{t('subtitle')}</Typography>
      </Stack>
      <Stack component="form" noValidate onSubmit={save} sx={{ gap: 2, p: sp.xl }}>
        {form.message && (
          <Alert severity="error" onClose={form.clearMessage}>
            {form.message}
          </Alert>
        )}
        {field('name', 'organization', { required: true, autoFocus: true })}
        {field('phone', 'tel', { required: true, type: 'tel' })}
        {field('email', 'email', { type: 'email' })}
        {field('referral', 'off')}
        <Typography variant="caption" color="textSecondary" sx={{ textAlign: 'center' }}>
          {t('legal')}
        </Typography>
        <Button type="submit" variant="contained" size="large" loading={form.saving} loadingPosition="start">
          {t(form.saving ? 'saving' : editing ? 'save' : 'continue')}
        </Button>
      </Stack>
    </Paper>
  );
}
