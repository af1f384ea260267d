/*
 * Runs the import of parties and items from real workbook files through its requests, against a
 * company database. A test writes a sheet, picks it through a fake file dialog, previews it with
 * the proposed columns and then imports it, and looks at the stored rows. Picking gives a token
 * and a preview gives a fingerprint, and the import needs both, so the calls must come in that
 * order. The variable chosen is what the dialog answers, and must be set before each request that
 * opens it.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { getExpectedItemStockQuantity } from '@main/repositories/items/stock/recompute';
import { isSwitchedOn, writeSettings } from '@main/repositories/settings/settings-store';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests, signInAs } from '@main/testing/open-company';
import { writeWorkbook } from '@main/testing/workbooks';
import type { ImportEdits, ImportPreview, PickedSheet } from '@shared/ipc/operations/imports';
import { expect, test } from 'vitest';
import { registerImportIpcHandlers } from '.';

const folder = ownDataFolder();
/**
 * The extension is in capitals on purpose: picking has to accept it in either case.
 */
const file = join(folder, 'sheet.XLSX');
/**
 * The dialogs read this at the moment they are asked. Undefined stands for a dialog that the user
 * cancelled.
 */
let chosen: string | undefined;
startFakeDesktop({ chooseFile: async () => chosen, chooseSavePath: async () => chosen });
registerImportIpcHandlers();
const company = openCompanyForTests();

/**
 * Takes the keys without their common prefix and adds it.
 */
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

/**
 * The first row lands in row 1 of the sheet, and formats are keyed by cell address, such as B3.
 * Each call overwrites the same path, which lets a test change a file after it was checked.
 */
async function writeSheet(rows: unknown[][], formats?: Record<string, string>): Promise<void> {
  await writeWorkbook(file, rows, { formats });
  chosen = file;
}

/** Picks the file and checks it with the proposed columns. */
async function check(kind: 'PARTIES' | 'ITEMS', edits?: ImportEdits) {
  const picked = (await ask(`EXCEL_${kind}_PICK_FILE`)) as PickedSheet;
  const { fileToken, mapping } = picked;
  const preview = (await ask(`EXCEL_${kind}_PREVIEW`, fileToken, mapping, edits)) as ImportPreview;
  // Keyed by the row number in the sheet, counted from 1 with titles and headings included. The
  // names of the fields are dropped and just the error codes kept, in the order of the fields.
  const problems = Object.fromEntries(
    preview.rows.filter(({ valid }) => !valid).map(({ rowNumber, errors }) => [rowNumber, Object.values(errors)]),
  );
  // Sends the same edits as the preview unless others are given, because the import is refused
  // when they differ from what was checked.
  const run = (sent = edits) => ask(`EXCEL_IMPORT_${kind}`, fileToken, mapping, preview.fingerprint, sent);
  return { picked, preview, problems, run };
}

// The last number is how many columns the template has under these settings: switching everything
// on takes items from 7 columns to 17.
test.each([
  ['parties', 'PARTIES', {}, 8],
  ['parties', 'PARTIES', { ...EVERYTHING_ON, SETTINGUSERCOUNTRY: 'IN' }, 9],
  ['items', 'ITEMS', { STOCKENABLED: '0', ITEMUNITENABLED: '0', ITEMWISEDISCOUNTENABLED: '0' }, 7],
  ['items', 'ITEMS', EVERYTHING_ON, 17],
] as const)('the untouched template of %s imports its seven samples (%#)', async (name, kind, settings, columns) => {
  // The settings of the case are spread last, so they override the defaults before them.
  set({ GSTENABLED: '0', PARTYGROUP: '1', PARTYSHIPPINGADDRESSENABLED: '1', ITEMCATEGORY: '0', ...settings });
  chosen = file;
  expect(await ask('EXCEL_GENERATE_TEMPLATE', name)).toMatchObject({ success: true });
  const { picked, run } = await check(kind);
  // Equal counts mean that each heading of the template is recognised by the import.
  expect([picked.headers.length, Object.keys(picked.mapping).length]).toEqual([columns, columns]);
  expect(await run()).toMatchObject({ success: true, totalRows: 7, importedCount: 7 });
  // A successful import uses up its token, so a second click cannot import the same rows twice.
  expect(await run()).toMatchObject({ code: 'stale' });
});

