import { join } from 'node:path';
import { writeWorkbook } from '@main/testing/workbooks';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from './own-program';
import { newDataFolder, type Program } from './program';

const INDIA = { 'BORVIK.SETTINGUSERCOUNTRY': 'IN' };

/** A price list as shops keep them: a title, headings over two rows, their own words for taxes, and formulas. */
async function writePriceList(file: string, items: number) {
  const taxes = ['18%', 'GST 18%', 'gst@5%', 0.18, 5, 'none'];
  const rows = Array.from({ length: items }, (_, at) => [
    ...[at + 1, `Item ${at + 1}`, ['Spices', 'Soap'][at % 2], 118, { formula: 'D6/2', result: 59 }],
    ...[taxes[at % taxes.length], 10, 'Kg'],
  ]);
  const title = [['Ali & Sons'], ['Price list of 27 December'], []];
  const headings = [
    ['Nr.', 'Item', 'Group', 'Price', null, 'Tax', 'Stock', 'Unit'],
    [null, null, null, 'Sale', 'Purchase'],
  ];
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
  expect(await screen.fieldValue('Row with the headings')).toContain('Row 4: Nr. · Item · Group');
  await screen.click('Check Items');
  await screen.click('Import 24 Valid Items');
  await screen.says('24 of 24 rows imported.');
  await screen.says('Item Category, Item wise Tax');
  await screen.click('View items');
  await screen.says('Spices', await screen.row('Item 1'));
  const taxed = program.inFile(`SELECT group_concat(taxed, ', ') FROM (
    SELECT ifnull(tax_code_name, 'none') || ': ' || count(*) AS taxed
    FROM kb_items LEFT JOIN kb_tax_code ON tax_code_id = item_tax_id GROUP BY tax_code_name ORDER BY 1)`);
  expect(taxed).toBe('GST@18%: 12, GST@5%: 8, none: 4');
});

/** Every field of every item and party, with names in place of ids. */
const everything = async (program: Program) => ({
  items: JSON.parse(
    String(
      program.inFile(`SELECT json_group_array(json_object(
        'name', item_name, 'code', item_code, 'prices', json_array(item_sale_unit_price, item_purchase_unit_price),
        'stock', json_array(item_stock_quantity, round(item_stock_value, 6), item_min_stock_quantity, item_location),
        'category', item_category_name, 'units', (SELECT json_group_array(unit_name || unit_short_name) FROM kb_item_units
          WHERE unit_id IN (kb_items.base_unit_id, kb_items.secondary_unit_id)), 'rate', conversion_rate,
        'tax', json_array(item_hsn_sac_code, tax_code_name, item_tax_type, item_tax_type_purchase,
          item_additional_cess_per_unit), 'discount', json_array(item_discount_type, item_discount),
        'text', item_description, 'active', item_is_active,
        'wholesale', (SELECT setting_value FROM kb_settings WHERE setting_key = 'BORVIK.ITEMWHOLESALE.' || item_id)))
      FROM (SELECT * FROM kb_items ORDER BY item_name) kb_items LEFT JOIN kb_tax_code ON tax_code_id = item_tax_id
        LEFT JOIN kb_item_categories ON item_category_id = category_id
        LEFT JOIN kb_item_units_mapping USING (unit_mapping_id) WHERE item_type = 1`),
    ),
  ),
  parties: JSON.parse(
    String(
      program.inFile(`SELECT json_group_array(json_array(full_name, phone_number, email, round(amount, 6), address,
        name_shipping_address, party_group_name, name_tin_number, name_gstin_number, name_state, name_customer_type,
        (SELECT setting_value FROM kb_settings WHERE setting_key = 'PARTY.CODE.' || name_id),
        (SELECT setting_value FROM kb_settings WHERE setting_key = 'PARTY.CREDITLIMIT.' || name_id)))
      FROM (SELECT * FROM kb_names ORDER BY full_name) JOIN kb_party_groups ON party_group_id = name_group_id
      WHERE name_type = 1`),
    ),
  ),
});

