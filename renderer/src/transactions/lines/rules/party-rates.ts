import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { priceInUnit } from '@renderer/foundation/transactions/line-units';
import { isPurchasePriceTxn, isSalePriceTxn } from '@shared/transactions/price-sides';
import { repriceLine } from '../../amounts/line-amounts';
import type { TxnLineRow } from '../../amounts/line-row';

interface RateQuestion {
  on: boolean;
  nameId?: number | null;
  txnType: number;
  itemIds: number[];
}

export const asksPartyRates = ({ on, nameId, txnType, itemIds }: RateQuestion): boolean =>
  on && Boolean(nameId) && itemIds.length > 0 && (isSalePriceTxn(txnType) || isPurchasePriceTxn(txnType));

/** The party's own prices by item id. Without them, lines keep the prices of their items. */
export async function fetchPartyRates({ nameId, txnType, itemIds }: RateQuestion): Promise<Record<number, number>> {
  try {
    return accepted(await borvik.db.PARTY_ITEM_RATES_FOR_LINES({ nameId: nameId ?? 0, txnType, itemIds }));
  } catch (error) {
    console.warn('Party rates not read for this line', error);
    return {};
  }
}

/**
 * A line shows at once as `first`, so that the next key finds it; `priced` is the same line at the party's rate.
 * What the user has typed into `row` in between holds over that rate.
 */
export function withPartyPrice(row: TxnLineRow, first: TxnLineRow, priced: TxnLineRow): TxnLineRow {
  if (row === first) return priced;
  // A typed price leaves null in place of the tiers.
  if (row.itemId !== first.itemId || row.wholesaleTiers === null) return row;
  const keepsDiscount = !row.wholesaleApplied && row.discountPercent !== first.discountPercent;
  const patch = {
    rate: priceInUnit(row, priced.rate),
    discountPercent: keepsDiscount ? row.discountPercent : priced.discountPercent,
    wholesaleTiers: priced.wholesaleTiers,
    wholesaleApplied: false,
  };
  return repriceLine(row, patch, row.taxInclusive);
}
