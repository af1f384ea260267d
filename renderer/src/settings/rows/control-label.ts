import type { SearchedControl } from '@renderer/foundation/settings/search-words';
import { useTranslation } from 'react-i18next';

/** A control that the search does not know by its setting or id needs a label of its own. */
export type Labelled<By extends 'setting' | 'id'> = Record<By, SearchedControl> | { label: string };

/** A control's label is the one that the search knows it by: a switch under its key, any other under its id. */
export function useControlLabel(): (name: string) => string {
  const { t } = useTranslation('settings');
  return (name) => t(`page.labels.${name}`, { defaultValue: name });
}
