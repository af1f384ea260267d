import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { getExpectedItemStockQuantity } from '@main/repositories/items/stock/recompute';
import { writeSettings } from '@main/repositories/settings/settings-store';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests, signInAs } from '@main/testing/open-company';
import { writeWorkbook } from '@main/testing/workbooks';
import type { ImportEdits, ImportPreview, PickedSheet } from '@shared/ipc/operations/imports';
import { expect, test } from 'vitest';
import { registerImportIpcHandlers } from '.';

const folder = ownDataFolder();
const file = join(folder, 'sheet.XLSX');
let chosen: string | undefined;
startFakeDesktop({ chooseFile: async () => chosen, chooseSavePath: async () => chosen });
registerImportIpcHandlers();
const company = openCompanyForTests();

const set = (settings: Record<string, string>) =>
  writeSettings(
    company(),
    Object.entries(settings).map(([key, value]) => ({ key: `BORVIK.${key}`, value })),
  );
const EVERYTHING_ON = Object.fromEntries(
  'GSTENABLED STOCKENABLED ITEMUNITENABLED ITEMCATEGORY ITEMDESCRIPTIONENABLED ITEMWISEDISCOUNTENABLED'
    .split(' ')
    .map((key) => [key, '1']),
);

async function writeSheet(rows: unknown[][], formats?: Record<string, string>): Promise<void> {
  await writeWorkbook(file, rows, { formats });
  chosen = file;
}

/** Picks the file and checks it with the proposed columns. */
async function check(kind: 'PARTIES' | 'ITEMS', edits?: ImportEdits) {
  const picked = (await ask(`EXCEL_${kind}_PICK_FILE`)) as PickedSheet;
  const { fileToken, mapping } = picked;
  const preview = (await ask(`EXCEL_${kind}_PREVIEW`, fileToken, mapping, edits)) as ImportPreview;
  const problems = Object.fromEntries(
    preview.rows.filter(({ valid }) => !valid).map(({ rowNumber, errors }) => [rowNumber, Object.values(errors)]),
  );
  const run = (sent = edits) => ask(`EXCEL_IMPORT_${kind}`, fileToken, mapping, preview.fingerprint, sent);
  return { picked, preview, problems, run };
}

test.each([
  ['parties', 'PARTIES', {}, 8],
  ['parties', 'PARTIES', { ...EVERYTHING_ON, SETTINGUSERCOUNTRY: 'IN' }, 9],
  ['items', 'ITEMS', { STOCKENABLED: '0', ITEMUNITENABLED: '0', ITEMWISEDISCOUNTENABLED: '0' }, 7],
  ['items', 'ITEMS', EVERYTHING_ON, 17],
] as const)('the untouched template of %s imports its seven samples (%#)', async (name, kind, settings, columns) => {
  set({ GSTENABLED: '0', PARTYGROUP: '1', PARTYSHIPPINGADDRESSENABLED: '1', ITEMCATEGORY: '0', ...settings });
  chosen = file;
  expect(await ask('EXCEL_GENERATE_TEMPLATE', name)).toMatchObject({ success: true });
  const { picked, run } = await check(kind);
  expect([picked.headers.length, Object.keys(picked.mapping).length]).toEqual([columns, columns]);
  expect(await run()).toMatchObject({ success: true, totalRows: 7, importedCount: 7 });
  expect(await run()).toMatchObject({ code: 'stale' });
});

