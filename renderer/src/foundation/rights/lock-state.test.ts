import { expect, test, vi } from 'vitest';
import { isAppLocked, onAppLockChanged, setAppLocked } from './lock-state';

test('the window hears of real changes only, until it stops listening', () => {
  vi.stubGlobal('window', new EventTarget());
  const raised = vi.fn();
  window.addEventListener('borvik:app-lock-changed', raised);
  const heard: boolean[] = [];
  const stop = onAppLockChanged(() => heard.push(isAppLocked()));
  for (const value of [false, true, true, false]) setAppLocked(value);
  stop();
  setAppLocked(true);
  expect(heard).toEqual([true, false]);
  expect(raised).toHaveBeenCalledTimes(3);
});
