/*
 * Times each task once from beginning to end and hashes the books it leaves, then kills the tasks
 * in turn at random moments. After a kill the books must have either the hash from before or that
 * of the finished task, and a copy offered for a restore must hold the old books.
 */
import { expect, test } from 'vitest';
import { rounds } from './killable';
import { killableTasks } from './killable-tasks';

const { finish, killAfter, freshData } = killableTasks('books-work');

const TASKS = ['close', 'import', 'backup'];

interface Findings {
  books: string;
  /** The books in each copy that is offered for a restore. */
  copies: string[];
  isBackupNoted: boolean;
}

const look = async () => (await finish('look')).result as Findings;

test(
  `a close, an import or an automatic backup that is killed leaves the old books or the new (${rounds} times)`,
  async () => {
    freshData();
    const old = (await look()).books;
    const whole: Record<string, { duration: number; books: string }> = {};
    for (const task of TASKS) {
      freshData();
      const { duration } = await finish(task);
      whole[task] = { duration, books: (await look()).books };
      // A close and an import must change the hash, or the check for old or new below would prove
      // nothing; a backup must not.
      expect(whole[task].books === old, task).toBe(task === 'backup');
    }

    const seen = new Map<string, number>();
    for (let round = 0; round < rounds; ) {
      const task = TASKS[round % TASKS.length]!;
      const delay = Math.random() * 1.1 * whole[task]!.duration;
      freshData();
      if (!(await killAfter(delay, task))) continue;
      round++;

      const what = `${task} killed after ${delay.toFixed(1)} ms`;
      const { books, copies, isBackupNoted } = await look();
      expect([old, whole[task]!.books], what).toContain(books);
      // A noted backup, or a close that went through, must have its copy; otherwise there may be
      // one or none, but not a half one.
      const mustHaveCopy = isBackupNoted || (task === 'close' && books !== old);
      expect(mustHaveCopy ? [[old]] : [[old], []], what).toContainEqual(copies);
      const outcome = `${task}: ${books === old ? 'old' : 'new'} books, ${copies.length} copies`;
      seen.set(outcome, (seen.get(outcome) ?? 0) + 1);
    }
    console.log(Object.fromEntries(seen));
  },
  rounds * 60_000,
);
