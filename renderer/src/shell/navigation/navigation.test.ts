import { texts } from '@renderer/texts/texts';
import { REPORT_REGISTRY } from '@shared/reports/registry';
import { expect, test } from 'vitest';
import { activeNavRoute } from './active-route';
import { getNavItems, NAV_ENTRIES, navLeaves } from './nav-entries';
import { LEGACY_PAGE_TO_ROUTE, legacyUrlToRoute } from './old-page-names';

test('every entry has its text, and no two have the same route', () => {
  const leaves = navLeaves(NAV_ENTRIES);
  const labels = [...NAV_ENTRIES, ...leaves, ...leaves.flatMap(({ add }) => add ?? [])].map(({ label }) => label);
  expect(labels.filter((label) => !texts.exists(label, { ns: 'nav' }))).toEqual([]);
  expect(new Set(leaves.map(({ route }) => route)).size).toBe(leaves.length);
});

test.each([
  ['/', '', '/'],
  ['/sale/invoices/new', '', '/sale/invoices'],
  ['/sale/invoices/', '', '/sale/invoices'],
  ['/orders', '', '/orders?type=sale'],
  ['/orders/new', '?type=', '/orders?type=sale'],
  ['/orders/new', '?type=purchase&from=list', '/orders?type=purchase'],
  ['/orders', '?type=other', undefined],
  ['/parties/payment-reminder', '', '/parties'],
  ['/partiesandmore', '', undefined],
  ['/reports/daybook', '', '/reports'],
  ['/search', '?q=rice', undefined],
])('%s%s belongs to %s', (path, query, route) => {
  const routes = navLeaves(NAV_ENTRIES).map(({ route }) => route);
  expect(activeNavRoute(routes, path, query)).toBe(route);
});

test('a switch or a missing right hides its entries', () => {
  const seen = (denied: string[], off: string[], mayOpen = true) =>
    getNavItems(
      (channel) => !denied.includes(channel),
      (feature) => !off.includes(feature),
      { '/orders?type=purchase': mayOpen },
    );
  const routes = navLeaves(seen(['SALE_GET_LIST'], ['item_enabled'])).map(({ route }) => route);
  expect(routes).not.toContain('/items');
  expect(routes).not.toContain('/sale/invoices');
  expect(routes).toContain('/orders?type=purchase');
  for (const hidden of [seen([], ['order_form_enabled']), seen([], [], false)])
    expect(navLeaves(hidden).map(({ route }) => route)).not.toContain('/orders?type=purchase');
});

test.each([
  ['Index.html', '/'],
  ['SwitchCompany.html', '/switch-company'],
  ['C:\\pages\\ SaleReport.html ?x=1', '/sale/invoices?x=1'],
  ['Index.html?redirectTo=ViewParties.html&x=1', '/parties?x=1'],
  ['Index.html?redirectTo=ViewParties.html%3Fy%3D2&x=a b', '/parties?y=2&x=a+b'],
  ['Index.html?redirectTo=Nothing.html', '/'],
  ['Index.html?redirectTo=', '/?redirectTo='],
  ['ViewPrintCenter', '/print-center'],
  ['ViewPrintCenter.html', undefined],
  ['constructor', undefined],
  ['', undefined],
])('the old address "%s" leads to %s', (address, route) => {
  expect(legacyUrlToRoute(address)).toBe(route);
});

test("the old names of the entries' pages and of the reports lead to them", () => {
  const entries = navLeaves(NAV_ENTRIES).filter(({ legacyFileName }) => legacyFileName);
  expect(entries.map(({ legacyFileName }) => legacyUrlToRoute(legacyFileName!))).toEqual(
    entries.map(({ route }) => route.split('?')[0]),
  );
  const reports = REPORT_REGISTRY.map(({ route }) => route);
  const ofReports = [...LEGACY_PAGE_TO_ROUTE.values()].filter((route) => route.startsWith('/reports/'));
  expect(reports).toEqual(expect.arrayContaining(ofReports));
});
