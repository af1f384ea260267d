import { setDataSource } from '@main/db/data-source';
import { findPartyIdByName } from '@main/repositories/parties/party-names';
import { ask, openCompanyForTests, signInAs } from '@main/testing/open-company';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { PRIMARY_ADMIN_ROLE_ID, SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, describe, expect, it } from 'vitest';
import { registerPartiesIpc } from '.';

beforeAll(registerPartiesIpc);
const company = openCompanyForTests();

async function save(party: PartySavePayload | string): Promise<number> {
  const answer = await ask('parties:save', typeof party === 'string' ? { fullName: party } : party);
  if (!answer.success) throw new Error(answer.error);
  return answer.data.nameId;
}

const read = async (partyId: number) => (await ask('parties:getById', partyId))!;
const errorOf = (answer: object) => ('error' in answer ? answer.error : undefined);
const count = (table: string) => company().get<{ rows: number }>(`SELECT count(*) AS rows FROM ${table}`)!.rows;

function addDocument(partyId: number, type: number, columns: Record<string, unknown> = {}): number {
  const row = { txn_name_id: partyId, txn_type: type, txn_date: '2024-05-10 00:00:00', ...columns };
  const { lastInsertRowid } = company().run(
    `INSERT INTO kb_transactions (${Object.keys(row)}) VALUES (${Object.keys(row).map(() => '?')})`,
    ...Object.values(row),
  );
  return Number(lastInsertRowid);
}

describe('a new party', () => {
  it('is stored with everything that was sent, under either name', async () => {
    const answer = await ask('parties:save', {
      name: ' Hamid Stores ',
      phone: ' 0300 1 ',
      email: 'h@example.com',
      billingAddress: 'Mall Road',
      shippingAddress: 'Depot',
      gstin: '29ABC',
      state: 'Sindh',
      pan: 'P1',
      customerType: 1,
      nameGroupId: '',
      amount: -500,
      partyCode: ' AB\t12 ',
      creditLimit: '1500.456',
    });
    const data = {
      nameId: expect.any(Number),
      fullName: 'Hamid Stores',
      phoneNumber: '0300 1',
      email: 'h@example.com',
      address: 'Mall Road',
      nameShippingAddress: 'Depot',
      gstinNumber: '29ABC',
      nameState: 'Sindh',
      tinNumber: 'P1',
      nameCustomerType: 1,
      nameGroupId: 1,
      nameType: 1,
      amount: -500,
    };
    expect(answer).toEqual({ success: true, message: 'Party created successfully', data });
    const [listed] = await ask('parties:getList');
    expect(listed).toEqual({ ...data, partyCode: 'AB 12' });
    expect(await ask('PARTY_EXTRA_GET_ALL')).toEqual({ [listed!.nameId]: { code: 'AB 12', creditLimit: 1500.46 } });
  });

  it.each<[PartySavePayload, refusal: object]>([
    [{ fullName: ' ', name: 'Ali' }, { error: ErrorCode.ERROR_NAME_EMPTY }],
    [{ name: 'hamid ' }, { error: ErrorCode.ERROR_NAME_ALREADY_EXISTS }],
    [{ name: 'ÇELİK', partyCode: 'a-1' }, { error: ErrorCode.ERROR_NAME_ALREADY_EXISTS }],
    [
      { name: 'Ali', partyCode: ' a-1' },
      { error: 'Party code "a-1" is already used by Hamid. Enter a different code.', field: 'partyCode' },
    ],
    [{ name: 'Ali', openingBalance: 'much' }, { error: 'Opening balance must be a number' }],
    [{ name: 'Ali', nameGroupId: 99 }, { error: 'FOREIGN KEY constraint failed' }],
  ])('%j is refused', async (party, refusal) => {
    await save({ name: 'Hamid', partyCode: 'A-1' });
    await save('çeli̇k');
    expect(await ask('parties:save', party)).toEqual({ success: false, ...refusal });
    expect(await ask('parties:getList')).toHaveLength(2);
  });

  it('may have the name of a category or the code of a party that is gone, and takes its turn', async () => {
    company().run("INSERT INTO kb_names (full_name, name_type) VALUES ('Flowers', 2)");
    company().run("INSERT INTO kb_settings (setting_key, setting_value) VALUES ('PARTY.CODE.999', 'GONE')");
    const answers = await Promise.all([
      ask('parties:save', { name: 'Flowers', openingBalance: 'x' }),
      ask('parties:save', { name: 'Flowers', partyCode: 'gone' }),
      ask('parties:save', { name: 'FLOWERS' }),
    ]);
    expect(answers.map(errorOf)).toEqual([
      'Opening balance must be a number',
      undefined,
      ErrorCode.ERROR_NAME_ALREADY_EXISTS,
    ]);
  });
});

