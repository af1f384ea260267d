import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen } from './own-program';

const { open, says } = screen;

test('a high-contrast setting leaves to be seen what is chosen, and who owes whom', async () => {
  const { program, partyId, storeOne } = await openShop();
  const { page } = program;
  await storeOne(1);
  await storeOne(2, { nameId: partyId + 1 });
  const browser = await page.createCDPSession();
  await browser.send('Emulation.setEmulatedMedia', { features: [{ name: 'forced-colors', value: 'active' }] });
  const looks = (selector: string) =>
    page.$$eval(selector, (elements) =>
      elements.map((element) => `${getComputedStyle(element).color} on ${getComputedStyle(element).backgroundColor}`),
    );

  await open('/items/new');
  const [product, service] = await looks('[aria-pressed]');
  expect(product).not.toBe(service);

  await open('/parties');
  await says('Party 2', '[role="row"]');
  const [customer, supplier] = await looks('[data-field="balance"][role="gridcell"]');
  expect(customer).not.toBe(supplier);
  await browser.detach();
});
