import type { EwayBillInvoice, EwayBillPayload, TransportInfo } from '../../eway-bills/eway-bill';
import type { ReportOutputReply } from '../../reports/report-document';
import type { NotConfiguredReply } from '../answers';

export interface EwayBillRequest {
  invoice?: EwayBillInvoice | null;
  transportInfo?: Partial<TransportInfo> | null;
}

export interface EwayBillOperations {
  EWAY_BILL_GENERATE(
    request: EwayBillRequest,
  ): { success: true; payload: EwayBillPayload } | { success: false; message: string };
  /** The request itself fails for an invoice that no e-way bill can be made of. */
  EWAY_BILL_EXPORT_JSON(request: EwayBillRequest): ReportOutputReply;
  EWAY_BILL_CANCEL(request: { ewayBillNo?: string; reason?: string }): NotConfiguredReply;
}
