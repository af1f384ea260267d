import { expect, test } from 'vitest';
import { requestLeave, setLeaveGuard } from './leave-guards';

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
