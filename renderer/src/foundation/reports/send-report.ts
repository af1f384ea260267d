/*
 * Hands a finished report to the core for export or printing. Both functions first ask whether the
 * core offers the operation, so that a missing one and an unusable answer get different messages.
 * An answer that is an object, even a refusal, goes to the caller unchanged.
 */
import { borvik } from '@renderer/bridge';
import type { ReportDocument, ReportOutputReply } from '@shared/reports/report-document';

export type ReportOperation = 'REPORT_EXCEL_EXPORT' | 'REPORT_PRINT';

/** The core's answer, which may be a refusal; nothing if the answer is not an object. */
export async function sendReport(
  operation: ReportOperation,
  document: ReportDocument,
): Promise<Partial<ReportOutputReply> | undefined> {
  // A missing bridge or operation gives undefined here instead of an error, but a call that
  // rejects passes its error on to the caller.
  const answer: unknown = await borvik?.db?.[operation]?.(document);
  return typeof answer === 'object' && answer !== null ? answer : undefined;
}

const isOffered = (operation: ReportOperation): boolean => Boolean(borvik?.db?.[operation]);

export async function exportReportExcel(document: ReportDocument): Promise<Partial<ReportOutputReply>> {
  if (!isOffered('REPORT_EXCEL_EXPORT')) return { success: false, message: 'Export is not available.' };
  return (await sendReport('REPORT_EXCEL_EXPORT', document)) ?? { success: false, message: 'Export failed.' };
}

export async function printReportDocument(document: ReportDocument): Promise<Partial<ReportOutputReply>> {
  if (!isOffered('REPORT_PRINT')) return { success: false, message: 'Printing is not available.' };
  return (await sendReport('REPORT_PRINT', document)) ?? { success: false, message: 'Printing failed.' };
}
