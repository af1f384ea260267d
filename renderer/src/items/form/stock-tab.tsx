/*
 * Draws the opening stock, its rate and date, and the minimum quantity. With batch or serial
 * tracking in use, the quantity field also carries a button to a dialog that lists them. What the
 * dialog returns goes into the form together with a quantity that fits it, worked out by
 * raisedOpening.
 */
import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { FieldsBody } from '@renderer/foundation/forms/forms';
import { AmountTextField, QuantityTextField } from '@renderer/foundation/forms/numeric-fields';
import { MESSAGE_PLACES, plainAmount } from '@shared/format/plain-numbers';
import { IstType } from '@shared/items/tracking';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { itemUnitText } from '../item-rows';
import { OpeningBatchesDialog } from '../tracking/opening-batches-dialog';
import { SerialDialog } from '../tracking/serial-dialog';
import { typedField } from './item-fields';
import { raisedOpening, trackingView } from './item-rules';
import type { ItemFormValues } from './item-values';
import type { ItemFormState } from './use-item-form';

/** What the quantities count: 500 pieces are not 500 boxes. */
const unitOf = ({ switches, values: { baseUnitId }, units }: ItemFormState) =>
  switches.units && itemUnitText({ baseUnitId }, units);

/** 5 litres are a small part of a barrel. */
const stockPlaces = ({ secondaryUnitId }: ItemFormValues) => (secondaryUnitId ? MESSAGE_PLACES : undefined);

/**
 * Does not ask showsStock itself. When that is false, the request leaves out these values and the
 * date is not required.
 */
export function StockTab({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  return (
    <FieldsBody refusals={form.refusals}>
      <OpeningQuantityField form={form} />
      <AmountTextField
        label={t('form.atPrice')}
        helperText={t('form.atPriceHelper')}
        {...typedField(form, 'openingRate')}
      />
      <AppDateInput label={t('form.asOfDate')} {...typedField(form, 'asOfDate')} />
      <QuantityTextField
        label={t('form.minStock')}
        decimalPlaces={stockPlaces(form.values)}
        {...typedField(form, 'minStock')}
        slotProps={{ input: { endAdornment: <InputAdornment position="end">{unitOf(form)}</InputAdornment> } }}
      />
    </FieldsBody>
  );
}

function OpeningQuantityField({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  // One flag serves both dialogs, as openingKind lets at most one of them be drawn.
  const [open, setOpen] = useState(false);
  const { record, values } = form;
  const { tracking: cfg } = form.switches;
  // Null means that the quantity is entered plainly, without a button or a dialog.
  const { openingKind } = trackingView(values, form.context);

  // Works on the form's latest values and passes them as the state before the entry, so a quantity
  // can follow its batches down. If the batches held 10 and now hold 6, a quantity of 10 becomes
  // 6, but one of 12 stays 12, since it was not made up of batches alone. Called without an entry,
  // it can only raise.
  const raise = (entered: Partial<ItemFormValues> = {}) =>
    form.change((values) => ({
      ...entered,
      openingQuantity: raisedOpening({ ...values, ...entered }, openingKind, values),
    }));
  // The dialogs hand over istType along with their list. For a new item, trackingView offers
  // tracking only while both lists are empty; after that, istType alone keeps the button and the
  // dialog there.
  const take = (entered: Partial<ItemFormValues>) => {
    raise(entered);
    setOpen(false);
  };
  const dialog = { open, itemName: values.name, onClose: () => setOpen(false) };

  // Disabled while an edited item's stored opening is absent, be it still loading or unreadable.
  // The dialog would start from an empty list, and the request would not send what was entered.
  const button = openingKind && (
    <Button
      size="small"
      disabled={form.isEdit && !record?.opening}
      onClick={() => setOpen(true)}
      sx={{ marginInlineEnd: -1 }}
    >
      {openingKind === 'batch'
        ? t('form.batchesButton', { count: values.batches.length })
        : `${cfg.serialName} (${values.serials.length})`}
    </Button>
  );
  const end = (
    <InputAdornment position="end">
      {unitOf(form)}
      {button}
    </InputAdornment>
  );
  // The blur handler stands after the spread of typedField and so takes the place of one that
  // might come from there. With 3 serial numbers held, a typed 2 becomes 3 when the field is left.
  return (
    <>
      <QuantityTextField
        label={t('form.openingQuantity')}
        decimalPlaces={stockPlaces(values)}
        helperText={record && t('form.currentStock', { qty: plainAmount(record.item.currentStockQuantity) })}
        {...typedField(form, 'openingQuantity')}
        // A text that is no number stays.
        onBlur={({ target }) => (target.value && !values.openingQuantity) || raise()}
        slotProps={{ input: { endAdornment: end } }}
      />
      {openingKind === 'batch' && (
        <OpeningBatchesDialog
          {...dialog}
          cfg={cfg}
          initial={values.batches}
          onSave={(batches) => take({ batches, istType: IstType.BATCH })}
        />
      )}
      {openingKind === 'serial' && (
        <SerialDialog
          {...dialog}
          serialName={cfg.serialName}
          itemId={record?.item.itemId}
          initial={values.serials}
          onSave={(serials) => take({ serials, istType: IstType.SERIAL })}
        />
      )}
    </>
  );
}
