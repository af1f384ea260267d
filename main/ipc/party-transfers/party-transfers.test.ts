/*
 * Drives party-to-party transfers through their IPC requests on a test company holding Asha and
 * Bilal, then reads back the list, the balances and the raw tables. A transfer has a number of its
 * own and two transactions, its legs, which carry their own numbers and can be linked to other
 * documents. The tests name transfers and legs by fixed numbers counted from 1, so each needs a
 * company in which nothing was saved before.
 */
import { logger } from '@main/logger';
import { PartyToPartyRepository } from '@main/repositories/party-transfers/party-transfers';
import { ask } from '@main/testing/open-company';
import { ASHA, BILAL, openShopForTests } from '@main/testing/shop';
import type { P2PTransferInput } from '@shared/ipc/operations/party-transfers';
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { registerPartyToPartyIpcHandlers } from '.';

beforeAll(registerPartyToPartyIpcHandlers);
const { company, add, column, save, header, balances } = openShopForTests();

/**
 * Without overrides, Asha pays Bilal 100. With a `p2pTxnId` among them, the same request edits
 * that transfer.
 */
const transfer = (more: Partial<P2PTransferInput> = {}) =>
  ask('PARTY_TO_PARTY_SAVE', { fromNameId: ASHA, toNameId: BILAL, amount: 100, date: '2024-05-10', ...more });
const listed = async () => (await ask('PARTY_TO_PARTY_GET_LIST'))[0]!;

test('a refused transfer leaves no party behind', async () => {
  const category = add('kb_names', { full_name: 'Upkeep', name_type: 2 });
  const typed = { fromNameId: null, fromNewPartyName: 'Chand' };
  // Typed names are compared without case or outer spaces, so ' CHAND ' equals 'Chand', and 'asha'
  // is the Asha who already exists. The last two rows type a new payer and fail for another
  // reason, a category in place of a party or an unknown transfer, so Chand must not remain.
  for (const [more, message] of [
    [{ ...typed, toNameId: null, toNewPartyName: ' CHAND ' }, 'The paying and receiving party must be different.'],
    [{ toNameId: null, toNewPartyName: 'asha' }, 'The paying and receiving party must be different.'],
    [{ ...typed, toNameId: category }, "Party name doesn't exist, please create a new party."],
    [{ ...typed, p2pTxnId: 9 }, 'This transfer no longer exists.'],
  ] as const)
    expect(await transfer(more)).toMatchObject({ ok: false, message });
  expect(column('SELECT full_name FROM kb_names WHERE name_type = 1')).toEqual(['Asha', 'Bilal']);
});

test('what is refused after the check of the record is logged, once', async () => {
  const logged = vi.spyOn(logger, 'error').mockImplementation(() => {});
  onTestFinished(() => logged.mockRestore());
  // Paying oneself is refused by the check of the record, so this request adds no line to the log;
  // the three after it add one each.
  await transfer({ fromNameId: null, fromNewPartyName: 'Chand', toNameId: null, toNewPartyName: 'chand' });
  await transfer({ toNameId: 999 });
  await transfer({ p2pTxnId: 9 });
  await ask('PARTY_TO_PARTY_DELETE', 9);
  expect(logged.mock.calls.flat()).toEqual([
    "party-to-party.createTransfer: Party name doesn't exist, please create a new party.",
    'party-to-party.updateTransfer: This transfer no longer exists.',
    'party-to-party.deleteTransfer: This transfer no longer exists.',
  ]);
});

