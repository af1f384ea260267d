import { spawnSync } from 'node:child_process';
import { setTimeout as wait } from 'node:timers/promises';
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
