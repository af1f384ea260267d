/*
 * Checks that lists enter a company without loss: first an untidy price list, then workbooks that
 * another company exported. The second test compares the two databases and not the screens,
 * reading rows as JSON with names in place of ids. `fillCompany` gives the compared columns
 * differing values, and `emptyColumns` proves that before anything is exported. The file choosers
 * answer with `file` at the moment they are asked, so it has to be set before each export and
 * import.
 */
import { join } from 'node:path';
import { writeWorkbook } from '@main/testing/workbooks';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from './own-program';
import { newDataFolder, type Program } from './program';

const INDIA = { 'BORVIK.SETTINGUSERCOUNTRY': 'IN' };

/** A price list as shops keep them: a title, headings over two rows, their own words for taxes, and formulas. */
async function writePriceList(file: string, items: number) {
  // The six spellings repeat over 24 rows, so each occurs four times. '18%', 'GST 18%' and 0.18
  // make 12 items with 18%, 'gst@5%' and 5 make 8 with 5%, and 'none' leaves 4 without tax.
  const taxes = ['18%', 'GST 18%', 'gst@5%', 0.18, 5, 'none'];
  // Three title rows and two heading rows come first, so the items start in row 6, the row that
  // the formula refers to. The result is stored with the formula: half of 118 is 59.
  const rows = Array.from({ length: items }, (_, at) => [
    ...[at + 1, `Item ${at + 1}`, ['Spices', 'Soap'][at % 2], 118, { formula: 'D6/2', result: 59 }],
    ...[taxes[at % taxes.length], 10, 'Kg'],
  ]);
  // The empty array keeps row 3 blank, which puts the headings in rows 4 and 5.
  const title = [['Ali & Sons'], ['Price list of 27 December'], []];
  const headings = [
    ['Nr.', 'Item', 'Group', 'Price', null, 'Tax', 'Stock', 'Unit'],
    [null, null, null, 'Sale', 'Purchase'],
  ];
  // D4:E4 joins 'Price' across its two columns, with 'Sale' and 'Purchase' below. The other six
  // columns are merged downwards over both heading rows.
  const downwards = ['A', 'B', 'C', 'F', 'G', 'H'].map((column) => `${column}4:${column}5`);
  await writeWorkbook(file, [...title, ...headings, ...rows], { merges: ['A1:H1', 'A2:H2', 'D4:E4', ...downwards] });
}

test('a price list with a title, merged headings, own taxes and groups goes in whole with a mouse', async () => {
  const userData = newDataFolder();
  const file = join(userData, 'prices.xlsx');
  await writePriceList(file, 24);
  const program = await startProgram({
    userData,
    answers: { chooseFile: () => file },
    route: '/utilities/import-items',
  });
  await screen.click('Browse');
  // Nobody has picked the row: the screen must have found row 4 by itself.
  expect(await screen.fieldValue('Row with the headings')).toContain('Row 4: Nr. · Item · Group');
  await screen.click('Check Items');
  await screen.click('Import 24 Valid Items');
  await screen.says('24 of 24 rows imported.');
  await screen.says('Item Category, Item wise Tax');
  await screen.click('View items');
  await screen.says('Spices', await screen.row('Item 1'));
  // The left join keeps items without a tax, counted as 'none'. The inner ORDER BY gives the
  // joined text a steady order to compare.
  const taxed = program.inFile(`SELECT group_concat(taxed, ', ') FROM (
    SELECT ifnull(tax_code_name, 'none') || ': ' || count(*) AS taxed
    FROM kb_items LEFT JOIN kb_tax_code ON tax_code_id = item_tax_id GROUP BY tax_code_name ORDER BY 1)`);
  expect(taxed).toBe('GST@18%: 12, GST@5%: 8, none: 4');
});

/** What differs between two companies, and what only an online shop or a tax office would change. */
const OWN_COLUMNS = /_id$|date|^(created|updated)_by$|catalogue|_sent$|_verified_/;
/** A list has products alone, without their batches and serial numbers, and one tax number: in India the GSTIN. */
const IN_NO_LIST = /^item_(ist_)?type$|^name_tin_number$/;

