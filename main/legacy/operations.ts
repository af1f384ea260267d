import type { Period } from '@main/data-loader/rules/query';
import { type DataSource, getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { type RecordOf, selectList } from '@main/db/records/record-type';
import { logger } from '@main/logger';
import { Refusal } from '@main/repositories/refusal';
import { errorText } from '@main/support/error-text';
import { calendarDay, type DateValue } from '@shared/format/stored-days';

type Work<Args extends unknown[], Answer> = (db: DataSource, ...args: Args) => Answer;
type AnyWork = Work<never[], unknown>;

type Operations<Table> = {
  [Name in keyof Table]: Table[Name] extends Work<infer Args, infer Answer>
    ? (...args: Args) => Promise<Awaited<Answer>>
    : never;
};

/** A record whose named numbers may come as text. */
export type WithTexts<Fields, Name extends keyof Fields> = {
  [Field in keyof Fields]: Field extends Name ? Fields[Field] | string : Fields[Field];
};

/** The record as today's code takes it. A text that is no number counts as `otherwise`; an empty one stays. */
export function withNumbers<Fields, Name extends keyof Fields>(
  record: WithTexts<Fields, Name>,
  names: readonly Name[],
  otherwise: number,
): Fields {
  const texts = names.filter((name) => typeof record[name] === 'string' && record[name] !== '');
  const numbers = texts.map((name) => [name, Number.isFinite(Number(record[name])) ? Number(record[name]) : otherwise]);
  return { ...record, ...Object.fromEntries(numbers) };
}

export type OptionalDay = DateValue | null | undefined;

/** A record of the previous generation, whose fields are read through getters. Any of them may be missing. */
export type Model<Fields> = { [Getter in keyof Fields]?: () => Fields[Getter] | null | undefined };

const failureAnswers = new WeakMap<object, { failed: unknown; logAs?: string | null }>();

/**
 * Marks work of a table whose failure is logged and answered with a value. Other work raises.
 * A `logAs` of null keeps the failure out of the log.
 */
export function orElse<Failed, Args extends unknown[], Answer>(
  failed: Failed,
  work: Work<Args, Answer>,
  logAs?: string | null,
): Work<Args, Answer | Failed> {
  const marked: Work<Args, Answer> = (db, ...args) => work(db, ...args);
  failureAnswers.set(marked, { failed, logAs });
  return marked;
}

export const listOrEmpty = <Args extends unknown[], Item>(work: Work<Args, Item[]>) => orElse([] as Item[], work);

export const atomic =
  <Args extends unknown[], Answer>(work: Work<Args, Answer>): Work<Args, Answer> =>
  (db, ...args) =>
    db.transaction(() => work(db, ...args) as never);

/** Makes writes that run whole or not at all, and answer only which of the two it was. */
export const answering =
  <const Done, const Failed>(done: Done, failed: Failed) =>
  <Args extends unknown[]>(write: Work<Args, unknown>, logAs?: string): Work<Args, Done | Failed> =>
    orElse(
      failed,
      (db, ...args: Args) => {
        atomic(write)(db, ...args);
        return done;
      },
      logAs,
    );

export const zeroOrOne = answering(0, 1);
export const trueOrFalse = answering(true, false);

/** A member that has the same answer whatever it is asked, with or without a company. */
export const always =
  <Answer>(answer: Answer) =>
  async (..._unread: unknown[]): Promise<Answer> =>
    structuredClone(answer);

export const alwaysEmpty = always<never[]>([]);

const isInvalidDate = (error: unknown): boolean =>
  error instanceof RangeError && error.message === 'Invalid time value';

/** The functions of the table as asynchronous members, each on the company that is open when it is called. */
export function onOpenCompany<Table extends Record<string, AnyWork>>(
  area: string,
  table: Table,
  { raisesInvalidDates = false } = {},
): Operations<Table> {
  const members = Object.entries(table).map(([name, work]) => [
    name,
    async (...args: never[]) => {
      try {
        return work(getRequiredDataSource(), ...args);
      } catch (error) {
        const marked = failureAnswers.get(work);
        if (!marked || (raisesInvalidDates && isInvalidDate(error))) throw error;
        if (marked.logAs !== null) logger.error((marked.logAs ?? `${area}.${name}: `) + errorText(error));
        return structuredClone(marked.failed);
      }
    },
  ]);
  return Object.fromEntries(members);
}

/** The given data source or else the current one, provided that it is open. */
export const ifOpen = (db = getDataSource()): DataSource | undefined => (db?.isInitialized ? db : undefined);

/** Unlike the period of a report's filter, it raises for a bound that is no date. */
export const strictPeriod = (from: OptionalDay, to: OptionalDay): Period => ({
  fromDate: from ? calendarDay(from) : '',
  toDate: to ? calendarDay(to) : '',
});

/** The rows of a record type's table, under its field names. The clauses hold no value. */
export const records = <Type extends Parameters<typeof selectList>[0]>(
  db: DataSource,
  type: Type,
  clauses = '',
  ...values: unknown[]
): RecordOf<Type>[] => db.all<RecordOf<Type>>(`SELECT ${selectList(type)} FROM ${type.table} ${clauses}`, ...values);

/** The first column of the first row. */
export const firstValue = <Value = number>(db: DataSource, sql: string, ...values: unknown[]): Value | undefined =>
  Object.values(db.get(sql, ...values) ?? {})[0] as Value | undefined;

export const hasRow = (db: DataSource, sql: string, ...values: unknown[]): boolean =>
  db.get(sql, ...values) !== undefined;

export function requireChange({ changes }: { changes: number }): void {
  if (changes === 0) throw new Error('No such row');
}

/** What one of today's checks says against something, or null when it lets it pass. */
export function refusalOf(check: () => void): Refusal | null {
  try {
    check();
    return null;
  } catch (error) {
    if (error instanceof Refusal) return error;
    throw error;
  }
}