test('parties come with their balances, groups and tax numbers, and wrong rows are named', async () => {
  set({ GSTENABLED: '1', PARTYGROUP: '1', SETTINGUSERCOUNTRY: 'in' });
  const userId = signInAs(company(), 1);
  company().run("INSERT INTO kb_names (full_name, name_type) VALUES (' ZAHID  Khan ', 1)");
  // Index 0 is row 1, so the headings stand in row 2 and the first party in row 3. That row holds
  // a line break in a name, a formula and a date late in the evening; the next has rich text, a
  // link and a group that differs just in case.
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
      '21abcde1234a1zf',
      'FAR',
    ],
    ['Sara', '12a', 'sara@', '', '0,500', '31/04/2024', 'X'],
    ['sara', { formula: '1-1', result: 0 }, '', '', '-'],
    ['BILAL'],
    ['zahid  khan', 'x'],
    ['', '1'],
    [...Array(256).fill(null), 'beyond the last column'],
  ];
  // Index 20,001 is row 20,002. It is past what is read, and is reported in unreadRows instead of
  // being dropped silently.
  rows[20_001] = ['Too far down'];
  // B3 holds the number 123, and its format of ten zeros makes the phone number 0000000123, as the
  // sheet shows it.
  await writeSheet(rows, { B3: '0000000000' });
  const { picked, problems, run } = await check('PARTIES');
  // The seven are rows 3 to 9. Row 10 has text in column 257 alone and is not counted.
  expect(picked).toMatchObject({ rowCount: 7, unreadRows: 1 });
  // Row 6 is missing here although it repeats the name in row 5: a wrong row does not claim its
  // name. Row 7 clashes with Bilal in row 4, and row 8 with the stored party, whose spaces and
  // capitals differ.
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
  // Read back, 0.1 + 0.2 is stored as 0.3, the date keeps its day despite the late hour, and
  // 1/2/2024 is the first of February. A positive balance gives a transaction of type 5, a
  // negative one type 6, and a dash none at all. The state comes from the tax number.
  expect(
    company().values(
      `SELECT full_name, phone_number, email, address, amount, name_group_id > 1, name_gstin_number, name_state,
         name_customer_type, txn_type, date(txn_date)
       FROM kb_names LEFT JOIN kb_transactions ON txn_name_id = name_id WHERE kb_names.created_by = ? ORDER BY name_id`,
      userId,
    ),
  ).toEqual([
    ['علی احمد', '0000000123', '', 'a\nb', 0.3, 1, '', '', 0, 5, '2024-02-29'],
    ['Bilal', '', 'b@c.de', '', -500, 1, '21ABCDE1234A1ZF', 'Odisha', 1, 6, '2024-02-01'],
    ['sara', '0', '', '', 0, 0, '', '', 0, null, null],
  ]);
  // One entry in the activity log stands for the whole import, so it names no single record.
  expect(company().values('SELECT activity_resource, activity_resource_id FROM urp_activity')).toEqual([[98, null]]);
});

/**
 * Every case says the same thing in another layout: the customer owes 7000 and the supplier is
 * owed 3000. The cells leave out the name, which the test puts in. With turnovers the unsigned
 * balance gets its side from their difference: 9000 - 2000 = 7000 to receive, 1000 - 4000 = -3000
 * to pay. Where the turnovers do not add up to the balance, its own minus sign tells.
 */
const LEDGERS: [kind: string, headings: unknown[], customer: unknown[], supplier: unknown[], formats?: string[]][] = [
  ['a column for the side', ['Party', 'Balance', 'Dr/Cr'], [7000, 'Dr'], [3000, 'Cr']],
  ['its words written out', ['Account Name', 'Type of balance', 'Closing Balance'], ['Debit', 7000], ['CREDIT', 3000]],
  ['the words of a shop', ['Name', 'Balance', ''], ['7,000.00', 'To Receive'], ['3,000.00', 'To Pay']],
  ['a side beside signed amounts', ['Party', 'Balance', 'Cr / Dr'], [7000, 'Dr.'], [-3000, 'Cr.']],
  ['two columns of amounts', ['Particulars Name', 'Name', 'Debit', 'Credit'], ['x', 7000, ''], ['x', '', 3000]],
  ['two columns of balances', ['Party', 'Closing Balance (Dr)', 'Closing Balance (Cr)'], [7000, 0], [0, 3000]],
  ['what comes in and goes out', ['Party', 'To Receive', 'To Pay'], [7000], [null, 3000]],
  [
    'turnovers and an unsigned balance',
    ['Party', 'Debit', 'Credit', 'Balance'],
    [9000, 2000, 7000],
    [1000, 4000, 3000],
  ],
  ['turnovers and a signed balance', ['Party', 'Debit', 'Credit', 'Balance'], [1, 2, 7000], [1, 2, -3000]],
  ['the side behind the amount', ['Party', 'Balance (Dr/Cr)'], ['7,000.00 Dr'], ['3,000.00 Cr']],
  ['the side in the format', ['Party', 'Balance'], [7000], [3000], ['0.00" Dr"', '0.00" Cr"']],
];

