import { expect, expectTypeOf, test } from 'vitest';
import { BRIDGE_REQUESTS, IPCActions, NAMED_CHANNELS } from '../catalogue';
import type { Operations } from '../operations';
import { IPC_PAYLOAD_SCHEMAS, type SentArguments } from '.';

test('every request has one name and exactly one schema', () => {
  const areas = import.meta.glob<Record<string, object>>(['./*.ts', '!./*.test.ts'], { eager: true });
  const described = Object.entries(areas)
    .filter(([file]) => file !== './index.ts')
    .flatMap(([, exports]) => Object.entries(exports).filter(([name]) => name.endsWith('Schemas')))
    .flatMap(([, schemas]) => Object.keys(schemas));
  const requests = [...Object.values(IPCActions), ...NAMED_CHANNELS, ...BRIDGE_REQUESTS];
  expect(described.sort()).toEqual(requests.sort());
  expect(Object.keys(IPC_PAYLOAD_SCHEMAS).sort()).toEqual(requests);
});

test('operations take whatever their schemas let through', () => {
  type Taking<Args extends unknown[]> = (...args: Args) => void;
  type Takes<Name extends keyof Operations> =
    Taking<Parameters<Operations[Name]>> extends Taking<SentArguments<Name>> ? never : Name;
  type Narrower = { [Name in keyof Operations]: Takes<Name> }[keyof Operations];
  expectTypeOf<Narrower>().toBeNever();
});
