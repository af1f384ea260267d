/*
 * Exercises the company registry on real files. Before each test a new temporary folder with a
 * BusinessNames folder is made, and it is removed afterwards. The tests put files there with write
 * or through the functions under test, then read them back as names in list order, or as raw text
 * where order or exact content counts.
 */
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { readPointer, writePointer } from '@main/company-file/company-folders';
import { toForwardSlashes } from '@main/support/files';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { listCompanies, readCompanyList, registerCompany, removeCompanyEntry, renameCompany } from './company-list';

let folder = '';
/**
 * A fixed clock, because the time ends up both in the suffix of a duplicate name and in the new
 * entry.
 */
const now = () => 1_800_000_000_000;
const registry = (name = 'CompanyList.json') => join(folder, 'BusinessNames', name);
/**
 * A string goes to disk unchanged, so that damaged JSON can be written too.
 */
const write = (name: string, content: unknown) =>
  writeFileSync(registry(name), typeof content === 'string' ? content : JSON.stringify(content));
const names = () => [...readCompanyList(folder).keys()];

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'borvik-registry-'));
  mkdirSync(join(folder, 'BusinessNames'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

test('a company file is listed once, under a name of its own', () => {
  const shop = join(folder, 'shop.vkf');
  writeFileSync(shop, '');
  // On Windows a link takes special rights, and a name may be written in capitals.
  const samePlace = join(folder, process.platform === 'win32' ? 'SHOP.VKF' : 'link.vkf');
  // Where the file system ignores case, SHOP.VKF already exists and no link is needed.
  if (!existsSync(samePlace)) symlinkSync(shop, samePlace);
  expect(registerCompany(folder, ' Shop ', shop, now)).toBe('Shop');
  // The path decides, not the name: the file is known, so the wanted name is dropped.
  expect(registerCompany(folder, 'Another name', samePlace, now)).toBe('Shop');
  // Here the name is taken by a different path, so the clock's value is appended.
  expect(registerCompany(folder, 'Shop', 'D:\\data\\two.vkf', now)).toBe('Shop_1800000000000');
  expect(registerCompany(folder, '  ', '/data/three.vkf', now)).toBe('three');
  expect(JSON.parse(readFileSync(registry(), 'utf8')).Shop_1800000000000).toEqual({
    path: 'D:/data/two.vkf',
    company_creation_type: 0,
    lastNotificationSentAt: now(),
  });
  expect(listCompanies(folder, samePlace)[0]).toEqual({
    name: 'Shop',
    path: toForwardSlashes(shop),
    current: true,
    fileMissing: false,
    syncCompany: false,
  });
});

test('a renamed company keeps its place, its unknown fields and its drafts', () => {
  // The entry "odd" has no path: it survives each rewrite but is never listed. Type 2 is not 0,
  // which makes B a sync company.
  write('CompanyList.json', { A: { path: '/a' }, B: { path: '/b', company_creation_type: 2, colour: 'red' }, odd: 7 });
  write('draft-messages.json', { B: ['draft'], A: [] });
  expect(renameCompany(folder, 'B', ' C ')).toEqual({ success: true });
  // Compared as text, since toEqual would not notice a changed order of the names.
  expect(readFileSync(registry(), 'utf8')).toBe(
    '{"A":{"path":"/a"},"C":{"path":"/b","company_creation_type":2,"colour":"red"},"odd":7}',
  );
  expect(JSON.parse(readFileSync(registry('draft-messages.json'), 'utf8'))).toEqual({ A: [], C: ['draft'] });
  expect(listCompanies(folder, undefined).map(({ name, syncCompany }) => [name, syncCompany])).toEqual([
    ['A', false],
    ['C', true],
  ]);
  expect(renameCompany(folder, 'A', 'C')).toEqual({ success: false, message: 'Display name already exists' });
  expect(renameCompany(folder, 'A', ' ')).toEqual({ success: false, message: 'Please enter a display name.' });
  // Names are matched exactly, so "a" does not find "A".
  expect(renameCompany(folder, 'a', 'D')).toEqual({
    success: false,
    message: 'That company is no longer in the list.',
  });
  expect(removeCompanyEntry(folder, 'A')).toBe(true);
  expect(removeCompanyEntry(folder, 'A')).toBe(false);
});

// The first two are valid JSON but no object with names; the third breaks off inside a string.
test.each(['[1,2]', '42', '{"Shop":{"path":"/sh', ''])(
  'a damaged list (%j) reads as empty and is kept when a new one is written',
  (text) => {
    write('CompanyList.json', text);
    expect(names()).toEqual([]);
    // The copy is made on writing; reading alone leaves the damaged file as it is.
    registerCompany(folder, 'New', '/new.vkf');
    expect(names()).toEqual(['New']);
    const kept = readdirSync(join(folder, 'BusinessNames')).find((name) => name.includes('damaged'))!;
    expect(readFileSync(registry(kept), 'utf8')).toBe(text);
  },
);

test('a list that cannot be read is not written over', () => {
  // A folder in its place fails every read, as a lock of another program does.
  mkdirSync(registry());
  // Reading for display swallows the error, while reading for a change passes it on before
  // anything is written.
  expect(names()).toEqual([]);
  expect(() => registerCompany(folder, 'New', '/new.vkf')).toThrow('EISDIR');
  expect(() => removeCompanyEntry(folder, 'New')).toThrow('EISDIR');
});

test('the older form of the list is converted once', () => {
  write('FileNames.json', { Shop: 'C:\\shop.vkf' });
  expect(names()).toEqual(['Shop']);
  // With the older file gone and the new list in place, the conversion does not run again; the old
  // text stays in FileNamesTemp.json.
  expect(existsSync(registry('FileNames.json'))).toBe(false);
  expect(readFileSync(registry('FileNamesTemp.json'), 'utf8')).toBe('{"Shop":"C:\\\\shop.vkf"}');
  expect(listCompanies(folder, undefined)).toMatchObject([{ name: 'Shop', path: 'C:/shop.vkf', fileMissing: true }]);
});

test('a blank pointer is none', () => {
  writePointer(folder, 'C:\\shop.vkf');
  expect(readPointer(folder)).toBe('C:/shop.vkf');
  write('currentDB.txt', ' \n');
  expect(readPointer(folder)).toBeUndefined();
});

test('a company whose name is a number keeps its place', () => {
  // The brace and the escaped quotes lie inside one quoted name, so they must not alter the
  // nesting depth counted while the names are read.
  const odd = 'Shop {"7": x';
  for (const name of [odd, 'Depot', '1999']) registerCompany(folder, name, `/${name}.vkf`);
  renameCompany(folder, 'Depot', '2024');
  // A plain object would put 1999 and 2024 before the odd name.
  expect(names()).toEqual([odd, '2024', '1999']);
});
