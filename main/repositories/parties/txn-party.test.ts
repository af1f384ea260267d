import { openCompanyForTests, signInAs } from '@main/testing/open-company';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { expect, test } from 'vitest';
import { takenPartyNameKeys } from './party-names';
import { saveParty } from './party-records';
import { withTxnParty } from './txn-party';

const company = openCompanyForTests();

test('a document finds its party or brings it along', async () => {
  const { nameId } = saveParty(company(), { name: 'Ali' });
  const write = (_db: unknown, id: number) => `for ${id}`;
  expect(await withTxnParty({ nameId }, write)).toEqual({ result: `for ${nameId}`, nameId, created: false });
  expect(await withTxnParty({ nameId: 0, newPartyName: ' ALI ' }, write)).toMatchObject({ nameId, created: false });
  const answers = await Promise.all(['Hamid', 'hamid'].map((newPartyName) => withTxnParty({ newPartyName }, write)));
  expect(answers.map(({ created }) => created)).toEqual([true, false]);
  expect(takenPartyNameKeys(company())).toEqual(new Set(['ali', 'hamid']));
});

test('a document that is refused leaves no party behind', async () => {
  const refuse = () => {
    throw new Error('No lines');
  };
  await expect(withTxnParty({ newPartyName: 'Hamid' }, refuse)).rejects.toThrow('No lines');
  await expect(withTxnParty({ newPartyName: ' ' }, refuse)).rejects.toThrow('Party is required');
  signInAs(company(), SALESMAN_ROLE_ID);
  company().run('UPDATE urp_permissions SET permission_add = 0 WHERE permission_resource_id = 74');
  await expect(withTxnParty({ newPartyName: 'Omar' }, refuse)).rejects.toThrow(ErrorCode.ERROR_URP_ACCESS_ERROR);
  expect(takenPartyNameKeys(company())).toEqual(new Set());
});
