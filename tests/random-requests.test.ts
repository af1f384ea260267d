/*
 * Sends seeded random requests to the running program and checks that each is answered and that a
 * refused one leaves the company file unwritten. Arguments are drawn by walking the JSON form of
 * the channel's own schema, with some junk mixed in. `company` is a second connection to the
 * database that the program has open, so that sums and writes are judged from outside. `start`
 * sets `program` and `company` as a pair and `restart` replaces both, so neither may be kept
 * across a request that ends the program.
 */
import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { DataSource } from '@main/db/data-source';
import { validateChannelArgs } from '@main/ipc/payload-check';
import { getExpectedItemStockQuantity } from '@main/repositories/items/stock/recompute';
import { getExpectedNameBalance } from '@main/repositories/parties/balance-rule';
import { seededRandom } from '@main/testing/seeded-random';
import { type CatalogueName, IPCActions } from '@shared/ipc/catalogue';
import { IPC_PAYLOAD_SCHEMAS } from '@shared/ipc/schemas';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { z } from 'zod';
import { newDataFolder, Program } from './program';
import { playShopYearIn } from './shop-year';

/** For a long run: `RANDOM_REQUESTS=10000 RANDOM_SEED=1 npm test -- random`. */
const REQUESTS = Number(process.env.RANDOM_REQUESTS ?? 1000);
const NO_ANSWER = 'no answer';
/** No other text holds it, so that the log can be searched for it. */
const PASSCODE = 'q§7x';
/** A wrong passcode is written down. */
const WRITES_WHEN_REFUSED = ['URP_LOGIN'];

/** Those that write stand in the list three times. */
const operations = Object.values(IPCActions).flatMap((name) =>
  /SAVE|UPDATE|LINK|CONVERT/.test(name) ? [name, name, name] : name,
);

/**
 * Every draw in this file comes from this one generator, so one draw more or less shifts all later
 * requests of the same seed.
 */
const { below: random, pick } = seededRandom(Number(process.env.RANDOM_SEED ?? 7));

const junk = [null, -1, 0, 1.5, 1e300, '', "'; DROP TABLE kb_names; --", 'x'.repeat(5000), {}, [], [[1]], { txnId: 1 }];
const texts = ['Asha', '1', '2026-03-31', 'BORVIK.GSTENABLED', '🙂', 'data:image/png;base64,AAAA'];
const days = ['2025-01-01', '2025-06-30 10:00:00', '2025-12-31T19:00:00.000Z'];

/** Something that the schema lets through, more often than not. */
function valueFor(schema: z.core.JSONSchema.JSONSchema, name = ''): unknown {
  // Drawn again at each level of the recursion: a record with ten plain fields gets eleven such
  // chances and stays free of junk about 69 times in 100.
  if (random(30) === 0) return pick(junk);
  if (/passcode|^current$/i.test(name)) return PASSCODE;
  if (/date$/i.test(name) && random(8) > 0) return pick(days);
  const choices = schema.anyOf ?? schema.oneOf;
  if (choices) return valueFor(pick(choices) as typeof schema, name);
  if (schema.enum) return pick(schema.enum);
  if ('const' in schema) return schema.const;
  // The schema of an integer may have the lowest safe integer as its minimum; counting from there,
  // every number would be hugely negative. With a minimum of 1, a draw of 3 gives 4.
  const least = Math.max(schema.minimum ?? 0, 0);
  // The type may be one name or a list of them. A schema without a type, as for a rule that JSON
  // Schema cannot express, ends in the default branch.
  switch (pick([schema.type].flat())) {
    case 'null':
      return null;
    case 'object':
      return Object.fromEntries(
        Object.entries(schema.properties ?? {})
          .filter(([key]) => schema.required?.includes(key) || random(3) === 0)
          .map(([key, field]) => [key, valueFor(field as typeof schema, key)]),
      );
    case 'array':
      return Array.from({ length: (schema.minItems ?? 0) + random(3) }, () => valueFor(schema.items as typeof schema));
    case 'integer':
    case 'number':
      return least + random(pick([4, 4, 16, 64]));
    case 'boolean':
      return random(2) === 0;
    case 'string':
      return pick(texts);
    default:
      return pick(junk);
  }
}

