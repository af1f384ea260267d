import { mkdirSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import winston from 'winston';
import { isIsolatedRun, userDataDir } from './app-folders';

const LOG_FILE_BYTES = 10 * 1024 * 1024;
const LOG_FILES = 5;

const logFolder = isIsolatedRun() ? join(tmpdir(), 'borvik-test-logs') : userDataDir();
const logFile = join(logFolder, 'applicationLogs.log');

/** An error as its stack, a record as JSON, anything else as text. */
function serialize(message: unknown): string {
  if (message instanceof Error) return message.stack || message.message;
  if (typeof message !== 'object' || message === null) return String(message);
  try {
    return JSON.stringify(message) ?? String(message);
  } catch {
    return String(message);
  }
}

let output: winston.Logger | undefined;

/** The file is opened at the first line, not when the program loads: files of the previous generation may still be on their way. */
function open(): winston.Logger {
  mkdirSync(logFolder, { recursive: true });
  // A terminal that was closed under the program must not take it along.
  for (const stream of [process.stdout, process.stderr]) stream.on('error', () => {});
  const line = winston.format.printf(
    ({ timestamp, correlationId, level, message }) => `${timestamp} [${correlationId || 'SYS'}] - ${level}: ${message}`,
  );
  const plain = winston.format.printf(
    ({ level, message, correlationId }) => `${level}: ${message}${correlationId ? ` ${correlationId}` : ''}`,
  );
  return winston.createLogger({
    level: 'info',
    exitOnError: false,
    transports: [
      new winston.transports.Console({ format: winston.format.combine(winston.format.colorize(), plain) }),
      new winston.transports.File({
        filename: logFile,
        maxsize: LOG_FILE_BYTES,
        maxFiles: LOG_FILES,
        tailable: true,
        format: winston.format.combine(winston.format.timestamp(), line),
      }),
    ],
  });
}

function write(level: 'info' | 'warn' | 'error', message: unknown, correlationId?: string): void {
  try {
    output ??= open();
    output.log({ level, message: serialize(message), correlationId });
  } catch {
    // Logging never stops the work that wanted to log.
  }
}

export const logger = {
  info: (message: unknown, correlationId?: string) => write('info', message, correlationId),
  warn: (message: unknown, correlationId?: string) => write('warn', message, correlationId),
  error: (message: unknown, correlationId?: string) => write('error', message, correlationId),
};

export const getLogFilePath = (): string => logFile;
