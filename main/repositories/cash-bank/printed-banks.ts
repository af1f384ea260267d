import type { DataSource } from '@main/db/data-source';
import type { PrintedBank } from '@shared/ipc/operations/settings';

/** The bank account that each firm prints on its invoices, by the firm's id; firms without one are left out. */
export function invoicePrintBanksByFirm(db: DataSource): Map<number, PrintedBank> {
  const rows = db.all<PrintedBank & { firmId: number }>(
    `SELECT firm_id AS firmId, paymentType_id AS id, coalesce(paymentType_name, '') AS accountName,
       coalesce(paymentType_bankName, '') AS bankName, coalesce(paymentType_accountNumber, '') AS accountNumber,
       coalesce(pt_bank_ifsc_code, '') AS branchCode, coalesce(pt_bank_account_holder_name, '') AS accountHolderName,
       coalesce(pt_bank_upi_id, '') AS raastId
     FROM kb_firms JOIN kb_paymentTypes ON paymentType_id = firm_invoice_printing_bank_id
     WHERE paymentType_type = 'BANK'`,
  );
  return new Map(rows.map(({ firmId, ...bank }) => [firmId, bank]));
}
