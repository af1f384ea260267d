import type { SqliteConnection } from '@main/db/data-source';
import { unlessDiskIsFull } from '@main/support/disk-full';
import { allMigrations } from '.';

function ranSteps(db: SqliteConnection): Set<unknown> {
  db.exec(
    `create table if not exists migrations (
      id integer primary key autoincrement not null, timestamp bigint not null, name varchar not null
    )`,
  );
  return new Set(db.prepare('select name from migrations').pluck().all());
}

const record = 'insert into migrations (timestamp, name) values (?, ?)';

/** Counts every step up to `version` as run, for a file that reached that version without this table. */
export function recordStepsUpTo(db: SqliteConnection, version: number): void {
  const ran = ranSteps(db);
  unlessDiskIsFull(() => db.exec('create unique index if not exists idx_migrations_name on migrations (name)'));
  const now = Date.now();
  for (const step of allMigrations) {
    if (step.version <= version && !ran.has(step.name)) db.prepare(record).run(now, step.name);
  }
}

/** Runs every step that the file has not had, all in one transaction: a failing one leaves the file as it was. */
export function runMigrations(db: SqliteConnection): void {
  db.transaction(() => {
    const ran = ranSteps(db);
    for (const step of allMigrations) {
      if (ran.has(step.name)) continue;
      step.apply(db);
      db.prepare(record).run(step.stamp, step.name);
    }
  }).immediate();
}
