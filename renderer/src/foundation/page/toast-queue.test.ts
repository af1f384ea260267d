import { beforeEach, expect, test } from 'vitest';
import { dropToast, noteAct, outdateToasts, raiseToast, timeOf, toastQueue, withdrawToast } from './toast-queue';

beforeEach(() => toastQueue.set([]));

const texts = () => toastQueue.get().map(({ message, isOver }) => (isOver ? `(${message})` : message));
const time = () => timeOf(...(toastQueue.get() as [never, never]));

test('what the user did next takes the place of an old refusal, and what belongs together is read in turn', () => {
  raiseToast('error', 'No party');
  raiseToast('error', 'No party');
  raiseToast('warning', 'No printer');
  expect([texts(), time()]).toEqual([['No party', 'No printer'], 8000]);
  dropToast();
  noteAct();
  raiseToast('success', 'Saved');
  expect(time()).toBe(2000);
  dropToast();
  expect(time()).toBe(3000);
  raiseToast('error', 'Not linked');
  expect(time()).toBe(800);
});

test('a refusal that is mended goes at once, and may be told again; the next screen outdates the others', () => {
  raiseToast('error', 'No party');
  raiseToast('error', 'No amount');
  withdrawToast('No amount');
  withdrawToast('No party');
  raiseToast('error', 'No party');
  expect(texts()).toEqual(['(No party)', 'No party']);
  dropToast();
  outdateToasts();
  expect(time()).toBe(8000);
  noteAct();
  outdateToasts();
  expect(time()).toBe(2000);
});
