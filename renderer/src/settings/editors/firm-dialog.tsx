import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import type { Firm } from '@shared/ipc/operations/settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useTranslation } from 'react-i18next';
import type { SettingTexts } from '../model/autosave';
import { rowsWhere } from '../model/page-values';
import { FormDialog } from '../rows/form-dialog';

const valuesOf = (firm?: Firm) => ({
  firmName: firm?.firmName ?? '',
  firmAddress: firm?.firmAddress ?? '',
  firmEmail: firm?.firmEmail ?? '',
  firmPhone: firm?.firmPhone ?? '',
  firmGstin: firm?.firmGstinNumber ?? '',
});

const changedFirmFields = (before: SettingTexts, values: SettingTexts): SettingTexts =>
  rowsWhere(values, (field, value) => before[field] !== value);

/** Answers whether the core took it. Of a stored firm only the changed fields are sent. */
async function saveFirm(firm: Firm | undefined, values: SettingTexts): Promise<boolean> {
  if (!firm) return Number(accepted(await borvik.db.FIRM_SAVE(values)).data) > 0;
  const patch = changedFirmFields(valuesOf(firm), values);
  if (Object.keys(patch).length === 0) return true;
  return accepted(await borvik.db.FIRM_UPDATE(firm.firmId, patch)).data === ErrorCode.SUCCESS;
}

interface FirmDialogProps {
  /** Absent for a new one. */
  firm?: Firm;
  firms: readonly Firm[];
  taxLabel: string;
  onSaved: () => void;
  onClose: () => void;
}

export function FirmDialog({ firm, firms, taxLabel, onSaved, onClose }: FirmDialogProps) {
  const { t } = useTranslation('settings');
  const form = useForm({
    initial: valuesOf(firm),
    validate: ({ firmName }) => (firmName.trim() ? null : t('company.nameRequired')),
  });
  const failed = firm ? ErrorCode.ERROR_FIRM_UPDATE_FAILED : ErrorCode.ERROR_FIRM_SAVE_FAILED;
  const isTaken = (name: string) =>
    firms.some((other) => other.firmId !== firm?.firmId && other.firmName?.trim() === name.trim());

  const save = (andNew: boolean) =>
    form.save(failed, async (values) => {
      // The core says only that it did not save the firm.
      if (!(await saveFirm(firm, values)))
        throw new Error(isTaken(values.firmName) ? ErrorCode.ERROR_FIRM_ALREADYEXISTS : failed);
      onSaved();
      if (!andNew) return onClose();
      form.reset(valuesOf());
    });

  return (
    <FormDialog
      size="form-m"
      title={t(firm ? 'common:actions.edit' : 'firm.addBtn')}
      form={form}
      onSave={() => save(false)}
      onSaveAndNew={firm ? undefined : () => save(true)}
      onClose={onClose}
    >
      <TextField {...form.field('firmName')} inputRef={form.firstField} autoFocus required label={t('firm.name')} />
      <TextField {...form.field('firmAddress')} multiline minRows={2} label={t('parties:form.address')} />
      <TextField {...form.field('firmEmail')} label={t('common:columns.email')} />
      <TextField {...form.field('firmPhone')} label={t('common:columns.phone')} />
      <TextField {...form.field('firmGstin')} label={taxLabel} />
    </FormDialog>
  );
}
