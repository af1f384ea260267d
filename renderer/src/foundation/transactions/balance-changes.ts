import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { texts } from '@renderer/texts/texts';
import { moneyDirection } from '@shared/cash-bank/money-direction';
import { CASH_PAYMENT_TYPE_ID, isBankAccountId } from '@shared/cash-bank/payment-accounts';
import { formatCurrency } from '@shared/format/currency';
import { roundToCents } from '@shared/format/rounded-amounts';

/** An amount that was paid through an account. */
export interface MovedMoney {
  type: number;
  accountId: number;
  amount: number;
}

function balanceOf({ type, accountId, amount }: MovedMoney): number {
  if (accountId === CASH_PAYMENT_TYPE_ID) return moneyDirection(type, 'cash') * amount;
  return isBankAccountId(accountId) ? moneyDirection(type, 'bank') * amount : 0;
}

/** By how much cash and each bank change when this money has never moved, in words; nothing when they stay. */
export async function balanceChanges(moved: readonly MovedMoney[]): Promise<string> {
  const changes = new Map<number, number>();
  for (const money of moved) changes.set(money.accountId, (changes.get(money.accountId) ?? 0) - balanceOf(money));
  const changed = [...changes].filter(([, change]) => roundToCents(change) !== 0);
  if (changed.length === 0) return '';
  const accounts = accepted(await borvik.db.PAYMENT_TYPES_GET_LIST());
  return changed
    .map(([accountId, change]) =>
      texts.t(change < 0 ? 'confirm.balanceFalls' : 'confirm.balanceRises', {
        account: accounts.find(({ id }) => id === accountId)?.name,
        amount: formatCurrency(Math.abs(change)),
      }),
    )
    .join(' ');
}
