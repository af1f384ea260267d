import type { ReportDocument, ReportOutputReply } from '../../reports/report-document';
import type { PrintReply } from './printing';

export interface ReportOperations {
  REPORT_EXCEL_EXPORT(document: ReportDocument): ReportOutputReply;
  REPORT_PRINT(document: ReportDocument): PrintReply;
}
