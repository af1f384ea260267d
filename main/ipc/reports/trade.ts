import { loadSaleGraph } from '@main/data-loader/graphs';
import { getOrderItemReportList, getOrderTxnReportList } from '@main/data-loader/orders';
import { totalsOf } from '@main/data-loader/rules/figures';
import { idList, type ReportQuery } from '@main/data-loader/rules/query';
import { PURCHASE_TYPES, SALE_TYPES } from '@main/data-loader/rules/trade';
import { loadSalePurchaseRows, type SalePurchaseQuery } from '@main/data-loader/sale-purchase';
import { isSalesmanSession, reportCreatedBy, saleLimitedCreatedBy } from '@main/repositories/users/own-records';
import { toNum } from '@shared/format/lenient-numbers';
import type { ReportFilters } from '@shared/reports/report-result';
import { SALE_GRAPH_FIELDS } from '@shared/reports/rows/graphs';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { Handlers } from '../area';
import { plainReport, report, wrapResult } from './frame';

export const tradeReports = {
  REPORT_SALE_GET: plainReport('sale', (db, query, filters) =>
    loadSalePurchaseRows(db, SALE_TYPES, salePurchaseFilters(query, filters)),
  ),
  REPORT_PURCHASE_GET: plainReport('purchase', (db, query, filters) =>
    loadSalePurchaseRows(db, PURCHASE_TYPES, salePurchaseFilters(query, filters)),
  ),
  REPORT_ORDER_ITEM_GET: plainReport('order-item', (db, query, filters) =>
    getOrderItemReportList(db, { ...query, ...orderFilters(filters), createdBy: reportCreatedBy(filters) }),
  ),
  REPORT_ORDER_TXN_GET: plainReport('order-txn', (db, query, filters) =>
    getOrderTxnReportList(db, { ...query, ...orderFilters(filters), createdBy: saleLimitedCreatedBy(db, filters) }),
  ),
  REPORT_SALE_GRAPH_GET: report((db, query, filters) => {
    const createdBy = saleLimitedCreatedBy(db, filters);
    const days = loadSaleGraph(db, { ...salePurchaseFilters(query, filters), createdBy });
    return wrapResult(days, totalsOf(days, SALE_GRAPH_FIELDS), 'sale-graph', filters);
  }),
} satisfies Handlers;

/** A salesman is shown sale orders, whatever he asks for. */
function orderFilters(filters: ReportFilters) {
  const ofPurchases = toNum(filters.orderType) === Type.TXN_TYPE_PURCHASE_ORDER && !isSalesmanSession();
  return {
    orderType: ofPurchases ? Type.TXN_TYPE_PURCHASE_ORDER : Type.TXN_TYPE_SALE_ORDER,
    txnStatus: toNum(filters.txnStatus),
  };
}

function salePurchaseFilters(query: ReportQuery, filters: ReportFilters): SalePurchaseQuery {
  return {
    ...query,
    nameId: query.nameId || toNum(filters.partyId),
    createdBy: reportCreatedBy(filters),
    txnType: toNum(filters.txnType),
    paymentTypeIds: idList(filters.paymentTypeId),
    paymentStatus: toNum(filters.paymentStatus),
    search: filters.search ?? '',
  };
}
