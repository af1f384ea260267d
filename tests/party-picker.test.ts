import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import { DIALOG } from './screen';

const { press, type, click, fill, says, saysNoMore, shows, closed, fieldValue } = screen;

test('the party picker takes a listed party, a typed name or one from the party dialog', async () => {
  const { page } = await startProgram({
    company: { parties: 150, items: 1, documents: 0, lines: 0 },
    route: '/sale/invoices/new',
  });
  const chosen = async () => {
    await closed('[role="listbox"]');
    return fieldValue('Customer');
  };

  await fill('Customer', ' party 12 ');
  await says('Party 120', '[role="option"]');
  await press('Tab');
  expect(await chosen()).toBe('Party 12');
  await says('BAL:');

  // The exact name is taken, although the party chosen before matches too.
  await fill('Customer', 'Party 1\n');
  expect(await chosen()).toBe('Party 1');
  // The focus is still there, and whoever wants to see the goods scrolls.
  await press('PageDown', 'PageDown', 'Tab');
  expect(await chosen()).toBe('Party 1');

  await fill('Customer', 'Party 14');
  await press('ArrowDown', 'ArrowDown', 'Tab');
  expect(await chosen()).toBe('Party 141');

  await fill('Customer', 'Noor Stores');
  await press('Tab');
  await says('New party: "Noor Stores" is created when you save');
  await saysNoMore('BAL:');

  await fill('Customer', 'Ali\n');
  await shows(`${DIALOG} input:focus`);
  await press('Control+KeyN');
  await expect.poll(() => fieldValue('Party / Business Name', DIALOG)).toBe('');
  await shows(`${DIALOG} input:focus`);
  await type('Alia\n');
  await closed();
  expect(await chosen()).toBe('Alia');
  await fill('Customer', 'ali\n');
  expect(await chosen()).toBe('Ali');

  // Who gives up the dialog wants no new party.
  await fill('Customer', 'Alli\n');
  await shows(`${DIALOG} input:focus`);
  await press('Escape');
  await closed();
  expect(await chosen()).toBe('Ali');
  await type('Party 3\n');
  expect(await chosen()).toBe('Party 3');
  // Whatever led to the name that is there, the next one replaces it.
  const field = 'main input[role="combobox"]';
  const ways: (() => Promise<unknown>)[] = [
    () => click('Customer'),
    async () => {
      await page.click(field);
      await click('Add Party');
      await click('Cancel', DIALOG);
      await closed();
      await page.click(field);
    },
    async () => {
      await fill('Customer', 'Zubair');
      await press('Escape');
    },
  ];
  for (const [at, lead] of ways.entries()) {
    await lead();
    await type(`party 2${at}`);
    // The release of the right button goes to its menu.
    await page.click('::-p-aria([name="Invoice Number"][role="textbox"])', { button: 'right' });
    await page.locator('::-p-aria(Paste)').wait();
    await press('Escape');
    expect(await chosen()).toBe(`Party 2${at}`);
  }
  // One that is being typed is mended where it is clicked.
  await page.focus(field);
  await type('arty 11');
  await page.click(field, { offset: { x: 4, y: 10 } });
  await type('P');
  await press('Tab');
  expect(await chosen()).toBe('Party 11');

  // Of a name begun, Enter takes the first match. Others leave it as it is.
  await fill('Customer', 'arty 14\n');
  expect(await chosen()).toBe('Party 14');
  await fill('Customer', 'arty 13');
  await press('Tab');
  await says('New party: "arty 13" is created when you save');
  await fill('Customer', 'arty 12');
  await press('Control+KeyS');
  await says('Not saved yet: choose whom you mean');
  await type('0\n');
  expect(await chosen()).toBe('Party 120');
});

test('Enter takes what the text names, wherever the pointer lies on the list', async () => {
  const { page } = await startProgram({
    company: { parties: 15, items: 15, documents: 0, lines: 0 },
    route: '/sale/invoices/new',
  });
  await shows('main input[role="combobox"]:focus');
  const fields = [
    { input: 'main input[role="combobox"]', text: 'Party 1', other: 'Party 12' },
    { input: '[data-line="0"] [data-cell="item"]', text: 'Item 1', other: 'Item 12' },
  ];
  for (const { input, text, other } of fields) {
    const value = () => page.$eval(input, (field) => (field as HTMLInputElement).value);
    const row = `::-p-xpath(//*[@role="option"][contains(., "${other}")])`;
    const typeOver = async () => {
      await page.focus(input);
      await press('Control+KeyA');
      await type(text);
      await says(other, '[role="option"]');
      await page.hover(row);
    };
    await typeOver();
    await press('Enter');
    expect(await value()).toBe(text);
    await typeOver();
    await page.click(row);
    expect(await value()).toBe(other);
  }
});