describe('a change of a party', () => {
  const stored: PartySavePayload = { name: 'Hamid', phone: '0300', state: 'Sindh', partyCode: 'A-1', creditLimit: 50 };

  it.each<[PartySavePayload, changed: object, extras?: object]>([
    [{}, {}],
    [{ phone: null, state: undefined, partyCode: undefined, nameGroupId: null, amount: 900 }, {}],
    [
      { phone: '', address: ' New ' },
      { phoneNumber: '', address: 'New' },
    ],
    [{ fullName: 'HAMID', partyCode: 'a-1' }, { fullName: 'HAMID' }, { code: 'a-1', creditLimit: 50 }],
    [{ partyCode: null, creditLimit: 7 }, {}, { code: '', creditLimit: 7 }],
    [{ partyCode: 'x'.repeat(50), creditLimit: -5 }, {}, { code: 'x'.repeat(40), creditLimit: 0 }],
    [{ partyCode: '', creditLimit: '' }, {}, undefined],
  ])('%j', async (sent, changed, ...extras) => {
    const partyId = await save(stored);
    // As old files have it.
    company().run('UPDATE kb_names SET name_group_id = NULL');
    const before = await read(partyId);
    const { openingBalance, openingBalanceType, openingBalanceDate, ...party } = before;
    expect(await ask('parties:update', partyId, sent)).toEqual({
      success: true,
      message: 'Party updated',
      data: { ...party, ...changed },
    });
    const expected = extras.length > 0 ? extras[0] : { code: 'A-1', creditLimit: 50 };
    expect((await ask('PARTY_EXTRA_GET_ALL'))[partyId]).toEqual(expected);
  });

  it.each<[PartySavePayload, refusal: string]>([
    [{ name: ' ' }, ErrorCode.ERROR_NAME_EMPTY],
    [{ name: ' ALI' }, ErrorCode.ERROR_NAME_ALREADY_EXISTS],
    [{ name: '\u202bALI\u202c\u200f' }, ErrorCode.ERROR_NAME_ALREADY_EXISTS],
    [{ phone: '1', partyCode: 'ALI-1' }, 'Party code "ALI-1" is already used by Ali. Enter a different code.'],
    [{ phone: '1', openingBalance: 'x' }, 'Opening balance must be a number'],
  ])('%j is refused and changes nothing', async (sent, refusal) => {
    const partyId = await save(stored);
    await save({ name: 'Ali', partyCode: 'ali-1' });
    const before = await read(partyId);
    expect(await ask('parties:update', partyId, sent)).toMatchObject({ success: false, error: refusal });
    expect(await read(partyId)).toEqual(before);
  });

  it('leaves a name that old files hold twice to the older party', async () => {
    const older = await save('Acme');
    const newer = await save('Beta');
    company().run("UPDATE kb_names SET full_name = 'acme' WHERE name_id = ?", newer);
    expect(errorOf(await ask('parties:update', newer, { name: 'acme' }))).toBe(ErrorCode.ERROR_NAME_ALREADY_EXISTS);
    expect(await ask('parties:update', newer, { phone: '1' })).toMatchObject({ success: true });
    expect(await ask('parties:update', older, { name: 'ACME' })).toMatchObject({ success: true });
    expect(errorOf(await ask('parties:update', 999, { name: 'X' }))).toBe('Party not found');
  });

  it('takes names that read the same for one, but leaves old ones apart that differ in nothing else', async () => {
    const taken = { success: false, error: ErrorCode.ERROR_NAME_ALREADY_EXISTS };
    const older = await save("Ali's Optics");
    for (const sign of '’‘ʼ`´')
      expect(await ask('parties:save', { name: `ALI${sign}s\u00a0 Optics` })).toMatchObject(taken);
    const newer = await save('Beta');
    company().run("UPDATE kb_names SET full_name = 'Ali’s  Optics' WHERE name_id = ?", newer);
    expect(await ask('parties:update', newer, { name: 'Ali’s  Optics', phone: '1' })).toMatchObject({ success: true });
    expect(await ask('parties:update', older, { name: 'Ali’s  Optics' })).toMatchObject(taken);
    expect(await ask('parties:save', { name: 'জ\u09df' })).toMatchObject({ success: true });
    expect(await ask('parties:save', { name: 'জ\u09af\u09bc' })).toMatchObject(taken);
    expect(['ali’s  optics', "ali's optics", 'Ali`s Optics'].map((name) => findPartyIdByName(company(), name))).toEqual(
      [newer, older, older],
    );
  });
});

