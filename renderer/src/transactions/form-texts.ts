import { texts } from '@renderer/texts/texts';
import { useTranslation } from 'react-i18next';

export const useFormTexts = () => useTranslation('sales', { keyPrefix: 'txnForm' }).t;

/** For rules that answer with a message. */
export const formText = (key: string, values?: Record<string, unknown>): string =>
  texts.t(`sales:txnForm.${key}`, values ?? {});
