import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { getLogFilePath, logger } from './logger';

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
  await vi.waitFor(() => {
    const text = readFileSync(getLogFilePath(), 'utf8').replaceAll('\r\n', '\n');
    for (const line of lines) expect(text).toMatch(new RegExp(`^${line}$`, 'm'));
  });
});
