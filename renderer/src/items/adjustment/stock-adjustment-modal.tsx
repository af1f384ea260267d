/*
 * Draws the stock adjustment dialog on top of the state that useStockAdjustment returns. The form
 * component calls the hook once and passes the result to the fields and the tracking button, so
 * they all read and change the same values. Saving runs through form.save; if that raises the
 * question about missing batches or serial numbers, the confirm dialog passes the answer back
 * through answerUntracked, and only a yes goes on to save.
 */
import Alert from '@mui/material/Alert';
import InputAdornment from '@mui/material/InputAdornment';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ConfirmDialog, DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody, FIELD_FULL_ROW, FieldsBody } from '@renderer/foundation/forms/forms';
import { AmountTextField, QuantityTextField } from '@renderer/foundation/forms/numeric-fields';
import { MESSAGE_PLACES, plainAmount } from '@shared/format/plain-numbers';
import { ADJUSTMENT_DETAILS_MAX } from '@shared/text-limits';
import { useTranslation } from 'react-i18next';
import { saveActions } from '../save-actions';
import type { AdjustmentValues } from './adjustment-model';
import { TrackingButton } from './tracking-button';
import {
  type AdjustedItem,
  type StockAdjustmentOptions,
  type StockAdjustmentState,
  useStockAdjustment,
} from './use-stock-adjustment';

/** Adds stock to an item or takes some away outside any document, or changes such an adjustment. */
export function StockAdjustmentModal({ open, ...options }: StockAdjustmentOptions & { open: boolean }) {
  // One onClose serves both ways out: the modal calls it when it is dismissed, and the hook
  // receives it in the options to close after a plain save.
  const { t } = useTranslation('items');
  return (
    <Modal open={open} onClose={options.onClose} title={t('modals.stockAdjustment')} size="form-m" rawContent>
      <AdjustmentForm {...options} />
    </Modal>
  );
}

function AdjustmentForm(options: StockAdjustmentOptions) {
  const { t } = useTranslation('items');
  const form = useStockAdjustment(options);
  const { item } = options;
  // A load error stays in place, while a save message can be closed. A missing stock figure is
  // shown as 0. The confirm dialog needs just two texts, because the question is raised only when
  // trackedBy is set, so whatever is not a batch is a serial number here.
  return (
    <DialogBody {...saveActions(form.save, { saving: form.saving, loaded: form.loaded, single: form.isEdit })}>
      <DialogFormBody>
        {form.loadError && <Alert severity="error">{form.loadError}</Alert>}
        {form.message && (
          <Alert severity="error" onClose={form.clearMessage}>
            {form.message}
          </Alert>
        )}
        <Alert severity="info" role="note">
          {`${t('products.columns.name')}: ${item.itemName} (${t('products.columns.stock')}: ${plainAmount(item.qty ?? 0)})`}
        </Alert>
        <AdjustmentFields key={`${form.round} ${form.loaded}`} form={form} item={item} />
      </DialogFormBody>
      <ConfirmDialog
        open={form.asksUntracked}
        title={t('stockAdjust.untrackedTitle')}
        message={t(form.trackedBy === 'batch' ? 'stockAdjust.untrackedBatch' : 'stockAdjust.untrackedSerial', {
          name: form.cfg.serialName,
        })}
        confirmLabel={t('stockAdjust.untrackedSave')}
        onConfirm={() => form.answerUntracked(true)}
        onCancel={() => form.answerUntracked(false)}
      />
    </DialogBody>
  );
}

/**
 * The parent's key joins the round and the loaded flag, so a change of either mounts these fields
 * afresh. That lets autoFocus run again: a field that is disabled while the stored adjustment is
 * being read cannot take the focus, and the first mount alone would leave it nowhere.
 */
function AdjustmentFields({ form, item }: { form: StockAdjustmentState; item: AdjustedItem }) {
  const { t } = useTranslation('items');
  const disabled = !form.loaded;
  // A change of type empties the serial numbers in the same step, or numbers picked for ADD would
  // be sent with REDUCE; batches and quantity stay. The price's helperText has to follow the
  // spread, since later props win: it shows the error if there is one and the hint otherwise.
  return (
    <FieldsBody refusals={form.refusals}>
      <TextField
        select
        disabled={disabled}
        label={t('modals.adjustmentType')}
        value={form.values.type}
        onChange={({ target }) => form.change({ type: target.value as AdjustmentValues['type'], serials: [] })}
      >
        <MenuItem value="ADD">{t('modals.addStock')}</MenuItem>
        <MenuItem value="REDUCE">{t('modals.reduceStock')}</MenuItem>
      </TextField>
      <QuantityTextField
        autoFocus
        required
        disabled={disabled}
        decimalPlaces={MESSAGE_PLACES}
        label={t('stockAdjust.quantity')}
        {...form.figure('quantity')}
        slotProps={{ input: { endAdornment: <InputAdornment position="end">{form.unitText}</InputAdornment> } }}
      />
      {form.trackedBy && <TrackingButton form={form} item={item} />}
      <AppDateInput
        disabled={disabled}
        label={t('stockAdjust.date')}
        value={form.values.date}
        onChange={(date) => form.change({ date })}
      />
      <AmountTextField
        disabled={disabled}
        label={t('form.atPrice')}
        {...form.figure('price')}
        helperText={form.errors.price ?? t('stockAdjust.atPriceHint')}
      />
      <TextField
        multiline
        rows={2}
        disabled={disabled}
        label={t('stockAdjust.details')}
        {...form.field('details')}
        {...atMost(ADJUSTMENT_DETAILS_MAX)}
        sx={FIELD_FULL_ROW}
      />
    </FieldsBody>
  );
}
