import { expect, test } from 'vitest';
import { paymentTypeOptions } from './payment-types';
import { sharedList } from './shared-list';

test('payment types come once each, with Cash first even when it is missing', () => {
  const rows = [{ id: 3 }, { id: 2, name: 'Cheque' }, { id: 3, name: 'Again' }, { id: 0 }];
  expect(paymentTypeOptions(rows).map(({ name }) => name)).toEqual(['Cash', 'Account #3', 'Cheque']);
});

function listWithReads() {
  const reads: { resolve: (value: string) => void; reject: (error: Error) => void }[] = [];
  const list = sharedList(
    () => new Promise<string>((resolve, reject) => reads.push({ resolve, reject })),
    '',
    'failed',
  );
  return { list, reads };
}

test('forms side by side share one read; a form that opens alone has it read again', async () => {
  const { list, reads } = listWithReads();
  const closes = [list.open(1)];
  reads[0]!.resolve('old');
  await list.settled();
  closes.push(list.open(1));
  expect(reads).toHaveLength(1);

  for (const close of closes) close();
  const close = list.open(1);
  expect([reads.length, list.get().value]).toEqual([2, 'old']);
  close();
  list.open(2);
  expect(list.get().value).toBe('');
});

test('an overtaken read never counts, and a failed one keeps what was there', async () => {
  const { list, reads } = listWithReads();
  const overtaken = list.reload();
  void list.reload();
  reads[0]!.resolve('old');
  reads[1]!.resolve('new');
  expect(await overtaken).toBe('new');
  const failing = list.reload();
  reads[2]!.reject(new Error('locked'));
  await failing;
  expect(list.get()).toEqual({ value: 'new', failed: false });
});
