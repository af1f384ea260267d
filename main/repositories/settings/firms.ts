/*
 * Lists, adds, changes and deletes the company's firms. There are two ways to change one:
 * updateFirmById takes whatever fields a request holds and keeps the two tax columns in step,
 * while patchFirmFields checks the name and GSTIN first and may set the state from the GSTIN. Both
 * gather values by column and write them in a transaction that first makes sure the firm exists.
 * Database errors are logged and answered with a failure value; only deleteFirm throws, and then a
 * Refusal with a text for the user.
 */
import type { DataSource } from '@main/db/data-source';
import { KbFirms } from '@main/db/records/account-records';
import { selectList } from '@main/db/records/record-type';
import { insertRow, updateRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import type {
  Firm,
  FirmPatch,
  FirmPatchReply,
  FirmSummary,
  FirmUpdate,
  NewFirm,
} from '@shared/ipc/operations/settings';
import { Queries } from '@shared/settings/keys';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { deletePictureUnlessUsed } from '../pictures';
import { Refusal } from '../refusal';
import { firmGstinRule } from './firm-gstin';
import { getSettingByKey, writeSettings } from './settings-store';

const ONLY_FIRM = 'This firm cannot be deleted because it is the only one.';
const FIRM_IN_USE = 'This firm cannot be deleted because documents, loans or transfers are in its name.';
const INVALID_FIRM_GSTIN = 'Invalid GSTIN Number.';
const firmColumns = selectList(KbFirms);

type ColumnValues = Record<string, string | null>;

/** A request may send a number, which a text column would store as "12.0". */
const asText = <Value>(value: Value): Value | string => (typeof value === 'number' ? String(value) : value);

export const getFirmList = (db: DataSource): Firm[] =>
  db.all<Firm>(`SELECT ${firmColumns} FROM kb_firms ORDER BY firm_id`);

export const getFirmSummaries = (db: DataSource): FirmSummary[] =>
  db.all<FirmSummary>(
    `SELECT firm_id AS id, firm_id AS firmId, coalesce(firm_name, '') AS firmName,
       coalesce(firm_address, '') AS firmAddress, coalesce(firm_phone, '') AS firmPhone,
       coalesce(firm_gstin_number, '') AS firmGstin, coalesce(firm_state, '') AS firmState
     FROM kb_firms ORDER BY firm_id`,
  );

export const getFirmById = (db: DataSource, firmId: number): Firm | null =>
  db.get<Firm>(`SELECT ${firmColumns} FROM kb_firms WHERE firm_id = ?`, firmId) ?? null;

/** Answers the id of the new firm, or -1 when it was not saved: a name that another firm has is one reason. */
export function saveFirm(db: DataSource, firm: NewFirm): number {
  // A number becomes text before the test, so 0 is kept as "0" and only empty or absent values
  // turn into null.
  const orNull = (value?: string | null) => asText(value) || null;
  try {
    // Without a GSTIN the PAN goes into firm_tin_number; with one, both tax columns get the GSTIN,
    // which updateFirmById later recognises by their being equal.
    return insertRow(db, 'kb_firms', {
      firm_name: orNull(firm.firmName),
      firm_address: orNull(firm.firmAddress),
      firm_state: orNull(firm.firmState),
      firm_phone: orNull(firm.firmPhone),
      firm_email: orNull(firm.firmEmail),
      firm_gstin_number: orNull(firm.firmGstin),
      firm_tin_number: orNull(firm.firmGstin || firm.firmPan),
      firm_bank_name: orNull(firm.firmBankName),
      firm_bank_account_number: orNull(firm.firmBankAccount),
      firm_bank_ifsc_code: orNull(firm.firmBankIfsc),
    });
  } catch (error) {
    logger.error('Failed to save firm:');
    logger.error(error);
    return -1;
  }
}

/** The tax numbers may be sent under older names, too; where both are, the newer one counts. */
const { firmGstinNumber: firmGstin, firmTinNumber: firmPan } = KbFirms.columns;
/**
 * Adds the older names to the column table, pointing at the same columns. The first element of
 * each entry is the column's name.
 */
const updateColumns = { firmGstin, firmPan, ...KbFirms.columns };

export function updateFirmById(db: DataSource, firmId: number, fields: FirmUpdate): string {
  const values: ColumnValues = {};
  // The older names come first so that a newer one overwrites them in the same column: firmGstin
  // "G2" with firmGstinNumber "G3" leaves "G3".
  for (const field of ['firmGstin', 'firmPan', ...FIRM_PATCH_FIELDS] as const) {
    const value = fields[field];
    // An absent field leaves its column alone, whereas null clears it.
    if (value !== undefined) values[updateColumns[field][0]] = asText(value);
  }
  try {
    return db.transaction(() => {
      const firm = getFirmById(db, firmId);
      if (!firm) return ErrorCode.FAILED;
      // A firm that was added with one tax number has it in both columns, and its paper prints either of them.
      const hasOneNumber = (firm.firmTinNumber ?? '') === (firm.firmGstinNumber ?? '');
      const { firm_gstin_number: number } = values;
      // While both columns are equal, or both empty, a new GSTIN goes into both: G1 and G1 become
      // G3 and G3. The spread comes last, so a second number sent in the same request still wins.
      // Once they differ, as G3 and T1, only the GSTIN changes.
      const row = hasOneNumber && number !== undefined ? { firm_tin_number: number, ...values } : values;
      updateRow(db, 'kb_firms', row, { firm_id: firmId });
      return ErrorCode.SUCCESS;
    });
  } catch (error) {
    logger.error('Failed to update firm:');
    logger.error(error);
    return ErrorCode.FAILED;
  }
}

/** The fields that can be saved one at a time, without overwriting changes made on another screen. */
export const FIRM_PATCH_FIELDS = [
  'firmName',
  'firmState',
  'firmGstinNumber',
  'firmTinNumber',
  'firmPhone',
  'firmEmail',
  'firmAddress',
  'firmBankName',
  'firmBankAccountNumber',
  'firmBankIfscCode',
] as const satisfies readonly (keyof FirmPatch)[];

/**
 * The other fields are stored as typed, with the spaces around them.
 */
const trimmedFields: readonly (keyof FirmPatch)[] = ['firmGstinNumber', 'firmTinNumber'];

export function patchFirmFields(db: DataSource, firmId: number, patch: FirmPatch): FirmPatchReply {
  if (patch.firmName !== undefined && patch.firmName.trim() === '')
    return { ok: false, message: ErrorCode.ERROR_FIRM_NAME_EMPTY };

  const settings = getUtilitySettings();
  // A patch without a GSTIN passes an empty text, which the rule accepts without naming a state,
  // so the state is then left to the patch.
  const named = firmGstinRule(patch.firmGstinNumber ?? '', {
    gstOn: settings.getGSTEnabled(),
    country: settings.getCountryCode(),
  });
  if (!named) return { ok: false, message: INVALID_FIRM_GSTIN };

  const values: ColumnValues = {};
  // A state named by the GSTIN overrides the one sent. That includes the empty text for a valid
  // number with an unknown state code, since ?? gives way only to undefined or null.
  const written: FirmPatch = { ...patch, firmState: named.state ?? patch.firmState };
  for (const field of FIRM_PATCH_FIELDS) {
    const value = written[field];
    if (value !== undefined) values[KbFirms.columns[field][0]] = trimmedFields.includes(field) ? value.trim() : value;
  }
  try {
    return db.transaction((): FirmPatchReply => {
      if (!getFirmById(db, firmId)) return { ok: false, message: ErrorCode.FAILED };
      updateRow(db, 'kb_firms', values, { firm_id: firmId });
      return { ok: true };
    });
  } catch (error) {
    logger.error('Failed to patch firm:');
    logger.error(error);
    return { ok: false, message: ErrorCode.FAILED };
  }
}

/** Picks a new default firm when the default one is deleted. */
function replaceDefaultFirm(db: DataSource, firmId: number): void {
  const key = Queries.SETTING_DEFAULT_FIRM_ID;
  if (Number(getSettingByKey(db, key)) !== firmId) return;
  // The deleted firm's row must be gone by now, or the lowest id could be its own.
  const next = db.get<{ firmId: number }>('SELECT min(firm_id) AS firmId FROM kb_firms');
  writeSettings(db, [{ key, value: next?.firmId }]);
}

/**
 * Deletes a firm with what only it used: its prefixes and pictures. The last firm stays, and so does one that documents,
 * loans or transfers refer to.
 */
export function deleteFirm(db: DataSource, firmId: number): string {
  try {
    db.transaction(() => {
      // Read before the row goes, because the picture ids are needed after it.
      const pictures = db.get<Record<string, number | null>>(
        'SELECT firm_logo, firm_signature, firm_visiting_card FROM kb_firms WHERE firm_id = ?',
        firmId,
      );
      // Ends only the transaction's callback, so a firm that does not exist is answered with
      // SUCCESS.
      if (!pictures) return;
      if (!db.get('SELECT 1 FROM kb_firms WHERE firm_id <> ? LIMIT 1', firmId))
        throw new Refusal('CONFLICT', ONLY_FIRM);
      // A prefix that a document still uses stays.
      db.run(
        `DELETE FROM kb_prefix WHERE prefix_firm_id = ?
           AND NOT EXISTS (SELECT 1 FROM kb_transactions WHERE txn_prefix_id = prefix_id)`,
        firmId,
      );
      // If something still refers to the firm, the foreign key error raised here becomes
      // FIRM_IN_USE in the catch below.
      db.run('DELETE FROM kb_firms WHERE firm_id = ?', firmId);
      // Comes after the firm's deletion, since until then its own row would still refer to these
      // pictures.
      for (const picture of Object.values(pictures)) if (picture) deletePictureUnlessUsed(db, picture);
      replaceDefaultFirm(db, firmId);
    });
    return ErrorCode.SUCCESS;
  } catch (error) {
    // Passed on unchanged, so the caller gets the reason instead of a plain FAILED.
    if (error instanceof Refusal) throw error;
    logger.error('Failed to delete firm:');
    logger.error(error);
    if (errorText(error).includes('FOREIGN KEY')) throw new Refusal('CONFLICT', FIRM_IN_USE);
    return ErrorCode.FAILED;
  }
}