describe('an opening balance', () => {
  const opening = (partyId: number) =>
    company().get<Record<string, unknown>>(
      `SELECT txn_id AS id, txn_type AS type, txn_date AS date, substr(txn_due_date, 1, 10) AS due,
         txn_current_balance AS open, txn_payment_status AS status, txn_description AS description,
         txn_firm_id AS firm, txn_date_modified AS modified
       FROM kb_transactions WHERE txn_name_id = ?`,
      partyId,
    );

  it.each<[PartySavePayload, balance: number]>([
    [{ openingBalance: 0 }, 0],
    [{ openingBalance: -300, balanceType: 'pay' }, -300],
    [{ openingBalance: '300', amount: 7 }, 300],
    [{ openingBalance: '', amount: '-2.5' }, -2.5],
  ])('of a new party: %j', async (sent, balance) => {
    const partyId = await save({ name: 'Ali', ...sent });
    expect((await read(partyId)).amount).toBe(balance);
    expect(opening(partyId)?.type).toBe(balance === 0 ? undefined : balance > 0 ? 5 : 6);
  });

  it('keeps the day it was made, and its text until the next change', async () => {
    company().run("INSERT INTO kb_firms (firm_name) VALUES ('Khan Traders')");
    const partyId = await save({ name: 'Ali', openingBalance: 100, openingBalanceDate: '2024-01-01T10:00' });
    const today = new Date().toLocaleDateString('sv');
    const first = opening(partyId);
    expect(first).toMatchObject({ date: '2024-01-01 00:00:00', due: today, open: 100, status: 1, firm: 1 });
    expect(first).toMatchObject({ description: 'Receivable opening balance' });
    company().run("UPDATE kb_transactions SET txn_date_modified = 'then'");
    await ask('parties:update', partyId, { openingBalance: 100, openingBalanceDate: '2024-01-01' });
    await ask('parties:update', partyId, { openingBalance: 100 });
    expect(opening(partyId)).toEqual({ ...first, modified: 'then' });

    await ask('parties:update', partyId, { openingBalance: 40, balanceType: 'pay', openingBalanceDate: '2024-02-01' });
    expect(opening(partyId)).toMatchObject({
      id: first!.id,
      type: 6,
      date: '2024-02-01 00:00:00',
      due: today,
      open: 40,
    });
    expect(await read(partyId)).toMatchObject({
      amount: -40,
      openingBalance: 40,
      openingBalanceType: 'pay',
      openingBalanceDate: '2024-02-01',
    });
    await ask('parties:update', partyId, { openingBalance: 0 });
    expect(opening(partyId)).toMatchObject({ type: 6, open: 0, status: 3 });
  });

  it.each<[linked: number, wanted: number, open: number | string, status?: number]>([
    [30, 80, 50, 2],
    [30, 30, 0, 3],
    [30, 20, 'The opening balance cannot be lower than 30, the amount already linked to payments.'],
    [0.3, 0.3, 0, 3],
    [70.1, 70.1, 0, 3],
    [0.3, 0.2, 'The opening balance cannot be lower than 0.3, the amount already linked to payments.'],
  ])('of 100 with %d linked, changed to %d', async (linked, wanted, open, status) => {
    const partyId = await save({ name: 'Ali', phone: '1', openingBalance: 100 });
    // As payments leave it, one after another.
    company().run(
      'UPDATE kb_transactions SET txn_current_balance = 100.0 - ? / 3 - ? / 3 - ? / 3',
      linked,
      linked,
      linked,
    );
    const answer = await ask('parties:update', partyId, { phone: '2', openingBalance: wanted });
    if (typeof open === 'number') expect(opening(partyId)).toMatchObject({ open, status });
    else {
      expect(errorOf(answer)).toBe(`${open} Unlink those payments first.`);
      expect(await read(partyId)).toMatchObject({ phoneNumber: '1', amount: 100 });
    }
  });

  it('keeps its side while a payment is linked', async () => {
    const partyId = await save({ name: 'Ali', openingBalance: 500 });
    company().run('UPDATE kb_transactions SET txn_current_balance = 100');
    const change = (balanceType: 'pay' | 'receive') =>
      ask('parties:update', partyId, { openingBalance: 900, balanceType });
    expect(errorOf(await change('pay'))).toContain('Unlink them (Payment History) first, then change who owes it.');
    expect(await read(partyId)).toMatchObject({ amount: 500, openingBalanceType: 'receive' });
    expect(await change('receive')).toMatchObject({ success: true });
  });

  it('is deleted alone only while no payment is linked', async () => {
    const [partyId, other] = [await save({ name: 'Ali', openingBalance: 100 }), await save('Hamid')];
    const txnId = opening(partyId)!.id as number;
    const remove = (id: number, nameId?: number) => ask('PARTY_OPENING_BALANCE_DELETE', id, nameId ? { nameId } : null);
    const notFound = 'This opening balance was not found for this party.';
    expect(errorOf(await remove(txnId, other))).toBe(notFound);
    expect(errorOf(await remove(addDocument(partyId, 1)))).toBe(notFound);

    const linked = 'Payments are linked to this opening balance. Unlink them (Payment History) first, then delete it.';
    company().run('UPDATE kb_transactions SET txn_current_balance = 99.99 WHERE txn_id = ?', txnId);
    expect(errorOf(await remove(txnId))).toBe(linked);
    company().run('UPDATE kb_transactions SET txn_current_balance = 99.996 WHERE txn_id = ?', txnId);
    company().run('INSERT INTO kb_txn_links (txn_links_txn_2_id) VALUES (?)', txnId);
    expect(errorOf(await remove(txnId))).toBe(linked);
    company().run('DELETE FROM kb_txn_links');
    expect(await remove(txnId)).toEqual({ success: true, message: ErrorCode.ERROR_TXN_DELETE_SUCCESS });
    expect((await read(partyId)).amount).toBe(0);
  });
});