/** Every column of a table's rows, and with them the names of what they refer to. */
function rowsOf(program: Program, table: string, by: string, names: string): Record<string, unknown>[] {
  // The columns are read from the database itself, so a column added to the table later is
  // compared without a change here, unless one of the two patterns leaves it out.
  const columns = String(program.inFile(`SELECT group_concat(name) FROM pragma_table_info('${table}')`)).split(',');
  const kept = columns
    .filter((column) => !OWN_COLUMNS.test(column) && !IN_NO_LIST.test(column))
    .map((column) => `'${column}', ${column}`);
  // Ids differ between two companies, so columns ending in `_id` are left out and `names` carries
  // what they point to. Sorting by name makes the same record stand at the same place in both.
  const rows = `SELECT json_object(${kept}, 'names', json_array(${names})) AS line FROM ${table} ORDER BY ${by}`;
  // `json(line)` keeps each row an object. Without it the rows would arrive as strings inside the
  // array.
  return JSON.parse(String(program.inFile(`SELECT json_group_array(json(line)) FROM (${rows})`)));
}

/**
 * Some values are kept as settings under a key that ends in the record's id, such as 'PARTY.CODE.'
 * followed by `name_id`. A record without such a setting gives null.
 */
const setting = (prefix: string, id: string) =>
  `(SELECT setting_value FROM kb_settings WHERE setting_key = '${prefix}.' || ${id})`;
const unitOf = (column: string) =>
  `(SELECT unit_name || unit_short_name FROM kb_item_units WHERE unit_id = kb_items.${column})`;

const everything = (program: Program) => ({
  items: rowsOf(
    program,
    'kb_items',
    'item_name',
    `${setting('BORVIK.ITEMWHOLESALE', 'item_id')}, ${unitOf('base_unit_id')}, ${unitOf('secondary_unit_id')},
     (SELECT tax_code_name FROM kb_tax_code WHERE tax_code_id = item_tax_id),
     (SELECT conversion_rate FROM kb_item_units_mapping WHERE unit_mapping_id = kb_items.unit_mapping_id),
     (SELECT item_category_name FROM kb_item_categories WHERE item_category_id = category_id)`,
  ),
  parties: rowsOf(
    program,
    'kb_names',
    'full_name',
    `${setting('PARTY.CODE', 'name_id')}, ${setting('PARTY.CREDITLIMIT', 'name_id')},
     (SELECT party_group_name FROM kb_party_groups WHERE party_group_id = name_group_id)`,
  ),
});

/** The compared columns that hold the same in every row: what an import loses of them would not show. */
const emptyColumns = (company: ReturnType<typeof everything>): string[] =>
  Object.values(company).flatMap((rows) => {
    // Values are compared as JSON text, so that the `names` arrays count by content. Two rows that
    // both hold null give one value, and the column is reported.
    const values = (column: string) => new Set(rows.map((row) => JSON.stringify(row[column])));
    return Object.keys(rows[0]!).filter((column) => values(column).size === 1);
  });

/**
 * Many values here break when a cell is read as something else: '0012' would lose its zeros as a
 * number, the name starts like a formula and has quotes in it, and the description runs over two
 * lines.
 */
const RICE = {
  itemName: '=Rice "1"',
  itemCode: '0012',
  itemHsnSacCode: '1006.3010',
  itemLocation: 'Shelf 1',
  itemDescription: 'long\ngrain',
  salePricePerUnit: 118.25,
  purchasePricePerUnit: 59,
  minStockQuantity: 3,
  itemTaxTypeSale: 1,
  itemTaxTypePurchase: 1,
  itemAdditionalCess: 1.5,
  discountPercent: 5,
  itemDiscountType: 1,
  stockQuantity: 7.5,
  atPrice: 41,
  wholesalePrice: 100,
  wholesaleMinQty: 12,
};
/**
 * Soap leaves most fields unset and differs in the rest, so that the two rows disagree in every
 * compared column.
 */
