import Box from '@mui/material/Box';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { print, radiusSx } from '@renderer/theme/tokens';
import { generateCode128SVG } from '@shared/printing/barcodes/code128';
import type { BarcodeQueueRow } from '@shared/printing/barcodes/label-queue';
import { useTranslation } from 'react-i18next';

const BAR_HEIGHT = 32;
const LABEL_SX = {
  p: 1,
  maxWidth: '100%',
  textAlign: 'center',
  bgcolor: print.paper,
  color: print.ink,
  border: `1px dashed ${print.sheetOutline}`,
  borderRadius: radiusSx.control,
} as const;

export function SampleLabel({ row }: { row: BarcodeQueueRow }) {
  const { t } = useTranslation('utilities');
  const bars = `data:image/svg+xml,${encodeURIComponent(generateCode128SVG(row.itemCode, BAR_HEIGHT))}`;
  const line = (text: string, fontWeight?: string) => (
    <Typography variant="body2" noWrap sx={{ fontWeight }}>
      {text}
    </Typography>
  );
  return (
    <Stack sx={{ alignItems: 'center', gap: 0.5 }}>
      <Typography variant="caption" color="textSecondary">
        {t('barcode.sample')}
      </Typography>
      <Box sx={LABEL_SX}>
        {line(row.headerText, 'fontWeightBold')}
        <Box component="img" src={bars} alt={row.itemCode} sx={{ display: 'block', mx: 'auto', maxWidth: '100%' }} />
        {line(row.line1Text, 'fontWeightBold')}
        {line(row.line2Text)}
      </Box>
    </Stack>
  );
}
