import { asSeen, plainName } from '@shared/format/as-seen';
import Database from 'better-sqlite3';
import { isHeldByAnother } from './file-trouble';

export type SqliteConnection = Database.Database;
export type Row = Record<string, unknown>;

/** What a function may answer where nothing may be awaited: a promise does not compile. */
export type NoPromise<Result> = Result extends Promise<unknown> ? never : Result;

/** How long a statement waits for another program that holds the file. Nothing else of the program moves meanwhile. */
export const PATIENCE_MS = 1000;

export class DatabaseLifecycleError extends Error {
  override name = 'DatabaseLifecycleError';
  constructor(message = 'Database connection is not initialized or has been closed') {
    super(message);
  }
}

/** One open company file: a synchronous connection that keeps its prepared statements. */
export class DataSource {
  readonly path: string;
  readonly db: SqliteConnection;
  readonly #statements = new Map<string, Database.Statement<unknown[]>>();
  /** What waits for the open transaction to commit; undefined outside a transaction. */
  #awaitingCommit: (() => void)[] | undefined;
  /** For each statement that was scanned, the one that does it. */
  readonly #scans = new Map<string, string>();
  #isHeldByAnother = false;
  /** Who takes the rows of the running `scan`. */
  #visit: ((row: never) => void) | undefined;

  constructor(path: string) {
    this.path = path;
    this.db = new Database(path, { timeout: PATIENCE_MS });
    this.db.pragma('foreign_keys = ON');
    this.db.function('plain_name', { deterministic: true }, plainName);
    // SQL's own lower() knows only the 26 basic letters.
    this.db.function('name_key', { deterministic: true }, asSeen);
    this.db.aggregate<null>('visit_rows', {
      varargs: true,
      directOnly: true,
      step: (_, ...row: unknown[]) => void this.#visit?.(row as never),
    });
  }

  get isInitialized(): boolean {
    return this.db.open;
  }

  /** Changes with every row that is written, by whomever: what was read before is then to be read again. */
  get version(): string {
    const sql = "SELECT total_changes() || ' ' || data_version AS version FROM pragma_data_version";
    return this.get<{ version: string }>(sql)!.version;
  }

  prepare(sql: string): Database.Statement<unknown[]> {
    let statement = this.#statements.get(sql);
    if (!statement) {
      statement = this.db.prepare<unknown[]>(sql);
      this.#statements.set(sql, statement);
    }
    return statement;
  }

  /** The records are put together here: for a long list that is twice as fast as leaving it to the library. */
  all<Result = Row>(sql: string, ...values: unknown[]): Result[] {
    const rows = this.values(sql, ...values);
    if (rows.length === 0) return [];
    const names = this.prepare(sql)
      .columns()
      .map(({ name }) => name);
    const blank: Row = Object.fromEntries(names.map((name) => [name, null]));
    return rows.map((row) => {
      const record = { ...blank };
      for (let column = 0; column < names.length; column++) record[names[column]!] = row[column];
      return record as Result;
    });
  }

  /** Each row as the list of its values: for tens of thousands of rows, lighter than records. */
  values<Values extends unknown[]>(sql: string, ...values: unknown[]): Values[] {
    const statement = this.prepare(sql).raw(true);
    try {
      return statement.all(...values) as Values[];
    } finally {
      statement.raw(false);
    }
  }

  /**
   * Hands the values of each row to `visit`, which must not use the database. For the longest lists: as the arguments
   * of an aggregate, rows arrive twice as fast as the library's own. SQLite keeps their order for an aggregate.
   */
  scan<Values extends unknown[]>(sql: string, bound: object, visit: (row: Values) => void): void {
    if (!this.#scans.has(sql)) {
      const columns = this.db
        .prepare(sql)
        .columns()
        .map((_, place) => `c${place}`);
      this.#scans.set(sql, `WITH scanned (${columns}) AS (${sql}) SELECT visit_rows(${columns}) FROM scanned`);
    }
    this.#visit = visit;
    try {
      this.get(this.#scans.get(sql)!, bound);
    } finally {
      this.#visit = undefined;
    }
  }

  get<Result = Row>(sql: string, ...values: unknown[]): Result | undefined {
    return this.prepare(sql).get(...values) as Result | undefined;
  }

  /**
   * Reads one row before the work of a request. The first one waits for another program that holds the file, and those
   * after it fail at once for as long as it does: a window asks for many things at a time.
   */
  getFirst<Result = Row>(sql: string, ...values: unknown[]): Result | undefined {
    try {
      const row = this.get<Result>(sql, ...values);
      this.#noteHeld(false);
      return row;
    } catch (error) {
      this.#noteHeld(isHeldByAnother(error));
      throw error;
    }
  }

  #noteHeld(isHeld: boolean): void {
    if (isHeld === this.#isHeldByAnother) return;
    this.#isHeldByAnother = isHeld;
    this.db.pragma(`busy_timeout = ${isHeld ? 0 : PATIENCE_MS}`);
  }

  run(sql: string, ...values: unknown[]): Database.RunResult {
    return this.prepare(sql).run(...values);
  }

  /**
   * Runs the work in one immediate transaction and answers its result; whatever it raises undoes everything.
   * The work never waits: there is one connection, and another request would land in the open transaction.
   * Inside another transaction it becomes part of that one, and a failure undoes only its own writes.
   */
  transaction<Result>(work: () => NoPromise<Result>): Result {
    const outer = this.#awaitingCommit;
    const effects: (() => void)[] = [];
    let result: Result;
    this.#awaitingCommit = effects;
    try {
      result = this.db.transaction(work).immediate();
    } finally {
      this.#awaitingCommit = outer;
    }
    for (const effect of effects) this.afterCommit(effect);
    return result;
  }

  /**
   * Runs the effect once the outermost transaction has committed, and never if it is undone; outside a transaction, at
   * once. The effect must not raise: the write is saved by then.
   */
  afterCommit(effect: () => void): void {
    if (this.#awaitingCommit) this.#awaitingCommit.push(effect);
    else effect();
  }

  #journalMode(): unknown {
    return this.db.pragma('journal_mode', { simple: true });
  }

  /**
   * Makes saved changes survive a power cut. A power cut can bring back a deleted journal, which would undo the last
   * change; so the journal is emptied and flushed instead of deleted.
   */
  outlivePowerCuts(): void {
    if (this.#journalMode() === 'delete') this.db.pragma('journal_mode = TRUNCATE');
    // Files in WAL mode are otherwise flushed only now and then.
    this.db.pragma('synchronous = FULL');
  }

  destroy(): void {
    this.#statements.clear();
    try {
      if (this.isInitialized && this.#journalMode() === 'truncate') this.db.pragma('journal_mode = DELETE');
    } catch {
      // An emptied journal that stays beside the file does no harm.
    }
    this.db.close();
  }
}

let dataSource: DataSource | undefined;

/** Sets or clears the open company. The caller closes the previous one. */
export function setDataSource(opened: DataSource | undefined): void {
  dataSource = opened;
}

/** The current company, which may already be closed, or undefined. */
export const getDataSource = (): DataSource | undefined => dataSource;

/** The open company. Raises, with the given message, when there is none. */
export function getRequiredDataSource(whenClosed?: string): DataSource {
  if (!dataSource?.isInitialized) throw new DatabaseLifecycleError(whenClosed);
  return dataSource;
}
