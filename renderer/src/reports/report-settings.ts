import { useFeature, useSettingsSnapshot, useSettingValue } from '@renderer/foundation/settings/snapshot';
import { QUANTITY_PLACES } from '@shared/format/plain-numbers';
import { Queries } from '@shared/settings/keys';
import { createUtilitySettings } from '@shared/settings/utility-settings';
import { overdueEnabled } from '@shared/transactions/overdue';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';

export const useRefNumbersOn = (): boolean => useSettingValue(Queries.SETTING_TXNREFNO_ENABLED) === '1';

export const useItemsOn = (): boolean => useSettingValue(Queries.SETTING_ITEM_ENABLED) !== '0';

/** Grams of what is counted in kilograms would vanish in the places that the company types. */
export function useQuantityDecimals(): number {
  const typed = createUtilitySettings(useSettingsSnapshot()).getQuantityDecimal();
  return useFeature('unit_conversion_enabled') ? QUANTITY_PLACES : typed;
}

export const useBillToBill = (): boolean => useSettingValue(Queries.SETTING_BILL_TO_BILL_ENABLED) === '1';

/** The status text of a document past its due day; nothing while the company does not follow due days. */
export function useOverdueLabel(): ((days: number) => string) | undefined {
  const { t } = useTranslation('reports');
  const billToBill = useBillToBill();
  const paymentTerms = useFeature('payment_terms_enabled');
  const label = useCallback((days: number) => t('text.overdue_days', { count: days }), [t]);
  return overdueEnabled({ billToBill, paymentTerms }) ? label : undefined;
}
