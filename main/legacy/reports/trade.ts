import { loadDiscountReport } from '@main/data-loader/discount';
import { loadSaleGraph } from '@main/data-loader/graphs';
import { loadItemWiseDiscount, loadItemWiseDiscountDetails } from '@main/data-loader/item-wise-discount';
import { getOrderItemReportList, getOrderTxnReportList, type OrderQuery } from '@main/data-loader/orders';
import { PURCHASE_TYPES, SALE_TYPES } from '@main/data-loader/rules/trade';
import { loadSalePurchaseRows } from '@main/data-loader/sale-purchase';
import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import { type Id, ofFirm, query, type ReportDay, type TradeFilters } from './arguments';

const NO_FILTERS = { txnType: 0, paymentTypeIds: [], paymentStatus: 0, search: '' };

const tradeRows =
  (types: readonly number[]) =>
  (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    nameId?: Id,
    createdBy?: Id,
    filters: TradeFilters = {},
  ) => {
    const common = query(from, to, { firmId, nameId, createdBy });
    return loadSalePurchaseRows(db, types, { ...common, ...NO_FILTERS, ...filters });
  };

const orderRows =
  <Answer>(load: (db: DataSource, query: OrderQuery) => Answer) =>
  (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    nameId?: Id,
    firmId?: Id,
    txnStatus?: Id,
    orderType?: Id,
    createdBy?: Id,
  ) =>
    load(db, {
      ...query(from, to, { nameId, firmId, createdBy }),
      txnStatus: toNum(txnStatus),
      orderType: toNum(orderType),
    });

export const trade = {
  loadTransactionsForSaleReport: tradeRows(SALE_TYPES),
  loadTransactionsForPurchaseReport: tradeRows(PURCHASE_TYPES),
  loadSaleGraph: (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, createdBy?: Id) =>
    loadSaleGraph(db, { ...query(from, to, { firmId, createdBy }), ...NO_FILTERS }),
  getOrderItemReportList: orderRows(getOrderItemReportList),
  getOrderTxnReportList: orderRows(getOrderTxnReportList),
  getListForDiscountReport: ofFirm(loadDiscountReport),
  getTxnValuesForItemWiseDiscountReport: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    itemId?: Id,
    nameId?: Id,
    categoryId?: Id,
    firmId?: Id,
  ) => loadItemWiseDiscount(db, query(from, to, { itemId, nameId, categoryId, firmId })),
  getTxnWiseItemDetailsForItemWiseDiscountReport: (
    db: DataSource,
    itemId: Id,
    from?: ReportDay,
    to?: ReportDay,
    nameId?: Id,
    categoryId?: Id,
    firmId?: Id,
  ) => loadItemWiseDiscountDetails(db, query(from, to, { itemId, nameId, categoryId, firmId })),
};
