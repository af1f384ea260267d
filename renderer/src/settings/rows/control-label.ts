import { useTranslation } from 'react-i18next';

/** A control's label is the one that the search knows it by: a switch under its key, any other under its id. */
export function useControlLabel(): (name: string) => string {
  const { t } = useTranslation('settings');
  return (name) => t(`page.labels.${name}`, { defaultValue: name });
}
