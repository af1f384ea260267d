import Download from '@mui/icons-material/Download';
import UploadFile from '@mui/icons-material/UploadFile';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Typography from '@mui/material/Typography';
import { CenteredCard, Panel } from '@renderer/foundation/page/screens';
import type { StepProps } from './use-sheet-import';

export function ImportPickStep({ work: { t, busy, pick, saveTemplate } }: StepProps) {
  return (
    <Box sx={{ display: 'grid', gap: 2, gridTemplateColumns: { md: '2fr 1fr' }, alignItems: 'start' }}>
      <CenteredCard>
        <UploadFile color="primary" sx={{ fontSize: '3.5rem' }} />
        <Typography variant="detailTitle" component="h2">
          {t('pickTitle')}
        </Typography>
        <Typography color="textSecondary" sx={{ maxWidth: 460, mx: 'auto', mt: 1, mb: 3 }}>
          {t('pickHint')}
        </Typography>
        <Button variant="contained" loading={busy} onClick={pick}>
          {t('browse')}
        </Button>
      </CenteredCard>
      <Panel>
        <Typography variant="sectionTitle" component="h2">
          {t('templateTitle')}
        </Typography>
        <Typography variant="body2" color="textSecondary" sx={{ mt: 1, mb: 2 }}>
          {t('templateHint')}
        </Typography>
        <Button variant="outlined" startIcon={<Download />} disabled={busy} onClick={saveTemplate}>
          {t('downloadTemplate')}
        </Button>
      </Panel>
    </Box>
  );
}
