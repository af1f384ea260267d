import { registerIpcHandlers } from '@main/ipc/register';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { playShopYear, shownFigures } from '@main/testing/shop-year';
import { balances, sideOf } from '@main/testing/shop-year/books';
import { beforeAll, expect, test, vi } from 'vitest';
import { figuresOf } from './one-document/figures';
import { inCents, PLACES } from './one-document/places';
import { wrongLines } from './weighed-goods/lines';
import { tradeWeighedGoods } from './weighed-goods/trade';

/** `SHOP_YEARS=200 npm test -- one-document` is the long form. */
const seeds = Array.from({ length: Number(process.env.SHOP_YEARS ?? 3) }, (_, index) => index + 1);

// The papers are put together in the window, which here asks the core without a bridge.
vi.mock('@renderer/bridge', () => ({
  borvik: {
    db: new Proxy(
      {},
      {
        get:
          (_, name) =>
          (...args: unknown[]) =>
            ask(name as never, ...(args as never)),
      },
    ),
  },
}));

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
openCompanyForTests();

test.each(seeds)('every place says the same about each document of a random year (seed %i)', async (seed) => {
  const shop = await playShopYear(ask, { seed, steps: 500, more: [[30, tradeWeighedGoods]] });
  const kept = new Map(shop.books.txns.map((txn) => [txn.txnId, figuresOf(shop.books, txn)]));
  for (const [place, read] of Object.entries(PLACES)) {
    const shown = await read(shop);
    expect(shown.length, place).toBeGreaterThan(5);
    for (const [txnId, figures] of shown) {
      const { type } = shop.books.txns.find((txn) => txn.txnId === txnId)!;
      expect(kept.get(txnId), `${place}: ${txnId} of type ${type}`).toMatchObject(inCents(figures));
    }
  }

  expect(await wrongLines(shop)).toEqual([]);

  // What a party owes is what its documents and payments have open.
  const open = shop.books.txns.map((txn): [number, number] => [
    txn.partyId ?? 0,
    sideOf(txn.type) * kept.get(txn.txnId)!.open,
  ]);
  expect((await shownFigures(shop)).parties).toEqual(balances(open));
});
