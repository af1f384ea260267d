import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { type DataSource, setDataSource } from '@main/db/data-source';
import { answerRequest } from '@main/ipc/registry';
import type { OperationName } from '@shared/ipc/catalogue';
import type { Answer, Operation } from '@shared/ipc/operations';
import { Queries } from '@shared/settings/keys';
import { afterEach, beforeEach } from 'vitest';
import { newCompany } from './companies';

/** Opens a new company for each test of a file. Answers where the open one is now. */
export function openCompanyForTests(open: () => DataSource = newCompany): () => DataSource {
  let company: DataSource;
  beforeEach(() => {
    company = open();
    setDataSource(company);
  });
  afterEach(() => {
    clearCurrentLoggedUser();
    setDataSource(undefined);
    company.destroy();
  });
  return () => company;
}

/** Lets the company tell its users apart and signs in a new one of this role. Answers his id. */
export function signInAs(company: DataSource, roleId: number): number {
  company.run(
    `INSERT INTO kb_settings (setting_key, setting_value) VALUES (?, '1')
     ON CONFLICT (setting_key) DO UPDATE SET setting_value = '1'`,
    Queries.SETTING_URP_ENABLED,
  );
  const { lastInsertRowid } = company.run("INSERT INTO urp_users (user_name, user_role_id) VALUES ('Ali', ?)", roleId);
  const userId = Number(lastInsertRowid);
  setCurrentLoggedUser({ userId, roleId, userName: 'Ali' });
  return userId;
}

/** Asks the core as a window does, past the guard. The area must be registered. */
export const ask = <Name extends OperationName>(name: Name, ...args: Parameters<Operation<Name>>) =>
  answerRequest(name, args, 1) as Promise<Answer<Name>>;
