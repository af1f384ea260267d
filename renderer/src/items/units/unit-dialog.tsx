/*
 * Adds an item unit, or changes the one it is given; whether there is one decides the title, the
 * messages and the request. The form trims both names, sends them and throws if the answer is a
 * failure, so that its message shows and the dialog stays. After a success it waits for the
 * caller, and then closes or empties itself for the next unit.
 */
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import type { ItemUnitListRow } from '@shared/ipc/operations/items';
import type { ChangeEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { saveActions } from '../save-actions';

type UnitNames = Pick<ItemUnitListRow, 'unitName' | 'shortName'>;

interface UnitFormProps {
  /** None for a new one. */
  unit?: ItemUnitListRow | null;
  /** The dialog stays open until it is done. */
  onSave: (saved: UnitNames) => unknown;
  /**
   * Called when the user closes the dialog, and after a save that is not followed by another unit.
   */
  onClose: () => void;
}

export function AddItemUnitModal({ open, ...form }: UnitFormProps & { open: boolean }) {
  const { t } = useTranslation('items');
  const title = t(form.unit ? 'units.actions.edit' : 'units.createBtn');
  return (
    <Modal open={open} onClose={form.onClose} title={title} size="form-s" rawContent>
      <UnitForm {...form} />
    </Modal>
  );
}

function UnitForm({ unit, onSave, onClose }: UnitFormProps) {
  const { t } = useTranslation('items', { keyPrefix: 'units.addModal' });
  const form = useForm<UnitNames>({
    initial: { unitName: unit?.unitName ?? '', shortName: unit?.shortName ?? '' },
    // A name of nothing but spaces counts as missing, since it is trimmed before it is sent.
    validate: ({ unitName, shortName }) => ({
      unitName: unitName.trim() ? undefined : t('nameRequired'),
      shortName: shortName.trim() ? undefined : t('shortNameRequired'),
    }),
  });
  // A refusal by the core shows under the first field, whichever name it concerns; a missing name
  // goes before it.
  const nameError = form.errors.unitName ?? form.message;
  const failed = t(unit ? 'updateFailed' : 'saveFailed');

  // The core may have refused either name, so typing in either takes its message away.
  const field = (name: keyof UnitNames) => ({
    ...form.field(name),
    // Replaces the handler that `form.field` brings along, so it has to call that one itself or
    // the typed text would be lost.
    onChange: (event: ChangeEvent<HTMLInputElement>) => {
      form.clearMessage();
      form.field(name).onChange(event);
    },
  });

  const save = (andNew: boolean) =>
    form.save(failed, async ({ unitName, shortName }) => {
      // The caller gets the same trimmed names that are sent.
      const names = { unitName: unitName.trim(), shortName: shortName.trim() };
      const answer = await (unit ? borvik.db.UNIT_UPDATE({ id: unit.id, ...names }) : borvik.db.UNIT_SAVE(names));
      const failure = ipcFailure(answer, failed);
      if (failure) throw new Error(failure);
      showToast.success(t(unit ? 'updated' : 'saved'));
      // Waited for before the dialog closes. If it fails, the dialog stays open although the unit
      // is already saved.
      await onSave(names);
      if (!andNew) return onClose();
      form.reset({ unitName: '', shortName: '' });
    });

  return (
    <DialogBody {...saveActions(save, { saving: form.saving, single: Boolean(unit) })}>
      <DialogFormBody>
        <TextField
          autoFocus
          required
          inputRef={form.firstField}
          label={t('nameLabel')}
          {...field('unitName')}
          error={Boolean(nameError)}
          helperText={nameError}
        />
        <TextField required label={t('shortNameLabel')} {...field('shortName')} />
      </DialogFormBody>
    </DialogBody>
  );
}
