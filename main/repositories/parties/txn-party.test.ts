import { openCompanyForTests, signInAs } from '@main/testing/open-company';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { expect, test } from 'vitest';
import { takenPartyNameKeys } from './party-names';
import { saveParty } from './party-records';
import { withTxnParty } from './txn-party';

const company = openCompanyForTests();

test('a document finds its party or brings it along', () => {
  const { nameId } = saveParty(company(), { name: 'Ali' });
  const write = (partyId: number) => partyId;
  expect(withTxnParty(company(), { nameId }, write)).toBe(nameId);
  expect(withTxnParty(company(), { nameId: 0, newPartyName: ' ALI ' }, write)).toBe(nameId);
  const [hamid, again] = ['Hamid', 'hamid'].map((newPartyName) => withTxnParty(company(), { newPartyName }, write));
  expect(again).toBe(hamid);
  expect(takenPartyNameKeys(company())).toEqual(new Set(['ali', 'hamid']));
});

test('a document that is refused leaves no party behind', () => {
  const refuse = () => {
    throw new Error('No lines');
  };
  expect(() => withTxnParty(company(), { newPartyName: 'Hamid' }, refuse)).toThrow('No lines');
  expect(() => withTxnParty(company(), { newPartyName: ' ' }, refuse)).toThrow('Party is required');
  signInAs(company(), SALESMAN_ROLE_ID);
  company().run('UPDATE urp_permissions SET permission_add = 0 WHERE permission_resource_id = 74');
  expect(() => withTxnParty(company(), { newPartyName: 'Omar' }, refuse)).toThrow(ErrorCode.ERROR_URP_ACCESS_ERROR);
  expect(takenPartyNameKeys(company())).toEqual(new Set());
  // Whoever may sell may sell to a walk-in customer.
  withTxnParty(company(), { newPartyName: CASH_SALE_PARTY }, () => undefined);
  expect(takenPartyNameKeys(company())).toEqual(new Set(['cash sale']));
});
