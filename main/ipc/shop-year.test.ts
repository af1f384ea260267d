import { getBankBalanceForAllBanks, getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { getItemQuantitiesAsOf } from '@main/repositories/items/stock/movements';
import { getLoanAccountBalances } from '@main/repositories/loans/loan-accounts';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { deleteShopYear, ledgerTotals, playShopYear, shownFigures } from '@main/testing/shop-year';
import { balances, CASH, figuresOn, openAmountOf } from '@main/testing/shop-year/books';
import { OPENING_DAY, type Shop } from '@main/testing/shop-year/shop';
import { trackedStock } from '@main/testing/shop-year/tracked-goods';
import { shiftDay } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import { beforeAll, expect, test } from 'vitest';
import { registerIpcHandlers } from './register';

/** `SHOP_YEARS=200 npm run test:unit -- shop-year` is the long form. */
const seeds = Array.from({ length: Number(process.env.SHOP_YEARS ?? 2) }, (_, index) => index + 1);

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
const company = openCompanyForTests();

async function expectSameFigures(shop: Shop): Promise<void> {
  expect(await shownFigures(shop), shop.today).toEqual(figuresOn(shop.books));
}

async function expectSameGoods(shop: Shop): Promise<void> {
  const { shown, there } = await trackedStock(shop);
  expect(shown, shop.today).toEqual(there);
}

function expectSameOpenAmounts({ books }: Shop): void {
  const stored = company().all<{ id: number; open: number; status: number }>(
    'SELECT txn_id AS id, txn_current_balance AS open, txn_payment_status AS status FROM kb_transactions ORDER BY txn_id',
  );
  const kept = books.txns.map((txn) => {
    const open = openAmountOf(books, txn);
    return { id: txn.txnId, open, status: open <= 0 ? 3 : open === txn.total ? 1 : 2 };
  });
  expect(stored.map((row) => ({ ...row, open: withoutDust(row.open) }))).toEqual(kept);
}

function expectSameFiguresOn(day: string, { books }: Shop): void {
  const db = company();
  const { accounts, items, loans } = figuresOn(books, day);
  expect(balances([[CASH, getCashInHandAmount(db, day)], ...getBankBalanceForAllBanks(db, day)]), day).toEqual(
    accounts,
  );
  expect(balances(getItemQuantitiesAsOf(db, day)), day).toEqual(items);
  expect(balances(getLoanAccountBalances(db, day).map((loan) => [loan.accountId, loan.balance])), day).toEqual(loans);
}

test.each(seeds)('the program agrees with plain books all through a random year (seed %i)', async (seed) => {
  const shop = await playShopYear(ask, {
    seed,
    afterStep: async (shop) => {
      await expectSameFigures(shop);
      await expectSameGoods(shop);
    },
  });
  expect(new Set(shop.books.txns.map(({ type }) => type)).size).toBeGreaterThan(15);
  expectSameOpenAmounts(shop);
  expect(await ledgerTotals(shop)).toEqual(figuresOn(shop.books).accounts);
  for (let days = 0; days < 400; days += 19) expectSameFiguresOn(shiftDay(OPENING_DAY, days), shop);

  const opening = figuresOn(shop.books, OPENING_DAY);
  await deleteShopYear(shop);
  expect(await shownFigures(shop)).toEqual(opening);
  expectSameOpenAmounts(shop);
  for (const table of [
    'kb_lineitems',
    'kb_txn_links',
    'kb_linked_transactions',
    'kb_cheque_status',
    'party_to_party_transfer',
  ])
    expect(company().all(`SELECT * FROM ${table}`), table).toEqual([]);
});
