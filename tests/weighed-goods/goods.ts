/*
 * Sets up goods that trade in two units and works out, in whole pieces, what a shop should hold of
 * them. The setup runs once per shop and is remembered; after that the functions read the shop's
 * books, where the lines of these bills are noted in pieces, and add them up with the signs in
 * BILLS. The check at the end compares that sum and its value with what the program answers.
 * Counting in pieces keeps the expectation free of the fractions that arise in the base unit.
 */
import type { Line, Txn } from '@main/testing/shop-year/books';
import type { Shop } from '@main/testing/shop-year/shop';
import { stockValueOn } from '@main/testing/shop-year/stock-value';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** Goods that are traded in a unit and in a smaller one, and that the shopkeeper counts in the smaller: his pieces. */
export interface Goods {
  name: string;
  itemId: number;
  baseId: number;
  smallId: number;
  /**
   * Pieces in one base unit: 1000 for Flour, 12 for Eggs.
   */
  perBase: number;
}

export interface WeighedLine extends Line {
  /**
   * Counted in the small unit even if the line was typed in the base unit: 0.375 Kg of Flour is
   * 375.
   */
  pieces: number;
  freePieces: number;
  /** Before tax, for so many pieces. */
  price: number;
  /**
   * How many pieces the price pays for: 1 if it is the price of the small unit, perBase if it is
   * that of the base unit. The line costs pieces * price / pricedPieces.
   */
  pricedPieces: number;
}

export interface WeighedTxn extends Txn {
  partyId: number;
  lines: WeighedLine[];
}

/**
 * One Gm is exactly 0.001 Kg, but 1/12, 1/7 and 1/144 never end as decimals, so those goods bring
 * rounding into play.
 */
const KINDS = [
  ['Flour', 'Kg', 'Gm', 1000],
  ['Eggs', 'Dzn', 'Pcs', 12],
  ['Tablets', 'Pac', 'Tbs', 7],
  ['Pens', 'Box', 'Nos', 144],
] as const;

interface WeighedGoods {
  goods: Goods[];
  /** Of a quantity. */
  decimals: number;
}

/**
 * Weak keys let a finished shop be collected together with its entry.
 */
const opened = new WeakMap<Shop, WeighedGoods>();

export async function weighedGoods(shop: Shop): Promise<WeighedGoods> {
  const known = opened.get(shop);
  if (known) return known;
  const { send, random } = shop;
  // With 0 decimals a base quantity can only be typed whole; with 3, Flour can be typed to the
  // gram.
  const decimals = random.pick([3, 3, 2, 0]);
  await send('SETTINGS_SAVE', [{ key: Queries.SETTING_QUANTITY_DECIMAL, value: String(decimals) }]);
  const units = await send('ITEMS_GET_UNITS');
  const goods: Goods[] = [];
  for (const [name, base, small, perBase] of KINDS) {
    const [baseId, smallId] = [base, small].map((unit) => units.find(({ shortName }) => shortName === unit)!.id);
    const item = { itemName: name, baseUnitId: baseId, secondaryUnitId: smallId, conversionRate: perBase };
    const prices = { salePricePerUnit: random.amount(200), purchasePricePerUnit: random.amount(100) };
    await send('ITEMS_SAVE', { ...item, ...prices }, null, null, []);
    // The new id is found by name, so the names in KINDS must stay distinct.
    const { id: itemId } = (await send('ITEMS_GET_LIST')).find(({ itemName }) => itemName === name)!;
    goods.push({ name, itemId, baseId: baseId!, smallId: smallId!, perBase });
  }
  opened.set(shop, { goods, decimals });
  return { goods, decimals };
}

/**
 * The goods sign says which way a bill moves stock: a sale of 5 pieces counts -5, a return of 2 of
 * them counts +2.
 */
export const BILLS = {
  [Type.TXN_TYPE_SALE]: { get: 'SALE_GET_BY_ID', goods: -1 },
  [Type.TXN_TYPE_PURCHASE]: { get: 'PURCHASE_GET_BY_ID', goods: 1 },
  [Type.TXN_TYPE_SALE_RETURN]: { get: 'SALE_RETURN_GET_BY_ID', goods: 1 },
  [Type.TXN_TYPE_PURCHASE_RETURN]: { get: 'PURCHASE_RETURN_GET_BY_ID', goods: -1 },
} as const;
export type BillType = keyof typeof BILLS;

export const readBill = ({ send }: Shop, { type, txnId }: Txn) => send(BILLS[type as BillType].get, txnId);

/**
 * Without types, those in BILLS pass, which keeps estimates out of the stock count; a caller that
 * names types gets just these. Transactions without lines, or whose first line has no pieces, are
 * skipped.
 */
export const weighedTxns = ({ books }: Shop, ...types: number[]): WeighedTxn[] =>
  (books.txns as WeighedTxn[]).filter(
    ({ type, lines: [line] }) => line && 'pieces' in line && (types.length > 0 ? types.includes(type) : type in BILLS),
  );

export const returnsOf = (shop: Shop, { txnId }: Txn): WeighedTxn[] =>
  weighedTxns(shop).filter(({ returnOf }) => returnOf === txnId);

/** The paid and the free pieces of an item on these lines. */
export function countPieces(lines: readonly WeighedLine[], itemId: number): [paid: number, free: number] {
  const own = lines.filter((line) => line.itemId === itemId);
  return [own.reduce((sum, line) => sum + line.pieces, 0), own.reduce((sum, line) => sum + line.freePieces, 0)];
}

export function piecesInStock(shop: Shop, { itemId, perBase }: Goods): number {
  let pieces = 0;
  for (const { type, lines } of weighedTxns(shop)) {
    const [paid, free] = countPieces(lines, itemId);
    pieces += BILLS[type as BillType].goods * (paid + free);
  }
  // Adjustments are noted in base units. Rounding takes off the floating-point error, so that 3/7
  // of a Pac counts as 3 pieces again.
  for (const entry of shop.books.stockEntries)
    if (entry.itemId === itemId) pieces += Math.round(entry.quantity * perBase);
  return pieces;
}

/** Whether there is less of any goods than would leave the shop. */
export const runsOut = (shop: Shop, goods: readonly Goods[], lines: readonly WeighedLine[], way: number): boolean =>
  goods.some((one) => {
    // The sign in way decides whether the lines take or bring: with 10 pieces in stock, 12 on the
    // lines and way -1, the result is -2 and the goods run out.
    const [paid, free] = countPieces(lines, one.itemId);
    return piecesInStock(shop, one) + way * (paid + free) < 0;
  });

/** Where the program's stock is not what lies in the shop, piece by piece, or what that has cost. */
export async function wrongStock(shop: Shop): Promise<string[]> {
  const { goods } = await weighedGoods(shop);
  const items = await shop.send('ITEMS_GET_LIST');
  return goods.flatMap((one) => {
    const { qty, stockValue } = items.find(({ id }) => id === one.itemId)!;
    const pieces = piecesInStock(shop, one);
    const value = stockValueOn(shop.books, one.itemId, pieces / one.perBase, '9999-12-31')!;
    // Both comparisons leave room for floating-point error: a millionth of a piece, and a
    // thousandth in value.
    const isRight = Math.abs(qty * one.perBase - pieces) < 1e-6 && Math.abs(stockValue! - value) < 1e-3;
    return isRight ? [] : `${pieces} ${one.name} worth ${value} are shown as ${qty * one.perBase} worth ${stockValue}`;
  });
}
