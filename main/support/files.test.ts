import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { writeFileAtomic } from './files';
import { writeBeside } from './saved-files';

vi.mock('node:fs', async (load) => {
  const fs = await load<typeof import('node:fs')>();
  return { ...fs, mkdirSync: vi.fn(fs.mkdirSync), renameSync: vi.fn(fs.renameSync) };
});

const system = process.platform;
const failure = (code: string) => () => {
  throw Object.assign(new Error(code), { code });
};
let drive = '';

/** Behaves as the top of a drive does on Windows. */
beforeEach(() => {
  drive = mkdtempSync(join(tmpdir(), 'borvik-drive-'));
  Object.defineProperty(process, 'platform', { value: 'win32' });
  vi.mocked(mkdirSync).mockImplementation(failure('EPERM'));
});
afterEach(() => {
  Object.defineProperty(process, 'platform', { value: system });
  vi.mocked(mkdirSync).mockReset();
  vi.mocked(renameSync).mockReset();
  rmSync(drive, { recursive: true });
});

it('writes to the top of a drive, and waits for a program that is reading the older file', () => {
  const file = join(drive, 'list.json');
  writeFileAtomic(file, 'old');
  vi.mocked(renameSync).mockImplementationOnce(failure('EPERM')).mockImplementationOnce(failure('EBUSY'));
  writeFileAtomic(file, 'new');
  expect(readFileSync(file, 'utf8')).toBe('new');
});

it('gives up on a file that stays in use, and leaves it as it was', () => {
  const file = join(drive, 'list.json');
  writeFileAtomic(file, 'old');
  vi.mocked(renameSync).mockImplementation(failure('EBUSY'));
  expect(() => writeFileAtomic(file, 'new')).toThrow('"list.json" is open in another program.');
  expect(readFileSync(file, 'utf8')).toBe('old');
  expect(existsSync(`${file}.${process.pid}.tmp`)).toBe(false);
});

it('keeps what was to be saved over a file that is open elsewhere beside that file', async () => {
  const bill = join(drive, 'Bill.pdf');
  const save = (text: string) => writeBeside(bill, (unfinished) => writeFileSync(unfinished, text));
  const { renameSync: rename } = await vi.importActual<typeof import('node:fs')>('node:fs');
  await save('old');
  vi.mocked(renameSync).mockImplementation((from, to) => (to === bill ? failure('EPERM')() : rename(from, to)));
  const second = join(drive, 'Bill (2).pdf');
  expect(await save('new')).toEqual({
    path: second,
    place: `${second}, because "Bill.pdf" is open in another program`,
  });
  expect((await save('newer')).path).toBe(join(drive, 'Bill (3).pdf'));
  expect(readdirSync(drive).map((name) => readFileSync(join(drive, name), 'utf8'))).toEqual(['new', 'newer', 'old']);
});
