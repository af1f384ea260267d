/*
 * Joins the translated label of a balance and its amount without a sign; partyBalanceView supplies
 * both, for a null balance too.
 */
import { formatCurrency } from '@shared/format/currency';
import type { TFunction } from 'i18next';
import { partyBalanceView } from '../balance';

/** "To Receive: Rs. 1,500.00". */
export function balanceLabel(t: TFunction<'parties'>, balance: number | null): string {
  const { labelKey, unsigned } = partyBalanceView(balance);
  return `${t(`detail.balance.${labelKey}`)}: ${formatCurrency(unsigned)}`;
}