test('parties come with their balances, groups and tax numbers, and wrong rows are named', async () => {
  set({ GSTENABLED: '1', PARTYGROUP: '1', SETTINGUSERCOUNTRY: 'in' });
  const userId = signInAs(company(), 1);
  company().run("INSERT INTO kb_names (full_name, name_type) VALUES (' ZAHID ', 1)");
  const rows: unknown[][] = [
    [],
    ['Name*', 'Contact No.', 'Email ID', 'Address', 'Current Balance', 'Opening Date', 'GSTIN No.', 'Group Name'],
    ['علی\nاحمد', 123, '', 'a\nb', { formula: '0.1+0.2', result: 0.1 + 0.2 }, new Date('2024-02-29T23:30Z'), '', 'Far'],
    [
      { richText: [{ text: 'Bi' }, { text: 'lal' }] },
      '',
      { text: 'b@c.de', hyperlink: 'mailto:b@c.de' },
      '',
      -500,
      '1/2/2024',
      '21ABCDE1234A1ZF',
      'FAR',
    ],
    ['Sara', '12a', 'sara@', '', '1,00', '31/04/2024', 'X'],
    ['sara', { formula: '1-1', result: 0 }, '', '', '-'],
    ['BILAL'],
    ['zahid', 'x'],
    ['', '1'],
    [...Array(21).fill(null), 'beyond the last column'],
  ];
  rows[20_001] = ['Too far down'];
  await writeSheet(rows, { B3: '0000000000' });
  const { picked, problems, run } = await check('PARTIES');
  expect(picked).toMatchObject({ rowCount: 7, unreadRows: 1 });
  expect(problems).toEqual({
    5: ['phone', 'email', 'openingBalance', 'openingDate', 'gstin'],
    7: ['nameDuplicate'],
    8: ['phone', 'nameDuplicate'],
    9: ['nameEmpty'],
  });
  expect(await run()).toMatchObject({
    importedCount: 3,
    failedCount: 4,
    unreadRows: 1,
    createdGroups: ['Far'],
    errors: expect.arrayContaining(['Row 9: Party name cannot be left empty']),
  });
  expect(
    company().values(
      `SELECT full_name, phone_number, email, address, amount, name_group_id > 1, name_state, name_customer_type,
         txn_type, date(txn_date)
       FROM kb_names LEFT JOIN kb_transactions ON txn_name_id = name_id WHERE kb_names.created_by = ? ORDER BY name_id`,
      userId,
    ),
  ).toEqual([
    ['علی احمد', '0000000123', '', 'a\nb', 0.3, 1, '', 0, 5, '2024-02-29'],
    ['Bilal', '', 'b@c.de', '', -500, 1, 'Odisha', 1, 6, '2024-02-01'],
    ['sara', '0', '', '', 0, 0, '', 0, null, null],
  ]);
  expect(company().values('SELECT activity_resource, activity_resource_id FROM urp_activity')).toEqual([[98, null]]);
});

test('items come with their tax, units and opening stock, and a correction stands in for a cell', async () => {
  set({ ...EVERYTHING_ON, CATALOGUEID: '7' });
  company().db.exec(`
    INSERT INTO kb_items (item_name, item_code, item_type) VALUES ('Repair', 'S1', 3);
    INSERT INTO kb_tax_code (tax_code_name, tax_rate) VALUES ('Mine', 18);
    INSERT INTO kb_item_units (unit_name, unit_short_name) VALUES ('Maunds', 'Md')`);
  await writeSheet([
    [
      'Item name*',
      'Item code',
      'Sale price',
      'Purchase price',
      'Discount Type',
      'Sale Discount',
      'Opening stock',
      'Tax Rate',
      'Inclusive Of Tax',
      'Base Unit (x)',
      'Secondary Unit (y)',
      'Conversion Rate (n) (x = ny)',
    ],
    ['Rice', 'R1', 118, 50, 'DISCOUNT PERCENTAGE', 12.34567, 4, 'Mine', 'y', 'md', 'Seer', 40],
    ['Repair', '', '12.', '', '', 150, -3, 'mine', 'y', 'seer', 'Pinch', 0],
    ['Oil', 's1'],
    ['Tea', '', -5, '1,20', 'Discount %', 101, 'many', '', '', 'Md', 'maunds', 2],
    ['tea', '', '', '', '', '', '', '', '', '', 'Box'],
    ['Tea'],
    ['', 'N1'],
  ]);
  const { problems, run } = await check('ITEMS', { 8: { name: ' Nuts ', category: 'Dry' }, 99: { name: 'None' } });
  expect(problems).toEqual({
    4: ['codeDuplicate'],
    5: ['salePrice', 'purchasePrice', 'discount', 'openingStock', 'sameUnits'],
    6: ['secondaryUnitNeedsBase', 'nameDuplicate'],
  });
  expect(await run({ 8: { name: 'Figs' } })).toMatchObject({ code: 'changed' });
  expect(await run()).toMatchObject({ importedCount: 4, createdCategories: ['Dry'], createdUnits: ['Seer'] });
  expect(
    company().values(
      `SELECT item_name, item_code, item_sale_unit_price, item_discount_type, item_discount, item_tax_type,
         item_catalogue_sale_unit_price, item_stock_quantity, item_stock_value, item_adj_atprice, unit_name, conversion_rate
       FROM kb_items LEFT JOIN kb_item_adjustments ON item_adj_item_id = item_id
         LEFT JOIN kb_item_units ON unit_id = kb_items.base_unit_id LEFT JOIN kb_item_units_mapping USING (unit_mapping_id)
       WHERE item_type = 1 AND item_catalogue_status = 1 ORDER BY item_id`,
    ),
  ).toEqual([
    ['Rice', 'R1', 118, 1, 12.346, 1, 100, 4, 200, 50, 'Maunds', 40],
    ['Repair', null, 12, 2, 150, 2, 12, -3, 0, -1, 'Seer', null],
    ['Tea', null, 0, 2, 0, 2, 0, 0, 0, null, null, null],
    ['Nuts', 'N1', 0, 2, 0, 2, 0, 0, 0, null, null, null],
  ]);
  const [[riceId]] = company().values<[number]>("SELECT item_id FROM kb_items WHERE item_name = 'Rice'") as [[number]];
  expect(getExpectedItemStockQuantity(company(), riceId)).toBe(4);
});

