import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen } from './own-program';

const { open, press, shows, says } = screen;

/** A laptop's screen at 200 %. */
const ENLARGED = { width: 640, height: 400 };

/** Of these elements, those of which the middle is out of the window or under something else. */
const hiddenOf = (page: Page, selector: string) =>
  page.$$eval(selector, (elements) =>
    elements.flatMap((element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + height / 2);
      return top && element.contains(top) ? [] : ((element.textContent || element.ariaLabel) ?? '');
    }),
  );

test('at 200 % the line that is typed is seen, with its column’s name, and so is Save', async () => {
  const { program, storeOne } = await openShop();
  const { page } = program;
  const saleId = await storeOne(1);
  await page.setViewport(ENLARGED);
  for (const address of [`/sale/invoices/${saleId}/edit`, `/sale/returns/new?invoiceId=${saleId}`, '/expenses/new']) {
    await open(address);
    await shows('tr[data-line="0"] input');
    await page.focus('tr[data-line="0"] input');
    await press('Tab');
    await screen.settled();
    expect(await hiddenOf(page, 'tr[data-line] input:focus, th:nth-child(2), [data-shortcut="CTRL_S"]')).toEqual([]);
  }

  // Both lists, one above the other, have rows in sight once they are scrolled to.
  await open('/expenses');
  await says('Petrol', '[role="row"]');
  const rooms = await page.$$eval('.MuiDataGrid-virtualScroller', (grids) => grids.map((grid) => grid.clientHeight));
  expect(Math.min(...rooms)).toBeGreaterThan(80);

  await open('/reports/party-statement?nameId=1');
  await shows('[data-testid="report-period"]');
  await screen.settled();
  expect(await hiddenOf(page, '[data-testid="report-filters"] button')).toEqual([]);
});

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
