import { once } from 'node:events';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { beginWork, buildWork, rounds } from './killable';

const folder = mkdtempSync(join(tmpdir(), 'borvik-killed-'));
const template = join(folder, 'template');
const dataFolder = join(folder, 'data');

const begin = (task: string, data = dataFolder) => beginWork('company-work', data, task);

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
  await buildWork('company-work');
  await finish('prepare', template);
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

interface Findings {
  company: Record<string, number>;
  /** The second company, or what keeps it from opening. */
  other: Record<string, number> | string;
  backup: Record<string, number>;
  leftOver: string[];
}

const first = { first: 3000 };
const second = { second: 5000 };

/** What may be found after each task was killed: everything as before it, or everything as after it. */
const outcomes: Record<string, object[]> = {
  restore: [first, second],
  upgrade: [first],
  backup: [first],
  switch: [first, second],
};

test(
  `a program killed at any moment leaves a company with all its rows (${rounds} times)`,
  async () => {
    const seen = new Map<string, number>();
    const durations: Record<string, number> = {};
    for (const task of Object.keys(outcomes)) {
      freshData();
      durations[task] = (await finish(task)).duration;
    }
    for (let round = 0; round < rounds; ) {
      const task = Object.keys(outcomes)[round % 4]!;
      const delay = Math.random() * durations[task]!;
      freshData();
      if (!(await killAfter(delay, task))) continue;
      round++;

      const what = `${task} killed after ${delay.toFixed(1)} ms`;
      const { company, other, backup, leftOver } = (await finish('look')).result as Findings;
      const { added = 0, ...parties } = company;
      expect(outcomes[task], what).toContainEqual(parties);
      expect(added % 2, what).toBe(0);
      expect(other, what).toEqual(second);
      expect(leftOver, what).toEqual([]);
      const { added: addedBefore = 0, ...saved } = backup;
      expect(task === 'backup' ? [first, second] : [second], what).toContainEqual(saved);
      expect(addedBefore % 2, what).toBe(0);
      const outcome = `${task}: ${Object.keys(task === 'backup' ? saved : parties)}`;
      seen.set(outcome, (seen.get(outcome) ?? 0) + 1);
    }
    console.log(Object.fromEntries(seen));
  },
  rounds * 20_000,
);
