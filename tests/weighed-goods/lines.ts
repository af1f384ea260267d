/*
 * Compares each line of the shop's weighed bills with two places that show it: the print data of
 * the bill and the transaction page of the item. Both are loaded, and quantity, free quantity and
 * price are turned into one short text per place, so that a plain string comparison finds a
 * difference. A line without discount and tax must also multiply out to its noted total. An empty
 * answer means that all lines agree.
 */
import type { Shop } from '@main/testing/shop-year/shop';
import { createInvoicePrintLoader } from '@renderer/printing/print-data/loader';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { readBill, type WeighedLine, weighedGoods, weighedTxns } from './goods';

interface Shown {
  quantity: number;
  free: number;
  price: number;
}

const textOf = ({ quantity, free, price }: Shown): string =>
  `${Number(quantity.toFixed(5))} + ${Number(free.toFixed(5))} at ${price}`;

/** The quantity times the price is the amount, as far as a shown price can say. */
function isBilledAsShown({ quantity, price }: Shown, { total, discountPercent, taxId }: WeighedLine): boolean {
  const smallest = 10 ** -getUtilitySettings().getAmountDecimal();
  // Half a smallest amount covers the rounding of the total; the rest grows with the quantity,
  // because the price is rounded too. With two decimals and a quantity of 100 this is 0.01 * 0.55,
  // or 0.0055.
  const tolerance = smallest * (0.5 + quantity / 2000) + 1e-6;
  // A discount or a tax makes the total differ from quantity times price, so such lines are not
  // compared.
  return discountPercent > 0 || taxId !== null || Math.abs(quantity * price - total) <= tolerance;
}

/** Where the paper of a document or the page of an item tells something else of a line than what was typed. */
export async function wrongLines(shop: Shop): Promise<string[]> {
  const { goods } = await weighedGoods(shop);
  const load = createInvoicePrintLoader();
  const pages = await Promise.all(goods.map(({ itemId }) => shop.send('GET_ITEM_TRANSACTIONS', { itemId })));
  const rows = new Map(pages.flat().map((row) => [row.lineItemId, row]));
  const wrong: string[] = [];
  for (const bill of weighedTxns(shop)) {
    const [{ lineItems }, { data }] = await Promise.all([readBill(shop, bill), load(bill.txnId)]);
    for (const [index, { lineitemId, lineitemUnitId }] of lineItems.entries()) {
      // Stored lines, printed lines and noted lines are matched by position, so all three must
      // keep the order of typing.
      const line = bill.lines[index]!;
      const { name, smallId, perBase } = goods.find(({ itemId }) => itemId === line.itemId)!;
      // Turns pieces back into the unit of the stored line: 375 pieces are 0.375 in Kg and 375 in
      // Gm.
      const perUnit = lineitemUnitId === smallId ? 1 : perBase;
      const { quantity, freeQuantity: free = 0, pricePerUnit: price } = data.lineItems[index]!;
      const row = rows.get(lineitemId)!;
      // The price is taken from the paper, so paper against typed tests the quantities; the price
      // itself is tested against the page and the total.
      const typed = textOf({ quantity: line.pieces / perUnit, free: line.freePieces / perUnit, price });
      const paper = textOf({ quantity, free, price });
      const page = textOf({ quantity: row.qty, free: row.freeQty, price: row.pricePerUnit! });
      if (paper !== typed || page !== typed || !isBilledAsShown({ quantity, free, price }, line))
        wrong.push(`${name}: ${typed} is ${paper} for ${line.total} on paper, and ${page} on its page`);
    }
  }
  return wrong;
}