test.each(LEDGERS)('a list of ledgers with %s has the same totals as there', async (...ledger) => {
  const [, headings, customer, supplier, formats] = ledger;
  // Finds the column that holds the party. "Particulars Name" does not match, so in that case the
  // name goes into the second column, behind the x.
  const at = headings.findIndex((heading) => /^(party|(account )?name)$/i.test(String(heading)));
  const named = (name: string, cells: unknown[]) => [...cells.slice(0, at), name, ...cells.slice(at)];
  const rows = [named('Asha', customer), named('Bela', supplier), named('Chand', customer)];
  // The balance is in column B in the case that has formats, and Chand in row 4 is a customer like
  // Asha.
  const cells = formats && { B2: formats[0]!, B3: formats[1]!, B4: formats[0]! };
  await writeSheet([headings, ...rows], cells);
  const { problems, run } = await check('PARTIES');
  expect(problems).toEqual({});
  await run();
  // Positive and negative amounts are summed apart, so that a wrong sign on one party cannot be
  // hidden by another. Asha and Chand give 2 × 7000 = 14,000, and Bela gives -3000.
  const totals = 'SELECT sum(max(amount, 0)), sum(min(amount, 0)) FROM kb_names WHERE name_type = 1';
  expect(company().values(totals)).toEqual([[14_000, -3000]]);
});

test('a column that says who owes is known by its words, also where settled parties have none', async () => {
  // The heading "Type" does not speak of a side; Dr and Cr in the cells do. "Nil" and "-" are
  // accepted because a balance of 0 needs no side.
  await writeSheet([
    ['Party', 'Balance', 'Type'],
    ['Asha', 7000, 'Dr'],
    ['Bela', 3000, 'Cr'],
    ['Chand', 0, 'Nil'],
    ['Dua', 0, '-'],
  ]);
  const { problems, run } = await check('PARTIES');
  expect(problems).toEqual({});
  await run();
  expect(company().values('SELECT amount FROM kb_names WHERE name_type = 1 ORDER BY name_id')).toEqual([
    [7000],
    [-3000],
    [0],
    [0],
  ]);
});

test.each([
  ['Name', 3000],
  ['Vendor', -3000],
])('only the headings tell a list of suppliers, not the name of the shop: %s', async (heading, amount) => {
  // The file needs a name of its own here, as the name is part of what must not mislead the
  // import. The title rows speak of suppliers and creditors too, yet under "Name" the 3000 stays
  // positive, and under "Vendor" it turns negative.
  chosen = join(folder, 'Punjab Building Suppliers.xlsx');
  const above = [['Punjab Building Suppliers'], ['Sundry Creditors']];
  await writeWorkbook(chosen, [...above, [heading, 'Balance'], ['Asha', 3000]]);
  await (await check('PARTIES')).run();
  expect(company().values('SELECT amount FROM kb_names WHERE name_type = 1')).toEqual([[amount]]);
});

// The numbers are columns counted from 1. In the first case two rows of headings are read
// together, and the rate is taken as the purchase price; in the second it is the sale price.
test.each([
  [
    { name: 1, openingStock: 2, purchasePrice: 3, stockValue: 4 },
    [
      ['Particulars', 'Closing Balance', 'Closing Balance', 'Closing Balance'],
      ['', 'Quantity', 'Rate', 'Value'],
    ],
  ],
  [{ name: 1, openingStock: 2, salePrice: 3, stockValue: 4 }, [['Item', 'Qty', 'Rate', 'Amount']]],
  // Without what belongs to them, two of these would make every row wrong.
  [{ name: 1, baseUnit: 2, salePrice: 5 }, [['Item', 'Unit', 'Sub unit', 'Wholesale Price', 'Rate']]],
])('the headings propose %j', async (mapping, headings) => {
  // 3 × 33.33 is 99.99 and not 100, as happens when a rate was rounded.
  await writeSheet([...headings, ['Tea', 3, 33.33, 100, 5]]);
  expect((await check('ITEMS')).picked.mapping).toEqual(mapping);
});

test('goods that were sold before they were bought may have a value below 0', async () => {
  // Oil has a quantity and a value that are both negative, which agree. Tea has 2 in stock for
  // -100, which is refused in row 3.
  await writeSheet([
    ['Item', 'Qty', 'Amount'],
    ['Oil', -2, -100],
    ['Tea', 2, -100],
  ]);
  expect((await check('ITEMS')).problems).toEqual({ 3: ['notPositive'] });
});

