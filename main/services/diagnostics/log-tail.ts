import { existsSync } from 'node:fs';
import { open } from 'node:fs/promises';

export const LOG_TAIL_BYTES = 1024 * 1024;

/** Matches plain words too: a pattern that insisted on the "@" would try a long word again from each of its letters. */
const WORD_OR_EMAIL = /[\w.+-]+(@[\w-]+(?:\.[\w-]+)+)?/g;
const LONG_NUMBER = /\b\d{7,}\b/g;
const SECRET = /((?:passcode|password|token|secret)"?\s*[:=]\s*)(?:"(?:\\"|[^"])*"|'[^']*'|[^\s,;}]+)/gi;

/** Masks e-mail addresses, long numbers and secrets. */
export const redactLogText = (text: string): string =>
  text
    .replace(WORD_OR_EMAIL, (word, domain) => (domain ? '[email]' : word))
    .replace(LONG_NUMBER, '[number]')
    .replace(SECRET, '$1[hidden]');

/** The end of the log, masked. */
export async function readLogTail(logPath: string): Promise<string> {
  if (!existsSync(logPath)) return '(no log file)';
  const log = await open(logPath);
  try {
    const { size } = await log.stat();
    const length = Math.min(size, LOG_TAIL_BYTES);
    const { buffer, bytesRead } = await log.read(Buffer.alloc(length), 0, length, size - length);
    return redactLogText(buffer.toString('utf8', 0, bytesRead));
  } finally {
    await log.close();
  }
}
