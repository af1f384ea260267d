import type { ReportDocument, ReportOutputReply } from '@shared/reports/report-document';
import { borvik } from '../../bridge';

/** The core's answer as it comes, or a failure of the same shape when there is none to show. */
async function send(
  operation: 'REPORT_EXCEL_EXPORT' | 'REPORT_PRINT',
  document: ReportDocument,
  unavailable: string,
  failed: string,
): Promise<Partial<ReportOutputReply>> {
  const request = borvik?.db?.[operation];
  if (!request) return { success: false, message: unavailable };
  const answer: unknown = await request(document);
  return typeof answer === 'object' && answer !== null ? answer : { success: false, message: failed };
}

export const exportReportExcel = (document: ReportDocument) =>
  send('REPORT_EXCEL_EXPORT', document, 'Export is not available.', 'Export failed.');

export const printReportDocument = (document: ReportDocument) =>
  send('REPORT_PRINT', document, 'Printing is not available.', 'Printing failed.');
