import { loadPartyReportByItem } from '@main/data-loader/party-by-item';
import { getPartyLastActivityReportData } from '@main/data-loader/party-last-activity';
import { loadPartyList } from '@main/data-loader/party-list';
import { loadPartyStatement } from '@main/data-loader/party-statement';
import { getSaleAgeingReportData } from '@main/data-loader/sale-ageing';
import { loadSalePurchaseByParty, loadSalePurchaseByPartyGroup } from '@main/data-loader/sale-purchase-by-party';
import { toNum } from '@shared/format/lenient-numbers';
import type { Handlers } from '../area';
import { plainReport, report, wrapResult } from './frame';

export const partyReports = {
  REPORT_PARTY_STATEMENT_GET: report((db, query, filters) => {
    const nameId = query.nameId || toNum(filters.partyId);
    const statement = loadPartyStatement(db, { ...query, nameId }, filters.viewMode ?? 'borvik');
    return wrapResult(statement, statement.summary, 'party-statement', filters);
  }),
  REPORT_PARTY_GET: plainReport('party', (db, query, { balanceType, showZeroBalance }) =>
    loadPartyList(db, { ...query, balanceType: toNum(balanceType), showZeroBalance: showZeroBalance !== false }),
  ),
  REPORT_PARTY_BY_ITEM_GET: plainReport('party-by-item', loadPartyReportByItem),
  REPORT_SALE_PURCHASE_BY_PARTY_GET: plainReport('sale-purchase-by-party', loadSalePurchaseByParty),
  REPORT_PARTY_GROUP_SALE_PURCHASE_GET: plainReport('party-group-sale-purchase', loadSalePurchaseByPartyGroup),
  REPORT_SALE_AGEING_GET: plainReport('sale-ageing', getSaleAgeingReportData),
  REPORT_PARTY_LAST_ACTIVITY_GET: plainReport('party-last-activity', (db, query, { includeNoActivity, minIdleDays }) =>
    getPartyLastActivityReportData(db, {
      ...query,
      includeNoActivity: includeNoActivity === true,
      minIdleDays: toNum(minIdleDays),
    }),
  ),
} satisfies Handlers;
