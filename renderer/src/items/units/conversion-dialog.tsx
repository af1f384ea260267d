/*
 * Adds a conversion between two units, as in "1 Box = 12 Pcs". The modal gives the frame, and the
 * form inside it holds the values, checks them and sends them. A failure is thrown back into the
 * form's own save, which keeps the dialog open. After a success the caller is told first, and then
 * the form is either emptied for the next conversion or closed.
 */
import Alert from '@mui/material/Alert';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import type { ItemUnitListRow } from '@shared/ipc/operations/items';
import { useTranslation } from 'react-i18next';
import { saveActions } from '../save-actions';
import { readConversionRate, unitChoices } from './unit-rules';

interface ConversionFormProps {
  units: readonly ItemUnitListRow[];
  /**
   * Fills in the base unit, and the focus then starts on the secondary unit.
   */
  defaultBaseUnitId?: number;
  /**
   * Called after each conversion saved, also when the dialog stays open for another.
   */
  onSave: () => void;
  onClose: () => void;
}

/**
 * The rate stays as it was typed and becomes a number only when it is checked or sent. A unit not
 * chosen yet is undefined.
 */
interface ConversionValues {
  baseUnitId: number | undefined;
  secondaryUnitId: number | undefined;
  rate: string;
}

export function AddUnitConversionModal({ open, ...form }: ConversionFormProps & { open: boolean }) {
  const { t } = useTranslation('items');
  return (
    <Modal open={open} onClose={form.onClose} title={t('units.addConversion')} size="form-s" rawContent>
      <ConversionForm {...form} />
    </Modal>
  );
}

function ConversionForm({ units, defaultBaseUnitId, onSave, onClose }: ConversionFormProps) {
  const { t } = useTranslation('items', { keyPrefix: 'units' });
  const failed = t('conversionModal.saveFailed');
  // Also what the form goes back to after "save and new", so a given base unit is filled in again.
  const empty: ConversionValues = { baseUnitId: defaultBaseUnitId, secondaryUnitId: undefined, rate: '' };
  const form = useForm({
    initial: empty,
    // With all three filled in, one message answers for the whole form: the units are the same, or
    // the rate cannot be read. '0' counts as filled in, since it is a text, but
    // `readConversionRate` gives null for it. "12 pieces" passes as 12.
    validate: ({ baseUnitId, secondaryUnitId, rate }) => {
      if (baseUnitId && secondaryUnitId && rate) {
        return baseUnitId === secondaryUnitId || readConversionRate(rate) === null ? failed : null;
      }
      // What is missing is marked, without a text.
      const mark = (value: unknown) => (value ? undefined : 'missing');
      return { baseUnitId: mark(baseUnitId), secondaryUnitId: mark(secondaryUnitId), rate: mark(rate) };
    },
  });

  const save = (andNew: boolean) => {
    form.clearMessage();
    void form.save(failed, async ({ rate, ...pair }) => {
      const answer = await borvik.db.UNIT_CONVERSION_SAVE({ ...pair, conversionRate: readConversionRate(rate) });
      const failure = ipcFailure(answer, failed);
      // Throwing skips the toast, `onSave` and the closing, so what was typed stays.
      if (failure) throw new Error(failure);
      showToast.success(t('conversionModal.saved'));
      onSave();
      if (andNew) form.reset(empty);
      else onClose();
    });
  };

  // What the two unit fields share. `ChoiceField` gets 0 while no unit is chosen.
  const unitField = (name: 'baseUnitId' | 'secondaryUnitId') => ({
    choices: unitChoices(units),
    value: form.values[name] ?? 0,
    error: Boolean(form.errors[name]),
    onChange: (unitId: number) => form.change({ [name]: unitId }),
  });
  // For the line under the rate, which spells out the direction: Box, Pcs and 12 read "1 Box = 12
  // Pcs". Until a unit is chosen, its label stands in.
  const shortName = (unitId?: number) => units.find(({ id }) => id === unitId)?.shortName;
  const base = shortName(form.values.baseUnitId) ?? t('baseUnit');
  const secondary = shortName(form.values.secondaryUnitId) ?? t('secondaryUnit');

  return (
    <DialogBody {...saveActions(save, form)}>
      <DialogFormBody>
        {form.message && <Alert severity="error">{form.message}</Alert>}
        <ChoiceField autoFocus={!defaultBaseUnitId} label={t('baseUnit')} {...unitField('baseUnitId')} />
        <ChoiceField
          autoFocus={Boolean(defaultBaseUnitId)}
          label={t('secondaryUnit')}
          {...unitField('secondaryUnitId')}
        />
        <TextField
          label={t('conversionRate')}
          {...form.field('rate')}
          helperText={`1 ${base} = ${form.values.rate || '?'} ${secondary}`}
        />
        {units.length < 2 && <Typography color="error">{t('conversionModal.needUnits')}</Typography>}
      </DialogFormBody>
    </DialogBody>
  );
}
