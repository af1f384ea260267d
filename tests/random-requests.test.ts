import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { DataSource } from '@main/db/data-source';
import { type CatalogueName, IPCActions } from '@shared/ipc/catalogue';
import { IPC_PAYLOAD_SCHEMAS } from '@shared/ipc/schemas';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { z } from 'zod';
import { newDataFolder, Program } from './program';

/** For a long run: `RANDOM_REQUESTS=10000 npx vitest run --project program random`. */
const REQUESTS = Number(process.env.RANDOM_REQUESTS ?? 1000);
const NO_ANSWER = 'no answer';
/** No other text holds it, so that the log can be searched for it. */
const PASSCODE = 'q§7x';
/** A wrong passcode is written down. */
const WRITES_WHEN_REFUSED = ['URP_LOGIN'];

const operations = Object.values(IPCActions);

let seed = 7;
function random(below: number): number {
  seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
  return Math.floor((seed / 2 ** 32) * below);
}
const pick = <Value>(values: readonly Value[]): Value => values[random(values.length)] as Value;

const junk = [null, -1, 0, 1.5, 1e300, '', "'; DROP TABLE kb_names; --", 'x'.repeat(5000), {}, [], [[1]], { txnId: 1 }];
const texts = ['Asha', '1', '2026-03-31', 'BORVIK.GSTENABLED', '🙂', 'data:image/png;base64,AAAA'];

/** Something that the schema lets through, more often than not. */
function valueFor(schema: z.core.JSONSchema.JSONSchema, name = ''): unknown {
  if (random(12) === 0) return pick(junk);
  if (/passcode|^current$/i.test(name)) return PASSCODE;
  const choices = schema.anyOf ?? schema.oneOf;
  if (choices) return valueFor(pick(choices) as typeof schema, name);
  if (schema.enum) return pick(schema.enum);
  if ('const' in schema) return schema.const;
  const least = Math.max(schema.minimum ?? 0, 0);
  switch (schema.type) {
    case 'object':
      return Object.fromEntries(
        Object.entries(schema.properties ?? {})
          .filter(([key]) => schema.required?.includes(key) || random(2) === 0)
          .map(([key, field]) => [key, valueFor(field as typeof schema, key)]),
      );
    case 'array':
      return Array.from({ length: (schema.minItems ?? 0) + random(3) }, () => valueFor(schema.items as typeof schema));
    case 'integer':
    case 'number':
      return least + random(4);
    case 'boolean':
      return random(2) === 0;
    case 'string':
      return pick(texts);
    default:
      return pick(junk);
  }
}

function argumentsFor(name: CatalogueName): unknown[] {
  const rules: readonly z.ZodType[] = IPC_PAYLOAD_SCHEMAS[name].positions;
  const args = rules.map((rule) => valueFor(z.toJSONSchema(rule, { unrepresentable: 'any', io: 'input' })));
  if (name === 'URP_LOGIN') return [1 + random(2), PASSCODE];
  return random(10) === 0 ? [...args, ...Array(random(12)).fill(pick(junk))] : args;
}

const userData = newDataFolder();
let program: Program;
let company: DataSource;

async function start(): Promise<void> {
  // Without its passcode the program is never locked for good.
  rmSync(join(userData, 'app-lock.json'), { force: true });
  program = await Program.start({ userData });
  const { activePath } = (await program.request('COMPANY_LIST')) as { activePath: string };
  company = new DataSource(activePath);
}
async function restart(): Promise<void> {
  company.destroy();
  await program.stop();
  await start();
}
beforeAll(start);
afterAll(() => {
  company.destroy();
  return program.dispose();
});

const isRefusal = (reply: unknown): boolean => {
  if (reply instanceof Error) return true;
  const { error, ok, success } = Object(reply);
  return Boolean(error) || ok === false || success === false;
};

test('random requests are all answered, and one that is refused changes nothing', { timeout: 900_000 }, async () => {
  const answers: Record<string, number> = {};
  for (let request = 0; request < REQUESTS; request++) {
    if (request % 50 === 0) {
      const userRoles = (request / 50) % 4 === 3 ? '1' : '0';
      company.run("UPDATE kb_settings SET setting_value = ? WHERE setting_key = 'BORVIK.URPENABLED'", userRoles);
    }
    const name = pick(operations);
    const args = argumentsFor(name);
    const what = `${name} ${JSON.stringify(args).slice(0, 500)}`;
    const version = () => company.db.pragma('data_version', { simple: true });
    const before = version();
    const reply = await Promise.race([
      program.request(name as 'SEARCH_GLOBAL', ...(args as [string])).catch((error: Error) => error),
      program.ended().then(() => NO_ANSWER),
      wait(30_000, NO_ANSWER, { ref: false }),
    ]);
    expect(reply, what).not.toBe(NO_ANSWER);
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
