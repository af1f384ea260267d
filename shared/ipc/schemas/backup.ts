import { z } from 'zod';
import { type ImportField, ITEM_IMPORT_FIELDS, PARTY_IMPORT_FIELDS } from '../../imports/fields';
import { MAX_COLUMNS, MAX_ROW } from '../../imports/limits';
import { text, whole } from '../../value-schemas';
import { anyArgs, args, ignoredArgs } from './argument-list';

/** Stands for a file that the user chose in the core's dialog. */
const fileToken = z.string().regex(/^[\da-f-]{36}$/);
const previewFingerprint = z.string().regex(/^[\da-f]{64}$/);

/** A column of the sheet, counted from 1. */
const sheetColumn = whole(1, MAX_COLUMNS);

/** Which column holds which field. */
const importMapping = (fields: readonly ImportField[]) =>
  z.strictObject({
    ...Object.fromEntries(fields.map(({ field }) => [field, sheetColumn.optional()])),
    name: sheetColumn,
  });
const partyImportMapping = importMapping(PARTY_IMPORT_FIELDS);
const itemImportMapping = importMapping(ITEM_IMPORT_FIELDS);

/** The user's corrections in the preview, by the number of the row. */
const itemImportEdits = z
  .record(z.string().regex(/^\d{1,7}$/), z.partialRecord(itemImportMapping.keyof(), text(1000).optional()))
  .refine((edits) => Object.keys(edits).length <= 100_000, 'Too many corrected rows')
  .nullish();

export const backupSchemas = {
  BACKUP_CREATE: ignoredArgs,
  CREATE_DUMP_DB_FILE: anyArgs,
  BACKUP_RESTORE: args(text(2048).optional()),
  BACKUP_STATUS_GET: ignoredArgs,
  DATABASE_IMPORT_FILE: args(text(2048).optional()),
  EXCEL_PARSE_HEADERS: args(text(2048).optional()),
  EXCEL_IMPORT_ITEMS: args(fileToken, itemImportMapping, previewFingerprint, itemImportEdits),
  EXCEL_ITEMS_PICK_FILE: ignoredArgs,
  EXCEL_ITEMS_HEADER_ROW: args(fileToken, whole(1, MAX_ROW)),
  EXCEL_ITEMS_PREVIEW: args(fileToken, itemImportMapping, itemImportEdits),
  EXCEL_IMPORT_PARTIES: args(fileToken, partyImportMapping, previewFingerprint),
  EXCEL_PARTIES_PICK_FILE: ignoredArgs,
  EXCEL_PARTIES_HEADER_ROW: args(fileToken, whole(1, MAX_ROW)),
  EXCEL_PARTIES_PREVIEW: args(fileToken, partyImportMapping),
  EXCEL_GENERATE_TEMPLATE: args(text(300)),
  DATABASE_GET_INFO: ignoredArgs,
  DATABASE_SHOW_IN_FOLDER: ignoredArgs,
};
