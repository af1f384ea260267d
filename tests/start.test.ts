import { fork, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { OutwardCall } from '@desktop/headless';
import { expect, test } from 'vitest';
import { core, newDataFolder, Program } from './program';

test('started at login the program has no window until it is started again; that start ends by itself', async () => {
  const userData = newDataFolder();
  let program: Program | undefined;
  const starting = Program.start({ userData, args: ['--hidden'] }).then((started) => {
    program = started;
  });
  await Promise.race([starting, wait(3000)]);
  expect(program).toBeUndefined();

  const again = spawnSync(process.execPath, [core, '--headless', `--user-data-dir=${userData}`]);
  expect(again.status).toBe(0);
  await starting;
  expect(await program!.page.title()).toBe('Borvik');
  await program!.dispose();
});

test.each([
  ['there is no browser', { BORVIK_BROWSER: '/none' }, () => newDataFolder(), 'No Chromium, Chrome or Edge was found'],
  [
    'the data folder cannot be made',
    {},
    () => {
      const file = join(newDataFolder(), 'file');
      writeFileSync(file, '');
      return join(file, 'data');
    },
    'ENOTDIR',
  ],
])('the user is told why nothing opens: %s', async (_, env, userData, reason) => {
  const program = fork(core, ['--headless', `--user-data-dir=${userData()}`], {
    env: { ...process.env, ...env },
    silent: true,
  });
  const told: unknown[] = [];
  program.on('message', ({ id, name, args }: OutwardCall) => {
    if (name === 'showError') told.push(args[1]);
    program.send({ id });
  });
  expect(await once(program, 'exit')).toEqual([1, null]);
  expect(told).toEqual([expect.stringContaining(reason)]);
});
