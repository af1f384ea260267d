/*
 * Checks the global search on a fresh company database in each test, filled by the small insert
 * helpers below. The tests go from what a hit shows, through how the text is matched, to order,
 * limits and rights. User roles are switched on only in the last test. The data source and the
 * signed-in user are shared by the whole process, so both are reset after each test and cannot
 * leak into the next.
 */
import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { type DataSource, setDataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import { compareNames } from '@shared/format/compare-texts';
import { PermissionType, SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { searchGlobal } from './search-global';

const SALE = 1;
const PURCHASE = 2;
const PARTY_TRANSFER = 50;

let company: DataSource;

beforeEach(() => {
  company = newCompany();
  setDataSource(company);
});

afterEach(() => {
  clearCurrentLoggedUser();
  setDataSource(undefined);
  company.destroy();
});

/**
 * Answers the new row's id as a plain number, to be used as a document's party and compared with
 * the id of a hit.
 */
const addParty = (name: string, phone = '', balance = 0): number =>
  Number(
    company.run('INSERT INTO kb_names (full_name, phone_number, amount) VALUES (?, ?, ?)', name, phone, balance)
      .lastInsertRowid,
  );

interface Document {
  type?: number;
  party?: number;
  reference?: string;
  date?: string;
  cash?: number;
  author?: number;
}

/**
 * The balance is fixed at 1000, so the total shown is 1000 plus the cash: 0.5 gives Rs. 1,000.50.
 * Documents share one date unless a test sets it, and then the id decides their order.
 */
const addDocument = ({ type = SALE, party, reference = '', date = '2024-03-05', cash = 0, author }: Document): void => {
  company.run(
    `INSERT INTO kb_transactions (txn_type, txn_name_id, txn_ref_number_char, txn_date, txn_cash_amount,
       txn_balance_amount, created_by)
     VALUES (?, ?, ?, ?, ?, 1000, ?)`,
    type,
    party,
    reference,
    `${date} 00:00:00`,
    cash,
    author,
  );
};

const titles = (hits: { title: string }[]): string[] => hits.map(({ title }) => title);

test('hits say what they are', () => {
  const party = addParty('Hamid Stores', '0300 1234567', -12.5);
  // The stock is stored as 0.30000000000000004 and must be shown as 0.3. The repair is of item
  // type 3, so its stock of 7 must not be shown at all.
  company.run(
    `INSERT INTO kb_items (item_name, item_code, item_sale_unit_price, item_stock_quantity, item_type)
     VALUES ('Hamid rice', 'R1', 99.999, 0.1 + 0.2, 1), ('Hamid repair', NULL, NULL, 7, 3)`,
  );
  // The first two documents are found through their party, the third only through its description.
  // Their dates fall from one to the next, which is the order expected below.
  addDocument({ party, reference: 'INV-7', cash: 0.5 });
  addDocument({ type: PARTY_TRANSFER, party, date: '2024-03-04' });
  addDocument({ type: 3, reference: '', date: '2024-01-01' });
  company.run("UPDATE kb_transactions SET txn_description = 'paid by hamid' WHERE txn_type = 3");

  // Blanks around the text and the case of its letters must not matter.
  const found = searchGlobal(company, ' hamid ');
  expect(found.parties).toEqual([
    { type: 'party', id: party, title: 'Hamid Stores', subtitle: 'Phone: 0300 1234567 | Balance: Rs. -12.50' },
  ]);
  expect(found.items.map(({ title, subtitle }) => [title, subtitle])).toEqual([
    ['Hamid repair', 'Code: N/A | Price: Rs. 0.00'],
    ['Hamid rice', 'Code: R1 | Price: Rs. 100.00 | Stock: 0.3'],
  ]);
  // The transfer and the payment have no number, so their titles have no #, and the payment has no
  // party, so its subtitle starts with the date.
  expect(found.transactions.map(({ txnType, title, subtitle }) => [txnType, title, subtitle])).toEqual([
    [SALE, 'Sale #INV-7', 'Hamid Stores | 05/03/2024 | Rs. 1,000.50'],
    [PARTY_TRANSFER, 'Party to Party [Received]', 'Hamid Stores | 04/03/2024 | Rs. 1,000.00'],
    [3, 'Payment In', '01/01/2024 | Rs. 1,000.00'],
  ]);
});

test('the text is taken letter by letter', () => {
  // As wildcards, the % in '50%' would also find 500, and the _ in 'A_b' would also find axb. The
  // backslash is tested because the queries use it as their escape sign.
  for (const reference of ['50%OFF', '500', 'a_b', 'axb', 'c\\d']) addDocument({ reference });
  const references = (text: string) => titles(searchGlobal(company, text).transactions);
  expect(references('50%')).toEqual(['Sale #50%OFF']);
  expect(references('A_b')).toEqual(['Sale #a_b']);
  expect(references('c\\d')).toEqual(['Sale #c\\d']);
  // Blank text finds nothing whatever the limit, instead of matching every record.
  expect(searchGlobal(company, '  ', 50)).toEqual({ parties: [], items: [], transactions: [] });
});

test('a blank that was typed twice, or copied from a web page, hides nothing', () => {
  // The name is stored with two blanks and sought with one. The document has no such text of its
  // own and is found through its party.
  addDocument({ party: addParty('Hamid  Stores'), reference: '7' });
  // The item name holds a no-break space, which an ordinary blank has to find.
  company.run("INSERT INTO kb_items (item_name) VALUES ('Stores\u00a0ledger')");
  // Counts the hits in the order parties, items, transactions.
  const found = (text: string) => Object.values(searchGlobal(company, text)).map((hits) => hits.length);
  expect(found('hamid stores')).toEqual([1, 0, 1]);
  expect(found('stores   ledger')).toEqual([0, 1, 0]);
});

test('an apostrophe is found however it is written, and in a note as it stands', () => {
  const party = addParty("Ali's Optics");
  addDocument({ party });
  // The party is stored with the straight apostrophe and the item with the curly one, and either
  // spelling has to find both.
  company.run("INSERT INTO kb_items (item_name) VALUES ('Ali’s lens')");
  company.run("UPDATE kb_transactions SET txn_description = 'Lina’s'");
  const found = (text: string) => Object.values(searchGlobal(company, text)).map((hits) => hits.length);
  // The third number is 1 for both spellings of Ali because the document belongs to that party.
  // Lina’s stands only in the note, which is compared as it was typed.
  expect(['ali’s', "ali's", 'lina’s'].map(found)).toEqual([
    [1, 1, 1],
    [1, 1, 1],
    [0, 0, 1],
  ]);
});

test('a document is found by its number as printed', () => {
  // The prefix has no firm, as the search joins it to a document by its id alone.
  company.run(
    "INSERT INTO kb_prefix (prefix_id, prefix_firm_id, prefix_txn_type, prefix_value) VALUES (9, NULL, 1, 'INV-')",
  );
  for (const reference of ['7', '8']) addDocument({ reference });
  company.run('UPDATE kb_transactions SET txn_prefix_id = 9');
  // 'inv-7' runs across the prefix and the number, so it is found only because the two are joined
  // before they are compared.
  expect(titles(searchGlobal(company, 'inv-7').transactions)).toEqual(['Sale #INV-7']);
  expect(titles(searchGlobal(company, '8').transactions)).toEqual(['Sale #INV-8']);
});

test('what the search itself shows is found again', () => {
  const party = addParty('Hamid', '03005475329');
  addParty('Omar', '0300-547 5330');
  // 2170 and 21 are there to show that a number after # has to match as a whole.
  for (const reference of ['217', '2170', '21']) addDocument({ party, reference });
  addDocument({ party, reference: '217', type: PURCHASE });
  const documents = (text: string) => titles(searchGlobal(company, text).transactions);
  expect(documents('sale #217')).toEqual(['Sale #217']);
  // Without a word before the # every type is meant. Both documents have the same date, so the
  // purchase, entered later, comes first.
  expect(documents('#217')).toEqual(['Purchase #217', 'Sale #217']);
  const parties = (text: string) => titles(searchGlobal(company, text).parties);
  // Blanks and hyphens do not count on either side: here the text sought has one, in the next case
  // the stored number does.
  expect(parties('0300 5475329')).toEqual(['Hamid']);
  expect(parties('03005475330')).toEqual(['Omar']);
  // Stored without the leading zero, this number must still be found by a text that has it.
  addParty('Zain', '3005475331');
  expect(parties('0300-5475331')).toEqual(['Zain']);
});

test('lists are short and in order', () => {
  // The padded numbers make the order of the names that of the numbers. With the two parties
  // below, 302 names contain 'arty', more than the 200 asked for.
  for (let number = 0; number < 300; number++) addParty(`Party ${String(number).padStart(3, '0')}`);
  addParty('Zaid party');
  addParty('a party');
  expect(searchGlobal(company, 'party').parties).toHaveLength(5);
  const all = titles(searchGlobal(company, 'arty', 200).parties);
  expect(all).toHaveLength(200);
  // The order made by the database has to agree with the one that compareNames gives.
  expect(all).toEqual(all.toSorted(compareNames));

  for (const [date, reference] of [
    ['2024-01-01', 'N1'],
    ['2024-02-01', 'N2'],
    ['2024-02-01', 'N3'],
  ] as const) {
    addDocument({ date, reference });
  }
  // The limit 2.9 is cut to 2. N2 and N3 share a date, so the later entry leads, and the older N1
  // drops out.
  expect(titles(searchGlobal(company, 'n', 2.9).transactions)).toEqual(['Sale #N3', 'Sale #N2']);
});

test('with user roles on, everybody finds only what is theirs to see', () => {
  // Sets the view right of the salesman's role for one resource, replacing the one it had.
  const right = (resource: string, view: number) =>
    company.run(
      `UPDATE urp_permissions SET permission_view = ? WHERE permission_role_id = ?
         AND permission_resource_id = (SELECT resource_id FROM urp_resources WHERE resource_name = ?)`,
      view,
      SALESMAN_ROLE_ID,
      resource,
    );
  // From here on each search depends on the rights of the user who is signed in.
  company.run("INSERT OR REPLACE INTO kb_settings (setting_key, setting_value) VALUES ('BORVIK.URPENABLED', '1')");
  company.run(
    "INSERT INTO urp_users (user_id, user_name, user_passcode, user_role_id) VALUES (7, 'Ali', 'x', 3), (8, 'Omar', 'x', 3)",
  );
  setCurrentLoggedUser({ userId: 7, roleId: SALESMAN_ROLE_ID, userName: 'Ali' });
  const party = addParty('Hamid', '1', 500);
  company.run("INSERT INTO kb_items (item_name) VALUES ('Hamid rice')");
  // Four documents of the same date, of which the salesman may see just the first. The others fall
  // away because of their author or their type.
  addDocument({ party, reference: 'mine', author: 7 });
  addDocument({ party, reference: 'his', author: 8 });
  addDocument({ party, reference: 'bill', type: PURCHASE, author: 7 });
  addDocument({ party, type: PARTY_TRANSFER, author: 7 });

  // With a limit of 1, the sale is found only if rights are applied before the limit: the three
  // hidden documents have higher ids and would otherwise take the only place.
  const found = searchGlobal(company, 'hamid', 1);
  expect(found.parties.map(({ subtitle }) => subtitle)).toEqual(['Phone: 1']);
  expect(titles(found.items)).toEqual(['Hamid rice']);
  expect(titles(found.transactions)).toEqual(['Sale #mine']);

  right('SALE', PermissionType.TotalAllowed);
  right('PARTY_BALANCE', PermissionType.TotalAllowed);
  right('ITEM', PermissionType.NotAllowed);
  const more = searchGlobal(company, 'hamid');
  expect(more.parties.map(({ subtitle }) => subtitle)).toEqual(['Phone: 1 | Balance: Rs. 500.00']);
  // A salesman can open only his own documents whatever his right, so he finds no others.
  expect([more.items, titles(more.transactions)]).toEqual([[], ['Sale #mine']]);

  // Restricted leaves a user the parties he entered himself. This one has no creator, so it stays
  // hidden until the update below names user 7.
  right('PARTY', PermissionType.Restricted);
  expect(searchGlobal(company, 'hamid').parties).toEqual([]);
  company.run('UPDATE kb_names SET created_by = 7 WHERE name_id = ?', party);
  expect(titles(searchGlobal(company, 'hamid').parties)).toEqual(['Hamid']);
  right('PARTY', PermissionType.NotAllowed);
  expect(searchGlobal(company, 'hamid').parties).toEqual([]);
  // With roles on and nobody signed in, nothing may be found.
  clearCurrentLoggedUser();
  expect(searchGlobal(company, 'hamid')).toEqual({ parties: [], items: [], transactions: [] });
});