// The field is the one that carries the error, and the last number is how many of the two rows are
// wrong, 2 if left out. In the turnover case 1 - 2 is -1, which matches neither balance, and no
// minus sign helps, so both rows are refused instead of being taken as money to receive.
test.each([
  ['words of another language', ['Party', 'Balance', 'Dr/Cr'], [7000, 'Naam'], [3000, 'Jama'], 'balanceSide'],
  ['no side for one', ['Party', 'Balance', 'Dr/Cr'], [7000, ''], [3000, 'Cr'], 'balanceSide', 1],
  ['a side that its amount denies', ['Party', 'Balance', 'Dr/Cr'], [-7000, 'Dr'], [3000, 'Cr'], 'balanceSide', 1],
  ['amounts without the side they announce', ['Party', 'Balance (Dr/Cr)'], [7000], [3000], 'balanceSide'],
  [
    'turnovers that tell no side',
    ['Party', 'Debit', 'Credit', 'Balance'],
    [1, 2, 7000],
    [1, 2, 3000],
    'openingBalance',
  ],
])('a list of ledgers with %s is not guessed', async (_kind, headings, customer, supplier, field, wrong = 2) => {
  await writeSheet([headings, ['Asha', ...customer], ['Bela', ...supplier]]);
  const { preview } = await check('PARTIES');
  // The code is balanceSide even where the error sits on the opening balance.
  expect(preview.rows.flatMap(({ errors }) => errors[field] ?? [])).toEqual(Array(wrong).fill('balanceSide'));
});

test('items come with their tax, units and opening stock, and a correction stands in for a cell', async () => {
  set({ ...EVERYTHING_ON, CATALOGUEID: '7' });
  // The stored Repair is a service, so a product of that name may still be imported. Its code S1
  // does block the code s1 in row 4, since codes are compared across both kinds and without regard
  // to case.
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
    ['Rice', 'R1', 118, 59, 'DISCOUNT PERCENTAGE', 12.34567, 4, 'Mine', 'y', 'md', 'Seer', 40],
    ['Repair', '', '59.', '', '', 150, -3, 'mine', 'y', 'seer', 'Pinch', 0],
    ['Oil', 's1'],
    ['Tea', '', -5, '1,20', 'Discount %', 101, 'many', '', '', 'Md', 'maunds', 2],
    ['tea', '', '', '', '', '', '', '', '', '', 'Box'],
    ['Tea'],
    ['', 'N1'],
  ]);
  // Edits are keyed by sheet row: row 8 has a code but no name, and gets one here, with the spaces
  // around it trimmed. There is no row 99, and an edit for it does no harm.
  const { problems, run } = await check('ITEMS', { 8: { name: ' Nuts ', category: 'Dry' }, 99: { name: 'None' } });
  // Row 5 has its errors side by side: a negative price, a comma in the wrong place, a discount
  // above 100 percent, a stock in words, and one unit under both its names.
  expect(problems).toEqual({
    4: ['codeDuplicate'],
    5: ['salePrice', 'purchasePrice', 'discount', 'openingStock', 'sameUnits'],
    6: ['secondaryUnitNeedsBase', 'nameDuplicate'],
  });
  // Other edits than the checked ones are refused, and the refusal leaves the token usable for the
  // next call.
  expect(await run({ 8: { name: 'Figs' } })).toMatchObject({ code: 'changed' });
  // The four are Rice, Repair, the last Tea and Nuts. Seer is created once for two rows, and Pinch
  // not at all, as its conversion rate is 0.
  expect(await run()).toMatchObject({ importedCount: 4, createdCategories: ['Dry'], createdUnits: ['Seer'] });
  // Rice costs 118 with 18% tax, so its catalogue price is 118 / 1.18 = 100. Its purchase price of
  // 59 gives 50 in the same way, and 4 in stock are worth 200. The filter on the item type keeps
  // out the stored service, and the left joins keep items that have no stock entry or unit.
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
    ['Repair', null, 59, 2, 150, 1, 50, -3, 0, -1, 'Seer', null],
    ['Tea', null, 0, 1, 0, 2, 0, 0, 0, null, null, null],
    ['Nuts', 'N1', 0, 1, 0, 2, 0, 0, 0, null, null, null],
  ]);
  const [[riceId]] = company().values<[number]>("SELECT item_id FROM kb_items WHERE item_name = 'Rice'") as [[number]];
  // The quantity worked out again from the stored records must agree with the one written on the
  // item.
  expect(getExpectedItemStockQuantity(company(), riceId)).toBe(4);
});

