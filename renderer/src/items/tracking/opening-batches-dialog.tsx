import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import Box from '@mui/material/Box';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { refuseSave } from '@renderer/foundation/page/leave-guards';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import { MESSAGE_PLACES } from '@shared/format/plain-numbers';
import { AdjustmentType } from '@shared/items/item-types';
import type { TrackingConfig } from '@shared/items/tracking';
import type { BatchQuantity } from '@shared/items/tracking-schemas';
import { memo, useCallback, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { BatchFieldInputs, BatchQuantityField } from './batch-fields';
import { batchDraftOf, draftHasData, EMPTY_BATCH_DRAFT, positiveOrNull, totalQuantity } from './batch-values';
import { type OpeningRow, openingBatchesOf } from './opening-batches';
import { ErrorLine, TrackingBody, TrackingDialog, trackingTitle } from './tracking-dialog';

interface OpeningBatchesFormProps {
  cfg: TrackingConfig;
  initial: readonly BatchQuantity[];
  onClose: () => void;
  onSave: (batches: BatchQuantity[]) => void;
}

type Row = OpeningRow & { key: number };

const emptyRow = (key: number): Row => ({ key, draft: EMPTY_BATCH_DRAFT, quantity: '' });

/** Takes the opening stock of an item batch by batch. The caller closes it. */
export function OpeningBatchesDialog({
  open,
  itemName,
  ...form
}: OpeningBatchesFormProps & { open: boolean; itemName: string }) {
  const { t } = useTranslation('items');
  const title = trackingTitle(AdjustmentType.ADD, t('tracking.batches'));
  return (
    <TrackingDialog open={open} onClose={form.onClose} title={title} itemName={itemName} size="wide">
      <OpeningBatchesForm {...form} />
    </TrackingDialog>
  );
}

function OpeningBatchesForm({ cfg, initial, onSave }: OpeningBatchesFormProps) {
  const { t } = useTranslation('items');
  const [rows, setRows] = useState<Row[]>(() => [
    ...initial.map((batch, key) => ({ key, draft: batchDraftOf(batch, cfg), quantity: String(batch.quantity || '') })),
    emptyRow(initial.length),
  ]);
  const [untouched] = useState(rows);
  const [error, setError] = useState<string>();

  const change = useCallback((changed: Row) => {
    setRows((rows) => {
      const next = rows.map((row) => (row.key === changed.key ? changed : row));
      return next.at(-1) === changed ? [...next, emptyRow(changed.key + 1)] : next;
    });
  }, []);
  const remove = useCallback((gone: Row) => setRows((rows) => rows.filter((row) => row !== gone)), []);

  const save = () => {
    const batches = openingBatchesOf(rows, cfg);
    if (typeof batches === 'string') {
      setError(batches);
      return refuseSave();
    }
    onSave(batches);
    return true;
  };

  return (
    <TrackingBody onSave={save} isChanged={rows !== untouched}>
      {rows.map((row) => (
        <BatchLine
          key={row.key}
          cfg={cfg}
          row={row}
          autoFocus={row.key === initial.length}
          onChange={change}
          onRemove={row === rows.at(-1) ? undefined : remove}
        />
      ))}
      <ErrorLine text={error} />
      <Typography variant="subtitle2" component="p" sx={{ textAlign: 'right' }}>
        {t('tracking.totalQuantity', { qty: totalQuantity(rows.filter(({ draft }) => draftHasData(draft, cfg))) })}
      </Typography>
    </TrackingBody>
  );
}

interface BatchLineProps {
  cfg: TrackingConfig;
  row: Row;
  autoFocus: boolean;
  onChange: (row: Row) => void;
  onRemove?: (row: Row) => void;
}

const BatchLine = memo(function BatchLine({ cfg, row, autoFocus, onChange, onRemove }: BatchLineProps) {
  const { t } = useTranslation('items');
  const quantity = useRef<HTMLInputElement>(null);
  const [isAsked, setAsked] = useState(false);
  const isMissing = draftHasData(row.draft, cfg) && !positiveOrNull(row.quantity);
  useWrongEntry(
    isMissing,
    useCallback(() => {
      setAsked(true);
      quantity.current?.focus();
    }, []),
  );
  return (
    <Stack direction="row" sx={{ gap: 1, alignItems: 'start' }}>
      <Stack direction="row" sx={{ flex: 1, gap: 1, rowGap: 1.5, flexWrap: 'wrap' }}>
        <BatchFieldInputs
          dense
          autoFocus={autoFocus}
          cfg={cfg}
          draft={row.draft}
          onChange={(draft) => onChange({ ...row, draft })}
        />
        <BatchQuantityField
          label={t('tracking.openingQty')}
          decimalPlaces={MESSAGE_PLACES}
          inputRef={quantity}
          error={isAsked && isMissing}
          helperText={isAsked && isMissing && t('tracking.enterQty')}
          value={row.quantity}
          onChange={(quantity) => onChange({ ...row, quantity })}
        />
      </Stack>
      <Box sx={{ width: 32 }}>
        {onRemove && (
          <ActionIcon
            onWayBack
            label={t('tracking.removeBatch')}
            icon={<DeleteOutlined />}
            onClick={() => onRemove(row)}
          />
        )}
      </Box>
    </Stack>
  );
});
