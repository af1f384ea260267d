/*
 * Adds a category or renames one, depending on whether a category is passed in. The name is
 * validated and trimmed, a rename that changes nothing ends without a request, and any other save
 * goes to the database and then reports the id and name to the caller. Afterwards the dialog
 * closes or is emptied for another entry; a rename and an inline use are both marked as single
 * saves.
 */
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import type { ItemCategoryRow } from '@shared/ipc/operations/items';
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { saveActions } from '../save-actions';
import { categoryRenameUnchanged } from './category-rules';

interface CategoryFormProps {
  /** None for a new one. */
  category?: ItemCategoryRow | null;
  /** Given by the item form, which adds one category and keeps a name that was typed but not saved. */
  inline?: { name: string; onType: (name: string) => void };
  /**
   * Receives the trimmed name, and is not called when a rename changed nothing.
   */
  onSave: (saved: { id: number; name: string }) => void;
  onClose: () => void;
}

export function AddEditCategoryModal({ open, ...form }: CategoryFormProps & { open: boolean }) {
  const { t } = useTranslation('items');
  const title = t(form.category ? 'categories.actions.edit' : 'categories.addModal.addTitle');
  return (
    <Modal open={open} onClose={form.onClose} title={title} size="form-s" rawContent>
      <CategoryForm {...form} />
    </Modal>
  );
}

function CategoryForm({ category, inline, onSave, onClose }: CategoryFormProps) {
  const { t } = useTranslation('items');
  const required = t(inline ? 'categories.addModal.nameRequired' : 'common:errors.requiredField');
  const form = useForm({
    initial: { name: category?.name ?? inline?.name ?? '' },
    // A name made of spaces alone counts as empty, because the trimmed text is what gets saved.
    validate: ({ name }) => ({ name: name.trim() ? undefined : required }),
  });
  const field = useRef<HTMLInputElement>(null);
  // The validation error comes first; a failed save shows its message at the same field.
  const error = form.errors.name ?? form.message;

  const save = async (andNew: boolean) => {
    const saved = await form.save(t('categories.saveFailed'), async (values) => {
      const name = values.name.trim();
      if (category && categoryRenameUnchanged(category.name, name)) {
        showToast.info(t('categories.noChanges'));
        // Leaves before the request, so neither the success toast nor onSave follows.
        return onClose();
      }
      const { id, message } = accepted(
        await (category ? borvik.db.CATEGORY_UPDATE({ id: category.id, name }) : borvik.db.CATEGORY_SAVE({ name })),
      );
      showToast.success(message);
      // Called before the reset or the close, while the new id and name are at hand for the
      // caller.
      onSave({ id, name });
      if (andNew) form.reset({ name: '' });
      else onClose();
    });
    // A dialog that closes hands the focus back to where it was opened.
    if (andNew || !saved) field.current?.focus();
  };

  return (
    <DialogBody {...saveActions(save, { saving: form.saving, single: Boolean(category || inline) })}>
      <DialogFormBody>
        <TextField
          autoFocus
          required
          inputRef={field}
          label={t('categories.addModal.nameLabel')}
          value={form.values.name}
          onChange={({ target }) => {
            // A message about the last save belongs to the old name, so typing removes it. The
            // inline caller gets the text as typed, spaces included.
            form.change({ name: target.value });
            form.clearMessage();
            inline?.onType(target.value);
          }}
          error={Boolean(error)}
          helperText={error}
        />
      </DialogFormBody>
    </DialogBody>
  );
}