test('figures may be grouped, and a heading tells the kind of its discounts', async () => {
  // Each call needs a new item name, because a second import of the same name would be refused as
  // a duplicate.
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
  // Both ways of grouping digits are read, 14,500 and 1,20,000. The percent sign in the heading
  // makes the discount type 1, and without it the same 5 has type 2.
  expect(await pricesUnder('Discount %', 'Desk')).toEqual([[14_500, 1, 5, 120_000]]);
  expect(await pricesUnder('Discount', 'Lamp')).toEqual([[14_500, 2, 5, 120_000]]);
});

test('the headings are found below a title and over merged cells, and another row may be chosen', async () => {
  const rows = [
    ['Ali & Sons'],
    ['Price list'],
    ['Nr.', 'Name of item', 'Price', null, 'Tax (%)'],
    [null, null, 'Sale', 'Purchase (Rs.)'],
    [1, 'Tea', 118, 59, '18%'],
    [2, 'Rice', 40, 59, '18%'],
  ];
  // "Price" spans two columns and the other headings span two rows, so the names are put together
  // from rows 3 and 4 and the items start in row 5.
  await writeWorkbook(file, rows, { merges: ['A1:E1', 'A2:E2', 'C3:D3', 'A3:A4', 'B3:B4', 'E3:E4'] });
  chosen = file;
  const { picked, preview } = await check('ITEMS');
  expect(picked).toMatchObject({
    headerRow: 3,
    headers: ['Nr.', 'Name of item', 'Price Sale', 'Price Purchase (Rs.)', 'Tax (%)'],
    mapping: { name: 2, salePrice: 3, purchasePrice: 4, taxRate: 5 },
    rowCount: 2,
  });
  expect(preview.validCount).toBe(2);

  // The list counts from 0, so index 2 is row 3. Its text comes from that row alone, and "Price"
  // is there once, without the words below it.
  expect(picked.headerChoices[2]).toEqual({ rowNumber: 3, text: 'Nr. · Name of item · Price · Tax (%)' });
  // Taking row 5 as the headings leaves row 6 as the one item. The token stays the same, and later
  // previews with it use the newly chosen row.
  expect(await ask('EXCEL_ITEMS_HEADER_ROW', picked.fileToken, 5)).toMatchObject({
    ...{ headerRow: 5, rowCount: 1, mapping: {}, fileToken: picked.fileToken },
  });
  expect(await ask('EXCEL_ITEMS_PREVIEW', picked.fileToken, { name: 2 })).toMatchObject({
    rows: [{ rowNumber: 6, values: { name: 'Rice' } }],
  });
});

// Groceries holds 60 + 40 = 100 pieces worth 3000 + 1500 = 4500, so it is the sum of the rows
// below it and no item. With 99 it does not add up, and then Drinks is kept as an item as well,
// although its 200 equals that of Cola.
test.each([
  ['are no items', 100, { 2: ['totals'], 5: ['totals'] }],
  ['that come to something else are items', 99, {}],
])('the groups of a stock summary %s', async (_, groceries, expected) => {
  await writeSheet([
    ['Particulars', 'Quantity', 'Rate', 'Value'],
    ['Groceries', groceries, '', 4500],
    ['Rice', 60, 50, 3000],
    ['Oil', 40, 37.5, 1500],
    ['Drinks', '', '', 200],
    ['Cola', 10, 20, 200],
    ['Grand Total', '', '', 4700],
  ]);
  const { problems } = await check('ITEMS');
  expect(problems).toEqual({ ...expected, 7: ['totals'] });
});

