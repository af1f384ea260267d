import { useTranslation } from 'react-i18next';
import { ChoiceField, chosenField } from './item-fields';
import type { ItemFormState } from './use-item-form';

export function CategoryField({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  const disabled = form.isEdit && !form.allowed.categoryModify;
  return (
    <ChoiceField
      fullWidth
      disabled={disabled}
      label={t('form.category')}
      choices={form.categories}
      {...chosenField(form, 'categoryId')}
    />
  );
}
