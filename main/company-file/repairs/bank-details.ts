import type { DataSource } from '@main/db/data-source';
import { columnsOf } from '@main/db/table-columns';

const bankDetails = ['pt_bank_ifsc_code', 'pt_bank_account_holder_name', 'pt_bank_upi_id'];

/** An earlier build kept the branch code in a column of its own: its codes move, and the column goes. */
function moveBranchCodes(ds: DataSource): void {
  ds.run(
    `update kb_paymentTypes set pt_bank_ifsc_code = paymentType_ifsc_code
    where coalesce(pt_bank_ifsc_code, '') = '' and paymentType_ifsc_code <> ''`,
  );
  try {
    ds.run('alter table kb_paymentTypes drop column paymentType_ifsc_code');
  } catch {
    ds.run("update kb_paymentTypes set paymentType_ifsc_code = '' where paymentType_ifsc_code <> ''");
  }
}

/** Adds the bank-detail columns that the payment accounts lack; answers how many. */
export function ensureBankDetailColumns(ds: DataSource): number {
  const held = columnsOf(ds, 'kb_paymentTypes');
  const missing = bankDetails.filter((column) => !held.includes(column));
  for (const column of missing) ds.run(`alter table kb_paymentTypes add column ${column} varchar(30) default ''`);
  if (held.includes('paymentType_ifsc_code')) moveBranchCodes(ds);
  return missing.length;
}
