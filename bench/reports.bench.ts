/*
 * Sends report and dashboard requests through the same registry of handlers that answers the
 * window, and times each answer with its encoding. The big company is first given more variety,
 * which also yields the filters some reports need. Then each report in the registry is timed over
 * all time and over one month. The times are gathered before they are ranked, and only the slowest
 * of each group are reported, next to two reports that are named outright.
 */
import type { DataSource } from '@main/db/data-source';
import { IMPLEMENTED_DASHBOARD_CHANNELS, registerDashboardIpcHandlers } from '@main/ipc/dashboard';
import { answerRequest, handledOperations } from '@main/ipc/registry';
import { registerReportsIpcHandlers } from '@main/ipc/reports';
import { createBankAccount } from '@main/repositories/cash-bank/bank-accounts';
import { encode } from '@shared/ipc/codec';
import { REPORT_REGISTRY, type ReportId } from '@shared/reports/registry';
import type { ReportFilters } from '@shared/reports/report-result';
import { inBigCompany } from './big-company';
import { best, type Report } from './report';

/**
 * Spread after a report's own filters, so these dates would win over dates given there.
 */
const MONTH = { fromDate: '2025-09-01', toDate: '2025-09-30' };
const SLOWEST_SHOWN = 5;

/** Whatever their period, these count the stock from the first day on. */
const COUNT_STOCK = new Set<ReportId>([
  'profit-and-loss',
  'balance-sheet',
  'item-wise-profit-loss',
  'bill-wise-profit-loss',
  'party-wise-profit-loss',
  'stock-summary',
  'stock-detail',
  'low-stock-summary',
]);

/** Asks as the window does, and encodes the answer for the bridge. */
const ask = async (name: string, ...args: unknown[]) => encode(await answerRequest(name, args, 1));

/** Gives the big company what it lacks for some reports: a bank, expenses, orders and serial numbers. */
function addVariety(company: DataSource): Partial<Record<ReportId, ReportFilters>> {
  // Created first, because its id is written into the SQL below.
  const bankId = createBankAccount(company, { accountName: 'Big Bank', openingBalance: 0 });
  company.db.exec(`
    UPDATE kb_transactions SET txn_payment_type_id = ${bankId} WHERE txn_cash_amount > 0 AND txn_id % 5 = 0;
    UPDATE kb_transactions SET txn_type = iif(txn_id % 100 = 1, 7, 24) WHERE txn_type = 1 AND txn_id % 100 IN (1, 2);
    INSERT INTO kb_serial_details (serial_id, serial_item_id, serial_number, serial_current_quantity)
    SELECT lineitem_id, item_id, 'SN' || lineitem_id, 0 FROM kb_lineitems WHERE lineitem_id <= 50000;
    INSERT INTO kb_serial_mapping (serial_mapping_serial_id, serial_mapping_lineitem_id)
    SELECT serial_id, serial_id FROM kb_serial_details UNION ALL SELECT serial_id, serial_id + 50000 FROM kb_serial_details`);
  const nameId = company.get<{ id: number }>('SELECT max(txn_name_id) AS id FROM kb_transactions')!.id;
  return { 'bank-statement': { bankId }, 'party-statement': { nameId }, 'item-detail': { itemId: 1 } };
}

export default function measureReports(report: Report): Promise<void> {
  return inBigCompany(async (company) => {
    // The handlers outlive this call, so they are registered only if the registry does not yet
    // know them.
    if (!handledOperations().includes('REPORT_SALE_GET')) {
      registerReportsIpcHandlers();
      registerDashboardIpcHandlers();
    }
    const chosen = addVariety(company);
    // This channel is asked with an argument, the others with none.
    const askCard = (name: string) => (name === 'GET_OPEN_ORDER_DETAILS' ? ask(name, 'saleOrders') : ask(name));
    // All channels are asked at once, so the figure runs until the last answer is in.
    const dashboard = () => Promise.all(IMPLEMENTED_DASHBOARD_CHANNELS.map(askCard));
    report('All figures of the dashboard', await best(dashboard), 300);

    const times: { id: ReportId; title: string; allTime: number; month: number }[] = [];
    for (const { id, title, channel } of REPORT_REGISTRY) {
      // A report without chosen filters has undefined here; spreading that adds nothing, so it is
      // asked with an empty object.
      const allTime = await best(() => ask(channel, { ...chosen[id] }), 3);
      times.push({ id, title, allTime, month: await best(() => ask(channel, { ...chosen[id], ...MONTH }), 3) });
    }
    // Sorts a copy, since times is ranked more than once. SHOWN in the environment replaces the
    // five, so SHOWN=10 reports ten of each group; text that is no number reports none.
    const slowest = (span: 'allTime' | 'month', among: typeof times) =>
      among.toSorted((one, other) => other[span] - one[span]).slice(0, Number(process.env.SHOWN ?? SLOWEST_SHOWN));

    for (const { id, title, allTime } of times) {
      if (id === 'profit-and-loss' || id === 'balance-sheet') report(`${title}, all time`, allTime, 1000);
    }
    for (const { title, allTime } of slowest('allTime', times)) report(`Slowest, all time: ${title}`, allTime, 1500);
    // Months are ranked in two groups, since reports that count stock have a looser aim, 1,500
    // against 200. The serial-number report is in neither.
    const ofPeriod = times.filter(({ id }) => !COUNT_STOCK.has(id) && id !== 'serial-number');
    for (const { title, month } of slowest('month', ofPeriod)) report(`Slowest month: ${title}`, month, 200);
    const ofStock = times.filter(({ id }) => COUNT_STOCK.has(id));
    for (const { title, month } of slowest('month', ofStock)) report(`Month with stock: ${title}`, month, 1500);
  });
}
