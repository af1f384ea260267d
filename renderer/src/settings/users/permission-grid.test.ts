import { expect, it } from 'vitest';
import {
  columnState,
  type PermissionRow,
  permissionsPayload,
  readableResourceName,
  setColumn,
  toggleCell,
} from './permission-grid';

const VIEW = 'permissionView';
const linesWith = (...views: number[]) =>
  views.map(
    (permissionView, index) => ({ permissionResourceId: index + 1, permissionView, hasRow: false }) as PermissionRow,
  );

it('counts a restricted view as granted, and changes only what a click has to change', () => {
  const lines = linesWith(2, 1, 0, -1);
  expect(columnState(lines, VIEW)).toBe('some');
  expect(lines.map((line) => toggleCell(line, VIEW)[VIEW])).toEqual([1, 0, 1, 1]);
  expect(permissionsPayload(lines)).toEqual([]);
  expect(permissionsPayload(setColumn(lines, VIEW))).toMatchObject([
    { resourceId: 3, view: 1 },
    { resourceId: 4, view: 1 },
  ]);
  expect(setColumn(linesWith(2, 1), VIEW).map((line) => line[VIEW])).toEqual([0, 0]);
});

it.each([
  ['SETTING_HSN_SAC_ENABLED', 'HSN SAC enabled'],
  ['SETTINGS_PRINT_LOGO__ON_TXN_PDF', 'Print logo on txn PDF'],
  ['SETTING_', 'SETTING_'],
])('reads %s as "%s"', (name, text) => expect(readableResourceName(name)).toBe(text));
