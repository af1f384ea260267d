/*
 * Fills a program with sample trade by sending it the requests for items, a bank account,
 * purchases, sales and expenses. Items come first because later lines refer to them by number. All
 * amounts and parties are computed from the day's distance to today, so each run gives the same
 * trade with shifted dates.
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { accepted } from '@renderer/foundation/requests/failures';
import { shiftDay } from '@shared/format/days';
import type { Program } from '../../tests/program';

/**
 * Name, sale price and purchase price. The order counts: the place in the list plus one serves as
 * the item's number, and quantities are listed in the same order.
 */
const GOODS = [
  ['Basmati Rice 5 kg', 1450, 1180],
  ['Cooking Oil 1 l', 520, 450],
  ['Green Tea 100 g', 190, 130],
  ['Sugar 1 kg', 165, 140],
  ['Wheat Flour 10 kg', 1250, 1060],
] as const;
const CUSTOMERS = ['Hotel Shalimar', 'Noor Canteen', 'Bilal Bakery', 'City Caterers', 'Zara Khan', 'Sana Iqbal'];

interface Trade {
  /** How many days ago. */
  ago: number;
  party: string;
  /** Of each of the goods. */
  quantities: number[];
  isPaid: boolean;
}

/** Enters two months of trade, up to yesterday. */
export async function enterTrade(program: Program): Promise<void> {
  const day = (ago: number) => shiftDay(new Date(), -ago);
  const ask = async <Answer>(answer: Promise<Answer>) => accepted(await answer);

  for (const [itemName, salePricePerUnit, purchasePricePerUnit] of GOODS) {
    const prices = { salePricePerUnit, purchasePricePerUnit, atPrice: purchasePricePerUnit };
    await program.request('ITEMS_SAVE', { itemName, ...prices, stockQuantity: 80, date: day(62) }, null, null, []);
  }
  const account = { accountName: 'Shop Account', openingBalance: 185_000, openingDate: day(62) };
  await ask(program.request('BANK_ACCOUNT_SAVE', account));

  const enter = async (operation: 'SALE_SAVE' | 'PURCHASE_SAVE', { ago, party, quantities, isPaid }: Trade) => {
    // The place of the price within an entry of the goods.
    const price = operation === 'SALE_SAVE' ? 1 : 2;
    // A quantity of 0 gives no line at all.
    const lines = quantities.flatMap((quantity, item) =>
      quantity ? lineOf(item + 1, quantity, GOODS[item]![price]) : [],
    );
    const cashAmount = isPaid ? lines.reduce((sum, { total }) => sum + total, 0) : 0;
    // The party goes by name instead of by id. The reference counts up with the days: 1 for 60
    // days ago, 60 for yesterday.
    const { nameId: _, ...document } = documentOf(undefined, lines, { date: day(ago), cashAmount });
    await ask(program.request(operation, { ...document, newPartyName: party, refNumber: String(61 - ago) }));
  };
  const packs = GOODS.map(() => 25);
  // The last purchase, 16 days ago, stays unpaid.
  for (const ago of [58, 44, 30, 16]) {
    await enter('PURCHASE_SAVE', { ago, party: 'Karim Wholesale', quantities: packs, isPaid: ago > 16 });
  }
  for (let ago = 60; ago > 0; ago--) {
    const party = CUSTOMERS[(ago + Math.floor(ago / 4)) % CUSTOMERS.length]!;
    // Two of the five goods are sold each day, 3 to 9 of each. For 60 days ago these are items 0
    // and 1, with 3 + 0 and 3 + 60 % 7 = 7; the party is number (60 + 15) % 6 = 3, City Caterers,
    // and as 60 is divisible by 4 the sale is unpaid.
    const quantities = GOODS.map((_, item) => ((item + ago) % 5 < 2 ? 3 + ((item * ago) % 7) : 0));
    await enter('SALE_SAVE', { ago, party, quantities, isPaid: ago % 4 > 0 });
  }
  const categories = await ask(program.request('EXPENSE_GET_CATEGORIES'));
  const categoryId = categories.find(({ fullName }) => fullName === 'Salary')!.nameId;
  for (const ago of [45, 15]) {
    await ask(program.request('EXPENSE_SAVE', { date: day(ago), categoryId, amount: 8400 }));
  }
}
