import type { DataSource } from '@main/db/data-source';
import { asSeen } from '@shared/format/as-seen';
import { todayYmd } from '@shared/format/days';
import { roundToCents } from '@shared/format/rounded-amounts';
import type { PartyExtras, PartyOverdue } from '@shared/ipc/operations/parties';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { dueDaysFrom } from '@shared/transactions/overdue';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { IS_PAST_DUE } from '../overdue-sql';
import { Refusal } from '../refusal';
import { getSettingByKey, getSettingsByPrefix, writeSettings } from '../settings/settings-store';
import { visibleCreator } from '../users/own-records';
import { canSeePartyBalance } from './party-rights';
import { isPartyVisible } from './visible-parties';

/**
 * The code and the credit limit of a party are settings of the company, whose keys end in the party's id. No window is
 * told of their changes: it reads them again after its own.
 */
const PARTY_CODE_PREFIX = 'PARTY.CODE.';
const PARTY_CREDIT_PREFIX = 'PARTY.CREDITLIMIT.';
const CODE_MAX = 40;

/** The values sent with a party: undefined keeps what is stored, null or empty removes it. */
type Sent = Pick<PartySavePayload, 'partyCode' | 'creditLimit'>;

const cleanPartyCode = (code: unknown): string =>
  String(code ?? '')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: scanners and pasted cells bring them
    .replace(/[\x00-\x1f]/g, ' ')
    .trim()
    .slice(0, CODE_MAX);

/** 0 is no limit. */
function parseCreditLimit(limit: unknown): number {
  const amount = Number(limit);
  return Number.isFinite(amount) && amount > 0 ? roundToCents(amount) : 0;
}

/** Includes only parties that have a code or a credit limit. */
export function getAllPartyExtras(db: DataSource): Record<number, PartyExtras> {
  const rows = db.all<{ id: number; code: string; creditLimit: string | null }>(
    `SELECT name_id AS id, ifnull(codes.setting_value, '') AS code, limits.setting_value AS creditLimit
     FROM kb_names
       LEFT JOIN kb_settings codes ON codes.setting_key = 'PARTY.CODE.' || name_id
       LEFT JOIN kb_settings limits ON limits.setting_key = 'PARTY.CREDITLIMIT.' || name_id
     WHERE (codes.setting_key IS NOT NULL OR limits.setting_key IS NOT NULL)
       AND (@creator IS NULL OR created_by = @creator)`,
    { creator: visibleCreator(db, 'PARTY') },
  );
  return Object.fromEntries(
    rows.map(({ id, code, creditLimit }) => [id, { code, creditLimit: parseCreditLimit(creditLimit) }]),
  );
}

const partyCodeTakenMessage = (code: string, holder: string): string =>
  `Party code "${code}" is already used by ${holder}. Enter a different code.`;

const partyCodeKey = (code: unknown): string => asSeen(cleanPartyCode(code));

const storedPartyCode = (db: DataSource, partyId: number): string =>
  getSettingByKey(db, PARTY_CODE_PREFIX + partyId) ?? '';

/** The name of a party that has this code in either letter case. */
const partyCodeHolder = (db: DataSource, code: unknown): string | undefined =>
  db.get<{ name: string }>(
    `SELECT ifnull(full_name, '') AS name
     FROM kb_settings JOIN kb_names ON name_id = CAST(substr(setting_key, 12) AS INTEGER)
     WHERE setting_key GLOB 'PARTY.CODE.*' AND name_key(setting_value) = nullif(?, '')`,
    partyCodeKey(code),
  )?.name;

export const takenPartyCodeKeys = (db: DataSource): Set<string> =>
  new Set(getSettingsByPrefix(db, PARTY_CODE_PREFIX).map(({ settingValue }) => partyCodeKey(settingValue)));

/** Refuses a code that another party has, unless old files let this party have it too. */
export function checkPartyCode(db: DataSource, code: unknown, partyId = 0): void {
  if (partyCodeKey(code) === partyCodeKey(storedPartyCode(db, partyId))) return;
  const holder = partyCodeHolder(db, code);
  if (holder === undefined) return;
  throw new Refusal('CONFLICT', partyCodeTakenMessage(cleanPartyCode(code), holder), {
    field: 'partyCode',
  });
}

/** Writes what is there within the caller's transaction; what is empty is removed. */
export function setPartyExtras(db: DataSource, partyId: number, { partyCode, creditLimit }: Sent): void {
  if (partyCode !== undefined) write(db, PARTY_CODE_PREFIX + partyId, cleanPartyCode(partyCode));
  if (creditLimit !== undefined) write(db, PARTY_CREDIT_PREFIX + partyId, parseCreditLimit(creditLimit));
}

function write(db: DataSource, key: string, value: string | number): void {
  if (value) writeSettings(db, [{ key, value }]);
  else db.run('DELETE FROM kb_settings WHERE setting_key = ?', key);
}

export const deletePartyExtras = (db: DataSource, partyId: number): void =>
  setPartyExtras(db, partyId, { partyCode: null, creditLimit: null });

export function getPartyOverdue(db: DataSource, partyId: number): PartyOverdue {
  if (!isPartyVisible(db, partyId) || !canSeePartyBalance(db)) return { count: 0, amount: 0, oldestDays: 0 };
  const today = todayYmd();
  const { count, amount, oldestDueDay } = db.get<{ count: number; amount: number; oldestDueDay: string | null }>(
    `SELECT count(*) AS count, total(txn_current_balance) AS amount,
       min(nullif(substr(txn_due_date, 1, 10), '')) AS oldestDueDay
     FROM kb_transactions
     WHERE txn_name_id = @partyId AND txn_type = ${Type.TXN_TYPE_SALE} AND txn_current_balance > 0 AND ${IS_PAST_DUE}`,
    { partyId, today },
  )!;
  return { count, amount: roundToCents(amount), oldestDays: dueDaysFrom(oldestDueDay, today) };
}
