/*
 * Plays a random year of shop business through the program's requests and compares its figures
 * with plain books kept beside it. After each step the shown figures, tracked goods and stored
 * stock counts must agree; at the end, open amounts, ledger totals and figures of past days are
 * checked too. Then the whole year is deleted, which must bring back the opening figures and leave
 * no linked rows. A seed fixes the course of a year, so a failure can be repeated.
 */
import { getBankBalanceForAllBanks, getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { getItemQuantitiesAsOf } from '@main/repositories/items/stock/movements';
import { getStockSummaryValues } from '@main/repositories/items/stock/valuation';
import { getLoanAccountBalances } from '@main/repositories/loans/loan-accounts';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { deleteShopYear, ledgerTotals, playShopYear, shownFigures } from '@main/testing/shop-year';
import { balances, CASH, figuresOn, openAmountOf } from '@main/testing/shop-year/books';
import { OPENING_DAY, type Shop, switchSettings } from '@main/testing/shop-year/shop';
import { stockValueOn } from '@main/testing/shop-year/stock-value';
import { trackedStock } from '@main/testing/shop-year/tracked-goods';
import { shiftDay } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import { beforeAll, expect, test, vi } from 'vitest';
import { registerIpcHandlers } from './register';

/** `SHOP_YEARS=200 npm run test:unit -- shop-year` is the long form. */
const seeds = Array.from({ length: Number(process.env.SHOP_YEARS ?? 2) }, (_, index) => index + 1);

// Nothing sells thousands of times in one year, so every other item is taken for popular.
vi.mock(import('@main/repositories/items/stock/popular'), () => ({
  isPopular: (_, itemId) => itemId % 2 === 0,
  LATEST_PURCHASES: 1,
}));

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
/**
 * A function that gives the open database, called anew in each check.
 */
const company = openCompanyForTests();

/**
 * The second argument of expect is the message shown on failure, here the day the shop had
 * reached.
 */
async function expectSameFigures(shop: Shop): Promise<void> {
  expect(await shownFigures(shop), shop.today).toEqual(figuresOn(shop.books));
}

async function expectSameGoods(shop: Shop): Promise<void> {
  const { shown, there } = await trackedStock(shop);
  expect(shown, shop.today).toEqual(there);
}

/** Counts are kept from bill to bill, of older documents above all; what is stored must be what a new count gives. */
function expectStockAsCounted({ today }: Shop): void {
  const db = company();
  const counted = getStockSummaryValues(db);
  const stored = db.all<{ id: number; quantity: number; value: number }>(
    'SELECT item_id AS id, item_stock_quantity AS quantity, item_stock_value AS value FROM kb_items WHERE item_type = 1',
  );
  for (const { id, quantity, value } of stored) {
    // An item missing from the new count has no stock, so its stored quantity and value must both
    // be zero.
    const expected = counted.get(id) ?? { quantity: 0, value: 0 };
    // The digits set the tolerance: 7 allows a difference below 0.00000005 for quantities, and 5
    // allows one below 0.000005 for values, which gather more rounding.
    expect(quantity, `item ${id} on ${today}`).toBeCloseTo(expected.quantity, 7);
    expect(value, `item ${id} on ${today}`).toBeCloseTo(expected.value, 5);
  }
  // Leaves a gap in the transaction ids after each step: if the last id was 12, the next is 113.
  // Code that counts on ids without gaps would fail here.
  db.run("UPDATE sqlite_sequence SET seq = seq + 100 WHERE name = 'kb_transactions'");
}

function expectSameFirmsAndOpenAmounts({ books }: Shop): void {
  const stored = company().all<{ id: number; firmId: number; open: number; status: number }>(
    `SELECT txn_id AS id, txn_firm_id AS firmId, txn_current_balance AS open, txn_payment_status AS status
     FROM kb_transactions ORDER BY txn_id`,
  );
  const kept = books.txns.map((txn) => {
    const open = openAmountOf(books, txn);
    // Works out the payment status from the open amount. With a total of 100, an open 100 gives 1,
    // an open 40 gives 2 and an open 0 gives 3. Zero is tested first, so a transaction with a
    // total of 0 counts as 3 and not as 1.
    return { id: txn.txnId, firmId: txn.firmId, open, status: open <= 0 ? 3 : open === txn.total ? 1 : 2 };
  });
  // Whole lists are compared, so a missing, extra or misplaced transaction fails as well. Only the
  // stored amount is cleared of rounding dust.
  expect(stored.map((row) => ({ ...row, open: withoutDust(row.open) }))).toEqual(kept);
}

function expectSameFiguresOn(day: string, { books }: Shop): void {
  const db = company();
  const { accounts, items, loans } = figuresOn(books, day);
  // Cash has its own query, so it is added as one more pair beside the banks to match the books,
  // which keep them together.
  expect(balances([[CASH, getCashInHandAmount(db, day)], ...getBankBalanceForAllBanks(db, day)]), day).toEqual(
    accounts,
  );
  expect(balances(getItemQuantitiesAsOf(db, day)), day).toEqual(items);
  expect(balances(getLoanAccountBalances(db, day).map((loan) => [loan.accountId, loan.balance])), day).toEqual(loans);
}

/**
 * Returns how many values were really compared, so that the caller can tell a pass from a check
 * that had nothing to look at.
 */
function expectSameStockValues(day: string, { books }: Shop): number {
  const values = getStockSummaryValues(company(), day);
  // Items with zero or negative stock on that day are left out.
  const items = Object.entries(figuresOn(books, day).items).filter(([, quantity]) => quantity > 0);
  const known = items.map(([id, quantity]) => [Number(id), stockValueOn(books, Number(id), quantity, day)] as const);
  // The books give undefined where they have no value to offer, and those items are skipped. A
  // value of 0 is kept and compared.
  const compared = known.filter(([, value]) => value !== undefined);
  // One digit allows a difference below 0.05, much wider than in the check of stored counts.
  for (const [id, value] of compared) expect(values.get(id)!.value, `item ${id} on ${day}`).toBeCloseTo(value!, 1);
  return compared.length;
}

test.each(seeds)('the program agrees with plain books all through a random year (seed %i)', async (seed) => {
  const shop = await playShopYear(ask, {
    seed,
    more: [[1, switchSettings]],
    // Checking after each step makes a failure point to the step that caused it, not just to the
    // end of the year.
    afterStep: async (shop) => {
      await expectSameFigures(shop);
      await expectSameGoods(shop);
      expectStockAsCounted(shop);
    },
  });
  // A random year could pass by doing little, so it must have used at least 16 different
  // transaction types.
  expect(new Set(shop.books.txns.map(({ type }) => type)).size).toBeGreaterThan(15);
  expectSameFirmsAndOpenAmounts(shop);
  expect(await ledgerTotals(shop)).toEqual(figuresOn(shop.books).accounts);
  let valued = 0;
  // Steps of 19 days from 0 to 399 give 22 days, the last ones beyond a year after the opening.
  for (let days = 0; days < 400; days += 19) {
    const day = shiftDay(OPENING_DAY, days);
    expectSameFiguresOn(day, shop);
    valued += expectSameStockValues(day, shop);
  }
  // Fails if nearly all stock values were skipped, in which case the loop above would have proved
  // little.
  expect(valued).toBeGreaterThan(20);

  // Taken before the deletion, so that the expected figures cannot be affected by it.
  const opening = figuresOn(shop.books, OPENING_DAY);
  await deleteShopYear(shop);
  expect(await shownFigures(shop)).toEqual(opening);
  expectSameFirmsAndOpenAmounts(shop);
  // These tables hold rows that hang on transactions; one left behind would mean that a deletion
  // did not clear up after itself.
  for (const table of [
    'kb_lineitems',
    'kb_txn_links',
    'kb_linked_transactions',
    'kb_cheque_status',
    'party_to_party_transfer',
  ])
    expect(company().all(`SELECT * FROM ${table}`), table).toEqual([]);
});
