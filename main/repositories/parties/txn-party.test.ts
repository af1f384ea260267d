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
  const write = (_db: unknown, partyId: number) => partyId;
  expect(await withTxnParty({ nameId }, write)).toBe(nameId);
  expect(await withTxnParty({ nameId: 0, newPartyName: ' ALI ' }, write)).toBe(nameId);
  const [hamid, again] = await Promise.all(
    ['Hamid', 'hamid'].map((newPartyName) => withTxnParty({ newPartyName }, write)),
  );
  expect(again).toBe(hamid);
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
