/*
 * Times the four tasks unbroken, then kills them in turn at random moments, each time in fresh
 * data, and starts the program again to count rows. The company must have the parties of one of
 * the states permitted for the task; rows added while it ran may be of any number so long as it is
 * even.
 */
import { expect, test } from 'vitest';
import { rounds } from './killable';
import { killableTasks } from './killable-tasks';

const { finish, killAfter, freshData } = killableTasks('company-work');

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
      // The 4 is the number of keys in `outcomes`; a fifth task would need it raised to get its
      // turn.
      const task = Object.keys(outcomes)[round % 4]!;
      const delay = Math.random() * durations[task]!;
      freshData();
      // A task that ended before the kill proves nothing, so the turn is repeated with another
      // delay and not counted.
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
      // The archive holds the second company at first, and this task writes the first one over it,
      // so either may be found, but whole.
      expect(task === 'backup' ? [first, second] : [second], what).toContainEqual(saved);
      expect(addedBefore % 2, what).toBe(0);
      const outcome = `${task}: ${Object.keys(task === 'backup' ? saved : parties)}`;
      seen.set(outcome, (seen.get(outcome) ?? 0) + 1);
    }
    console.log(Object.fromEntries(seen));
  },
  rounds * 60_000,
);
