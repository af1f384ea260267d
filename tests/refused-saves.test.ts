/*
 * Drives forms and lists in a running page and checks where the focus goes when a save is refused,
 * and how a highlighted row looks under forced colours. Each test starts a program of its own, or
 * a shop on top of one, and the shared `screen` helpers then act on its page. The refusals are
 * read from the page itself: the focused element has to be marked invalid and carry the expected
 * label. The steps build on each other, as a field is filled only after it was the one complained
 * about.
 */
import { lineOf } from '@main/testing/documents';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen, startProgram, switchedOn } from './own-program';

const { fill, click, open, says } = screen;

test('a refused save marks its field and leads there', async () => {
  const { page } = await startProgram({
    company: { parties: 1, items: 1, documents: 0, lines: 0 },
    settings: switchedOn(['BORVIK.ITEMWISEDISCOUNTENABLED']),
    route: '/payments/make/new',
  });
  /** From the mouse, which leaves the focus on the button. */
  const saveLeadsTo = async (field: string) => {
    await click('Save');
    // Gives the label of the focused field only if that field is marked invalid, so a focus that
    // stayed on the button counts as no answer. The pattern cuts spaces and stars off the end:
    // "Customer *" is compared as "Customer".
    const wrongField = () =>
      page.evaluate(() => {
        const { ariaInvalid, labels } = document.activeElement as HTMLInputElement;
        return ariaInvalid === 'true' && labels?.[0]?.textContent.replace(/[\s*]+$/, '');
      });
    // The form may move the focus a moment after the click, so one look would be too early.
    await expect.poll(wrongField).toBe(field);
  };

  await saveLeadsTo('Party / Customer');
  await fill('Party / Customer', 'Party 1\n');
  await saveLeadsTo('Amount (Rs.)');

  await open('/cash-bank/bank-accounts/new');
  await saveLeadsTo('Account Display Name');
  // The core alone knows which names are taken.
  await fill('Account Display Name', 'Cheque');
  await saveLeadsTo('Account Display Name');
  // The same field was already wrong while it was empty, so the focus alone can't tell the two
  // refusals apart. The message does.
  await says('This display name is already being used', 'main');

  await open('/items/new');
  await fill('Item Name', 'Item 1');
  await saveLeadsTo('Item Name');
  await says('This item name already exist.', 'main');
  await fill('Item Name', 'Soap');
  await click('Pricing & Taxes');
  await fill('Discount On Sale Price', '10');
  // The discount was typed under the other tab. A hidden field can't take the focus, so the
  // refused save has to bring its tab back first.
  await click('General Info');
  await saveLeadsTo('Discount On Sale Price');

  await open('/sale/invoices/new');
  await saveLeadsTo('Customer');
  await says('This field is required.', 'main');

  await open('/expenses/new');
  await saveLeadsTo('Expense Category');
  expect(await page.title()).toBe('Expense - Borvik');
});

test('in a high-contrast setting, the highlighted row of every kind of list has an outline', async () => {
  const { page } = await startProgram({
    company: { parties: 3, items: 3, documents: 1, lines: 1 },
    route: '/sale/invoices/new',
  });
  // Under forced colours the browser replaces backgrounds and drops shadows, so a highlight made
  // of these alone would disappear. The setting is made through the DevTools protocol and holds
  // for the rest of the test.
  const session = await page.createCDPSession();
  const features = [{ name: 'forced-colors', value: 'active' }];
  await session.send('Emulation.setEmulatedMedia', { features });
  const outlined = () =>
    page.$$eval('[role="option"], [role="menuitem"]', (rows) =>
      rows.filter((row) => getComputedStyle(row).outlineStyle === 'solid').map(({ textContent }) => textContent),
    );
  // The list must have exactly one entry, so the check also fails when two rows are outlined at
  // once, or none.
  const highlights = (text: string) => expect.poll(outlined).toEqual([expect.stringContaining(text)]);

  await fill('Customer', 'party');
  await highlights('Party 1');
  await screen.press('ArrowDown');
  await highlights('Party 2');
  await screen.press('Enter');
  await page.focus('div[role="combobox"]');
  await screen.press('ArrowDown');
  await highlights('Cash');
  await screen.press('ArrowDown');
  await highlights('Cheque');
  await screen.press('Escape', 'Control+KeyK');
  await screen.type('Party');
  await highlights('Party');
  await screen.press('Escape');
  await open('/print-center');
  await fill('Party', 'party');
  await highlights('Party 1');
  await open('/parties');
  await click('Select row', await screen.row('Party 2'));
  // A row of this table is neither an option nor a menu item, so `outlined` would miss it and its
  // style is read directly.
  const row = await page.waitForSelector('[data-id][aria-selected="true"]');
  expect(await row!.evaluate((row) => [row.textContent, getComputedStyle(row).outlineStyle])).toEqual([
    expect.stringContaining('Party 2'),
    'solid',
  ]);
  await session.detach();
});

test('a refused save leads to a description that is too long, however far up its line is', async () => {
  const { program, storeOne } = await openShop('BORVIK.ITEMDESCRIPTIONENABLED');
  const lineItems = Array.from({ length: 40 }, (_, line) => lineOf((line % 20) + 1, 1, 100));
  await open(`/sale/estimates/${await storeOne(TxnTypeConstant.TXN_TYPE_ESTIMATE, { lineItems })}`);
  const { page } = program;
  await page.locator('[data-line="2"] [data-cell="description"]').click();
  // The text has 16 characters, so 70 repeats make 1120, above the 1024 that the message allows.
  // `sendCharacter` enters it at once, without a key press for each character.
  await page.keyboard.sendCharacter('Biryani, qorma. '.repeat(70));
  await page.mouse.wheel({ deltaY: 10_000 });
  await page.locator('[data-line="38"] [data-cell="quantity"]').click();
  await screen.press('Control+KeyS');
  await page.waitForSelector('[data-line="2"] [data-cell="description"]:focus');
  await says('At most 1024 characters');
});
