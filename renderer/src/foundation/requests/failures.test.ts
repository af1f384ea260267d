import { describe, expect, it } from 'vitest';
import { GENERIC_FAILURE, ipcErrorMessage, ipcFailure, ipcRefusal, statusCodeFailure } from './failures';

const F = 'The party was not saved.';
const conflict = {
  ok: false,
  kind: 'CONFLICT',
  message: 'This already exists. Please use a different name or value.',
};
const refusal = {
  error: 'PERMISSION_DENIED',
  code: 'PERMISSION_DENIED',
  channel: 'SALE_SAVE',
  message: 'You may not do this.',
};

describe('answers', () => {
  it.each<[answer: unknown, ipcFailure: string | null, ipcRefusal: string | null, statusCode: string | null]>([
    [null, F, null, F],
    [undefined, F, null, F],
    [false, F, F, F],
    [-1, F, null, F],
    [0, null, null, F],
    [true, null, null, F],
    ['', null, null, F],
    ['  ', null, null, F],
    ['Saved.', null, null, null],
    ['The name is taken.', null, null, 'The name is taken.'],
    [[], null, null, F],
    [{ ok: true, error: false }, null, null, F],
    [{ ok: true, error: '' }, null, null, F],
    [{ error: 0 }, F, F, F],
    [conflict, conflict.message, conflict.message, conflict.message],
    [refusal, refusal.message, refusal.message, refusal.message],
    [{ success: false, error: "ENOSPC: no space left on device, write '/b.tmp'" }, F, F, F],
    [{ success: false, error: 'NOT_IMPLEMENTED' }, F, F, F],
    [
      { success: false, error: 'The file is in use.' },
      'The file is in use.',
      'The file is in use.',
      'The file is in use.',
    ],
    [{ ok: false, message: '   ', error: ' In use. ' }, ' In use. ', 'In use.', ' In use. '],
  ])('%j', (answer, failure, refused, status) => {
    expect(ipcFailure(answer, F)).toBe(failure);
    expect(ipcRefusal(answer, F)).toBe(refused);
    expect(statusCodeFailure(answer, 'Saved.', F)).toBe(status);
  });
});

it.each<[error: unknown, shown: string]>([
  [
    new Error("Error invoking remote method 'SALE_SAVE': Error: Error: The invoice is closed."),
    'The invoice is closed.',
  ],
  [new Error('ValidationError: The date is missing.'), 'The date is missing.'],
  ['Warning: stock is low.', 'Warning: stock is low.'],
  ['Error:', GENERIC_FAILURE],
  ['', GENERIC_FAILURE],
  [42, GENERIC_FAILURE],
  [null, GENERIC_FAILURE],
  [{ message: '  The printer is off.  ' }, 'The printer is off.'],
  [new Error('Could not save: SQLITE_BUSY'), GENERIC_FAILURE],
  [
    new Error('SQLITE_CONSTRAINT_UNIQUE: SqliteError: UNIQUE constraint failed: kb_items.item_name'),
    'This already exists. Please use a different name or value.',
  ],
  [new Error("EACCES: permission denied, open '/home/ali/Invoice 1.pdf.tmp'"), GENERIC_FAILURE],
  ['database disk image is malformed', GENERIC_FAILURE],
  [
    'This file could not be read as a company file: database disk image is malformed',
    'This file could not be read as a company file.',
  ],
  [new Error('TypeError: x is undefined'), GENERIC_FAILURE],
])('a raised error %j reads as %j', (error, shown) => {
  expect(ipcErrorMessage(error)).toBe(shown);
});