test('ledgers and stock lists are read as shops write them, and their totals are neither a party nor an item', async () => {
  const parties = [
    ['Party', 'Op. Bal.', 'Opening date'],
    ['Ali', '5,000.00 Dr', '01-04-2026'],
    ['Bano', '7,250 Cr.', '1.4.2026'],
    ['Chand', 700, '2026-04-01'],
    ['Dina', -800, '1/4/2026'],
    ['Grand Total', 13_400],
    ['G.Total Balance (Rs.)', 13_400],
  ];
  // Chand's 700 shows "Cr" through its format and becomes -700. Dina's format has a second part
  // for negative numbers, which also says "Cr", so -800 stays as it is.
  await writeSheet(parties, { B4: '0.00" Cr"', B5: '0.00" Dr";0.00" Cr"' });
  const ledger = await check('PARTIES');
  expect(ledger.problems).toEqual({ 6: ['totals'], 7: ['totals'] });
  await ledger.run();
  // Four ways of writing the date, day first or year first, all come to the first of April.
  expect(
    company().values('SELECT amount, date(txn_date) FROM kb_names JOIN kb_transactions ON txn_name_id = name_id'),
  ).toEqual([5000, -7250, -700, -800].map((amount) => [amount, '2026-04-01']));

  // "Total" in row 3 has a category and prices and counts as an item, as does "Total Drill", while
  // the rows that merely sum up are refused. The last name has an invisible direction mark and a
  // no-break space, and is still the same as "Green tea".
  await writeSheet([
    ['Item', 'Cat.', 'Sale rate', 'P.Rate', 'Op. Qty', 'GST%'],
    ['Tea', '', '155/-', 'Rs. 90/-', 5, 18],
    ['Total', 'Oil', 40, 30, 7],
    ['TOTAL:', '', '', 120, 12],
    ['Total Drill', '', 900, 700, 3],
    ['Total Items: 3', '', '', '', 15],
    ['Green  tea', '', 900, 700, 3],
    ['\u200eGREEN\u00a0TEA', '', 900, 700, 3],
  ]);
  const { preview, problems } = await check('ITEMS');
  expect(problems).toEqual({ 4: ['totals'], 6: ['totals'], 8: ['nameDuplicate'] });
  expect(preview.rows[0]!.values).toMatchObject({
    salePrice: '155',
    purchasePrice: '90',
    openingStock: '5',
    taxRate: 'GST@18%',
  });
});

test.each([
  [
    ['Rate (incl. GST)', 'Cost'],
    [1, 2],
  ],
  [
    ['MRP', 'Cost incl. tax'],
    [1, 1],
  ],
  [
    ['Price', 'Cost'],
    [2, 2],
  ],
  [
    ['Price', 'Cost', 'Inclusive Of Tax'],
    [1, 1],
  ],
])('under %j the prices hold their tax, or not', async (prices, taxTypes) => {
  // The "yes" in the fifth column has a heading in the last case alone; in the others it must
  // change nothing. In the expected pairs, sale price first, 1 means that tax is included and 2
  // that it is not.
  await writeSheet([
    ['Item name', 'Tax', ...prices],
    ['Tea', '18%', 118, 59, 'yes'],
  ]);
  const { fileToken, mapping } = (await ask('EXCEL_ITEMS_PICK_FILE')) as PickedSheet;
  // The two price columns are set by hand, so the cases depend on how the headings speak of tax
  // and not on which columns are proposed.
  const mapped = { ...mapping, salePrice: 3, purchasePrice: 4 };
  const { fingerprint } = (await ask('EXCEL_ITEMS_PREVIEW', fileToken, mapped)) as ImportPreview;
  await ask('EXCEL_IMPORT_ITEMS', fileToken, mapped, fingerprint);
  expect(company().values('SELECT item_tax_type, item_tax_type_purchase FROM kb_items')).toEqual([taxTypes]);
});

test('a business that sells services alone finds them in its list of services', async () => {
  set({ ITEMTYPE: '2' });
  await writeSheet([
    ['Name', 'Rate', 'Stock'],
    ['Hair cut', '1,200/-', 3],
  ]);
  const rates = await check('ITEMS');
  expect(await rates.run()).toMatchObject({ importedCount: 1 });
  // The 3 under "Stock" is ignored: a service has a quantity of 0, and no stock entry is written
  // for it.
  expect(company().values('SELECT item_type, item_stock_quantity FROM kb_items')).toEqual([[3, 0]]);
  expect(company().values('SELECT * FROM kb_item_adjustments')).toEqual([]);
  // The second check of the same file finds the service just imported, so names are compared among
  // services here.
  expect((await check('ITEMS')).problems).toEqual({ 2: ['nameDuplicate'] });
});

