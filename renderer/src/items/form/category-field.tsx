import Add from '@mui/icons-material/Add';
import Stack from '@mui/material/Stack';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AddEditCategoryModal } from '../categories/category-dialog';
import { chosenField } from './item-fields';
import type { ItemFormState } from './use-item-form';

export function CategoryField({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  const [adding, setAdding] = useState(false);
  const [name, setName] = useState('');
  const disabled = form.isEdit && !form.allowed.categoryModify;

  const takeNew = ({ id }: { id: number }) => {
    setName('');
    void form.reloadCategories();
    // A change that the user may not make would have the whole item refused.
    if (!disabled) form.change({ categoryId: id });
  };

  return (
    <Stack direction="row" sx={{ gap: 0.5, alignItems: 'center' }}>
      <ChoiceField
        fullWidth
        disabled={disabled}
        label={t('form.category')}
        choices={form.categories}
        {...chosenField(form, 'categoryId')}
      />
      {form.allowed.categoryAdd && (
        <ActionIcon onWayBack label={t('categories.createBtn')} icon={<Add />} onClick={() => setAdding(true)} />
      )}
      <AddEditCategoryModal
        open={adding}
        inline={{ name, onType: setName }}
        onSave={takeNew}
        onClose={() => setAdding(false)}
      />
    </Stack>
  );
}
