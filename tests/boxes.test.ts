/*
 * Brings up a box (a question, a passcode, a menu or the lock) while typing or a command is still
 * under way, closes it again and then checks that the next click does its work. Each entry of
 * `BOXES` plays one such case on a shop of its own, and `answersAClick` makes the same final check
 * for all of them. An entry has to leave its box closed, since the final check takes any open
 * dialog for an answer.
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen } from './own-program';
import type { Program } from './program';
import { typeByHand } from './scanner';
import { DIALOG } from './screen';

const { open, press, type, click, shows, says, closed, fill, fieldValue, arrivesAt } = screen;

const CUSTOMER = 'input[placeholder="Full name or business name"]';
const QUANTITY = '[data-line="0"] [data-cell="quantity"]';
const PASSCODE = 'input[type="password"]:focus';

type Shop = Awaited<ReturnType<typeof openShop>>;

/** Three pieces of "Item 1" have come in, and a bill asks for four. */
async function sellTooMuch({ program, store, partyId }: Shop, editsBill: boolean) {
  // Each purchase brings in one piece. The corrected bill then starts with all three, and raising
  // it to four asks for one more than came in.
  for (const refNumber of ['1', '2', '3'])
    await store(documentOf(partyId, [lineOf(1, 1, 100)], { txnType: 2, refNumber }));
  if (editsBill) await open(`/sale/invoices/${await store(documentOf(partyId, [lineOf(1, 3, 100)]))}/edit`);
  else {
    await open('/sale/invoices/new');
    // Typing starts once the field has the focus; keys sent earlier would test something else.
    await shows(`${CUSTOMER}:focus`);
    await type('Party 1\nItem 1\n');
  }
  await shows(QUANTITY);
  await fill('Qty', '4');
  await program.rests();
}

/** What comes while something is awaited, until it has gone. */
const BOXES: readonly [what: string, comeAndGo: (shop: Shop) => Promise<void>][] = [
  [
    'the passcode of a corrected bill, behind a question',
    async (shop) => {
      // Set before the bill is opened, so that saving the correction asks for it after the
      // question about stock.
      await shop.program.request('TXN_PASSCODE_SET', { passcode: '1234' });
      await sellTooMuch(shop, true);
      await press('Control+KeyS');
      await click('Yes', DIALOG);
      await shows(PASSCODE);
      // The shortcut is pressed while the passcode is awaited. The digits must still reach the
      // passcode, and the new invoice must open afterwards.
      await press('Alt+KeyS');
      await typeByHand(shop.program.page, '1234\n');
      await arrivesAt('/sale/invoices/new');
    },
  ],
  [
    'a question in place of the next bill',
    async (shop) => {
      await sellTooMuch(shop, false);
      // The shortcut and the next customer's name are both sent before the core can answer; then
      // the question appears where the next bill was expected.
      await shop.program.whileCoreIsBusy(async () => {
        await press('Control+KeyN');
        await typeByHand(shop.program.page, 'Party 2');
      });
      await says('Yes', DIALOG);
      await press('Escape');
    },
  ],
  [
    'a question of the desktop',
    async ({ program }) => {
      await open('/sale/invoices/new');
      await open('/');
      await press('Alt+KeyS');
      await typeByHand(program.page, 'Ali');
      // Not awaited, because closing now depends on the answer to the question that it raises.
      void program.page.close({ runBeforeUnload: true });
      await program.page.locator('::-p-aria(No)').wait();
      await typeByHand(program.page, 'Khan');
      await press('Escape');
    },
  ],
  [
    'the menu of the right button',
    async ({ program }) => {
      await open('/sale/invoices/new');
      await open('/');
      await press('Alt+KeyS');
      // Typing runs on while the right button is clicked, so the menu opens in the middle of the
      // name. The whole name has to be in the field all the same.
      const typed = typeByHand(program.page, 'Ali Khan');
      await (await program.page.waitForSelector(CUSTOMER))!.click({ button: 'right' });
      await typed;
      await program.page.locator('::-p-aria(Paste)').wait();
      expect(await fieldValue('Customer')).toBe('Ali Khan');
      await press('Escape');
    },
  ],
  [
    'the lock',
    async ({ program }) => {
      await program.request('APP_LOCK_SET', { passcode: 'tulip' });
      await program.request('APP_LOCK_SWITCHES_SET', { enabled: true });
      await program.whileCoreIsBusy(async () => {
        await press('Alt+KeyS');
        await typeByHand(program.page, 'Ali Khan');
        // The lock is asked for while the shortcut and the name are still waiting for the core.
        await program.page.evaluate(() => window.dispatchEvent(new Event('borvik:lock-app')));
      });
      await shows(PASSCODE);
      await type('tulip\n');
      await closed('input[type="password"]');
    },
  ],
];

/** It leads to the items, or asks about what was typed. */
async function answersAClick({ page }: Program): Promise<void> {
  // The click comes once, after two seconds, and is not repeated: if something swallows it, the
  // wait below runs out after five seconds and the test fails.
  await new Promise((seen) => setTimeout(seen, 2000));
  await page.click('nav [aria-label="Items"]');
  // Runs in the page, so it can use nothing from this scope.
  const isAnswered = () => document.querySelector('[role="dialog"]') ?? location.hash.startsWith('#/items');
  await page.waitForFunction(isAnswered, { timeout: 5000 });
}

test.each(BOXES)('%s comes while something is awaited, and the next click counts', async (_, come) => {
  const shop = await openShop();
  await come(shop);
  await answersAClick(shop.program);
});
