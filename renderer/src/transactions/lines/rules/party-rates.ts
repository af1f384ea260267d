import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { priceInUnit } from '@renderer/foundation/transactions/line-units';
import { typedDiscount } from '@renderer/foundation/transactions/pricing-basics';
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

const AS_IT_CAME = [
  'quantity',
  'unitId',
  'taxId',
  'discountPercent',
  'discountAmount',
  'cess',
  'wholesaleApplied',
] as const;

/** The row at what its item is offered for now, as `priced` is. Whatever the user has typed into the row stays. */
export function withOffer(row: TxnLineRow, priced: TxnLineRow): TxnLineRow {
  const { rate, taxInclusive, discountPercent, wholesaleTiers, offered: offer } = priced;
  const { offered } = row;
  if (!offered) return row;
  if (offered.rate === rate && offered.taxInclusive === taxInclusive && offered.discountPercent === discountPercent)
    return offered.partyRate === offer?.partyRate ? row : { ...row, offered: offer };

  const change = {
    rate,
    taxInclusive,
    wholesaleTiers,
    wholesaleApplied: wholesaleTiers ? false : undefined,
    offered: offer,
  };
  if (!row.givenDiscount && AS_IT_CAME.every((field) => row[field] === offered[field])) {
    // A discount in rupees is exact on one piece, and its percent is not.
    const { discountAmount, taxAmount, total } = priced;
    return { ...row, ...change, discountPercent, discountAmount, taxAmount, total };
  }
  const inUnit = { ...change, rate: priceInUnit(row, rate) };
  const followsWholesale = row.wholesaleApplied && row.wholesaleTiers?.discountPerUnit;
  const isDiscountTyped = row.givenDiscount || (!followsWholesale && row.discountPercent !== offered.discountPercent);
  return repriceLine(
    row,
    isDiscountTyped ? typedDiscount(priced, inUnit) : { ...inUnit, discountPercent },
    taxInclusive,
  );
}
