import { Modal } from '@renderer/foundation/forms/dialogs';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import { useCashTexts } from '../cash-texts';
import { EntryDialogBody, type EntryDialogProps } from '../kit/entry-dialog-body';
import { AmountField, DayField, DescriptionField, FieldRow, type Option, SelectField } from '../kit/fields';
import { saveAdjustment } from './adjustment-requests';
import {
  type AdjustedAccount,
  type AdjustmentDraft,
  accountKind,
  adjustmentError,
  adjustmentValues,
  kindsFor,
} from './adjustment-rules';

interface AdjustmentDialogProps extends EntryDialogProps {
  account: AdjustedAccount;
  editing?: AdjustmentDraft;
  banks?: readonly Option[];
}

/** Corrects the balance of cash in hand or of a bank account by hand. */
export function AdjustmentDialog(props: AdjustmentDialogProps) {
  const t = useCashTexts();
  const title = t(`adjustmentDialog.titles.${accountKind(props.account)}.${props.editing ? 'edit' : 'new'}`);
  return (
    <Modal open={props.open} onClose={props.onClose} title={title} size="form-s" rawContent>
      <AdjustmentForm {...props} />
    </Modal>
  );
}

function AdjustmentForm({ account, editing, banks = [], onClose, onSaved }: AdjustmentDialogProps) {
  const t = useCashTexts();
  const form = useForm({
    initial: adjustmentValues(account, editing),
    validate: adjustmentError,
    onFailure: showToast.error,
  });
  const { values, change } = form;

  const save = (andNew: boolean) =>
    form.save(t('adjustmentDialog.failed'), async (values) => {
      const failure = await saveAdjustment(values, editing?.id);
      if (failure) throw new Error(failure);
      showToast.success(t(editing ? 'adjustmentDialog.updated' : 'adjustmentDialog.saved'));
      onSaved();
      if (andNew) form.reset({ ...values, amount: '', description: '' });
      else onClose();
    });

  return (
    <EntryDialogBody isNew={!editing} form={form} onSave={save}>
      {values.account !== 'cash' && (
        <SelectField
          label={t('entry.accountName')}
          value={values.account}
          options={banks}
          onChange={(account) => change({ account })}
        />
      )}
      <SelectField
        label={t('adjustmentDialog.kind')}
        value={values.type}
        options={kindsFor(account, 'dialog')}
        onChange={(type) => change({ type })}
      />
      <FieldRow>
        <AmountField
          label={t('adjustmentDialog.amount')}
          autoFocus
          value={values.amount}
          onChange={(amount) => change({ amount })}
        />
        <DayField label={t('adjustmentDialog.date')} value={values.date} onChange={(date) => change({ date })} />
      </FieldRow>
      <DescriptionField {...form.field('description')} rows={2} longest={DESCRIPTION_MAX} />
    </EntryDialogBody>
  );
}
