import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { useTranslation } from 'react-i18next';

interface BackupRowProps {
  title: string;
  details: string;
  /** What to know before it is restored. */
  warning?: string;
  disabled: boolean;
  onRestore: () => void;
}

/** One backup that can be restored. */
export function BackupRow({ title, details, warning, disabled, onRestore }: BackupRowProps) {
  const { t } = useTranslation('utilities');
  return (
    <Stack
      direction="row"
      sx={{ alignItems: 'center', gap: 2, py: 1, '& + &': { borderTop: 1, borderColor: 'divider' } }}
    >
      <Box sx={{ flex: 1, minWidth: 0, overflowWrap: 'anywhere' }}>
        <Typography variant="body2">{title}</Typography>
        <Typography variant="caption" color="textSecondary">
          {details}
        </Typography>
        {warning && (
          <Typography variant="caption" component="p" color="warning">
            {warning}
          </Typography>
        )}
      </Box>
      <Button variant="outlined" disabled={disabled} onClick={onRestore}>
        {t('restore.restoreBtn')}
      </Button>
    </Stack>
  );
}
