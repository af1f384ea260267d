/*
 * Opens the program on a shop with a year of trading and visits its screens one after another. The
 * addresses come from the route table, with each ":id" replaced by a record out of the shop's
 * books, so a new route is covered without being listed here. A shared visit waits until a screen
 * has stopped changing; only then are its texts, column headers, accessibility and the program's
 * log judged. The first test does this at one width, the second jumps between widths, and the
 * third checks a few main screens in both looks.
 */
import type { Shop } from '@main/testing/shop-year/shop';
import { allSettingsLocations, settingsPath } from '@renderer/foundation/settings/sections';
import { routes } from '@renderer/shell/routes';
import { REPORT_REGISTRY } from '@shared/reports/registry';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { RouteObject } from 'react-router';
import { expect, test } from 'vitest';
import { seriousFaults } from './accessibility';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { playShopYearIn } from './shop-year';

const { closed, settled, shows } = screen;

/** A text's key, a gap that was not filled, a value that is missing, or a screen that failed or is switched off. */
const BROKEN =
  /(?<![\w./@-])[a-z]\w+[.:][a-z][\w.]{2,}\b(?<!\.(?:xlsx?|csv|sqlite|com|log|json|zip))|\{\{|undefined|\bNaN\b|\[object|Invalid Date|failed to load|went wrong|not found|not there yet|not implemented|coming soon|turned off/i;

/** Those that a new company has switched off. */
const MODULES = ['BORVIK.OTHERINCOMEENABLED', 'BORVIK.PARTYGROUP'];

/**
 * A route with children counts through its children alone, and their paths are taken as they
 * stand, not joined to the parent's. One leading slash is removed and one put back, so "orders"
 * and "/orders" both give "/orders", and a route without a path gives "/".
 */
const pathsOf = (routes: RouteObject[]): string[] =>
  routes.flatMap(({ path = '', children }) => (children ? pathsOf(children) : `/${path.replace(/^\//, '')}`));

/** Every address of the window but those of the reports, which have a test of their own. */
function addressesIn({ books, partyIds, productIds, bankIds }: Shop): string[] {
  // The last one in the order of the books, or undefined where the year brought none of that type.
  const last = (type: number) => books.txns.findLast((txn) => txn.type === type)?.txnId;
  // The keys are what stands before "/:id" in a route. A new route with an id needs an entry here,
  // or withId stops the test.
  const ids: Record<string, number | undefined> = {
    '/parties': partyIds[0],
    '/items': productIds[0],
    '/sale/invoices': last(Type.TXN_TYPE_SALE),
    '/sale/returns': last(Type.TXN_TYPE_SALE_RETURN),
    '/sale/estimates': last(Type.TXN_TYPE_ESTIMATE),
    '/sale/delivery-challan': last(Type.TXN_TYPE_DELIVERY_CHALLAN),
    '/purchase/bills': last(Type.TXN_TYPE_PURCHASE),
    '/purchase/returns': last(Type.TXN_TYPE_PURCHASE_RETURN),
    '/orders': last(Type.TXN_TYPE_SALE_ORDER),
    '/transactions': last(Type.TXN_TYPE_PURCHASE),
    '/payments/receive': last(Type.TXN_TYPE_CASHIN),
    '/payments/make': last(Type.TXN_TYPE_CASHOUT),
    '/expenses': last(Type.TXN_TYPE_EXPENSE),
    '/other-income': last(Type.TXN_TYPE_OTHER_INCOME),
    '/cash-bank/bank-accounts': bankIds[0],
    '/cash-bank/bank-accounts/edit': bankIds[0],
    '/cash-bank/loan-accounts': books.loanEntries[0]?.loanId,
  };
  // A missing record throws instead of leaving "undefined" in an address. What follows the id
  // stays: with 7 as the last sale, "/sale/invoices/:id/edit" becomes "/sale/invoices/7/edit".
  const withId = (_all: string, list: string) => `${list}/${ids[list] ?? expect.unreachable(`No record for ${list}`)}`;
  return pathsOf(routes)
    .filter((path) => !path.startsWith('/reports/'))
    .flatMap((path) => (path === '/settings/*' ? allSettingsLocations().map(settingsPath) : path))
    .map((path) => path.replace(/(.*)\/:id/, withId));
}

async function startTradingShop(options?: Parameters<typeof startProgram>[0]) {
  const program = await startProgram({ route: '/shortcuts', ...options });
  const shop = await playShopYearIn(program, { steps: 400 });
  // Saved by request and not through the window, so the page has to be loaded again to start with
  // these modules on.
  await program.request(
    'SETTINGS_SAVE',
    MODULES.map((key) => ({ key, value: '1' })),
  );
  await program.reload();
  await program.page.setViewport({ width: 1366, height: 768 });
  await shows('nav');
  return { program, shop };
}

/** Goes to an address, which may lead on to another, and waits until the screen has read all that it shows. */
async function visit({ page }: Program, address: string): Promise<void> {
  // A handle keeps the old heading itself in the page, so the wait below can tell whether that
  // very element has gone. A screen without a heading counts as left at once.
  const left = await page.evaluateHandle((address) => {
    location.assign(`#${address}`);
    return { title: document.querySelector('h1'), text: document.body.textContent };
  }, address);
  // The former screen stays while the code of the next one is read.
  await page.waitForFunction(({ title, text }) => !title?.isConnected || document.body.textContent !== text, {}, left);
  await shows('h1');
  // Ends when two rounds in a row read the same text. The first round compares with "nothing yet",
  // so the page is normally read at least twice.
  for (let before = '', now = 'nothing yet'; now !== before; ) {
    await settled();
    await closed('[aria-busy="true"], .MuiSkeleton-root, .MuiCircularProgress-indeterminate');
    // The core answers in order, so what the screen asked before this has arrived too.
    await page.evaluate(() => window.borvik.db.CASH_IN_HAND_GET());
    // The right side is worked out before either name is set, so "before" receives the text of the
    // previous round.
    [before, now] = [now, await page.evaluate(() => document.body.textContent)];
  }
}

/** Runs in the page: what is written, and what only a screen reader or a resting mouse is told. */
function allTexts(): string[] {
  // Taking just the text nodes directly inside each element gives a text once, not again for every
  // element around it. An attribute that is absent adds nothing.
  return [...document.querySelectorAll('body *:not(style, script)')].flatMap((element) => [
    ...[...element.childNodes].filter((node) => node instanceof Text).map((text) => text.data),
    ...['aria-label', 'placeholder', 'title'].flatMap((name) => element.getAttribute(name) ?? []),
  ]);
}

/** Runs in the page. */
const cutHeaders = () =>
  [...document.querySelectorAll('.MuiDataGrid-columnHeaderTitle')]
    .filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)
    .map(({ textContent }) => `Cut off: ${textContent}`);

test('every screen opens whole, is accessible, and logs no error', async () => {
  const { program, shop } = await startTradingShop();
  const { page } = program;
  // The listeners below fill this between the checks, and splice(0) empties it at each address, so
  // a fault is reported once, under the address where it was found.
  const faults: string[] = [];
  page.on('pageerror', (error) => faults.push(String(error)));
  page.on('console', (message) => message.type() === 'error' && faults.push(message.text()));

  const addresses = addressesIn(shop);
  // Without this, an empty or shortened list would let the loop pass while checking little.
  expect(addresses.length).toBeGreaterThan(100);
  await screen.changeLook('dark');
  for (const address of addresses) {
    // Marks where the output stood before the visit, so that errors of earlier screens are not
    // counted again.
    const logged = program.output.length;
    await visit(program, address);
    const broken = (await page.evaluate(allTexts)).filter((text) => BROKEN.test(text));
    const cut = await page.evaluate(cutHeaders);
    const coreErrors = program.output.slice(logged).match(/error\S*: .*|.*not implemented.*/g) ?? [];
    const barriers = await seriousFaults(page);
    // A soft expectation lets the remaining addresses be visited after one has failed.
    expect.soft([...faults.splice(0), ...broken, ...cut, ...coreErrors, ...barriers], address).toEqual([]);
  }
});

test('every screen comes to rest at any width, however the window jumps', async () => {
  // The navigation slides away only where the window moves as at a user's.
  const { program, shop } = await startTradingShop({ unhurried: true });
  const { page } = program;
  const logged = program.output.length;
  // addressesIn leaves the reports out, so they are added from their registry.
  const reports = REPORT_REGISTRY.map(({ route }) => route);
  const addresses = addressesIn(shop).filter((address) => !address.startsWith('/settings/'));
  for (const address of [...addresses, ...reports]) {
    await visit(program, address);
    // The last width is the one that startTradingShop set, so the next address opens at 1366
    // again.
    for (const width of [683, 1920, 640, 1366]) {
      await page.setViewport({ width, height: 768 });
      // Lets the page reach a frame at this width; otherwise the next jump could come before it
      // had been drawn.
      await page.evaluate(() => new Promise(requestAnimationFrame));
    }
    expect.soft(program.output.slice(logged), address).not.toContain('screen failed');
  }
});

test('the main screens are accessible, in light and dark', async () => {
  const { program, shop } = await startTradingShop();
  // Needs a sale with at least two lines, which the played year has to supply.
  const invoice = shop.books.txns.find(({ type, lines }) => type === Type.TXN_TYPE_SALE && lines.length > 1)!;
  for (const address of [
    '/',
    `/sale/invoices/${invoice.txnId}/edit`,
    `/transactions/${invoice.txnId}/preview`,
    '/sale/invoices?period=all',
    '/reports/sale?from=2025-01-01&to=2025-12-31',
    '/settings/general',
    '/settings/print/columns',
    '/reports',
  ]) {
    await visit(program, address);
    for (const look of ['light', 'dark'] as const) {
      // The look stays as it was left, so from the second address on the screen opens in dark and
      // is first switched to light.
      await screen.changeLook(look);
      expect.soft(await seriousFaults(program.page), `${address} ${look}`).toEqual([]);
    }
  }
});
