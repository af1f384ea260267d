import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';

export type ListText = (key: string, values?: Record<string, unknown>) => string;

/** The texts of one group, such as "sales:invoiceList". */
export function useListTexts(group: string): ListText {
  const { t } = useTranslation();
  return useCallback((key, values) => t(`${group}.${key}`, { ...values }), [t, group]);
}
