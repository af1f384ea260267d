import StarRounded from '@mui/icons-material/StarRounded';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Rating from '@mui/material/Rating';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { NOT_CONNECTED_REASON } from '@renderer/foundation/page/not-connected';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { CenteredCard, PageShell } from '@renderer/foundation/page/screens';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { keepValue } from '@renderer/foundation/requests/kept-values';
import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';

const RATING_STORAGE_KEYS = { data: 'ratingData', savedInServer: 'isRatingSavedInServer' };
const DESKTOP = 2;

async function keepRating(ratingValue: number, suggestions: string): Promise<void> {
  const comments = suggestions.trim() ? [suggestions.trim()] : [];
  const rating = { platform: DESKTOP, ratingValue, comments, ratedAt: new Date().toISOString() };
  await keepValue(RATING_STORAGE_KEYS.data, JSON.stringify(rating));
  await keepValue(RATING_STORAGE_KEYS.savedInServer, 'false');
}

/** Takes a rating of the program and keeps it on this computer. */
export function RatingPage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.rating' });
  const [stars, setStars] = useState<number | null>(5);
  const [suggestions, setSuggestions] = useState('');
  const [result, setResult] = useState<{ severity: 'info' | 'error'; text: string }>();

  const save = async (event: FormEvent) => {
    event.preventDefault();
    setResult(undefined);
    if (!stars) return setResult({ severity: 'error', text: t('chooseFirst') });
    try {
      await keepRating(stars, suggestions);
      setResult({ severity: 'info', text: `${t('savedLocal')} ${NOT_CONNECTED_REASON}` });
    } catch (error) {
      setResult({ severity: 'error', text: t('saveFailed', { error: ipcErrorMessage(error) }) });
    }
  };

  return (
    <PageShell maxWidth={700}>
      <PageHeader title={t('title')} info={t('info')} />
      <CenteredCard>
        <Stack component="form" onSubmit={save} sx={{ alignItems: 'center', gap: 2 }}>
          <StarRounded sx={{ fontSize: 48, color: 'warning.light' }} />
          <Alert severity="info" sx={{ textAlign: 'left' }}>
            {NOT_CONNECTED_REASON} {t('keptLocal')}
          </Alert>
          <Typography variant="sectionTitle" component="h2" id="rating-question">
            {t('question')}
          </Typography>
          <Rating
            size="large"
            value={stars}
            onChange={(_event, stars) => setStars(stars)}
            aria-labelledby="rating-question"
          />
          <TextField
            label={t('suggestions')}
            value={suggestions}
            onChange={(event) => setSuggestions(event.target.value)}
            multiline
            rows={4}
            fullWidth
          />
          {result && (
            <Alert severity={result.severity} sx={{ textAlign: 'left' }}>
              {result.text}
            </Alert>
          )}
          <Button type="submit" variant="contained" size="large">
            {t('save')}
          </Button>
        </Stack>
      </CenteredCard>
    </PageShell>
  );
}