describe('deleting a party', () => {
  it('takes with it what belongs to it', async () => {
    const partyId = await save({ name: 'Ali', openingBalance: 100, partyCode: 'A', creditLimit: 5 });
    company().db.exec(`
      INSERT INTO kb_items (item_id, item_name) VALUES (1, 'Tea');
      INSERT INTO kb_party_item_rate (party_item_rate_item_id, party_item_rate_party_id) VALUES (1, ${partyId});
      INSERT INTO kb_udf_values (udf_ref_id, udf_value_field_type) VALUES (${partyId}, 2), (${partyId}, 3)`);
    expect(await ask('PARTY_CAN_DELETE', partyId)).toEqual({ ok: true });
    expect(await ask('parties:delete', partyId)).toEqual({ success: true, message: 'Party deleted', affected: 1 });
    expect(['kb_transactions', 'kb_party_item_rate', 'kb_udf_values'].map(count)).toEqual([0, 0, 1]);
    expect([await ask('parties:getById', partyId), await ask('PARTY_EXTRA_GET_ALL')]).toEqual([null, {}]);
    expect(errorOf(await ask('parties:delete', partyId))).toBe(ErrorCode.ERROR_NAME_DELETE_FAILED);
  });

  it.each<[string, (partyId: number) => unknown, refusal?: string]>([
    ['a sale', (id) => addDocument(id, 1)],
    ['a payment', (id) => addDocument(id, 3)],
    ['a sale order', (id) => addDocument(id, 24)],
    [
      'a document of a closed book',
      (id) => company().run('INSERT INTO kb_closed_link_txn_table (txn_links_closed_txn_name_id) VALUES (?)', id),
    ],
    [
      'a link to its opening balance',
      () => company().run('INSERT INTO kb_txn_links (txn_links_txn_1_id) SELECT txn_id FROM kb_transactions'),
      'This party is still referenced by other records and cannot be deleted.',
    ],
  ])('is refused because of %s', async (_what, use, refusal = ErrorCode.ERROR_NAME_DELETE_FAILED) => {
    const partyId = await save({ name: 'Ali', openingBalance: 100, partyCode: 'A' });
    use(partyId);
    const stored = count('kb_transactions');
    expect(await ask('parties:delete', partyId)).toEqual({ success: false, error: refusal });
    expect(count('kb_transactions')).toBe(stored);
    expect(await ask('PARTY_EXTRA_GET_ALL')).toEqual({ [partyId]: { code: 'A', creditLimit: 0 } });
  });
});