test('a linked leg holds its amount, party and firm, and gives its link back when the transfer goes', async () => {
  expect(await transfer()).toEqual({ ok: true, data: 1 });
  expect(balances()).toEqual([-100, 100]);
  // The due date is set behind the handlers' back, to show further down that an edit of the
  // transfer leaves it alone.
  company().run("UPDATE kb_transactions SET txn_due_date = '2024-05-11 00:00:00'");
  // The sale is Asha's and takes 30 from the received leg, so from here on that leg has a floor, a
  // fixed party and a fixed firm.
  const sale = await save({ links: [{ txnId: (await listed()).receivedTxnId, amount: 30 }] });
  for (const [more, message] of [
    [{ amount: 29.99 }, 'Amount cannot be less than linked amount'],
    [{ fromNameId: BILAL, toNameId: ASHA }, 'The party of a linked transfer cannot be changed.'],
    [{ firmId: 2 }, 'You can not change firm when transaction is linked'],
  ] as const)
    expect(await transfer({ p2pTxnId: 1, ...more })).toMatchObject({ kind: 'VALIDATION', message });

  // Exactly the linked 30 is still allowed, and the receiver may change because only Asha's leg is
  // linked.
  await transfer({ p2pTxnId: 1, amount: 30, toNameId: null, toNewPartyName: 'Chand' });
  expect(await listed()).toMatchObject({
    amount: 30,
    fromNameText: 'Asha',
    toNameText: 'Chand',
    receivedLinked: 30,
    paidLinked: 0,
  });
  // Asha owes 100 for the sale less the 30 she paid, and Bilal is back at 0 because his leg went
  // to Chand.
  expect(balances()).toEqual([70, 0]);
  expect(column('SELECT DISTINCT substr(txn_due_date, 1, 10) FROM kb_transactions WHERE txn_type > 49')).toEqual([
    '2024-05-11',
  ]);

  // The only transfer is number 1; 2 is merely the number of a leg.
  expect(await ask('PARTY_TO_PARTY_DELETE', 2)).toMatchObject({ kind: 'NOT_FOUND' });
  expect(await ask('PARTY_TO_PARTY_DELETE', 1)).toMatchObject({ ok: true });
  expect(await header(sale)).toMatchObject({ txn_current_balance: 100, txn_payment_status: 1 });
  expect(column('SELECT txn_id FROM kb_transactions')).toEqual([sale]);
});

test('the three copies of the picture are kept, replaced and removed together', async () => {
  const pictures = () => column('SELECT image_id FROM kb_images');
  await transfer({ image: 'data:image/png;base64,AAAA' });
  // An edit without `image` keeps the pictures; only an explicit null, as further down, removes
  // them.
  await transfer({ p2pTxnId: 1 });
  expect(pictures()).toEqual([1, 2, 3]);
  await transfer({ p2pTxnId: 1, image: 'QUJD' });
  // A bare base64 string is accepted too and is read back with a jpg prefix.
  expect([pictures(), await ask('PARTY_TO_PARTY_GET_IMAGE', 1)]).toEqual([[4, 5, 6], 'data:image/jpg;base64,QUJD']);
  await transfer({ p2pTxnId: 1, image: null });
  expect([pictures(), await ask('PARTY_TO_PARTY_GET_IMAGE', 1)]).toEqual([[], null]);
  // The picture is put back so that the delete has something to remove.
  await transfer({ p2pTxnId: 1, image: 'QUJD' });
  await ask('PARTY_TO_PARTY_DELETE', 1);
  expect(pictures()).toEqual([]);
});

test('a list that cannot be read is a failure, not an empty list', async () => {
  company().db.exec('DROP TABLE party_to_party_transfer');
  await expect(ask('PARTY_TO_PARTY_GET_LIST')).rejects.toThrow();
});

test('a number names a transfer, and a leg only when it says so', async () => {
  await transfer();
  await transfer({ amount: 7 });
  // Leg 2 belongs to the first transfer, so the one of 7 remains. Taken as the number of a
  // transfer, 2 would have removed that one and left 100.
  PartyToPartyRepository.deleteTransfer(company(), { legTxnId: 2 });
  expect(balances()).toEqual([-7, 7]);
  // The second transfer owns leg 3, but no transfer has that number.
  expect(await ask('PARTY_TO_PARTY_DELETE', 3)).toMatchObject({ ok: false, kind: 'NOT_FOUND' });
});
