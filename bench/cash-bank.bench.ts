import { getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { createBankAccount, listBankAccounts } from '@main/repositories/cash-bank/bank-accounts';
import { getBankLedger } from '@main/repositories/cash-bank/bank-ledger';
import { getCashInHandPage } from '@main/repositories/cash-bank/cash-ledger';
import { listChequeRows } from '@main/repositories/cheques/cheque-register';
import { encode } from '@shared/ipc/codec';
import type { CashInHandQuery } from '@shared/ipc/operations/cash-bank';
import { inBigCompany } from './big-company';
import { best, milliseconds, type Report } from './report';

export default function measureCashAndBank(report: Report): Promise<void> {
  return inBigCompany(async (company) => {
    const page = (query?: CashInHandQuery) => () => encode(getCashInHandPage(company, query));
    report('Cash in hand of 100,000 documents', await best(() => getCashInHandAmount(company)), 50);
    report('First page of the cash ledger', await best(page()), 50);
    report('Its tenth page', await best(page({ page: 9 })), 50);
    report('First search in it after a save', await milliseconds(page({ search: 'party 4' })));
    report('The next search', await best(page({ search: 'party 42' })), 100);
    report('Sort it by name', await best(page({ sort: { field: 'name', dir: 'asc' } })), 100);

    const bankId = createBankAccount(company, { accountName: 'Big Bank', openingBalance: 0 });
    company.db.exec(`
      UPDATE kb_transactions SET txn_payment_type_id = iif(txn_id % 25 = 0, 2, ${bankId})
      WHERE txn_cash_amount > 0 AND txn_id % 5 = 0;
      INSERT INTO kb_cheque_status (cheque_txn_id, cheque_current_status, transferred_To_Account, cheque_transfer_date)
      SELECT txn_id, 1, ${bankId}, txn_date FROM kb_transactions WHERE txn_payment_type_id = 2`);
    report('List the banks with their balances', await best(() => listBankAccounts(company)), 20);
    report('Ledger of a bank with 10,000 rows', await best(() => encode(getBankLedger(company, bankId))), 150);
    report('List 2,000 cheques', await best(() => encode(listChequeRows(company))), 50);
  });
}