it('counts the sales of a party that are past their due day', async () => {
  const partyId = await save('Ali');
  const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toLocaleDateString('sv');
  const due = (days: number, open: number, type = 1) =>
    addDocument(partyId, type, { txn_due_date: `${daysAgo(days)} 10:00:00`, txn_current_balance: open });
  expect(await ask('PARTY_OVERDUE_GET', partyId)).toEqual({ count: 0, amount: 0, oldestDays: 0 });
  due(1, 100);
  due(10, 50.555);
  due(0, 7);
  due(30, 0);
  due(30, 7, 2);
  expect(await ask('PARTY_OVERDUE_GET', partyId)).toEqual({ count: 2, amount: 150.56, oldestDays: 10 });
});

it.each([
  ['disk is full', 'disk is full'],
  ['', 'Failed to update the party'],
])('an update that fails with "%s" answers "%s"', async (message, error) => {
  const partyId = await save('Ali');
  company().run(`CREATE TRIGGER fails BEFORE UPDATE ON kb_names BEGIN SELECT raise(ABORT, '${message}'); END`);
  expect(await ask('parties:update', partyId, { phone: '1' })).toEqual({ success: false, error });
});

it('groups and opening balances tell why they could not be changed too, a party only that it was not deleted', async () => {
  const partyId = await save({ name: 'Ali', openingBalance: 5 });
  company().run("INSERT INTO kb_party_groups (party_group_name) VALUES ('Wholesale')");
  for (const write of ['INSERT ON kb_party_groups', 'DELETE ON kb_party_groups', 'DELETE ON kb_transactions'])
    company().run(`CREATE TRIGGER "${write}" BEFORE ${write} BEGIN SELECT raise(ABORT, 'disk is full'); END`);
  const answers = [
    await ask('parties:createGroup', 'Retail'),
    await ask('PARTY_GROUP_DELETE_MOVE', { groupId: 2, targetGroupId: 1 }),
    await ask('PARTY_OPENING_BALANCE_DELETE', 1),
    await ask('parties:delete', partyId),
  ];
  const why = 'disk is full';
  expect(answers.map(errorOf)).toEqual([why, why, why, 'Failed to delete the party.']);
});

