/*
 * Answers the two discount reports. Each loads its rows for the query and wraps them for the
 * window, while a filter for one party or one item brings in the single discounts behind the
 * figures.
 */
import { loadDiscountDetails, loadDiscountReport } from '@main/data-loader/discount';
import { loadItemWiseDiscount, loadItemWiseDiscountDetails } from '@main/data-loader/item-wise-discount';
import { sumOf, toNum } from '@shared/format/lenient-numbers';
import { cents } from '@shared/format/rounded-amounts';
import type { DiscountReportRow } from '@shared/reports/rows/discounts';
import type { Handlers } from '../area';
import { report, wrapResult } from './frame';

export const discountReports = {
  REPORT_DISCOUNT_GET: report((db, query, filters) => {
    const rows = loadDiscountReport(db, query);
    const summary = {
      totalSaleDiscount: sumOf(rows, (row) => row.saleDiscount),
      totalPurchaseDiscount: sumOf(rows, (row) => row.purchaseDiscount),
    };
    // The summary is already taken from all rows, so hiding zero rows shortens the list without
    // changing the totals.
    const result = wrapResult(filters.hideZeroDiscount ? rows.filter(hasDiscount) : rows, summary, 'discount', filters);
    return query.nameId > 0 ? { ...result, details: loadDiscountDetails(db, query) } : result;
  }),
  REPORT_ITEM_WISE_DISCOUNT_GET: report((db, query, filters) => {
    const itemId = toNum(filters.detailItemId);
    if (itemId > 0) return { details: loadItemWiseDiscountDetails(db, { ...query, itemId }) };
    return wrapResult(loadItemWiseDiscount(db, query), {}, 'item-wise-discount', filters);
  }),
} satisfies Handlers;

/**
 * Takes the larger size of the two, so −5 on sales and 0 on purchases still counts as a discount.
 */
const hasDiscount = ({ saleDiscount, purchaseDiscount }: DiscountReportRow): boolean =>
  cents(Math.max(Math.abs(saleDiscount), Math.abs(purchaseDiscount))) > 0;