test('the lists that are exported make the same items and parties in a new company', async () => {
  const folder = newDataFolder();
  const switches = ['GSTENABLED', 'ITEMWISETAXENABLED', 'TINNUMBERENABLED', 'ITEMCATEGORY', 'PARTYGROUP'];
  const old = await startProgram({
    settings: {
      ...INDIA,
      ...switchedOn(switches.map((key) => `BORVIK.${key}`)),
      ...switchedOn(['party_numbering_enabled', 'party_credit_limit_enabled', 'show_inactive_items']),
    },
    answers: { chooseSavePath: () => join(folder, `${screenName}.xlsx`) },
    route: '/items',
  });
  let screenName = 'items';
  const unit = { unitName: 'Maunds', shortName: 'Md' };
  const baseUnitId = await old.request('UNIT_SAVE', unit);
  const category = (await old.request('CATEGORY_SAVE', { name: 'Rice & flour' })) as { id: number };
  const taxId = Number(old.inFile("SELECT tax_code_id FROM kb_tax_code WHERE tax_code_name = 'IGST@18%'"));
  const rice = {
    itemName: '=Rice "1"',
    itemCode: '0012',
    itemHsnSacCode: '1006.3010',
    itemLocation: 'Shelf 1',
    itemDescription: 'long\ngrain',
    itemCategoryId: category.id,
    baseUnitId: baseUnitId as number,
    secondaryUnitId: 9,
    conversionRate: 40,
    salePricePerUnit: 118.25,
    purchasePricePerUnit: 59,
    minStockQuantity: 3,
    itemTaxId: taxId,
    itemTaxTypeSale: 1,
    itemTaxTypePurchase: 2,
    itemAdditionalCess: 1.5,
    discountPercent: 5,
    itemDiscountType: 1,
    stockQuantity: 7.5,
    atPrice: 41,
    wholesalePrice: 100,
    wholesaleMinQty: 12,
  };
  await old.request('ITEMS_SAVE', rice, null, null, []);
  await old.request(
    'ITEMS_SAVE',
    {
      itemName: 'Soap',
      salePricePerUnit: 10,
      discountPercent: 2,
      itemDiscountType: 2,
      itemTaxTypeSale: 1,
      itemTaxTypePurchase: 1,
    },
    null,
    null,
    [],
  );
  old.inFile("UPDATE kb_items SET item_is_active = 0 WHERE item_name = 'Soap'");
  const saveParty = (party: object) => old.page.evaluate((party) => window.borvik.parties.save(party as never), party);
  old.inFile("INSERT INTO kb_party_groups (party_group_name) VALUES ('Far')");
  const groupId = Number(old.inFile('SELECT max(party_group_id) FROM kb_party_groups'));
  await saveParty({
    fullName: 'Zahid & Co',
    phoneNumber: '+92 (300) 12.34',
    email: 'z+shop@mail.co',
    address: 'Street 1\nLahore',
    shippingAddress: 'Gate 2\nLahore',
    gstinNumber: '21ABCDE1234A1ZF',
    nameCustomerType: 2,
    nameState: 'Goa',
    nameGroupId: groupId,
    openingBalance: 12.5,
    balanceType: 'pay',
    partyCode: '007',
    creditLimit: '5000',
  });
  await saveParty({ fullName: 'Ali', openingBalance: 99.99 });
  const before = await everything(old);
  await screen.open('/parties');
  await screen.open('/items');
  await screen.click('Export to Excel');
  await screen.says('row(s) exported');
  screenName = 'parties';
  await screen.open('/parties');
  await screen.click('Export to Excel');
  await screen.says('2 row(s) exported');

  const chosen = { file: 'items' };
  const anew = await startProgram({
    settings: INDIA,
    answers: { chooseFile: () => join(folder, `${chosen.file}.xlsx`) },
    route: '/utilities/import-items',
  });
  await screen.click('Browse');
  await screen.click('Check Items');
  await screen.click('Import 2 Valid Items');
  await screen.says('2 of 2 rows imported.');
  chosen.file = 'parties';
  await screen.open('/utilities/import-parties');
  await screen.click('Browse');
  await screen.click('Check Parties');
  await screen.click('Import 2 Valid Parties');
  await screen.says('2 of 2 rows imported.');
  expect(await everything(anew)).toEqual(before);
});
