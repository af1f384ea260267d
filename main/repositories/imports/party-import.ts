import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { nowDateTime } from '@shared/format/stored-days';
import type { CreatedWithParties } from '@shared/ipc/operations/imports';
import { partyNameKey } from '@shared/parties/party-name-key';
import { Queries } from '@shared/settings/keys';
import { StateCode } from '@shared/vocabulary/state-codes';
import { NameCustomerType, NameType } from '@shared/vocabulary/statuses';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { applyOpeningBalance } from '../parties/opening-balance';
import { takenPartyNameKeys } from '../parties/party-names';
import { getSettingByKey } from '../settings/settings-store';
import { ActivityLogHelper } from '../users/activity-log';
import { importNumber, parseImportAmount, parseImportDate, sanitizeForImport } from './cell-values';
import { enabledPartyImportFields, type PartyField } from './fields';
import { groupResolver } from './resolvers';
import { importSteps, type RowProblems, type RowValues } from './sheet-import';

const PARTY_IMPORT_ERROR_TEXT = {
  nameEmpty: StringConstants.IMPORT_PARTY_NAME_EMPTY,
  nameDuplicate: StringConstants.IMPORT_PARTY_NAME_DUPLICATE,
  phone: StringConstants.IMPORT_PARTY_INVALID_CONTACT_NO,
  email: StringConstants.IMPORT_PARTY_INVALID_EMAIL,
  openingBalance: StringConstants.IMPORT_PARTY_INVALID_OPENING_BALANCE,
  openingDate: StringConstants.IMPORT_PARTY_INVALID_OPENING_DATE_FORMAT,
  gstin: StringConstants.IMPORT_PARTY_INVALID_GST_FORMAT,
  tin: StringConstants.IMPORT_PARTY_INVALID_TIN_TRN_FORMAT,
};

type Problem = keyof typeof PARTY_IMPORT_ERROR_TEXT;

const GSTIN = new RegExp(StringConstants.GSTINregex);
const TIN_MAX = 15;

/** There the one tax number of the sheet is a GSTIN; elsewhere it is a TIN. */
const isInIndia = (db: DataSource): boolean =>
  getSettingByKey(db, Queries.SETTING_USER_COUNTRY)?.toUpperCase() === 'IN';

function checkField(field: PartyField, text: string, india: boolean): Problem | false {
  if (!text) return field === 'name' && 'nameEmpty';
  switch (field) {
    case 'phone':
      return !StringConstants.phoneRegex.test(text) && field;
    case 'email':
      return !StringConstants.emailRegex.test(text) && field;
    case 'openingBalance':
      return parseImportAmount(text) === undefined && field;
    case 'openingDate':
      return !parseImportDate(text) && field;
    case 'gstin':
      return india ? !GSTIN.test(text) && field : text.length > TIN_MAX && 'tin';
    default:
      return false;
  }
}

function validatePartyImportRows(db: DataSource, rows: RowValues<PartyField>[]): RowProblems<PartyField>[] {
  const india = isInIndia(db);
  const taken = takenPartyNameKeys(db);
  return rows.map((values) => {
    const errors: Partial<Record<PartyField, Problem>> = {};
    for (const [field, cell] of Object.entries(values) as [PartyField, string][]) {
      const text = field === 'address' ? cell : sanitizeForImport(cell);
      values[field] = text;
      const problem = checkField(field, text, india);
      if (problem) errors[field] = problem;
    }
    const key = partyNameKey(values.name);
    if (taken.has(key)) errors.name = 'nameDuplicate';
    if (Object.keys(errors).length === 0) taken.add(key);
    return errors;
  });
}

/** What the sheet says of a row of `kb_names`. */
function toPartyImportRecord(values: RowValues<PartyField>, india: boolean) {
  const { name, phone = '', email = '', address = '', gstin = '', shippingAddress = '' } = values;
  const gstinNumber = india ? gstin : '';
  return {
    full_name: name ?? null,
    phone_number: phone,
    email,
    address,
    name_shipping_address: shippingAddress,
    name_gstin_number: gstinNumber,
    name_tin_number: india ? '' : gstin,
    name_state: (gstinNumber && StateCode.getStateName(Number(gstinNumber.slice(0, 2)))) ?? '',
    name_customer_type: gstinNumber ? NameCustomerType.REGISTERED_NORMAL : NameCustomerType.UNREGISTERED,
  };
}

function writeParties(db: DataSource, rows: RowValues<PartyField>[]): CreatedWithParties {
  const india = isInIndia(db);
  const groups = groupResolver(db);
  const userId = currentUserId() ?? null;
  const now = nowDateTime();
  for (const values of rows) {
    const partyId = insertRow(db, 'kb_names', {
      ...toPartyImportRecord(values, india),
      name_group_id: groups.resolve(values.group ?? ''),
      name_type: NameType.NAME_TYPE_PARTY,
      amount: 0,
      date_modified: now,
      created_by: userId,
      updated_by: userId,
    });
    const openingDay = parseImportDate(values.openingDate ?? '');
    applyOpeningBalance(db, partyId, importNumber(values.openingBalance), openingDay, 'Opening Balance');
  }
  return { createdGroups: groups.created };
}

export const {
  describe: describePartySheet,
  preview: previewPartyImport,
  write: importPartiesFromSheet,
} = importSteps<CreatedWithParties, PartyField>({
  name: 'party-import',
  fields: enabledPartyImportFields,
  checksUnmapped: false,
  validateRows: validatePartyImportRows,
  errorText: PARTY_IMPORT_ERROR_TEXT,
  write: writeParties,
  nothingCreated: { createdGroups: [] },
  activityCode: ActivityLogHelper.ImportParties,
});
