import { lineOf } from '@main/testing/documents';
import { ASHA, BILAL, openShopForTests, RICE } from '@main/testing/shop';
import { expect, it } from 'vitest';

const { company, column, save, header, balances } = openShopForTests();

const saveReturn = (more: Parameters<typeof save>[0]) => save(more, 'SALE_RETURN_SAVE');

it.each([
  ['on credit', { nameId: ASHA }, [0, 400]],
  ['of another party', { nameId: BILAL }, [100, 500]],
  ['paid back at once', { cashAmount: 500 }, [100, 0]],
])('a return of 500 against an invoice of 100, %s', async (_, more, open) => {
  const returnOfTxnId = await save();
  const reference = { returnOfTxnId, returnRefNumber: 'INV-1', returnRefDate: '2024-05-01' };
  const txnId = await saveReturn({ ...reference, ...more, lineItems: [lineOf(RICE, 5, 100)] });
  expect(column('SELECT txn_current_balance FROM kb_transactions ORDER BY txn_id')).toEqual(open);
  expect(await header(txnId)).toMatchObject({ txn_return_ref_number: 'INV-1', txn_return_date: '2024-05-01 00:00:00' });
});

it('keeps the part of its reference that an edit leaves out', async () => {
  const txnId = await saveReturn({ returnRefNumber: 'INV-1', returnRefDate: '2024-05-01' });
  await saveReturn({ txnId, returnRefDate: null });
  expect(await header(txnId)).toMatchObject({ txn_return_ref_number: 'INV-1', txn_return_date: null });
});

it('is refused against anything but an invoice of its own side', async () => {
  const [sale, bill] = [await save(), await save({}, 'PURCHASE_SAVE')];
  await expect(saveReturn({ returnOfTxnId: bill })).rejects.toThrow('only be made against a sale invoice.');
  await expect(save({ returnOfTxnId: sale }, 'PURCHASE_RETURN_SAVE')).rejects.toThrow('against a purchase bill.');
  await expect(saveReturn({ returnOfTxnId: 999 })).rejects.toThrow('The original invoice no longer exists.');
  await expect(saveReturn({ returnOfTxnId: sale, txnId: 5 })).rejects.toThrow('cannot be combined with editing');
});

it('is not saved without its link', async () => {
  const returnOfTxnId = await save();
  company().run("CREATE TRIGGER full AFTER INSERT ON kb_txn_links BEGIN SELECT raise(ABORT, 'disk full'); END");
  await expect(saveReturn({ returnOfTxnId })).rejects.toThrow('disk full');
  expect([column('SELECT txn_id FROM kb_transactions'), balances()]).toEqual([[returnOfTxnId], [100, 0]]);
});