test('a tax is found as shops write it, where only one can be meant', async () => {
  company().run("INSERT INTO kb_tax_code (tax_code_name, tax_rate) VALUES ('VAT 12%', 12), ('Sindh tax', 13)");
  // From the text in the cell to the name of the stored tax it must find; an empty name means no
  // tax and no error.
  const found = {
    'GST@18%': 'GST@18%',
    'gst@18%': 'GST@18%',
    'GST 18%': 'GST@18%',
    '18.00 %': 'GST@18%',
    'Sales tax 18%': 'GST@18%',
    'igst 18': 'IGST@18%',
    'CGST 9%': 'CGST@9%',
    'vat 12': 'VAT 12%',
    '13%': 'Sindh tax',
    Exempt: 'Exempted',
    '-': '',
    None: '',
    0: '',
  };
  // A bare 12% is refused although "VAT 12%" has that rate, while a bare 13% is enough to find
  // "Sindh tax".
  const unknown = ['17%', '9%', '12%', 'VAT 18%', 'Luxury', '9% + 9%', '-18%'];
  // The last three are numbers and not text: 18 is read as a percentage, and 0.18 and 0.05 as
  // fractions, giving 18% and 5%.
  const texts = [...Object.keys(found).sort(), ...unknown, 18, 0.18, 0.05];
  const rows = texts.map((text, at) => [`Item ${at}`, text]);
  // The 23 texts fill rows 2 to 24 below the heading, so the extra row is row 25, and its 0.18 is
  // displayed as 18%.
  await writeWorkbook(file, [['Item name', 'Tax'], ...rows, ['Percent', 0.18]], {
    formats: { [`B${texts.length + 2}`]: '0%' },
  });
  chosen = file;
  const { preview } = await check('ITEMS');
  const taxes = preview.rows.map(({ values, errors }) => errors.taxRate ?? values.taxRate);
  // The entries are sorted by the same order as the keys above, since the results are compared by
  // position.
  expect(taxes).toEqual([
    ...Object.entries(found)
      .sort(([one], [other]) => (one < other ? -1 : 1))
      .map(([, name]) => name),
    ...unknown.map(() => 'taxRate'),
    ...['GST@18%', 'GST@18%', 'GST@5%', 'GST@18%'],
  ]);
});

test('a cell without a result, or beyond a limit, is wrong and can be corrected', async () => {
  const sheet = (type: string, value: string) => [
    ['Item name', 'Sale price', 'Opening stock', 'Category'],
    ['Tea', { formula: 'A1*2', result: undefined }, { formula: 'A9', result: { error: '#REF!' } }, type],
    ['Rice', value, '=2', '=HYPERLINK("a")'],
  ];
  // Row 2 has a category of 257 characters, a formula that was never calculated and one that ended
  // in an error. The "=2" in row 3 is plain text and not a formula, so it is no valid quantity.
  await writeSheet(sheet('x'.repeat(257), '1e13'));
  expect((await check('ITEMS')).problems).toEqual({
    2: ['tooLong', 'noResult', 'noResult'],
    3: ['salePrice', 'openingStock'],
  });
  await writeSheet(sheet('Hot', '9,000,000,000,000'));
  // The corrected price of 5 clears its error, but a correction is checked like a cell: a stock of
  // 2,000,000,000 is too large.
  const { problems, preview } = await check('ITEMS', { 2: { salePrice: '5', openingStock: '2000000000' } });
  expect(problems).toEqual({ 2: ['tooLarge'], 3: ['tooLarge', 'openingStock'] });
  // Text that looks like a formula is kept as it is written where text is allowed.
  expect(preview.rows[1]!.values.category).toBe('=HYPERLINK("a")');

  await writeSheet([
    ['Name', 'Opening Balance', 'Credit Limit'],
    ['Ali', '1e308', '-5'],
  ]);
  expect((await check('PARTIES')).problems).toEqual({ 2: ['tooLarge', 'notPositive'] });
});

test('what was imported is switched on, as far as the user may and it harms nobody', async () => {
  const importOne = async (kind: 'PARTIES' | 'ITEMS', headers: string[], row: unknown[]) => {
    await writeSheet([headers, row]);
    return (await check(kind)).run();
  };
  const ITEM = ['Item name', 'Category', 'Description', 'Sale Discount', 'HSN'];
  set({ SETTINGUSERCOUNTRY: 'PK' });
  // The empty description and the discount of 0 bring nothing that needs a switch, so neither is
  // listed. The tax switch is reported as still off instead of being turned on.
  expect(await importOne('ITEMS', ITEM, ['Tea', 'Hot', '', 0, '0902'])).toMatchObject({
    switchedOn: ['item_category_enabled'],
    stillOff: ['gst_enabled'],
  });
  expect(isSwitchedOn(company(), 'item_category_enabled')).toBe(true);
  expect(await importOne('PARTIES', ['Name', 'NTN', 'Group'], ['Ali', '123', 'Far'])).toMatchObject({
    switchedOn: ['tin_number_enabled', 'party_group_enabled'],
  });

  signInAs(company(), 2);
  // Without the modify right the import itself still goes through, but each switch that its data
  // needs is reported and left alone.
  company().run('UPDATE urp_permissions SET permission_modify = 0 WHERE permission_role_id = 2');
  set({ SETTINGUSERCOUNTRY: 'IN' });
  expect(await importOne('ITEMS', ITEM, ['Rice', '', 'Long', 5, '1006'])).toMatchObject({
    switchedOn: [],
    stillOff: ['item_description_enabled', 'gst_enabled', 'line_item_discount_enabled'],
  });
});

