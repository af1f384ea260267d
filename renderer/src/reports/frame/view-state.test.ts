import { expect, test } from 'vitest';
import { REPORT_DEFINITIONS } from '../filters/definitions';
import {
  buildReportPayload,
  type DateMode,
  decodeReportState,
  encodeReportState,
  withRememberedPeriod,
} from './view-state';

const NOW = new Date(2025, 0, 15);
const AS_OF = { asOfOnly: true };
const query = (text: string) => new URLSearchParams(text);

test.each<[string, DateMode, string]>([
  ['', {}, 'allTime  '],
  ['period=lastMonth', {}, 'lastMonth 2024-12-01 2024-12-31'],
  ['period=thisMonth&from=2020-01-01', {}, 'thisMonth 2025-01-01 2025-01-31'],
  ['from=2024-01-05', {}, 'custom 2024-01-05 '],
  ['period=never&from=2024-02-30', { defaultPeriod: 'today' }, 'today 2025-01-15 2025-01-15'],
  ['from=2024-01-01&to=2024-03-31', AS_OF, 'custom  2024-03-31'],
  ['period=thisMonth', AS_OF, 'allTime  '],
  ['period=today', AS_OF, 'today  2025-01-15'],
  ['period=today', { hideDateRange: true }, 'allTime  '],
])('the period of "%s" %o', (address, mode, expected) => {
  const { period, fromDate, toDate } = decodeReportState(query(address), [], mode, NOW);
  expect(`${period} ${fromDate} ${toDate}`).toBe(expected);
});

test.each<[keyof typeof REPORT_DEFINITIONS, string, object, string]>([
  ['sale', 'paymentTypeId=3,3,x,5&firmId=2.5&nameId=0', { paymentTypeId: [3, 5] }, 'paymentTypeId=3%2C5'],
  ['sale', 'search=+tea+&view=chart&txnType=2', { search: 'tea' }, 'view=chart&search=+tea+'],
  ['sale', 'search=++&paymentStatus=-1', { paymentStatus: -1 }, 'paymentStatus=-1'],
  ['party-statement', 'viewMode=', {}, 'viewMode='],
  ['party-statement', 'viewMode=other', { viewMode: 'borvik' }, ''],
  ['party', 'showZeroBalance=yes', { showZeroBalance: false }, 'showZeroBalance=0'],
  ['party', 'showZeroBalance=true&period=allTime', { showZeroBalance: true }, ''],
  [
    'item-batch',
    'expTo=2025-03&expFrom=March&size=7',
    { showOnlyStockItem: true, showInactiveItems: false, size: '7', expTo: '2025-03' },
    'size=7&expTo=2025-03',
  ],
])('%s with "%s": the request and the address written back', (id, address, filters, written) => {
  const specs = REPORT_DEFINITIONS[id];
  const view = decodeReportState(query(address), specs, {});
  expect(buildReportPayload(specs, view)).toEqual({ fromDate: null, toDate: null, ...filters });
  expect(String(encodeReportState(view, specs, query(address), {}))).toBe(written);
});

test.each([
  ['', 'period=thisMonth'],
  ['period=allTime', 'period=allTime'],
])('writing the view of "%s" keeps its period although another is remembered', (address, written) => {
  const remembered = { period: 'thisMonth' } as const;
  const view = decodeReportState(withRememberedPeriod(query(address), remembered), [], {});
  expect(String(encodeReportState(view, [], query(address), {}, remembered))).toBe(written);
});
