import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';

const CONTENT_TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

export interface Answer {
  status: number;
  type: string;
  body: Buffer;
}

export async function fileAnswer(path: string): Promise<Answer> {
  const type = CONTENT_TYPES[extname(path).toLowerCase()] ?? 'application/octet-stream';
  return { status: 200, type, body: await readFile(path) };
}

const NOT_FOUND: Answer = { status: 404, type: 'text/plain', body: Buffer.from('Not found') };

/** What the build names its files and folders: nothing that any system reads as a way up, a drive or a server. */
const PLAIN_NAME = /^[\w@-][\w@.-]*$/;

/** Answers a path of the page from its folder of built files. */
export async function builtFile(folder: string, path: string): Promise<Answer> {
  const names = path === '/' ? ['index.html'] : path.split('/').filter(Boolean);
  if (!names.every((name) => PLAIN_NAME.test(name))) return NOT_FOUND;
  return fileAnswer(join(folder, ...names)).catch(() => NOT_FOUND);
}