// The stored values are the GST number, the other tax number and the customer type. With GST off
// the number goes to the second, with GST on to the first, and the type becomes 1. The invisible
// mark and the no-break space around it are removed.
test.each([
  ['PK', '0', ['', '1234567-8', 0]],
  ['PK', '1', ['1234567-8', '', 1]],
])('in %s with GST %s, a tax number comes to where the form of a party shows it', async (country, gst, stored) => {
  set({ SETTINGUSERCOUNTRY: country, GSTENABLED: gst });
  await writeSheet([
    ['Name', 'NTN'],
    ['Ali', '\u200e1234567-8\u00a0'],
  ]);
  await (await check('PARTIES')).run();
  const columns = 'SELECT name_gstin_number, name_tin_number, name_customer_type FROM kb_names WHERE full_name = ?';
  expect(company().values(columns, 'Ali')).toEqual([stored]);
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
  // A row added after the check makes the import refuse the file. Writing the old rows back makes
  // the same run acceptable again, so the content counts and not the time of saving.
  await writeSheet([...rows, ['Later']]);
  expect(await run()).toMatchObject({ code: 'changed' });
  await writeSheet(rows);

  // The trigger makes the insert of Bano fail, though Ali alone could be stored.
  company().db.exec(`CREATE TRIGGER full BEFORE INSERT ON kb_names WHEN new.full_name = 'Bano'
    BEGIN SELECT raise(ABORT, 'no room'); END`);
  const writtenBefore = company().db.serialize();
  expect(await run()).toMatchObject({ success: false, failedCount: 2, createdGroups: [], message: 'no room' });
  // Comparing the whole database byte by byte shows that neither Ali nor the group "New" was left
  // behind.
  expect(company().db.serialize().equals(writtenBefore)).toBe(true);

  // Both names are now taken. The rows passed the preview, so this shows that they are checked
  // against the database again at the import.
  company().db.exec("DROP TRIGGER full; INSERT INTO kb_names (full_name, name_type) VALUES ('ali', 1), ('bano', 1)");
  expect(await run()).toMatchObject({ success: false, importedCount: 0, message: 'noValidRows' });
});

test('a file that cannot be imported says why, without its path, and a token serves one purpose for a while', async () => {
  const pick = (path?: string) => {
    chosen = path;
    return ask('EXCEL_PARTIES_PICK_FILE');
  };
  expect(await pick()).toEqual({ success: false, canceled: true });
  // No such file was written, so the extension is judged before the file is opened.
  expect(await pick(join(folder, 'old.xls'))).toMatchObject({ code: 'xlsxOnly' });
  expect(await pick(join(folder, 'gone.xlsx'))).toMatchObject({ message: 'unreadable: ENOENT' });
  // The first is plain text under the wrong extension; the second begins like a zip archive, as a
  // workbook does, but breaks off.
  for (const content of ['Name*,Phone', 'PK, cut off']) {
    writeFileSync(file, content);
    expect(await pick(file)).toMatchObject({
      code: 'unreadable',
      message: expect.stringMatching(/another kind of file|save it again/),
    });
  }
  await writeSheet([[' ']]);
  expect(await pick(file)).toMatchObject({ code: 'empty' });

  await writeSheet([['Name*'], ['Ali']]);
  const { fileToken } = (await pick(file)) as PickedSheet;
  // The sheet has one column, so a name in column 2 points at nothing.
  expect(await ask('EXCEL_PARTIES_PREVIEW', fileToken, { name: 2 })).toMatchObject({ code: 'noNameColumn' });
  // The token came from picking parties, and the items import does not accept it.
  expect(await ask('EXCEL_ITEMS_PREVIEW', fileToken, { name: 1 })).toMatchObject({ code: 'stale' });
  // Eight newer picks push out the first token, so a file that was picked long ago has to be
  // picked again.
  for (let newer = 0; newer < 8; newer++) await pick(file);
  expect(await ask('EXCEL_PARTIES_PREVIEW', fileToken, { name: 1 })).toMatchObject({ code: 'stale' });

  expect(await ask('EXCEL_PARSE_HEADERS', file)).toEqual({ success: true, headers: ['Name*'], filePath: file });
  expect(await ask('EXCEL_PARSE_HEADERS', 'sheet.xlsx')).toMatchObject({ success: false, headers: [] });
});
