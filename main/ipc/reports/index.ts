import { getDesktop } from '@main/desktop';
import { printToTarget } from '@main/printing/print';
import { exportReportDocumentToExcel } from '@main/reports/workbook';
import { errorText } from '@main/support/error-text';
import type { PrintReply } from '@shared/ipc/operations/printing';
import { type ReportDocument, type ReportOutputReply, reportDocumentFrom } from '@shared/reports/report-document';
import { buildReportParts } from '@shared/reports/report-html';
import { defineArea } from '../area';

const area = defineArea({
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

async function printReport(document: ReportDocument): Promise<PrintReply> {
  try {
    return await printToTarget(buildReportParts(reportDocumentFrom(document)), 'regular');
  } catch (error) {
    return { success: false, message: `Printing failed: ${errorText(error)}` };
  }
}
