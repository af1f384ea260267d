/*
 * Turns the rows of a sheet of parties into records of `kb_names`, through functions handed to
 * `importSteps` at the end. Validation cleans the cell texts in place and answers a problem code
 * per faulty field. The same validation runs for the preview and again just before the write. The
 * write then parses the cleaned texts, so the cleaning, the checks and the parsing have to agree
 * on the form of a date or an amount. Both passes read the country and the GST switch once, since
 * these decide what the tax number column means.
 */
import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { asSeen, withPlainBlanks } from '@shared/format/as-seen';
import { nowDateTime } from '@shared/format/stored-days';
import { PARTY_IMPORT_FIELDS, type PartyField } from '@shared/imports/fields';
import type { CreatedWithParties } from '@shared/ipc/operations/imports';
import { acceptPhoneInput, isEmail } from '@shared/parties/contact-texts';
import { StateCode } from '@shared/vocabulary/state-codes';
import { NameCustomerType, NameType } from '@shared/vocabulary/statuses';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { applyOpeningBalance } from '../parties/opening-balance';
import { setPartyExtras, takenPartyCodeKeys } from '../parties/party-extras';
import { takenPartyNameKeys } from '../parties/party-names';
import { isSwitchedOn } from '../settings/settings-store';
import { ActivityLogHelper } from '../users/activity-log';
import { balanceSides, mapSides } from './balance-sides';
import { CELL_ERROR_TEXT, checkCells, type ReadRow, type RowProblems, type RowTexts } from './cell-checks';
import { balanceText, dateText, importNumber, parseImportAmount, parseImportDate, priceText } from './cell-values';
import { groupResolver } from './resolvers';
import { importSteps } from './sheet-import';
import { isInIndia } from './switches';

/**
 * The keys are the codes that the checks answer. A code becomes a text when an import reports its
 * failed rows.
 */
const PARTY_IMPORT_ERROR_TEXT = {
  ...CELL_ERROR_TEXT,
  nameEmpty: StringConstants.IMPORT_PARTY_NAME_EMPTY,
  nameDuplicate: StringConstants.IMPORT_PARTY_NAME_DUPLICATE,
  codeDuplicate: StringConstants.IMPORT_PARTY_CODE_DUPLICATE,
  phone: StringConstants.IMPORT_PARTY_INVALID_CONTACT_NO,
  email: StringConstants.IMPORT_PARTY_INVALID_EMAIL,
  openingBalance: StringConstants.IMPORT_PARTY_INVALID_OPENING_BALANCE,
  balanceSide: StringConstants.IMPORT_PARTY_BALANCE_SIDE,
  openingDate: StringConstants.IMPORT_PARTY_INVALID_OPENING_DATE_FORMAT,
  gstin: StringConstants.IMPORT_PARTY_INVALID_GST_FORMAT,
  tin: StringConstants.IMPORT_PARTY_INVALID_TIN_TRN_FORMAT,
  customerType: StringConstants.IMPORT_PARTY_INVALID_GST_TYPE,
};

type Problem = keyof typeof PARTY_IMPORT_ERROR_TEXT;

const GSTIN = new RegExp(StringConstants.GSTINregex);
const TIN_MAX = 15;

/** Which of the two kinds of tax numbers the one column of a sheet holds. */
interface TaxNumbers {
  india: boolean;
  gstOn: boolean;
}

const taxNumbers = (db: DataSource): TaxNumbers => ({ india: isInIndia(db), gstOn: isSwitchedOn(db, 'gst_enabled') });

/**
 * The position in this list is the number stored as `name_customer_type`, so the order must stay.
 * "Unregistered" gives 0, "Registered" or "Regular" 1 and "Registered Composition" 2. Plain
 * "registered" is matched as a whole text, as it would otherwise claim the composition type first.
 */
const TYPE_WORDS = [/^un-?registered|consumer/i, /regular|^registered$/i, /composition/i];

/** The kind of customer that a text names: nothing for an empty one, and below 0 for an unknown one. */
const customerType = (text = ''): number | undefined =>
  text ? TYPE_WORDS.findIndex((words) => words.test(text)) : undefined;

/** Fields that are typed in several lines. */
const KEEPS_LINES: readonly PartyField[] = ['address', 'shippingAddress'];

/**
 * Gives each text the form that `checkField` tests and `writeParties` parses. Addresses leave
 * first, with their cell unchanged.
 */
function cleanValue(field: PartyField, cell: string): string {
  if (KEEPS_LINES.includes(field)) return cell;
  const text = withPlainBlanks(cell);
  switch (field) {
    case 'openingBalance':
      return balanceText(text);
    case 'openingDate':
      return dateText(text);
    case 'creditLimit':
    case 'toReceive':
    case 'toPay':
      return priceText(text);
    case 'gstin':
      // As the form of a party writes it.
      return text.toUpperCase();
    default:
      return text;
  }
}

/**
 * Answers a problem code, or false for a text that passes. The code is mostly the field's own
 * name, which is why the keys of the error texts match field names.
 */
function checkField(field: PartyField, text: string, { india, gstOn }: TaxNumbers): Problem | false {
  // An empty cell is a problem for the name alone. The tests below can therefore count on a text.
  if (!text) return field === 'name' && 'nameEmpty';
  switch (field) {
    case 'phone':
      return !acceptPhoneInput(text) && field;
    case 'email':
      return !isEmail(text) && field;
    case 'openingBalance':
    case 'toReceive':
    case 'toPay':
      // The two one-sided columns share the code of the opening balance, so there is one text for
      // all three.
      return parseImportAmount(text) === undefined && 'openingBalance';
    case 'openingDate':
      return !parseImportDate(text) && field;
    case 'gstin':
      // In India with GST on, the text must have the form of a GSTIN. In the other cases just its
      // length counts: 15 characters pass and 16 give `tin`.
      return india && gstOn ? !GSTIN.test(text) && field : text.length > TIN_MAX && 'tin';
    case 'customerType':
      return customerType(text) === -1 && field;
    case 'creditLimit':
      return !StringConstants.positiveNumRegex.test(text) && 'notPositive';
    default:
      return false;
  }
}

