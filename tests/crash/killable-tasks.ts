import { once } from 'node:events';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect } from 'vitest';
import { beginWork, buildWork } from './killable';

/** For a test file: the tasks of a work file, run in copies of the data folder that its task "prepare" has made. */
export function killableTasks(name: string) {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-killed-'));
  const template = join(folder, 'template');
  const dataFolder = join(folder, 'data');

  const begin = (task: string, data = dataFolder) => beginWork(name, data, task);

  /** Lets a task end by itself; answers its result and how long it took from its beginning. */
  async function finish(task: string, data?: string): Promise<{ result: unknown; duration: number }> {
    const work = begin(task, data);
    let result: unknown;
    let began = 0;
    let duration = 0;
    work.on('message', (message) => {
      if (message === 'begins') began = performance.now();
      else {
        result = (message as { result: unknown }).result;
        duration = performance.now() - began;
      }
    });
    const [code] = await once(work, 'exit');
    expect(code, task).toBe(0);
    return { result, duration };
  }

  /** Kills a task some time after its beginning; answers whether it was still at work. */
  async function killAfter(delay: number, task: string): Promise<boolean> {
    const work = begin(task);
    const ended = once(work, 'exit');
    await once(work, 'message');
    await Promise.race([wait(delay), ended]);
    work.kill('SIGKILL');
    await ended;
    return work.signalCode === 'SIGKILL';
  }

  const freshData = () => {
    rmSync(dataFolder, { recursive: true, force: true });
    cpSync(template, dataFolder, { recursive: true });
  };

  beforeAll(async () => {
    await buildWork(name);
    await finish('prepare', template);
  });
  afterAll(() => rmSync(folder, { recursive: true, force: true }));

  return { finish, killAfter, freshData };
}
