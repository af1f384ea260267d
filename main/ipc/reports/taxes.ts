import * as gst from '@main/data-loader/gst-returns';
import { getTaxReport } from '@main/data-loader/tax';
import { getTaxRateReport } from '@main/data-loader/tax-rate';
import type { Handlers } from '../area';
import { plainReport, report, wrapResult } from './frame';

export const taxReports = {
  REPORT_TAX_GET: report((db, query, filters) => {
    const { rows, ...totals } = getTaxReport(db, query);
    const shown = filters.hideZeroTax ? rows.filter(({ taxIn, taxOut }) => taxIn !== 0 || taxOut !== 0) : rows;
    return wrapResult(shown, totals, 'tax', filters);
  }),
  REPORT_TAX_RATE_GET: report((db, query, filters) => {
    const { rows, ...totals } = getTaxRateReport(db, query);
    return wrapResult(rows, totals, 'tax-rate', filters);
  }),
  REPORT_GSTR1_GET: plainReport('gstr1', gst.loadTransactionsForGSTR1Report),
  REPORT_GSTR2_GET: plainReport('gstr2', gst.loadTransactionsForGSTR2Report),
  REPORT_GSTR3_GET: plainReport('gstr3', gst.loadTransactionsForGSTR3Report),
  REPORT_GSTR4_GET: plainReport('gstr4', gst.loadTransactionsForGSTR4Report),
  REPORT_GSTR9_GET: plainReport('gstr9', gst.loadTransactionsForGSTR9Report),
  REPORT_GSTR9A_GET: plainReport('gstr9a', gst.loadTransactionsForGSTR9AReport),
} satisfies Handlers;
