import { texts } from '@renderer/texts/texts';
import { REPORT_REGISTRY } from '@shared/reports/registry';
import { isFeatureOn } from '@shared/settings/feature-switches';
import { expect, test } from 'vitest';
import { REPORT_DEFINITIONS } from '../filters/definitions';
import { offeredSpecs } from '../filters/offered-specs';
import {
  buildReportCatalog,
  buildReportMenu,
  entriesOf,
  filterReportMenu,
  type ReportMenuEnv,
  reportSwitcherEntries,
  reportUnavailableReason,
  searchCatalog,
} from './catalog';
import { SECTIONS } from './sections';

const envOf = (settings: Record<string, string> = {}, user: Partial<ReportMenuEnv> = {}): ReportMenuEnv => ({
  feature: (name) => isFeatureOn(settings, name),
  setting: (key) => settings[key],
  canCall: () => true,
  roleId: null,
  ...user,
});
const idsOf = (entries: readonly { id: string }[]) => entries.map(({ id }) => id);
const catalog = buildReportCatalog(envOf(), texts.t);
const menu = buildReportMenu(envOf(), texts.t);

test('every report stands in one section and has its texts', () => {
  expect(SECTIONS.flatMap(({ entries }) => entries.map(({ id }) => id)).sort()).toEqual(idsOf(REPORT_REGISTRY).sort());
  expect(JSON.stringify(catalog)).not.toMatch(/menu\.|registry\./);
});

test('without settings the hub says why reports are off, and the menu leaves them out', () => {
  const off = entriesOf(catalog).filter((entry) => entry.off);
  expect(off.map((entry) => entry.off!.key).join(' ')).toBe(
    'stock serial batch stock stock stock itemCategory stockCategory tax tax otherIncome otherIncome otherIncome',
  );
  expect(idsOf(menu)).toEqual([
    'transactions',
    'parties',
    'items-stock',
    'business-status',
    'expenses',
    'orders',
    'loans',
  ]);
  expect(reportUnavailableReason('gstr1', envOf())?.key).toBe('gst');
  expect(reportUnavailableReason('tax', envOf({ 'BORVIK.ITEMWISETAXENABLED': '1' }))).toBeUndefined();
  expect(reportUnavailableReason('stock-summary', envOf())).toBeUndefined();
});

test('only the hub searches descriptions, and the switcher names what is related and on', () => {
  expect(idsOf(entriesOf(searchCatalog(catalog, ' Day by day')))).toEqual(['item-detail']);
  expect(filterReportMenu(catalog, 'day by day')).toEqual([]);
  expect(filterReportMenu(menu, 'parties')).toContainEqual(menu.find(({ id }) => id === 'parties'));
  expect(idsOf(reportSwitcherEntries(menu, '/reports/purchase').related)).toEqual([
    'sale-purchase-by-party',
    'party-statement',
  ]);
});

test('settings and rights decide which filters and choices are offered', () => {
  const on = { 'BORVIK.URPENABLED': '1', 'BORVIK.BILLTOBILLENABLED': '1', 'BORVIK.PAYMENTTERMENABLED': '0' };
  const salesman = envOf(on, { roleId: 3, canCall: (operation) => operation !== 'PARTY_TO_PARTY_GET_LIST' });
  const offered = (id: 'custom' | 'order-txn', env: ReportMenuEnv) =>
    offeredSpecs(REPORT_DEFINITIONS[id], env, { udfField: { hidden: true } }).map(
      ({ key, options }) => key + (options?.length ?? ''),
    );
  expect(offered('custom', envOf())).toEqual(['firmId', 'txnType16', 'nameId', 'udfValue']);
  expect(offered('custom', salesman)).toEqual(['firmId', 'txnType7', 'paymentStatus3', 'nameId', 'udfValue']);
  expect(offered('order-txn', salesman)).toEqual(['txnStatus2', 'nameId', 'firmId']);
  expect(offered('order-txn', envOf(on, { roleId: 1 }))).toEqual([
    'orderType2',
    'txnStatus2',
    'nameId',
    'firmId',
    'createdBy',
  ]);
});
