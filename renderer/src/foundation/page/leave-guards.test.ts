/*
 * Checks who is asked before a screen is left, and what happens to a request made during a save or
 * while the next screen is on its way. Guards, saves and history position are module state, so
 * each test removes the guards it sets.
 */
import { expect, test, vi } from 'vitest';
import { noteOpened, resetHistory } from './history-position';
import { isLeaveAwaited, leaveAfter, requestLeave, setLeaveGuard } from './leave-guards';

vi.stubGlobal('requestAnimationFrame', setTimeout);

test('leaving asks one guard, the highest priority and then the newest, and goes on only when it says so', () => {
  const asked: string[] = [];
  const guard = (name: string) => (goOn: () => void) => {
    asked.push(name);
    if (name !== 'stays') goOn();
  };
  let left = 0;
  const leave = () => requestLeave(() => left++);

  const removeA = setLeaveGuard(guard('A'));
  const removeB = setLeaveGuard(guard('B'));
  const removeTabs = setLeaveGuard(guard('tabs'), 10);
  leave();
  // Removing twice does no harm, as the remover filters by the entry's identity: B stays
  // registered and is asked next.
  removeTabs();
  removeTabs();
  leave();
  removeB();
  leave();
  removeA();
  leave();
  expect(asked).toEqual(['tabs', 'B', 'A']);
  expect(left).toBe(4);

  const removeStays = setLeaveGuard(guard('stays'));
  leave();
  removeStays();
  expect(left).toBe(4);
});

test('leaving during a save waits for it, asks the other guards then, and is given up when the save fails', async () => {
  const goOn = vi.fn();
  for (const isSaved of [false, true]) {
    // The save runs up to its first await at once, so its guard is already registered when leaving
    // is requested below.
    const saving = leaveAfter(async () => {
      await Promise.resolve();
      expect(isLeaveAwaited()).toBe(true);
      return isSaved;
    });
    requestLeave(goOn);
    // After a successful save the request is still pending, because it goes on only in a later
    // timer. That leaves time to set the guard below, which is then the one in force.
    expect([await saving, isLeaveAwaited(), goOn.mock.calls.length]).toEqual([isSaved, isSaved, 0]);
  }
  const remove = setLeaveGuard((next) => next());
  await vi.waitFor(() => expect(goOn).toHaveBeenCalledTimes(1));
  expect(isLeaveAwaited()).toBe(false);
  remove();
});

test('a screen that is being left already is not asked again', () => {
  const guard = vi.fn();
  const goOn = vi.fn();
  const remove = setLeaveGuard(guard);
  // The opened key differs from the current entry, so the first request skips the guard. Once both
  // are 'here', the guard is asked and never answers, so goOn stays at one call.
  resetHistory('here');
  noteOpened({ key: 'next', pathname: '/next' });
  requestLeave(goOn);
  noteOpened({ key: 'here', pathname: '/' });
  requestLeave(goOn);
  remove();
  expect([goOn, guard].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