test('figures may be grouped, and a heading tells the kind of its discounts', async () => {
  const pricesUnder = async (heading: string, name: string) => {
    await writeSheet([
      ['Item name*', 'Sale price', heading, 'Opening stock'],
      [name, '14,500', '5', '1,20,000'],
    ]);
    await (await check('ITEMS')).run();
    return company().values(
      'SELECT item_sale_unit_price, item_discount_type, item_discount, item_stock_quantity FROM kb_items WHERE item_name = ?',
      name,
    );
  };
  expect(await pricesUnder('Discount %', 'Desk')).toEqual([[14_500, 1, 5, 120_000]]);
  expect(await pricesUnder('Discount', 'Lamp')).toEqual([[14_500, 2, 5, 120_000]]);
});

test('an import writes what was checked, and all of it or nothing', async () => {
  set({ PARTYGROUP: '1' });
  const rows = [
    ['Name*', 'Group Name', 'Opening Balance'],
    ['Ali', 'New', 5],
    ['Bano', '', 7],
  ];
  await writeSheet(rows);
  const { run } = await check('PARTIES');
  await writeSheet([...rows, ['Later']]);
  expect(await run()).toMatchObject({ code: 'changed' });
  await writeSheet(rows);
  set({ PARTYGROUP: '0' });
  expect(await run()).toMatchObject({ code: 'changed' });
  set({ PARTYGROUP: '1' });

  company().db.exec(`CREATE TRIGGER full BEFORE INSERT ON kb_names WHEN new.full_name = 'Bano'
    BEGIN SELECT raise(ABORT, 'no room'); END`);
  const writtenBefore = company().db.serialize();
  expect(await run()).toMatchObject({ success: false, failedCount: 2, createdGroups: [], message: 'no room' });
  expect(company().db.serialize().equals(writtenBefore)).toBe(true);

  company().db.exec("DROP TRIGGER full; INSERT INTO kb_names (full_name, name_type) VALUES ('ali', 1), ('bano', 1)");
  expect(await run()).toMatchObject({ success: false, importedCount: 0, message: 'noValidRows' });
});

test('a file that cannot be imported says why, without its path, and a token serves one purpose for a while', async () => {
  const pick = (path?: string) => {
    chosen = path;
    return ask('EXCEL_PARTIES_PICK_FILE');
  };
  expect(await pick()).toEqual({ success: false, canceled: true });
  expect(await pick(join(folder, 'old.xls'))).toMatchObject({ code: 'xlsxOnly' });
  expect(await pick(join(folder, 'gone.xlsx'))).toMatchObject({ message: 'unreadable: ENOENT' });
  for (const content of ['Name*,Phone', 'PK, cut off']) {
    writeFileSync(file, content);
    expect(await pick(file)).toMatchObject({ code: 'unreadable' });
  }
  await writeSheet([[' ']]);
  expect(await pick(file)).toMatchObject({ code: 'empty' });

  await writeSheet([['Name*'], ['Ali']]);
  const { fileToken } = (await pick(file)) as PickedSheet;
  expect(await ask('EXCEL_PARTIES_PREVIEW', fileToken, { name: 2 })).toMatchObject({ code: 'noNameColumn' });
  expect(await ask('EXCEL_ITEMS_PREVIEW', fileToken, { name: 1 })).toMatchObject({ code: 'stale' });
  for (let newer = 0; newer < 8; newer++) await pick(file);
  expect(await ask('EXCEL_PARTIES_PREVIEW', fileToken, { name: 1 })).toMatchObject({ code: 'stale' });

  expect(await ask('EXCEL_PARSE_HEADERS', file)).toEqual({ success: true, headers: ['Name*'], filePath: file });
  expect(await ask('EXCEL_PARSE_HEADERS', 'sheet.xlsx')).toMatchObject({ success: false, headers: [] });
});
