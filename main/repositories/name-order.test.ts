import { loadStockSummary } from '@main/data-loader/stock-summary';
import type { DataSource } from '@main/db/data-source';
import { addRow } from '@main/testing/documents';
import { openCompanyForTests } from '@main/testing/open-company';
import { expect, test } from 'vitest';
import { listItemCategories } from './items/categories';
import { listItems } from './items/item-list';
import { listPartiesOfGroup, listPartyGroups } from './parties/party-groups';
import { fetchAllNameRecords } from './parties/party-records';
import { searchGlobal } from './search/search-global';

const NAMES = ['Zeta stores', 'PVC stores', 'ali stores', 'Paint stores'];
const IN_ORDER = ['ali stores', 'Paint stores', 'PVC stores', 'Zeta stores'];

const ALL = { fromDate: '', toDate: '', categoryId: 0, showOnlyActiveItems: false, showOnlyStockItem: false };

const company = openCompanyForTests();

test.each<[string, (db: DataSource) => unknown[]]>([
  ['parties', (db) => fetchAllNameRecords(db).map(({ fullName }) => fullName)],
  ['the parties of a group', (db) => listPartiesOfGroup(db, 50).map(({ fullName }) => fullName)],
  ['party groups', (db) => listPartyGroups(db).map(({ name }) => name)],
  ['items', (db) => listItems(db).map(({ itemName }) => itemName)],
  ['item categories', (db) => listItemCategories(db).map(({ name }) => name)],
  ['the parties of a search', (db) => searchGlobal(db, 'stores').parties.map(({ title }) => title)],
  ['the items of a search', (db) => searchGlobal(db, 'stores').items.map(({ title }) => title)],
  ['products in the stock report', (db) => loadStockSummary(db, ALL).map(({ itemName }) => itemName)],
])('%s are listed by name, whatever its case', (_what, list) => {
  NAMES.forEach((name, place) => {
    addRow(company(), 'kb_party_groups', { party_group_id: 50 + place, party_group_name: name });
    addRow(company(), 'kb_names', { full_name: name, name_type: 1, name_group_id: 50, amount: 0 });
    addRow(company(), 'kb_item_categories', { item_category_id: 50 + place, item_category_name: name });
    addRow(company(), 'kb_items', { item_name: name, item_type: 1, category_id: 50 });
  });
  expect(list(company()).filter((name) => NAMES.includes(String(name)))).toEqual(IN_ORDER);
});
