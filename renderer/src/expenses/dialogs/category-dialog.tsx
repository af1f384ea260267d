import Alert from '@mui/material/Alert';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { EXPENSE_TYPE_DIRECT, EXPENSE_TYPE_INDIRECT, type ExpenseCategoryRow } from '@shared/ipc/operations/expenses';
import { ENTRY_KINDS, type EntryKind, useExpenseTexts } from '../kinds';
import { CATEGORY_NAME_MAX, categoryDraft, categorySavePayload } from './drafts';

interface CategoryFormProps {
  kind: EntryKind;
  category?: ExpenseCategoryRow;
  readOnly?: boolean;
  onSaved: (nameId: number) => void;
  onClose: () => void;
}

/** Adds, edits or shows a category of expenses or of other income. */
export function CategoryDialog({ open, ...form }: CategoryFormProps & { open: boolean }) {
  const title = useExpenseTexts()(`${form.kind}.${form.category ? 'editCategory' : 'addCategory'}`);
  return (
    <Modal open={open} onClose={form.onClose} title={title} size="form-s" rawContent>
      <CategoryForm {...form} />
    </Modal>
  );
}

function CategoryForm({ kind, category, readOnly, onSaved, onClose }: CategoryFormProps) {
  const t = useExpenseTexts();
  const form = useForm({
    initial: () => categoryDraft(category),
    validate: ({ name }) => (name.trim() ? null : t(`${kind}.categoryEmpty`)),
  });
  const save = () =>
    form.save(t('categories.saveFailed'), async (draft) => {
      const { data } = accepted(await borvik.db[ENTRY_KINDS[kind].saveCategory](categorySavePayload(kind, draft)));
      showToast.success(t(`${kind}.${category ? 'categoryUpdated' : 'categorySaved'}`));
      onSaved(data ?? category?.nameId ?? 0);
      onClose();
    });

  return (
    <DialogBody
      primaryAction={
        readOnly ? undefined : { label: t('save'), onClick: save, loading: form.saving, shortcut: 'CTRL_S' }
      }
      start={readOnly && <span />}
    >
      <DialogFormBody>
        {form.message && <Alert severity="error">{form.message}</Alert>}
        <TextField
          autoFocus
          label={t(`${kind}.category`)}
          disabled={readOnly}
          {...form.field('name')}
          {...atMost(CATEGORY_NAME_MAX)}
        />
        {kind === 'expense' && (
          <TextField
            select
            label={t('types.label')}
            disabled={readOnly}
            {...form.field('expenseType')}
            slotProps={{ select: { displayEmpty: true }, inputLabel: { shrink: true } }}
          >
            {form.values.expenseType === '' && (
              <MenuItem value="" disabled>
                {t('types.notSet')}
              </MenuItem>
            )}
            <MenuItem value={EXPENSE_TYPE_DIRECT}>{t('types.direct')}</MenuItem>
            <MenuItem value={EXPENSE_TYPE_INDIRECT}>{t('types.indirect')}</MenuItem>
          </TextField>
        )}
      </DialogFormBody>
    </DialogBody>
  );
}
