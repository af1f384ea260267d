import { tr } from '@renderer/foundation/grid/report-texts';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useTranslation } from 'react-i18next';

/** The filter line of a document leaves defaults out, so sale orders are named in a line of their own. */
export function useOrderTypeSubtitle(askedType: unknown): string[] {
  const { t } = useTranslation('reports');
  if (Number(askedType) === TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER) return [];
  return [`${tr(t, 'filterLabels', 'Order Type')}: ${tr(t, 'text', 'Sale Order')}`];
}
