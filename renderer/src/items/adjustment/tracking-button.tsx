/*
 * Shows the current choice of batches or serial numbers as the text of a button and opens the
 * dialog that matches trackedBy. What the dialog returns is turned into a partial change by
 * batchesChosen or serialsChosen and written to the form together with the quantity. The only
 * state kept here is whether the dialog is open.
 */
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import { FIELD_FULL_ROW } from '@renderer/foundation/forms/forms';
import { toNum } from '@shared/format/lenient-numbers';
import { AdjustmentType } from '@shared/items/item-types';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { batchSummary } from '../tracking/batch-values';
import { LineBatchDialog } from '../tracking/line-batch-dialog';
import { SerialDialog } from '../tracking/serial-dialog';
import { type AdjustmentValues, batchesChosen, batchShares, serialsChosen } from './adjustment-model';
import type { AdjustedItem, StockAdjustmentState } from './use-stock-adjustment';

/** Names the batches or serial numbers that move, and opens the dialog that chooses them. */
export function TrackingButton({ form, item }: { form: StockAdjustmentState; item: AdjustedItem }) {
  const { t } = useTranslation('items');
  const [open, setOpen] = useState(false);
  const { cfg, trackedBy } = form;
  const { type, quantity, batches, serials } = form.values;
  const name = cfg.serialName;
  const dialog = {
    open,
    itemId: item.itemId,
    itemName: item.itemName,
    txnType: AdjustmentType[type],
    onClose: () => setOpen(false),
  };
  // Whatever is chosen wins over the quantity named before it: three serial numbers set it to "3",
  // while an empty list brings no quantity and leaves the typed one.
  const take = (chosen: Partial<AdjustmentValues>) => {
    // The quantity is named in any case, so that its error goes.
    form.change({ quantity, ...chosen });
    setOpen(false);
  };

  // With 8 typed, a single batch picked with 5 reads × 8. With several batches each shows its own
  // figure, and one left open shows none.
  const batchText = () =>
    batches
      .map((pick) => {
        // A single batch takes whatever is typed.
        const share = pick.quantity !== null && batches.length === 1 ? toNum(quantity) : pick.quantity;
        return (batchSummary(pick.batch, cfg) || '—') + (share ? ` × ${share}` : '');
      })
      .join('; ') || t('stockAdjust.selectBatch');
  const serialText = () =>
    serials.length > 0 ? `${name}: ${serials.join(', ')}` : t('stockAdjust.selectSerial', { name });

  // Several batches go to the dialog with their shares worked out: 10 typed over an open batch and
  // a 3 arrives as 7 and 3. A single batch goes in as the initial one, and the typed quantity is
  // passed beside it.
  return (
    <>
      <Button
        variant="outlined"
        disabled={!form.loaded}
        onClick={() => setOpen(true)}
        sx={{ ...FIELD_FULL_ROW, height: 'auto', py: 0.75, whiteSpace: 'normal' }}
      >
        <Box
          component="span"
          sx={{ display: '-webkit-box', WebkitBoxOrient: 'vertical', WebkitLineClamp: 4, overflow: 'hidden' }}
        >
          {trackedBy === 'batch' ? batchText() : serialText()}
        </Box>
      </Button>
      {trackedBy === 'batch' ? (
        <LineBatchDialog
          {...dialog}
          cfg={cfg}
          {...(batches.length > 1 ? { shares: batchShares(form.values) } : { initial: batches[0]?.batch })}
          quantity={toNum(quantity)}
          onSave={(picks) => take(batchesChosen(picks))}
        />
      ) : (
        <SerialDialog
          {...dialog}
          serialName={name}
          initial={serials}
          onSave={(numbers) => take(serialsChosen(numbers))}
        />
      )}
    </>
  );
}
