import type { DataSource } from '@main/db/data-source';
import type { PrintedBank } from '@shared/printing/bank-details';
import { Queries } from '@shared/settings/keys';
import { isOne } from '@shared/settings/stored-settings';
import { defaultFirmId } from '../settings/default-firm';
import { settingsOf } from '../settings/settings-store';

/** The id and the texts of a bank account, under the names of `PrintedBank`. */
export const BANK_COLUMNS = `paymentType_id AS id, coalesce(paymentType_name, '') AS accountName,
  coalesce(paymentType_bankName, '') AS bankName, coalesce(paymentType_accountNumber, '') AS accountNumber,
  coalesce(pt_bank_ifsc_code, '') AS branchCode, coalesce(pt_bank_account_holder_name, '') AS accountHolderName,
  coalesce(pt_bank_upi_id, '') AS raastId`;

/** The bank account that each firm prints on its invoices, by the firm's id; firms without one are left out. */
export function invoicePrintBanksByFirm(db: DataSource): Map<number, PrintedBank> {
  const rows = db.all<PrintedBank & { firmId: number }>(
    `SELECT firm_id AS firmId, ${BANK_COLUMNS}
     FROM kb_firms JOIN kb_paymentTypes ON paymentType_id = firm_invoice_printing_bank_id
     WHERE paymentType_type = 'BANK' ORDER BY firm_id`,
  );
  return new Map(rows.map(({ firmId, ...bank }) => [firmId, bank]));
}

/** The firms that a choice of what to print speaks for: all of them, or the default one while only that is in use. */
function firmsInScope(db: DataSource): number[] {
  if (isOne(settingsOf(db), Queries.SETTING_MULTIFIRM_ENABLED)) {
    return db.all<{ id: number }>('SELECT firm_id AS id FROM kb_firms ORDER BY firm_id').map(({ id }) => id);
  }
  const firmId = defaultFirmId(db);
  return firmId === undefined ? [] : [firmId];
}

/** A firm prints one bank: the chosen firms print this one from now on, and the others stop printing it. */
export function applyPrintChoice(
  db: DataSource,
  bankId: number,
  isPrinted: boolean,
  printFirmIds?: readonly number[] | null,
): void {
  const firms = firmsInScope(db);
  const chosen = firms.length > 1 && printFirmIds ? printFirmIds : firms;
  for (const firmId of firms) {
    db.run(
      `UPDATE kb_firms
       SET firm_invoice_printing_bank_id = iif(@prints, @bankId, nullif(firm_invoice_printing_bank_id, @bankId))
       WHERE firm_id = @firmId`,
      { firmId, bankId, prints: Number(isPrinted && chosen.includes(firmId)) },
    );
  }
}
