import CardGiftcard from '@mui/icons-material/CardGiftcard';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { NOT_CONNECTED_REASON } from '@renderer/foundation/page/not-connected';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { CenteredCard, PageShell } from '@renderer/foundation/page/screens';
import { readKeptValue } from '@renderer/foundation/requests/kept-values';
import { radiusSx } from '@renderer/theme/tokens';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';

const REFERRAL_CODE_SELF_KEY = 'user_referral_code_self';

/** The user's own referral code, when this computer knows one. */
export function ReferAndEarnPage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.refer' });
  const [code, setCode] = useState<string>();
  useEffect(() => {
    readKeptValue(REFERRAL_CODE_SELF_KEY).then(
      (code = '') => setCode(code.trim()),
      () => setCode(''),
    );
  }, []);

  return (
    <PageShell maxWidth={800}>
      <PageHeader title={t('title')} info={t('info')} />
      <CenteredCard>
        {code === undefined ? (
          <CircularProgress size={28} />
        ) : (
          <>
            <Box sx={{ display: 'inline-flex', p: 2, mb: 3, borderRadius: '50%', bgcolor: 'primary.tint' }}>
              <CardGiftcard color="primary" sx={{ fontSize: 48 }} />
            </Box>
            {code ? (
              <ReferralCode code={code} />
            ) : (
              <Alert severity="info" sx={{ textAlign: 'left' }}>
                {t('noCode')} {NOT_CONNECTED_REASON}
              </Alert>
            )}
          </>
        )}
      </CenteredCard>
    </PageShell>
  );
}

function ReferralCode({ code }: { code: string }) {
  const { t } = useTranslation('common', { keyPrefix: 'pages.refer' });
  const [copied, setCopied] = useState<'copied' | 'copyFailed'>();
  const copy = () =>
    navigator.clipboard.writeText(code).then(
      () => setCopied('copied'),
      () => setCopied('copyFailed'),
    );
  return (
    <Box sx={{ p: 2, bgcolor: 'tokens.surfaceSubtle', borderRadius: radiusSx.surface }}>
      <TextField
        label={t('codeLabel')}
        value={code}
        fullWidth
        helperText={copied && t(copied)}
        slotProps={{
          input: {
            readOnly: true,
            endAdornment: (
              <InputAdornment position="end">
                <Button size="small" onClick={copy}>
                  {t('copy')}
                </Button>
              </InputAdornment>
            ),
          },
          formHelperText: { role: 'status' },
        }}
      />
    </Box>
  );
}