function validatePartyImportRows(db: DataSource, rows: ReadRow<PartyField>[]): RowProblems<PartyField>[] {
  const numbers = taxNumbers(db);
  const takenNames = takenPartyNameKeys(db);
  const takenCodes = takenPartyCodeKeys(db);
  // All rows are cleaned here before the balance sides and the duplicates are looked at, because
  // both of those read the cleaned values.
  const checked = rows.map((row) =>
    checkCells(PARTY_IMPORT_FIELDS, row, cleanValue, (field, text) => checkField(field, text, numbers)),
  );
  const settleBalance = balanceSides(rows.map(({ values }) => values));
  return rows.map((row, at) => {
    const errors = checked[at]!;
    const open = settleBalance(row.values);
    // An error that the cell already has is kept, since it says more than a missing side.
    if (open) errors[open] ??= 'balanceSide';
    const name = asSeen(row.values.name);
    const code = asSeen(row.values.code);
    if (takenNames.has(name)) errors.name = 'nameDuplicate';
    if (code && takenCodes.has(code)) errors.code = 'codeDuplicate';
    // A row claims its name and code once it has no errors. If the first of two rows named "Asha"
    // has a bad phone number, the second can still be imported; if the first is valid, the second
    // is a duplicate. A missing code is added too, which is why the test above asks for a code
    // first.
    if (Object.keys(errors).length === 0) {
      takenNames.add(name);
      takenCodes.add(code);
    }
    return errors;
  });
}

/** What the sheet says of a row of `kb_names`. */
function toPartyImportRecord(values: RowTexts<PartyField>, { india, gstOn }: TaxNumbers) {
  // Fields without a column are not checked for parties and may be absent here, hence the empty
  // defaults.
  const { name, phone = '', email = '', address = '', gstin = '', shippingAddress = '', state } = values;
  // A stated type decides where the number goes: 1 or 2 makes it a GSTIN, 0 makes it a TIN
  // whatever its form. Without a type, the GST switch or the form of the number decides.
  const type = customerType(values.customerType);
  // With GST on, the form of a party has a field for this one alone, in any country.
  const isGstin = Boolean(gstin) && (type === undefined ? gstOn || (india && GSTIN.test(gstin)) : type > 0);
  // A number that starts with "27" looks up the state with code 27. The state column wins over
  // this when it is filled.
  const stateOfNumber = india && isGstin ? StateCode.getStateName(Number(gstin.slice(0, 2))) : undefined;
  return {
    full_name: name ?? null,
    phone_number: phone,
    email,
    address,
    name_shipping_address: shippingAddress,
    name_gstin_number: isGstin ? gstin : '',
    name_tin_number: isGstin ? '' : gstin,
    name_state: state || (stateOfNumber ?? ''),
    name_customer_type: type ?? (isGstin ? NameCustomerType.REGISTERED_NORMAL : NameCustomerType.UNREGISTERED),
  };
}

/**
 * Expects rows that passed validation, and runs inside the transaction of `importSheet`.
 */
function writeParties(db: DataSource, rows: RowTexts<PartyField>[]): CreatedWithParties {
  const numbers = taxNumbers(db);
  // One resolver serves the whole sheet, so a group added for one row is found by the later rows
  // that name it.
  const groups = groupResolver(db);
  const userId = currentUserId() ?? null;
  const now = nowDateTime();
  for (const values of rows) {
    // The party is inserted first because its balance and its extras are stored by its id. The
    // amount starts at 0 and the opening balance is applied afterwards.
    const partyId = insertRow(db, 'kb_names', {
      ...toPartyImportRecord(values, numbers),
      name_group_id: groups.resolve(values.group ?? ''),
      name_type: NameType.NAME_TYPE_PARTY,
      amount: 0,
      date_modified: now,
      created_by: userId,
      updated_by: userId,
    });
    const openingDay = parseImportDate(values.openingDate ?? '');
    // Neither `toReceive` nor `toPay` is read here; `openingBalance` is the one source of the
    // amount.
    applyOpeningBalance(db, partyId, importNumber(values.openingBalance), openingDay, 'Opening Balance');
    setPartyExtras(db, partyId, { partyCode: values.code, creditLimit: values.creditLimit });
  }
  return { createdGroups: groups.created };
}

export const {
  describe: describePartySheet,
  preview: previewPartyImport,
  write: importPartiesFromSheet,
} = importSteps<CreatedWithParties, PartyField>({
  name: 'party-import',
  fields: PARTY_IMPORT_FIELDS,
  completeMapping: mapSides,
  checksUnmapped: false,
  validateRows: validatePartyImportRows,
  errorText: PARTY_IMPORT_ERROR_TEXT,
  write: writeParties,
  nothingCreated: { createdGroups: [] },
  // A tax number with the form of a GSTIN in India asks for the field's own switch, and another
  // one for the TIN switch. Other fields keep their own, which has to be passed on because this
  // function replaces the default.
  shownBy: ({ field, shownBy }, text, india) =>
    field === 'gstin' && !(india && GSTIN.test(text)) ? 'tin_number_enabled' : shownBy,
  activityCode: ActivityLogHelper.ImportParties,
});
