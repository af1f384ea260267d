import { ask, openCompanyForTests } from '@main/testing/open-company';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { registerPartiesIpc } from '.';

const LOCKED = 'General party group cannot be deleted or edited.';
const IN_USE =
  'This group cannot be deleted since there are parties in it. Please move them to another group and try again.';
const MOVE_TARGET = 'Please pick another party group to move the parties to.';
const [ALI, HAMID, OMAR, CATEGORY] = [101, 102, 103, 104];

beforeAll(registerPartiesIpc);
const company = openCompanyForTests();

/** Three parties and an expense category; the group 2 holds one party and the category, 3 nobody, 4 the category. */
beforeEach(() => {
  company().db.exec(`
    INSERT INTO kb_party_groups (party_group_name) VALUES ('Wholesale'), ('Éclair'), ('shops');
    INSERT INTO kb_names (name_id, full_name, name_type, name_group_id, amount) VALUES
      (${ALI}, 'Ali', 1, 1, 100), (${HAMID}, 'Hamid', 1, 2, -40), (${OMAR}, 'Omar', 1, NULL, 5),
      (${CATEGORY}, 'Flowers', 2, 4, 0)`);
});

const groupOf = (nameId: number) =>
  company().get<{ id: number }>('SELECT name_group_id AS id FROM kb_names WHERE name_id = ?', nameId)!.id;

it('groups are listed with what their parties owe and are owed', async () => {
  company().run('UPDATE kb_names SET name_group_id = 2 WHERE name_id = ?', ALI);
  const nobody = { partyCount: 0, partyTotal: 0, receivableTotal: 0, payableTotal: 0 };
  expect(await ask('parties:getGroups')).toEqual([
    { id: 1, name: 'General', ...nobody },
    { id: 4, name: 'shops', ...nobody },
    { id: 2, name: 'Wholesale', partyCount: 2, partyTotal: 60, receivableTotal: 100, payableTotal: -40 },
    { id: 3, name: 'Éclair', ...nobody },
  ]);
  expect(await ask('GET_NAMES_BY_GROUP_ID', 2)).toEqual([
    { nameId: ALI, fullName: 'Ali', amount: 100 },
    { nameId: HAMID, fullName: 'Hamid', amount: -40 },
  ]);
  expect(await ask('GET_NAMES_LIST_NOT_IN_GROUP', 2)).toEqual([{ nameId: OMAR, fullName: 'Omar' }]);
});

it.each<[id: number | undefined, name: string, refusal?: string]>([
  [undefined, ' Retail '],
  [undefined, 'éclair'],
  [undefined, ' ', ErrorCode.ERROR_PARTYGROUP_NAME_EMPTY_FAILED],
  [undefined, 'general', ErrorCode.ERROR_PARTYGROUP_ALREADYEXISTS],
  [2, 'WHOLESALE '],
  [2, ' ', ErrorCode.ERROR_PARTYGROUP_NAME_EMPTY_FAILED],
  [2, 'Shops', ErrorCode.ERROR_PARTYGROUP_ALREADYEXISTS],
  [1, ' ', LOCKED],
  [99, 'New', ErrorCode.ERROR_PARTYGROUP_UPDATE_FAILED],
])('group %s named %j', async (id, name, refusal) => {
  const answer = await (id ? ask('parties:updateGroup', id, name) : ask('parties:createGroup', name));
  if (refusal) return expect(answer).toEqual({ success: false, error: refusal });
  const saved = { message: ErrorCode.ERROR_PARTYGROUP_SAVE_SUCCESS, data: { id: 5, name: name.trim() } };
  expect(answer).toEqual({ success: true, ...(id ? { message: ErrorCode.ERROR_PARTYGROUP_UPDATE_SUCCESS } : saved) });
  expect((await ask('parties:getGroups')).some((group) => group.name === name.trim())).toBe(true);
});

it.each<[id: number, refusal?: string]>([
  [3],
  [1, LOCKED],
  [2, IN_USE],
  [4, IN_USE],
  [99, ErrorCode.ERROR_PARTYGROUP_DELETE_FAILED],
])('group %d is deleted', async (id, refusal) => {
  const done = { success: true, message: ErrorCode.ERROR_PARTYGROUP_DELETE_SUCCESS };
  expect(await ask('parties:deleteGroup', id)).toEqual(refusal ? { success: false, error: refusal } : done);
});

it.each<[groupId: number, targetGroupId: number, moved: number | string]>([
  [2, 1, 1],
  [4, 2, 0],
  [1, 2, LOCKED],
  [2, 2, MOVE_TARGET],
  [2, 99, MOVE_TARGET],
  [99, 2, ErrorCode.ERROR_PARTYGROUP_DELETE_FAILED],
])('group %d is deleted after its parties moved to %d', async (groupId, targetGroupId, moved) => {
  company().run('UPDATE kb_names SET name_group_id = 1 WHERE name_id = ?', ALI);
  const answer = await ask('PARTY_GROUP_DELETE_MOVE', { groupId, targetGroupId });
  const done = { success: true, moved, message: ErrorCode.ERROR_PARTYGROUP_DELETE_SUCCESS };
  expect(answer).toEqual(typeof moved === 'number' ? done : { success: false, error: moved });
  expect([groupOf(HAMID), groupOf(CATEGORY)]).toEqual([
    groupId === 2 && answer.success ? 1 : 2,
    groupId === 4 && answer.success ? 2 : 4,
  ]);
});

it('parties move to a group all together or not at all', async () => {
  const move = (groupId: number, ...nameIds: number[]) => ask('PARTIES_MOVE_TO_GROUP', { groupId, nameIds });
  const refused = { ok: false, code: 'Unable to move parties' };
  expect(await move(99, ALI)).toEqual({ ...refused, message: 'This party group does not exist.' });
  expect(await move(3, ALI, CATEGORY, 999)).toEqual({
    ...refused,
    message: `Party not found (id ${CATEGORY}, 999). Nothing was moved.`,
    missingIds: [CATEGORY, 999],
  });
  expect(groupOf(ALI)).toBe(1);
  const done = 'Parties moved successfully';
  expect(await move(3, ALI, ALI, OMAR)).toEqual({ ok: true, code: done, message: done, count: 2 });
  expect([groupOf(ALI), groupOf(OMAR)]).toEqual([3, 3]);
});
