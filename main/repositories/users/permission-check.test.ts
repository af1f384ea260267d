import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { newCompany } from '@main/testing/companies';
import { afterEach, expect, test } from 'vitest';
import { isActionAllowed, isLimitedViewable, isURPEnabled } from './permission-check';

afterEach(() => {
  clearCurrentLoggedUser();
});

test('rights are those of the signed-in role, and only while the company tells its users apart', () => {
  expect([isURPEnabled(undefined), isActionAllowed(undefined, 'SALE', 'delete')]).toEqual([false, true]);
  const company = newCompany();
  expect([isURPEnabled(company), isActionAllowed(company, 'SALE', 'delete')]).toEqual([false, true]);

  company.run("INSERT OR REPLACE INTO kb_settings (setting_key, setting_value) VALUES ('BORVIK.URPENABLED', '1')");
  expect([isURPEnabled(company), isActionAllowed(company, 'SALE', 'view'), isLimitedViewable(company, 'SALE')]).toEqual(
    [true, false, false],
  );

  const answers = (roleId: number) => {
    setCurrentLoggedUser({ userId: 1, roleId, userName: '' });
    return [
      isActionAllowed(company, 'SALE', 'view'),
      isActionAllowed(company, 'SALE', 'modify'),
      isLimitedViewable(company, 'SALE'),
    ];
  };
  expect([1, 2, 3].map(answers)).toEqual([
    [true, true, false],
    [true, true, false],
    [true, false, true],
  ]);
  company.run('DELETE FROM urp_permissions');
  expect([1, 2, 3].map(answers)).toEqual([
    [true, true, false],
    [true, true, false],
    [false, false, true],
  ]);

  company.db.exec('DROP TABLE kb_settings');
  expect(() => isURPEnabled(company)).toThrow();
  expect(() => isActionAllowed(company, 'SALE', 'view')).toThrow();
  company.destroy();
});
