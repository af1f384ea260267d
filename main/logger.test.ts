import { randomUUID } from 'node:crypto';
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, truncateSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { logger, resolveLogPath } from './logger';

test('the log tells when, for whom and what, whatever it is given', async () => {
  const mark = randomUUID();
  const circle: Record<string, unknown> = {};
  circle.itself = circle;
  logger.info({ mark }, mark);
  logger.warn(circle, mark);
  logger.error(new TypeError(`cannot ${mark}`));
  logger.info(`last ${mark}`, '');

  const time = String.raw`\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z`;
  const lines = [
    `${time} \\[${mark}\\] - info: {"mark":"${mark}"}`,
    `${time} \\[${mark}\\] - warn: \\[object Object\\]`,
    `${time} \\[SYS\\] - error: TypeError: cannot ${mark}\n +at .+`,
    `${time} \\[SYS\\] - info: last ${mark}`,
  ];
  const text = () => readFileSync(resolveLogPath(), 'utf8').replaceAll('\r\n', '\n');
  for (const line of lines) await expect.poll(text).toMatch(new RegExp(`^${line}$`, 'm'));
});

test('the log goes on after a write that failed, and keeps five files', async () => {
  const temporary = mkdtempSync(join(tmpdir(), 'borvik-log-'));
  for (const name of ['TMPDIR', 'TEMP']) vi.stubEnv(name, temporary);
  vi.resetModules();
  const own = await import('./logger').finally(vi.unstubAllEnvs);
  const file = own.resolveLogPath();
  mkdirSync(file, { recursive: true });
  own.logger.info('lost');
  rmSync(file, { recursive: true });
  for (let entry = 1; entry <= 6; entry++) {
    own.logger.info(`entry ${entry}`);
    if (entry < 6) truncateSync(file, 10 * 1024 * 1024);
  }
  const folder = join(file, '..');
  const entries = readdirSync(folder).map((name) => /entry (\d)/.exec(readFileSync(join(folder, name), 'utf8'))![1]);
  expect(entries).toEqual(['6', '5', '4', '3', '2']);
  rmSync(temporary, { recursive: true });
});
