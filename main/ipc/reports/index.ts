import { getDesktop } from '@main/desktop';
import { printingFailed, printToTarget } from '@main/printing/print';
import { getLoanStatement } from '@main/repositories/loans/loan-statement';
import { exportReportDocumentToExcel } from '@main/workbooks/workbook';
import { toNum } from '@shared/format/lenient-numbers';
import type { PrintReply } from '@shared/ipc/operations/printing';
import { type ReportDocument, type ReportOutputReply, reportDocumentFrom } from '@shared/reports/report-document';
import { buildReportParts } from '@shared/reports/report-html';
import { defineArea } from '../area';
import { orAnswer } from '../result';
import { discountReports } from './discounts';
import { expenseReports } from './expenses';
import { report } from './frame';
import { moneyReports } from './money';
import { partyReports } from './parties';
import { profitReports } from './profit';
import { stockReports } from './stock';
import { taxReports } from './taxes';
import { tradeReports } from './trade';

const area = defineArea({
  ...tradeReports,
  ...profitReports,
  ...stockReports,
  REPORT_LOAN_STATEMENT_GET: report((db, query, filters) =>
    getLoanStatement(db, { ...query, loanAccountId: toNum(filters.loanAccountId) || null }),
  ),
  ...partyReports,
  ...moneyReports,
  ...taxReports,
  ...discountReports,
  ...expenseReports,
  REPORT_EXCEL_EXPORT: exportReport,
  REPORT_PRINT: printReport,
});

export const IMPLEMENTED_REPORT_CHANNELS = area.channels;
export const registerReportsIpcHandlers = area.register;

async function exportReport(document: ReportDocument): Promise<ReportOutputReply> {
  const path = await getDesktop().chooseSavePath({
    title: 'Save Excel Sheet',
    proposedName: `${(document.reportName || 'Report').replace(/[^\w-]/g, '_')}.xlsx`,
    type: { name: 'Excel File', extensions: ['xlsx'] },
  });
  if (!path) return { success: false, canceled: true, message: 'Export canceled' };
  return exportReportDocumentToExcel(reportDocumentFrom(document), path);
}

function printReport(document: ReportDocument): Promise<PrintReply> {
  return orAnswer(() => printToTarget(buildReportParts(reportDocumentFrom(document)), 'regular'), printingFailed);
}
