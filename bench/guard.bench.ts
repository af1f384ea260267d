import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { setDataSource } from '@main/db/data-source';
import { installIpcPermissionGuard } from '@main/ipc/guard/guard';
import { answerRequest, handleRequest } from '@main/ipc/registry';
import { newCompany } from '@main/testing/companies';
import { best, type Report } from './report';

const REQUESTS = 1000;

const line = { itemId: 1, quantity: 2, rate: 100, taxId: 3, taxAmount: 36, total: 236 };
const sale = {
  txnId: 1,
  nameId: 1,
  date: '2026-03-31',
  cashAmount: 0,
  balanceAmount: 2360,
  discountAmount: 0,
  taxAmount: 360,
  lineItems: Array(10).fill(line),
};

export default async function measureGuard(report: Report): Promise<void> {
  const company = newCompany();
  setDataSource(company);
  company.run('INSERT INTO kb_transactions (txn_id, txn_type) VALUES (1, 1)');
  company.run("UPDATE kb_settings SET setting_value = '1' WHERE setting_key = 'BORVIK.URPENABLED'");
  setCurrentLoggedUser({ userId: 1, roleId: 2, userName: 'Asha' });
  installIpcPermissionGuard();
  for (const name of ['SALE_GET_BY_ID', 'SALE_SAVE'] as const) handleRequest(name, () => 'served' as never);

  const each = async (name: string, payload: unknown) => {
    if ((await answerRequest(name, [payload], 1)) !== 'served') throw new Error(`${name} was refused`);
    const all = await best(async () => {
      for (let request = 0; request < REQUESTS; request++) await answerRequest(name, [payload], 1);
    });
    return all / REQUESTS;
  };
  report('Check a request to read a document', await each('SALE_GET_BY_ID', 1), 0.1);
  report('Check a changed sale of ten lines', await each('SALE_SAVE', sale), 0.1);
  clearCurrentLoggedUser();
  setDataSource(undefined);
  company.destroy();
}
