import ErrorOutline from '@mui/icons-material/ErrorOutlineOutlined';
import Refresh from '@mui/icons-material/Refresh';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { useTranslation } from 'react-i18next';

const DETAIL_MAX_WIDTH = 360;

interface ErrorStateProps {
  message: string;
  detail?: string;
  onRetry?: () => void;
  compact?: boolean;
}

/** What stands in place of content that could not be loaded. */
export function ErrorState({ message, detail, onRetry, compact = false }: ErrorStateProps) {
  const { t } = useTranslation();
  if (compact) {
    const retry = onRetry && (
      <Button color="inherit" size="small" onClick={onRetry}>
        {t('actions.retry')}
      </Button>
    );
    return (
      <Alert severity="error" action={retry}>
        {message}
        {detail && (
          <Typography variant="caption" component="div">
            {detail}
          </Typography>
        )}
      </Alert>
    );
  }
  return (
    <Stack role="alert" sx={{ alignItems: 'center', textAlign: 'center', gap: 1, py: 6 }}>
      <ErrorOutline color="error" sx={{ fontSize: 40 }} />
      <Typography variant="sectionTitle">{message}</Typography>
      {detail && (
        <Typography variant="secondary" sx={{ maxWidth: DETAIL_MAX_WIDTH, overflowWrap: 'anywhere' }}>
          {detail}
        </Typography>
      )}
      {onRetry && (
        <Button variant="outlined" color="error" startIcon={<Refresh />} onClick={onRetry} sx={{ mt: 1 }}>
          {t('actions.retry')}
        </Button>
      )}
    </Stack>
  );
}