function argumentsFor(name: CatalogueName): unknown[] {
  // `valueFor` knows a passcode by its field name, and a top-level argument is given none, so the
  // passcode is put in here.
  if (name === 'URP_LOGIN') return [1 + random(2), PASSCODE];
  const rules: readonly z.ZodType[] = IPC_PAYLOAD_SCHEMAS[name].positions;
  const schemas = rules.map((rule) => z.toJSONSchema(rule, { unrepresentable: 'any', io: 'input' }));
  const draw = () => schemas.map((schema) => valueFor(schema));
  if (random(20) === 0) return [...draw(), ...Array(random(12)).fill(pick(junk))];
  // A large record seldom passes the guard at the first draw, and its handler would never be tried.
  let args = draw();
  // One call in eight goes out as first drawn. The others are drawn again up to 200 times, and the
  // last draw is sent even if the guard still refuses it.
  for (let tries = random(8) === 0 ? 0 : 200; tries > 0 && !validateChannelArgs(name, args).ok; tries--) args = draw();
  return args;
}

const userData = newDataFolder();
let program: Program;
let company: DataSource;

async function start(): Promise<void> {
  // Without its passcode the program is never locked for good.
  rmSync(join(userData, 'app-lock.json'), { force: true });
  program = await Program.start({ userData });
  // Asked at each start, so that the connection follows whichever company the program has open.
  const { activePath } = (await program.request('COMPANY_LIST')) as { activePath: string };
  company = new DataSource(activePath);
}
async function restart(): Promise<void> {
  company.destroy();
  // Also right when the program has already ended: `stop` signals only a running process, then
  // waits for the exit.
  await program.stop();
  await start();
}
beforeAll(async () => {
  await start();
  // Small ids then name real parties, items, documents and accounts.
  await playShopYearIn(program, { steps: 150 });
});
afterAll(() => {
  // Closed first, because Windows does not delete a file that is still open.
  company.destroy();
  return program.dispose();
});

const isRefusal = (reply: unknown): boolean => {
  if (reply instanceof Error || reply === false) return true;
  if (typeof reply === 'string') return /^(Failed|This |You can)|already exist/.test(reply);
  // `Object` lets null, undefined and numbers be taken apart without throwing; they count as
  // served.
  const { error, ok, success } = Object(reply);
  return Boolean(error) || ok === false || success === false;
};

/** Whatever was served, what is stored as a sum is still that sum. */
function expectSoundBooks(): void {
  for (const { id, amount } of company.all<{ id: number; amount: number }>(
    'SELECT name_id AS id, amount FROM kb_names WHERE name_type = 1',
  ))
    expect(amount, `party ${id}`).toBeCloseTo(getExpectedNameBalance(company, id));
  // A service has no stock: closing the book carries none, and the data check looks at none.
  for (const { id, amount } of company.all<{ id: number; amount: number }>(
    'SELECT item_id AS id, ifnull(item_stock_quantity, 0) AS amount FROM kb_items WHERE item_type = 1',
  ))
    expect(amount, `item ${id}`).toBeCloseTo(getExpectedItemStockQuantity(company, id));
  expect(company.db.pragma('foreign_key_check')).toEqual([]);
}

test('random requests are all answered, and one that is refused changes nothing', async () => {
  const answers: Record<string, number> = {};
  for (let request = 0; request < REQUESTS; request++) {
    if (request % 50 === 0) {
      expectSoundBooks();
      // Requests 150 to 199 run with '1', as 150 / 50 = 3, then 200 sets '0' again; so it goes in
      // every 200.
      const userRoles = (request / 50) % 4 === 3 ? '1' : '0';
      company.run("UPDATE kb_settings SET setting_value = ? WHERE setting_key = 'BORVIK.URPENABLED'", userRoles);
    }
    const name = pick(operations);
    const args = argumentsFor(name);
    const what = `${name} ${JSON.stringify(args).slice(0, 500)}`;
    // SQLite changes this number only when another connection commits. The UPDATE above does not
    // count, and a difference means that someone else wrote.
    const version = () => company.db.pragma('data_version', { simple: true });
    const before = version();
    const reply = await Promise.race([
      program.request(name as 'SEARCH_GLOBAL', ...(args as [string])).catch((error: Error) => error),
      program.ended().then(() => NO_ANSWER),
      wait(30_000, NO_ANSWER, { ref: false }),
    ]);
    expect(reply, what).not.toBe(NO_ANSWER);
    // A locked reply also carries an error, so it is still checked as a refusal but counted as a
    // restart. The check has to come before `restart`, since versions of two connections cannot be
    // compared.
    const isOver = Object(reply).relaunching || Object(reply).error === 'APP_LOCKED';
    const refused = isRefusal(reply);
    if (refused && !WRITES_WHEN_REFUSED.includes(name)) expect(version(), what).toBe(before);
    const kind = isOver ? 'restarted' : refused ? 'refused' : 'served';
    answers[kind] = (answers[kind] ?? 0) + 1;
    if (isOver) await restart();
  }
  console.log(`${REQUESTS} random requests:`, answers);
  expect(readFileSync(join(userData, 'applicationLogs.log'), 'utf8')).not.toContain(PASSCODE);
});