const SOAP = { itemName: 'Soap', salePricePerUnit: 10, discountPercent: 2, itemDiscountType: 2, itemTaxTypeSale: 2 };
const ZAHID = {
  fullName: 'Zahid & Co',
  phoneNumber: '+92 (300) 12.34',
  email: 'z+shop@mail.co',
  address: 'Street 1\nLahore',
  shippingAddress: 'Gate 2\nLahore',
  gstinNumber: '21ABCDE1234A1ZF',
  nameCustomerType: 2,
  nameState: 'Goa',
  openingBalance: 12.5,
  balanceType: 'pay',
  partyCode: '007',
  creditLimit: '5000',
};

/** Fills the company with items and parties that have something in every field. */
async function fillCompany(program: Program): Promise<void> {
  const idOf = (sql: string) => Number(program.inFile(sql));
  const baseUnitId = await program.request('UNIT_SAVE', { unitName: 'Maunds', shortName: 'Md' });
  await program.request('CATEGORY_SAVE', { name: 'Rice & flour' });
  // The unit and the category are made first, since the item needs their ids. The highest category
  // id is the one just added.
  const references = {
    baseUnitId: Number(baseUnitId),
    secondaryUnitId: idOf("SELECT unit_id FROM kb_item_units WHERE unit_short_name = 'Kg'"),
    conversionRate: 40,
    itemCategoryId: idOf('SELECT max(item_category_id) FROM kb_item_categories'),
    itemTaxId: idOf("SELECT tax_code_id FROM kb_tax_code WHERE tax_code_name = 'IGST@18%'"),
  };
  for (const item of [{ ...RICE, ...references }, SOAP]) await program.request('ITEMS_SAVE', item, null, null, []);
  // This makes the active flag differ between the two items. Soap must still be among the 2
  // exported rows, for which the old company has `show_inactive_items` switched on.
  program.inFile("UPDATE kb_items SET item_is_active = 0 WHERE item_name = 'Soap'");

  program.inFile("INSERT INTO kb_party_groups (party_group_name) VALUES ('Far')");
  const nameGroupId = idOf('SELECT max(party_group_id) FROM kb_party_groups');
  for (const party of [
    { ...ZAHID, nameGroupId },
    { fullName: 'Ali', openingBalance: 99.99 },
  ])
    await program.page.evaluate((party) => window.borvik.parties.save(party as never), party);
}

test('the lists that are exported make the same items and parties in a new company', async () => {
  const folder = newDataFolder();
  const settings = switchedOn([
    ...['BORVIK.GSTENABLED', 'BORVIK.TINNUMBERENABLED', 'BORVIK.ITEMCATEGORY', 'BORVIK.PARTYGROUP'],
    ...['party_numbering_enabled', 'party_credit_limit_enabled', 'show_inactive_items'],
  ]);
  let file = '';
  const old = await startProgram({
    settings: { ...INDIA, ...settings },
    answers: { chooseSavePath: () => file },
    route: '/',
  });
  await fillCompany(old);
  // Must hold before the comparison at the end means anything: a column that is the same in both
  // rows could be dropped by the import unnoticed.
  expect(emptyColumns(everything(old))).toEqual([]);
  for (const list of ['items', 'parties']) {
    file = join(folder, `${list}.xlsx`);
    await screen.open(`/${list}`);
    await screen.click('Export to Excel');
    await screen.says('2 row(s) exported.');
    await screen.closeToast();
  }

  // Only the country is set for the new company. The import has to bring in tax numbers,
  // categories, groups, codes and limits without those settings being switched on beforehand.
  const anew = await startProgram({ settings: INDIA, answers: { chooseFile: () => file }, route: '/' });
  for (const [list, kind] of [
    ['items', 'Items'],
    ['parties', 'Parties'],
  ]) {
    file = join(folder, `${list}.xlsx`);
    await screen.open(`/utilities/import-${list}`);
    await screen.click('Browse');
    await screen.click(`Check ${kind}`);
    await screen.click(`Import 2 Valid ${kind}`);
    await screen.says('2 of 2 rows imported.');
  }
  expect(everything(anew)).toEqual(everything(old));
});
