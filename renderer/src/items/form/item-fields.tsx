import type { ItemFormValues } from './item-values';
import type { ItemFormState } from './use-item-form';

type NameOf<Kind> = {
  [Name in keyof ItemFormValues]: ItemFormValues[Name] extends Kind ? Name : never;
}[keyof ItemFormValues];

/** The properties that bind a field which hands over its text, as the numeric ones do. */
export const typedField = (form: ItemFormState, name: NameOf<string>) => ({
  value: form.values[name],
  onChange: (text: string) => form.change({ [name]: text }),
  // Without an error, the field keeps a help of its own.
  ...(form.errors[name] && { error: true, helperText: form.errors[name] }),
});

/** The properties that bind a `ChoiceField`. */
export const chosenField = (form: ItemFormState, name: NameOf<number>) => ({
  value: form.values[name],
  onChange: (id: number) => form.change({ [name]: id }),
});