describe('with user roles on', () => {
  const refused = { success: false, error: ErrorCode.ERROR_URP_ACCESS_EDIT_ERROR };

  it('a salesman neither sees nor changes balances and groups', async () => {
    const partyId = await save({ name: 'Ali', openingBalance: 100 });
    addDocument(partyId, 1, { txn_due_date: '2020-01-01 00:00:00', txn_current_balance: 5 });
    signInAs(company(), SALESMAN_ROLE_ID);
    expect(await ask('parties:getById', partyId)).not.toHaveProperty('openingBalance');
    expect(await ask('PARTY_OVERDUE_GET', partyId)).toMatchObject({ count: 0, amount: 0 });
    expect(await ask('parties:save', { name: 'Hamid', openingBalance: 5 })).toEqual(refused);
    expect(await ask('parties:update', partyId, { openingBalance: 0 })).toEqual(refused);
    expect(await ask('parties:update', partyId, { openingBalance: 'much' })).toEqual(refused);
    company().run("INSERT INTO kb_party_groups (party_group_name) VALUES ('Wholesale')");
    expect(await ask('parties:update', partyId, { nameGroupId: 2 })).toEqual(refused);
    expect(await ask('parties:update', partyId, { nameGroupId: 1, phone: '1' })).toMatchObject({ success: true });
  });

  it('without the right to opening balances, parties show no balance, but a group its total', async () => {
    const partyId = await save({ name: 'Ali', openingBalance: 100 });
    signInAs(company(), PRIMARY_ADMIN_ROLE_ID);
    company().run('UPDATE urp_permissions SET permission_view = 0 WHERE permission_resource_id = 75');
    expect([await ask('parties:getList'), await ask('GET_NAMES_BY_GROUP_ID', 1)]).toMatchObject([
      [{ amount: null }],
      [{ amount: null }],
    ]);
    expect(await ask('parties:getById', partyId)).toMatchObject({ amount: null });
    expect(await ask('parties:getGroups')).toMatchObject([
      { partyTotal: 100, receivableTotal: null, payableTotal: null },
    ]);
  });

  it('the log tells who changed which party, and of nothing that was refused', async () => {
    const userId = signInAs(company(), 1);
    const partyId = await save({ name: 'Ali', openingBalance: 100 });
    await ask('parties:update', partyId, { name: '' });
    await ask('parties:update', partyId, { phone: '1' });
    await ask('parties:delete', partyId);
    const log = company().all(
      `SELECT activity_operation AS operation, activity_resource AS code, activity_resource_id AS id,
         activity_actor AS actor FROM urp_activity`,
    );
    const operations = ['action_add', 'action_modify', 'action_delete'];
    expect(log).toEqual(operations.map((operation) => ({ operation, code: 74, id: partyId, actor: userId })));
  });

  it('whoever may view only his own parties is shown no others', async () => {
    const ofOthers = await save({ name: 'Ali', partyCode: 'A1' });
    const userId = signInAs(company(), SALESMAN_ROLE_ID);
    await save('Hamid');
    expect(await ask('parties:getList')).toHaveLength(2);
    company().run('UPDATE urp_permissions SET permission_view = 2 WHERE permission_resource_id = 74');
    expect((await ask('parties:getList')).map(({ fullName }) => fullName)).toEqual(['Hamid']);
    expect(await ask('parties:getGroups')).toMatchObject([{ partyCount: 1 }]);
    expect([await ask('GET_NAMES_BY_GROUP_ID', 1), await ask('GET_NAMES_LIST_NOT_IN_GROUP', 2)]).toMatchObject([
      [{ fullName: 'Hamid' }],
      [{ fullName: 'Hamid' }],
    ]);
    addDocument(ofOthers, 1, { created_by: userId, txn_due_date: '2020-01-01 00:00:00', txn_current_balance: 5 });
    expect([await ask('parties:getById', ofOthers), await ask('GET_NAME_TRANSACTIONS', ofOthers)]).toEqual([null, []]);
    expect(await ask('PARTY_EXTRA_GET_ALL')).toEqual({});
    expect(await ask('PARTIES_MOVE_TO_GROUP', { groupId: 1, nameIds: [ofOthers] })).toMatchObject({
      ok: false,
      missingIds: [ofOthers],
    });
    expect(await ask('PARTY_OVERDUE_GET', ofOthers)).toMatchObject({ count: 0 });
    expect(await ask('parties:update', ofOthers, { phone: '1' })).toEqual({ success: false, error: 'Party not found' });
    expect(errorOf(await ask('parties:delete', ofOthers))).toBe('Party not found');
  });
});

describe('without an open company', () => {
  const later = 'The company database is not open yet. Please try again.';

  it('changes say so', async () => {
    setDataSource(undefined);
    const answers = await Promise.all([
      ask('parties:save', { name: 'Ali' }),
      ask('parties:update', 1, {}),
      ask('parties:delete', 1),
      ask('parties:createGroup', 'New'),
      ask('PARTY_GROUP_DELETE_MOVE', { groupId: 2, targetGroupId: 1 }),
    ]);
    const closed = 'DB not initialized';
    const words = ['Database connection not initialized', closed, closed, 'Database not initialized', later];
    expect(answers).toEqual(words.map((error) => ({ success: false, error })));
    expect(await ask('PARTY_CAN_DELETE', 1)).toEqual({ ok: false, message: 'Database not initialized' });
    expect(await ask('parties:getById', 1)).toBe(null);
  });

  it.each(['parties:getList', 'parties:getGroups', 'GET_NAME_TRANSACTIONS'] as const)('%s fails', async (name) => {
    setDataSource(undefined);
    await expect(ask(name as 'GET_NAME_TRANSACTIONS', 1)).rejects.toThrow(later);
  });
});
