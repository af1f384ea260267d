/*
 * Lets the user pick a category from a filtered list, type a new name or open a dialog to create
 * one. The draft holds the result either as categoryId or as categoryText, and each path here sets
 * both so that they never contradict each other. The picker hook keeps the typed text until a row
 * is chosen, the field is left or Enter is pressed.
 */
import Typography from '@mui/material/Typography';
import { PickerField } from '@renderer/foundation/forms/picker/picker-field';
import { PickerList } from '@renderer/foundation/forms/picker/picker-list';
import { type Picker, usePicker } from '@renderer/foundation/forms/picker/use-picker';
import type { CategoryOption } from '@shared/ipc/operations/expenses';
import type { KeyboardEvent } from 'react';
import { flushSync } from 'react-dom';
import { CategoryDialog } from '../dialogs/category-dialog';
import { CATEGORY_NAME_MAX } from '../dialogs/drafts';
import { useExpenseTexts } from '../kinds';
import { isSameName, nameMatches } from '../names';
import type { ExpenseFormModel } from './use-expense-form';

/**
 * Recognised by identity, not by its id, so it has to stay this one shared object.
 */
const ADD_ROW: CategoryOption = { nameId: 0, fullName: null };

/** Chooses a listed category, or takes the name of one that the save will create. */
export function CategoryPicker({ form }: { form: ExpenseFormModel }) {
  const t = useExpenseTexts();
  const { kind, draft, categories, change } = form;
  const chosen = categories.rows.find(({ nameId }) => nameId === draft.categoryId);
  const choose = (categoryId: number) => change({ categoryId, categoryText: '' });

  const picker: Picker<CategoryOption> = usePicker({
    valueText: chosen?.fullName ?? draft.categoryText,
    rowsFor: (typed) => [
      ...categories.rows.filter(({ fullName }) => nameMatches(fullName, typed)),
      ...(form.may.add ? [ADD_ROW] : []),
    ],
    // chosen comes from categories.rows and filtering keeps the same objects, so indexOf finds it.
    // It gives -1 when the typed text has filtered it out.
    startRow: (_typed, rows) => (chosen ? rows.indexOf(chosen) : -1),
    onChoose: (row) => (row === ADD_ROW ? picker.openDialog('') : choose(row.nameId)),
    // The add row has id 0, so leaving the field on it counts as having reached no row and the
    // typed text is taken instead.
    onLeave: () => (picker.reached?.nameId ? choose(picker.reached.nameId) : take()),
  });
  /** A name that no category has is a new one. */
  function take() {
    // Without this check, merely passing through the field would replace the chosen category by
    // the picker's text.
    if (!picker.isTyped) return;
    const named = categories.rows.find(({ fullName }) => isSameName(fullName, picker.typed));
    change({ categoryId: named?.nameId ?? 0, categoryText: named ? '' : picker.typed });
  }

  const inputProps = {
    ...picker.inputProps,
    onKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      // Enter with no highlighted row accepts the typed name. take reads picker.typed and
      // therefore runs before reset, and flushSync renders the result before the handler returns.
      if (event.key !== 'Enter' || picker.highlighted) return picker.inputProps.onKeyDown(event);
      flushSync(() => {
        take();
        picker.reset();
      });
    },
  };

  return (
    <>
      <PickerField
        required
        autoFocus={form.startsIn === 'category'}
        disabled={form.readOnly}
        error={form.errors.categoryId !== undefined}
        label={t(`${kind}.category`)}
        helperText={!draft.categoryId && draft.categoryText.trim() !== '' && t('form.newCategoryHint')}
        picker={{ ...picker, inputProps }}
        maxLength={CATEGORY_NAME_MAX}
        onClear={chosen && (() => choose(0))}
      />
      {picker.open && (
        <PickerList
          picker={picker}
          minWidth={0}
          rowHeight={36}
          noRows={t('form.noCategoryMatch')}
          renderRow={(row) => (
            <Typography variant="body2" color={row === ADD_ROW ? 'primary' : undefined} noWrap>
              {row === ADD_ROW ? t(`${kind}.addCategory`) : row.fullName}
            </Typography>
          )}
        />
      )}
      <CategoryDialog
        open={picker.dialogName !== null}
        kind={kind}
        onClose={picker.closeDialog}
        onSaved={(categoryId) => {
          // The id is chosen before the list has its row. The reload brings the row in which
          // chosen finds the name.
          picker.takeSaved();
          choose(categoryId);
          void categories.reload();
        }}
      />
    </>
  );
}
