import { expect, test } from 'vitest';
import { BRIDGE_REQUESTS, IPCActions, NAMED_CHANNELS } from './catalogue';

test('the catalogue names each of its 352 operations once, apart from the other requests', () => {
  const names = Object.values(IPCActions);
  expect(names).toHaveLength(352);
  expect(Object.keys(IPCActions)).toEqual(names);
  expect(names.filter((name) => [...NAMED_CHANNELS, ...BRIDGE_REQUESTS].includes(name as never))).toEqual([]);
  expect(BRIDGE_REQUESTS).toHaveLength(9);
});
