/*
 * Tests the firm functions against a new company database for each test: the choice of the default
 * firm, saving, updating and patching, the pictures, and deletion. The database is also set as the
 * shared data source and taken away again afterwards. Firm and image ids are expected to start at
 * 1 in each new company, which several literal ids below depend on.
 */
import { type DataSource, setDataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import type { FirmImageKind, FirmPatch } from '@shared/ipc/operations/settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { defaultFirmId, resolveTxnFirmId } from './default-firm';
import { getFirmImages, setFirmImage } from './firm-images';
import { deleteFirm, getFirmById, getFirmList, patchFirmFields, saveFirm, updateFirmById } from './firms';
import { getSettingByKey, saveMultipleSettings } from './settings-store';
import { refreshUtilitySettingsFromDb } from './utility-settings';

let db: DataSource;
beforeEach(() => {
  db = newCompany();
  setDataSource(db);
});
afterEach(() => {
  db.destroy();
  setDataSource(undefined);
});

const addFirm = (name: string) => saveFirm(db, { firmName: name });

it('gives new records the firm asked for, the one the settings name, or the oldest', async () => {
  expect(defaultFirmId(db)).toBeUndefined();
  const [first, second] = [addFirm('One'), addFirm('Two')];
  const defaults = [];
  // The SQL cast reads leading digits, so "2abc" still names firm 2. "7" names no firm and "abc"
  // casts to 0, so no row is preferred and the lowest id wins; null gives the same result.
  for (const value of [String(second), '7', `${second}abc`, 'abc', null]) {
    saveMultipleSettings(db, [{ key: 'BORVIK.DEFAULTFIRMID', value }]);
    defaults.push(defaultFirmId(db));
  }
  expect(defaults).toEqual([second, first, second, first, first]);
  // A positive whole number is taken as it is, without a look into the table: 3 comes back though
  // only firms 1 and 2 exist. The others fall back to the default, which is firm 1 because the
  // last setting saved above was null.
  expect([3, '3', 0, -2, 2.5, undefined].map((id) => resolveTxnFirmId(db, id))).toEqual([3, 3, 1, 1, 1, 1]);
});

it('saves a firm, and none under a name that is taken', () => {
  // The GSTIN fills both tax columns and takes precedence over the PAN; an empty phone is stored
  // as null.
  const id = saveFirm(db, { firmName: 'Khan Traders', firmGstin: 'G1', firmPan: 'P1', firmPhone: '' });
  expect(getFirmById(db, id)).toMatchObject({
    firmGstinNumber: 'G1',
    firmTinNumber: 'G1',
    firmPhone: null,
    firmLogo: null,
  });
  expect(addFirm('Khan Traders')).toBe(-1);

  // Sends the GSTIN under both its names, where G3 under the newer one must win, and a phone as a
  // number, which must be stored as text.
  const update = { firmGstin: 'G2', firmGstinNumber: 'G3', firmEmail: null, firmPhone: 3001234567 as never };
  expect(updateFirmById(db, id, update)).toBe(ErrorCode.SUCCESS);
  expect(getFirmById(db, id)).toMatchObject({
    firmName: 'Khan Traders',
    firmGstinNumber: 'G3',
    firmTinNumber: 'G3',
    firmPhone: '3001234567',
  });
  // Giving the second tax column its own value parts the two numbers, so the next change of the
  // GSTIN must leave T1 alone.
  updateFirmById(db, id, { firmGstin: 'G3', firmTinNumber: 'T1' });
  updateFirmById(db, id, { firmGstin: 'G4' });
  expect(getFirmById(db, id)).toMatchObject({ firmGstinNumber: 'G4', firmTinNumber: 'T1' });
  expect(updateFirmById(db, id + 1, update)).toBe(ErrorCode.FAILED);
});

describe('a patch', () => {
  // The country is stored in lower case, while firmGstinRule compares with "IN".
  const india = { 'BORVIK.GSTENABLED': '1', 'BORVIK.SETTINGUSERCOUNTRY': 'in' };
  // The leading 07 is the state code that "Delhi" comes from; the case of the unknown code
  // replaces just these two digits.
  const delhi = '07ABCDE1234A1ZF';

  // The last column is the refusal message when it is a string; otherwise it holds the fields that
  // end up different from, or in addition to, the patch that was sent.
  it.each<[string, object, FirmPatch, string | FirmPatch]>([
    [
      'writes its fields alone',
      {},
      { firmPhone: ' 1 ', firmTinNumber: ' 2 ' },
      { firmPhone: ' 1 ', firmTinNumber: '2' },
    ],
    ['needs a name', {}, { firmName: ' ', firmPhone: '1' }, ErrorCode.ERROR_FIRM_NAME_EMPTY],
    [
      'takes any number outside GST',
      {},
      { firmGstinNumber: ' X ', firmState: 'Punjab' },
      { firmGstinNumber: 'X', firmState: 'Punjab' },
    ],
    [
      'takes the state from a GSTIN',
      india,
      { firmGstinNumber: ` ${delhi} `, firmState: 'Punjab' },
      { firmGstinNumber: delhi, firmState: 'Delhi' },
    ],
    [
      'has no state for an unknown code',
      india,
      { firmGstinNumber: `28${delhi.slice(2)}`, firmState: 'Punjab' },
      { firmState: '' },
    ],
    ['leaves the state to an empty GSTIN', india, { firmGstinNumber: '' }, { firmGstinNumber: '', firmState: 'Sindh' }],
    ['refuses a wrong GSTIN', india, { firmGstinNumber: 'ABCDE', firmPhone: '1' }, 'Invalid GSTIN Number.'],
  ])('%s', async (_, settings, patch, expected) => {
    const id = saveFirm(db, { firmName: 'Khan Traders', firmState: 'Sindh', firmAddress: 'Karachi' });
    saveMultipleSettings(
      db,
      Object.entries(settings).map(([key, value]) => ({ key, value })),
    );
    // patchFirmFields asks the settings kept in memory, so the rows just saved must be loaded
    // first.
    refreshUtilitySettingsFromDb(db);
    const before = getFirmById(db, id)!;
    const isRefused = typeof expected === 'string';
    expect(patchFirmFields(db, id, patch)).toEqual(isRefused ? { ok: false, message: expected } : { ok: true });
    // Compares the whole firm, so a field outside the patch that changed would fail the test, as
    // would a valid phone written along with a refused name or GSTIN.
    expect(getFirmById(db, id)).toEqual({ ...before, ...(isRefused ? {} : { ...patch, ...expected }) });
  });

  it('needs its firm', () => {
    expect(patchFirmFields(db, 9, { firmPhone: '1' })).toEqual({ ok: false, message: ErrorCode.FAILED });
  });
});

/**
 * The format check looks at the first bytes alone, so neither sample needs to be a whole picture.
 */
const png = 'data:image/png;base64,iVBORw0KGgo=';
const jpeg = 'data:image/jpeg;base64,/9j/4AAQ';
const pictures = () => db.get<{ count: number }>('SELECT count(*) AS count FROM kb_images')!.count;

describe('pictures', () => {
  // The text is refused for its declared type, the bitmap only for its bytes. A lone space passes
  // the pattern but decodes to nothing. For the size limit, 2,900,000 Base64 characters make about
  // 2,175,000 bytes, just above 2 MB.
  it.each<[string, FirmImageKind, string | null, object, string | undefined]>([
    ['is kept', 'logo', png, {}, undefined],
    ['of another kind', 'photo' as FirmImageKind, png, {}, 'UNKNOWN_KIND'],
    ['that is text', 'logo', 'data:text/plain;base64,QUJD', {}, 'NOT_A_PICTURE'],
    ['that only claims to be one', 'logo', `data:image/png;base64,${btoa('BM bitmap')}`, {}, 'NOT_A_PICTURE'],
    ['without bytes', 'logo', 'data:image/png;base64, ', {}, 'EMPTY'],
    ['above 2 MB', 'logo', png.replace('=', 'A'.repeat(2_900_000)), {}, 'TOO_BIG'],
    ['taken away only if there is none', 'logo', null, { onlyIfEmpty: true }, 'ALREADY_SET'],
  ])('a picture %s', (_, kind, picture, options, code) => {
    const reply = setFirmImage(db, addFirm('One'), kind, picture, options);
    expect(reply).toMatchObject(code ? { ok: false, code } : { ok: true });
    expect(pictures()).toBe(code ? 0 : 1);
  });

  it('are told by their bytes and replaced in place, but left to whoever else uses them', () => {
    const [one, two] = [addFirm('One'), addFirm('Two')];
    setFirmImage(db, one, 'logo', png);
    // JPEG bytes declared as PNG: the answer below must carry the real type.
    setFirmImage(db, one, 'logo', jpeg.replace('jpeg', 'png'));
    expect(getFirmImages(db, one)).toEqual({ logo: jpeg, signature: null });
    expect(setFirmImage(db, one, 'logo', png, { onlyIfEmpty: true })).toMatchObject({ code: 'ALREADY_SET' });
    expect(pictures()).toBe(1);

    // Makes both firms share image 1. The next change for the first firm must then get a row of
    // its own instead of overwriting the shared one.
    db.run('UPDATE kb_firms SET firm_signature = 1 WHERE firm_id = ?', two);
    setFirmImage(db, one, 'logo', png);
    expect(getFirmImages(db, two).signature).toBe(jpeg);
    setFirmImage(db, two, 'signature', null);
    // Removing the signature took image 1 with it, as nobody used it any more; the one row left is
    // the first firm's logo.
    expect([getFirmImages(db, one).logo, getFirmImages(db, two).signature, pictures()]).toEqual([png, null, 1]);

    // Puts Base64 text where bytes are usual, the form that imageDataUrl decodes for older files.
    db.run("UPDATE kb_images SET image_bitmap = '/9j/4AAQ'");
    expect(getFirmImages(db, one).logo).toBe(jpeg);
    expect(getFirmImages(db, 9)).toEqual({ logo: null, signature: null });
  });
});

it('deletes a firm with what only it used, and never the last one', async () => {
  const [one, two] = [addFirm('One'), addFirm('Two')];
  saveMultipleSettings(db, [{ key: 'BORVIK.DEFAULTFIRMID', value: one }]);
  setFirmImage(db, one, 'logo', png);
  db.run("INSERT INTO kb_prefix (prefix_firm_id, prefix_txn_type, prefix_value) VALUES (?, 1, 'INV-')", one);
  // This document refers to the firm and to its prefix, so the database itself refuses the
  // deletion.
  db.run('INSERT INTO kb_transactions (txn_type, txn_name_id, txn_firm_id, txn_prefix_id) VALUES (1, 1, ?, 1)', one);

  expect(() => deleteFirm(db, one)).toThrow('because documents, loans or transfers are in its name');
  expect([getFirmList(db).length, pictures()]).toEqual([2, 1]);
  db.run('DELETE FROM kb_transactions');
  expect(deleteFirm(db, one)).toBe(ErrorCode.SUCCESS);
  expect([pictures(), db.all('SELECT * FROM kb_prefix').length]).toEqual([0, 0]);
  expect(getSettingByKey(db, 'BORVIK.DEFAULTFIRMID')).toBe(String(two));

  expect(() => deleteFirm(db, two)).toThrow('because it is the only one');
  // A firm that does not exist counts as deleted, even while only one firm is left, because its
  // absence is noticed before the check for the last firm.
  expect(deleteFirm(db, 99)).toBe(ErrorCode.SUCCESS);
  expect(getFirmList(db)).toHaveLength(1);
});
