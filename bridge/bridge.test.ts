import type { BridgeApi, ChannelBridge } from '@shared/ipc/bridge-api';
import { IPCActions } from '@shared/ipc/catalogue';
import { decode, encode } from '@shared/ipc/codec';
import type { MessageToCore, MessageToWindow } from '@shared/ipc/messages';
import { beforeEach, expect, test, vi } from 'vitest';

const sent: MessageToCore[] = [];
let hear: (message: string) => void;
vi.stubGlobal('window', globalThis);
vi.stubGlobal('desktopChannel', {
  send: (message: string) => sent.push(decode(message) as MessageToCore),
  onMessage(listener: typeof hear) {
    hear = listener;
  },
});
await import('./index');

const { borvik, channelBridge } = globalThis as unknown as { borvik: BridgeApi; channelBridge: ChannelBridge };
const push = (message: MessageToWindow) => hear(encode(message));

beforeEach(() => void sent.splice(0));

test('the page gets one function for each operation and the six shorthands, in groups it cannot change', () => {
  const shorthands = ['getAllFirms', 'readSelectQueryData', 'createItemUnit', 'getPrinters', 'triggerSync'];
  expect(Object.keys(borvik.db)).toEqual([...Object.values(IPCActions), ...shorthands, 'getNextRefNumber']);
  expect(Object.keys(borvik)).toEqual(
    'app db localStorage notifications items parties partyGroups sales payments reports backup printing cashBank'.split(
      ' ',
    ),
  );
  expect(Object.values(borvik).every(Object.isFrozen)).toBe(true);
});

// biome-ignore lint/suspicious/noExplicitAny: the arguments are wrong on purpose
const anyBridge = borvik as any;
test.each([
  [
    'an operation takes all it is given',
    () => anyBridge.db.SALE_SAVE({ a: 1 }, 2, null),
    'SALE_SAVE',
    [{ a: 1 }, 2, null],
  ],
  ['a shorthand takes what it names', () => anyBridge.db.getNextRefNumber(1, 2, 3), 'GET_NEXT_REF_NUMBER', [1, 2]],
  ['a shorthand without arguments', () => anyBridge.db.getAllFirms('x'), 'FIRM_GET_ALL', []],
  ['a named request', () => anyBridge.partyGroups.update(4, 'New'), 'parties:updateGroup', [4, 'New']],
  ['the stored values', () => anyBridge.localStorage.setValue('k', null), 'setLocalStorageValue', ['k', null]],
])('requests carry their arguments unchanged: %s', (_, ask, name, args) => {
  void ask();
  expect(sent).toMatchObject([{ id: expect.any(Number), name, args }]);
});

test('answers find their requests in any order; a failure names the request', async () => {
  const first = borvik.db.SALE_GET_LIST();
  const second = channelBridge.invoke('sales:save', 1);
  push({ id: sent[1]!.id!, error: 'Error: No handler' });
  push({ id: sent[0]!.id!, value: [undefined, null] });
  expect(await first).toEqual([undefined, null]);
  await expect(second).rejects.toThrow(/^Error invoking remote method 'sales:save': Error: No handler$/);
});

test.each([
  'parties:get-list',
  'Parties:getList',
  'parties:getList2',
  'parties:getList\n',
  'items:getList',
  'getLocalStorageValue',
  'changeURL',
  'toString',
  '',
])('the second road refuses %j at once', async (channel) => {
  await expect(channelBridge.invoke(channel)).rejects.toThrow(`Channel not allowed: ${channel}`);
  expect(sent).toEqual([]);
});

test('each subscription hears every notice until it ends, whatever the others do', () => {
  const heard: unknown[] = [];
  const listener = (page: string) => heard.push(page);
  const faulty = vi.fn(() => {
    throw new Error('mine');
  });
  vi.stubGlobal('reportError', vi.fn());
  borvik.app.onChangeURL(faulty);
  const ends = [borvik.app.onChangeURL(listener), borvik.app.onChangeURL(listener)];
  push({ name: 'changeURL', args: ['a'] });
  ends[0]!();
  ends[0]!();
  push({ name: 'changeURL', args: ['b'] });
  ends[1]!();
  push({ name: 'changeURL', args: ['c'] });
  expect(heard).toEqual(['a', 'a', 'b']);
  expect(faulty).toHaveBeenCalledTimes(3);
});

test('an answer to a page that was loaded anew meanwhile is not taken for one of the new page', async () => {
  const load = async () => {
    vi.resetModules();
    vi.stubGlobal('window', {});
    await import('./index');
    return (window as unknown as { borvik: BridgeApi }).borvik;
  };
  void (await load()).db.SALE_GET_LIST();
  const answer = (await load()).db.ITEMS_GET_LIST();
  push({ id: sent[0]!.id!, value: 'sales' });
  push({ id: sent[1]!.id!, value: 'items' });
  expect(await answer).toBe('items');
});
