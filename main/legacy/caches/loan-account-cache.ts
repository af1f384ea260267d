import { sortByName } from '@main/data-loader/rules/order';
import { interestName, PROCESSING_FEE_NAME } from '@main/repositories/expenses/loan-rows';
import { type LoanAccountObject, loadAllLoanAccountsSync } from '../loaders/sync-loaders';
import { Cached, inIdOrder } from './cached';

const accounts = new Cached('loanAccountCacheRefreshNeeded', loadAllLoanAccountsSync);

export class LoanAccountCache {
  constructor() {
    accounts.heedFlag();
  }

  getLoanAccountIdByName(accountName?: string | null): string | false {
    const sought = accountName?.trim().toLowerCase();
    const found = sought && inIdOrder(accounts.value).find((account) => account.accountName.toLowerCase() === sought);
    return found ? String(found.accountId) : false;
  }

  refreshLoanAccountCache(): void {
    accounts.markStale();
  }

  getLoanAccountById(accountId: number | string): LoanAccountObject | null {
    return accounts.value.get(Number(accountId)) ?? null;
  }

  getLoanAccAsExpenseCategories(firmId?: number | null): string[] {
    return [
      ...this.getAllLoanAccounts(firmId).map(({ accountName }) => interestName(accountName)),
      PROCESSING_FEE_NAME,
    ];
  }

  getAllLoanAccounts(firmId?: number | null, sortListOnName = true): LoanAccountObject[] {
    const list = inIdOrder(accounts.value).filter((account) => !firmId || account.firmId === firmId);
    return sortListOnName ? sortByName(list, (account) => account.accountName) : list;
  }
}
