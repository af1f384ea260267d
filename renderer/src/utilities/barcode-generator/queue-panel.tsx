import Delete from '@mui/icons-material/DeleteOutlined';
import InfoOutlined from '@mui/icons-material/InfoOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { Panel } from '@renderer/foundation/page/screens';
import { formatCurrency } from '@shared/format/currency';
import type { BarcodeQueueRow } from '@shared/printing/barcodes/label-queue';
import { useTranslation } from 'react-i18next';

interface QueuePanelProps {
  queue: readonly BarcodeQueueRow[];
  onChange: (queue: BarcodeQueueRow[]) => void;
}

/** The items that wait to be printed. */
export function QueuePanel({ queue, onChange }: QueuePanelProps) {
  const { t } = useTranslation('utilities', { keyPrefix: 'barcode' });
  return (
    <Panel sx={{ display: 'flex', flexDirection: 'column', gap: 1 }}>
      <Stack direction="row" sx={{ alignItems: 'center', justifyContent: 'space-between', height: 20, mb: 1 }}>
        <Typography variant="sectionTitle" component="h2">
          {t('queue')}
        </Typography>
        {queue.length > 0 && (
          <Button size="small" onClick={() => onChange([])}>
            {t('clearQueue')}
          </Button>
        )}
      </Stack>
      {queue.length === 0 && <EmptyState compact icon={<InfoOutlined />} title={t('emptyQueue')} />}
      {queue.map((row) => (
        <Panel key={row.id} padding="sm" sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
          <Box sx={{ flex: 1, minWidth: 0, overflowWrap: 'anywhere' }}>
            <Stack direction="row" sx={{ alignItems: 'center', gap: 1 }}>
              <Typography variant="sectionTitle">{row.itemName}</Typography>
              <Chip label={t('count.labels', { count: row.noOfLabels })} />
            </Stack>
            <Typography variant="secondary">
              {t('codeAndPrice', { code: row.itemCode, price: formatCurrency(row.salePrice) })}
            </Typography>
          </Box>
          <ActionIcon
            label={t('remove')}
            icon={<Delete />}
            onClick={() => onChange(queue.filter((other) => other !== row))}
          />
        </Panel>
      ))}
    </Panel>
  );
}
