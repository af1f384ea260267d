import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { NameType } from '@shared/vocabulary/statuses';
import { Refusal } from '../refusal';
import { visibleCreator } from '../users/own-records';
import { canSeeBalances, canSeePartyBalance, maskBalances } from './party-rights';
import { IS_PARTY } from './party-sql';

const GENERAL_GROUP_LOCKED = 'General party group cannot be deleted or edited.';
const PARTY_GROUP_MOVE_TARGET = 'Please pick another party group to move the parties to.';
const PARTY_GROUP_IN_USE =
  'This group cannot be deleted since there are parties in it. Please move them to another group and try again.';

export function listPartyGroups(db: DataSource): PartyGroupSummary[] {
  const groups = db.all<PartyGroupSummary>(
    `SELECT party_group_id AS id, party_group_name AS name, count(name_id) AS partyCount, total(amount) AS partyTotal,
       total(max(amount, 0)) AS receivableTotal, total(min(amount, 0)) AS payableTotal
     FROM kb_party_groups LEFT JOIN kb_names ON name_group_id = party_group_id AND ${IS_PARTY}
       AND (@creator IS NULL OR created_by = @creator)
     GROUP BY party_group_id ORDER BY name_key(party_group_name)`,
    { creator: visibleCreator(db, 'PARTY') },
  );
  const withTotals = maskBalances(canSeePartyBalance(db), groups, 'partyTotal');
  return maskBalances(canSeeBalances(db), withTotals, 'receivableTotal', 'payableTotal');
}

export const listPartiesOfGroup = (db: DataSource, groupId: number) =>
  maskBalances(
    canSeeBalances(db),
    db.all<{ nameId: number; fullName: string | null; amount: number | null }>(
      `SELECT name_id AS nameId, full_name AS fullName, amount FROM kb_names
       WHERE ${IS_PARTY} AND name_group_id = @groupId AND (@creator IS NULL OR created_by = @creator)
       ORDER BY name_key(full_name)`,
      { groupId, creator: visibleCreator(db, 'PARTY') },
    ),
    'amount',
  );

export const listPartiesOutsideGroup = (db: DataSource, groupId: number) =>
  db.all<{ nameId: number; fullName: string | null }>(
    `SELECT name_id AS nameId, full_name AS fullName FROM kb_names
     WHERE ${IS_PARTY} AND name_group_id IS NOT @groupId AND (@creator IS NULL OR created_by = @creator)
     ORDER BY name_key(full_name)`,
    { groupId, creator: visibleCreator(db, 'PARTY') },
  );

/** A name that no other group has; only the 26 basic letters match in either case. */
function freeGroupName(db: DataSource, name: string, groupId = 0): string {
  const wanted = name.trim();
  if (!wanted) throw new Refusal('VALIDATION', ErrorCode.ERROR_PARTYGROUP_NAME_EMPTY_FAILED);
  const holder = `SELECT 1 FROM kb_party_groups
    WHERE plain_name(party_group_name) = plain_name(?) COLLATE NOCASE AND party_group_id <> ?`;
  if (db.get(holder, wanted, groupId)) throw new Refusal('CONFLICT', ErrorCode.ERROR_PARTYGROUP_ALREADYEXISTS);
  return wanted;
}

export function createPartyGroup(db: DataSource, name: string): { id: number; name: string } {
  return db.transaction(() => {
    const free = freeGroupName(db, name);
    return { id: insertRow(db, 'kb_party_groups', { party_group_name: free }), name: free };
  });
}

export function renamePartyGroup(db: DataSource, groupId: number, name: string): void {
  refuseGeneralGroup(groupId);
  db.transaction(() => {
    const free = freeGroupName(db, name, groupId);
    if (!updateRow(db, 'kb_party_groups', { party_group_name: free }, { party_group_id: groupId }))
      throw new Refusal('NOT_FOUND', ErrorCode.ERROR_PARTYGROUP_UPDATE_FAILED);
  });
}

/** The General group always exists: it holds every party without another group. */
function refuseGeneralGroup(groupId: number): void {
  if (groupId === NameType.DEFAULT_GROUPID) throw new Refusal('CONFLICT', GENERAL_GROUP_LOCKED);
}

/** Expense and income categories have a group as well, and keep it from being deleted. */
export function deletePartyGroup(db: DataSource, groupId: number): void {
  refuseGeneralGroup(groupId);
  db.transaction(() => {
    if (db.get('SELECT 1 FROM kb_names WHERE name_group_id = ?', groupId))
      throw new Refusal('CONFLICT', PARTY_GROUP_IN_USE);
    const { changes } = db.run('DELETE FROM kb_party_groups WHERE party_group_id = ?', groupId);
    if (changes === 0) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_PARTYGROUP_DELETE_FAILED);
  });
}

/** Moves everything in the group to another one and deletes it. Answers how many parties moved. */
export function deletePartyGroupMovingParties(db: DataSource, groupId: number, targetGroupId: number): number {
  refuseGeneralGroup(groupId);
  if (groupId === targetGroupId) throw new Refusal('VALIDATION', PARTY_GROUP_MOVE_TARGET);
  return db.transaction(() => {
    if (!groupExists(db, groupId)) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_PARTYGROUP_DELETE_FAILED);
    if (!groupExists(db, targetGroupId)) throw new Refusal('VALIDATION', PARTY_GROUP_MOVE_TARGET);
    const { moved } = db.get<{ moved: number }>(
      `SELECT count(*) AS moved FROM kb_names WHERE ${IS_PARTY} AND name_group_id = ?`,
      groupId,
    )!;
    db.run('UPDATE kb_names SET name_group_id = ? WHERE name_group_id = ?', targetGroupId, groupId);
    deletePartyGroup(db, groupId);
    return moved;
  });
}

const groupExists = (db: DataSource, groupId: number): boolean =>
  db.get('SELECT 1 FROM kb_party_groups WHERE party_group_id = ?', groupId) !== undefined;

/** Puts all of the parties into the group or none. Answers how many they are. */
export function movePartiesToGroup(db: DataSource, groupId: number, partyIds: readonly number[]): number {
  const ids = [...new Set(partyIds)];
  if (ids.length === 0) throw new Refusal('VALIDATION', 'select at least one party.');
  return db.transaction(() => {
    if (!groupExists(db, groupId)) throw new Refusal('NOT_FOUND', 'This party group does not exist.');
    const missingIds = db
      .all<{ id: number }>(
        `SELECT value AS id FROM json_each(@ids) LEFT JOIN kb_names ON name_id = value AND ${IS_PARTY}
           AND (@creator IS NULL OR created_by = @creator)
         WHERE name_id IS NULL`,
        { ids: JSON.stringify(ids), creator: visibleCreator(db, 'PARTY') },
      )
      .map(({ id }) => id);
    if (missingIds.length > 0) {
      const message = `Party not found (id ${missingIds.join(', ')}). Nothing was moved.`;
      throw new Refusal('NOT_FOUND', message, { missingIds });
    }
    db.run(
      'UPDATE kb_names SET name_group_id = ? WHERE name_id IN (SELECT value FROM json_each(?))',
      groupId,
      JSON.stringify(ids),
    );
    return ids.length;
  });
}
