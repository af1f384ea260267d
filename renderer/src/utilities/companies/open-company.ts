import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { ListedCompany } from '@shared/ipc/operations/companies';
import { swapCompanyScopedStorage } from './scoped-storage';

/** Answers whether the program restarts; it does not when the company is open already. Raises any failure. */
export async function openAndRestart({ name, path }: ListedCompany): Promise<boolean> {
  const { activePath } = accepted(await borvik.db.COMPANY_LIST());
  const undo = swapCompanyScopedStorage(localStorage, activePath, path);
  let restarts = false;
  try {
    restarts = Boolean(accepted(await borvik.db.COMPANY_OPEN({ name })).relaunching);
    return restarts;
  } finally {
    if (!restarts) undo();
  }
}
