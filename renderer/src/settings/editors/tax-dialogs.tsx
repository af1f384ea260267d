import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { PercentageTextField } from '@renderer/foundation/forms/numeric-fields';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLast } from '@renderer/foundation/state/use-last';
import type { TaxCodeListRow } from '@shared/ipc/operations/settings';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { choiceItems, choicesOf } from '../rows/choice-row';
import { FormDialog } from '../rows/form-dialog';

const NAME_FIELD = { autoFocus: true, ...atMost(20) };
const RATE_TYPES: readonly number[] = [TaxCodeConstants.OTHER, TaxCodeConstants.SGST];

interface TaxDialogProps {
  /** Absent for a new one. */
  code?: TaxCodeListRow;
  /** Called with the core's words. */
  onSaved: (message: string) => void;
  onClose: () => void;
}

export function TaxRateDialog({ code, onSaved, onClose }: TaxDialogProps) {
  const { t } = useTranslation('settings');
  const storedType = code?.rateType || TaxCodeConstants.OTHER;
  const [question, setQuestion] = useState<string>();
  const form = useForm({
    initial: { name: code?.name ?? '', rate: String(code?.rate ?? ''), rateType: String(storedType) },
    validate: ({ name, rate }) => (name.trim() && rate ? null : t('taxRates.fieldsEmpty')),
    onFailure: showToast.error,
  });

  const save = (confirmUsedInItem: boolean) =>
    form.save(t('taxRates.rateFailed'), async ({ name, rate, rateType }) => {
      setQuestion(undefined);
      const answer = await borvik.db.TAX_RATE_SAVE({
        id: code?.id,
        name: name.trim(),
        rate: Number(rate),
        rateType: Number(rateType),
        confirmUsedInItem,
      });
      if (!('needsConfirm' in answer && answer.needsConfirm))
        return onSaved(accepted(answer).data?.message || t('taxRates.rateSaved'));
      setQuestion(answer.message);
      return false;
    });

  const typeLabel = (number: string) => t([`taxRates.types.${number}`, 'taxRates.otherType'], { number });
  return (
    <>
      <FormDialog
        title={t(code ? 'taxRates.editRate' : 'taxRates.addRate')}
        form={form}
        onSave={() => save(false)}
        onClose={onClose}
      >
        <TextField {...form.field('name')} {...NAME_FIELD} label={t('taxRates.name')} />
        <PercentageTextField
          label={t('common:columns.rate')}
          value={form.values.rate}
          onChange={(rate) => form.change({ rate })}
        />
        <TextField {...form.field('rateType')} select label={t('taxRates.type')}>
          {choiceItems(choicesOf([...new Set([...RATE_TYPES, storedType])].map(String), typeLabel))}
        </TextField>
      </FormDialog>
      <ConfirmDialog
        open={Boolean(question)}
        title={t('taxRates.usedInItems')}
        message={useLast(question)}
        confirmLabel={t('common:actions.update')}
        onConfirm={() => save(true)}
        onCancel={() => setQuestion(undefined)}
      />
    </>
  );
}

export function TaxGroupDialog({
  code,
  rates,
  onSaved,
  onClose,
}: TaxDialogProps & { rates: readonly TaxCodeListRow[] }) {
  const { t } = useTranslation('settings');
  const form = useForm({
    // A member that no longer exists could not be unticked, and the core would refuse it.
    initial: {
      name: code?.name ?? '',
      memberIds: code?.memberIds.filter((id) => rates.some((rate) => rate.id === id)) ?? [],
    },
    validate: ({ name, memberIds }) => (name.trim() && memberIds.length > 0 ? null : t('taxRates.fieldsEmpty')),
    onFailure: showToast.error,
  });
  const save = () =>
    form.save(t('taxRates.groupFailed'), async ({ name, memberIds }) =>
      onSaved(
        accepted(await borvik.db.TAX_CODE_MAPPING_SAVE({ id: code?.id, name: name.trim(), memberIds })).data?.message ||
          t('taxRates.groupSaved'),
      ),
    );
  const tick = (id: number, on: boolean) =>
    form.change(({ memberIds }) => ({
      memberIds: on ? [...memberIds, id] : memberIds.filter((member) => member !== id),
    }));

  return (
    <FormDialog
      title={t(code ? 'taxRates.editGroup' : 'taxRates.addGroup')}
      form={form}
      onSave={save}
      onClose={onClose}
    >
      <TextField {...form.field('name')} {...NAME_FIELD} label={t('taxRates.groupName')} />
      <Stack>
        <Typography variant="subtitle2" component="h3">
          {t('taxRates.select')}
        </Typography>
        {rates.map(({ id, name, rate }) => (
          <FormControlLabel
            key={id}
            label={`${name} (${rate}%)`}
            checked={form.values.memberIds.includes(id)}
            onChange={(_event, on) => tick(id, on)}
            control={<Checkbox />}
          />
        ))}
      </Stack>
    </FormDialog>
  );
}
