/*
 * Shows a short notice whenever the page's count of successful saves runs ahead of the count that
 * has already faded. A timer lets the second catch up with the first, which hides the notice
 * again.
 */
import Check from '@mui/icons-material/Check';
import Fade from '@mui/material/Fade';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { usePageState } from '../model/use-settings';

const SHOWN_MS = 2500;

/** Says for a moment that the last change has been stored. */
export function SavedIndicator() {
  const { t } = useTranslation('settings');
  const saves = usePageState((state) => state.saves);
  const [faded, setFaded] = useState(0);
  useEffect(() => {
    // A further save clears this timer and starts another: with saves at 0 and 2 seconds, the
    // notice stays until 4.5.
    const timer = setTimeout(() => setFaded(saves), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [saves]);
  return (
    <Fade in={saves > faded} timeout={{ enter: 150, exit: 600 }}>
      <Stack role="status" direction="row" sx={{ alignItems: 'center', gap: 0.5, color: 'success.main' }}>
        <Check fontSize="small" />
        <Typography variant="body2">{t('page.saved')}</Typography>
      </Stack>
    </Fade>
  );
}
