import { createHash } from 'node:crypto';
import { basename } from 'node:path';
import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { NO_VALID_ROWS } from '@shared/imports/limits';
import type {
  ImportEdits,
  ImportMapping,
  ImportPreview,
  ImportResult,
  ImportRow,
  SheetDescription,
} from '@shared/ipc/operations/imports';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { ActivityLogHelper } from '../users/activity-log';
import type { ImportField } from './fields';
import { type ImportSheet, PartyImportFileProblem, safeErrorDetail } from './sheet';

export type RowValues<Field extends string> = Partial<Record<Field, string>>;

/** The code of each faulty field of a row. */
export type RowProblems<Field extends string> = Partial<Record<Field, string>>;

/** What sets the import of parties apart from that of items. */
interface ImportKind<Created extends object, Field extends string = string> {
  name: string;
  fields(db: DataSource): ImportField<Field>[];
  /** Whether a field without a column is checked too, as an empty cell that may be corrected. */
  checksUnmapped: boolean;
  /** Cleans the texts of the rows in place, and answers the problems of each. */
  validateRows(db: DataSource, rows: RowValues<Field>[]): RowProblems<Field>[];
  errorText: Readonly<Record<string, string>>;
  /** Writes the valid rows within the caller's transaction. Answers what else it had to create for them. */
  write(db: DataSource, rows: RowValues<Field>[]): Created;
  nothingCreated: Created;
  activityCode: number;
}

/** What the user has chosen for a sheet. */
interface ImportChoices {
  mapping: ImportMapping;
  edits?: ImportEdits | null;
}

/** Each field is matched by itself, so two may get one column. */
function autoMapColumns(fields: ImportField[], headers: string[]): ImportMapping {
  const mapping: ImportMapping = {};
  for (const { field, header, accepts = [header.toLowerCase()] } of fields) {
    const column = headers.findIndex((text) => accepts.includes(text.toLowerCase())) + 1;
    if (column > 0) mapping[field] = column;
  }
  return mapping;
}

function describeSheet(db: DataSource, kind: ImportKind<object>, sheet: ImportSheet): SheetDescription {
  const fields = kind.fields(db);
  return {
    fileName: basename(sheet.path),
    headers: sheet.headers,
    fields: fields.map(({ field, header }) => ({ field, header })),
    mapping: autoMapColumns(fields, sheet.headers),
    rowCount: sheet.rows.length,
    unreadRows: sheet.unreadRows,
  };
}

/** The entries of these fields that pass the test, in the order of the fields. */
function pick<Value>(fields: string[], entries: Partial<Record<string, Value>>, keeps: (value: Value) => boolean) {
  const kept = fields.filter((field) => entries[field] !== undefined && keeps(entries[field]));
  return Object.fromEntries(kept.map((field) => [field, entries[field]]));
}

const cleanMapping = (fields: string[], mapping: ImportMapping, { headers }: ImportSheet): ImportMapping =>
  pick(fields, mapping, (column) => column <= headers.length);

const cleanEdits = (fields: string[], edits: ImportEdits): ImportEdits =>
  Object.fromEntries(
    Object.entries(edits)
      .map(([rowNumber, texts]) => [rowNumber, pick(fields, texts, () => true)] as const)
      .filter(([, texts]) => Object.keys(texts).length > 0),
  );

/** Keeps the choices that fit the sheet and the settings. */
function prepareSheet(db: DataSource, kind: ImportKind<object>, sheet: ImportSheet, choices: ImportChoices) {
  const inUse = kind.fields(db).map(({ field }) => field);
  const mapping = cleanMapping(inUse, choices.mapping, sheet);
  if (!mapping.name) throw new PartyImportFileProblem('noNameColumn');
  const edits = cleanEdits(inUse, choices.edits ?? {});
  const fingerprint = createHash('sha256')
    .update(JSON.stringify([kind.name, sheet.headers, sheet.rows, mapping, edits]))
    .digest('hex');
  const fields = kind.checksUnmapped ? inUse : Object.keys(mapping);

  const toldByHeading = kind.fields(db).flatMap(({ field, toldBy }) => {
    const column = toldBy && mapping[toldBy];
    return column && (mapping[field] ?? column) === column ? { field, text: sheet.headers[column - 1]! } : [];
  });

  function validate(): ImportRow[] {
    const rows = sheet.rows.flatMap(({ rowNumber, cells }) => {
      const values: RowValues<string> = {};
      for (const field of fields) {
        values[field] = edits[rowNumber]?.[field]?.trim() ?? cells[(mapping[field] ?? 0) - 1] ?? '';
      }
      if (!Object.values(values).some(Boolean) || values.name === StringConstants.SAMPLE_EXCEL_FOOTER_MESSAGE)
        return [];
      for (const { field, text } of toldByHeading) values[field] = edits[rowNumber]?.[field]?.trim() ?? text;
      return { rowNumber, values };
    });
    const problems = kind.validateRows(
      db,
      rows.map(({ values }) => values),
    );
    return problems.map((errors, at) => ({ ...rows[at]!, errors, valid: Object.keys(errors).length === 0 }));
  }
  return { fingerprint, validate };
}

function previewImport(
  db: DataSource,
  kind: ImportKind<object>,
  sheet: ImportSheet,
  choices: ImportChoices,
): ImportPreview {
  const { fingerprint, validate } = prepareSheet(db, kind, sheet, choices);
  const rows = validate();
  const validCount = rows.filter(({ valid }) => valid).length;
  return { rows, validCount, invalidCount: rows.length - validCount, fingerprint };
}

/** Writes every valid row or none, provided that sheet and choices are still those of the preview. */
function importSheet<Created extends object>(
  db: DataSource,
  kind: ImportKind<Created>,
  sheet: ImportSheet,
  choices: ImportChoices & { fingerprint: string },
): ImportResult & Created {
  const { fingerprint, validate } = prepareSheet(db, kind, sheet, choices);
  if (fingerprint !== choices.fingerprint) throw new PartyImportFileProblem('changed');

  let rows: ImportRow[] = [];
  const outcome = (importedCount: number): ImportResult => ({
    success: importedCount > 0,
    totalRows: rows.length,
    importedCount,
    failedCount: rows.length - importedCount,
    unreadRows: sheet.unreadRows,
    ...invalidRowsOf(rows, kind.errorText),
  });
  const nothingWritten = (message: string) => ({ ...outcome(0), message, ...kind.nothingCreated });

  try {
    return db.transaction((): ImportResult => {
      rows = validate();
      const valid = rows.filter((row) => row.valid).map(({ values }) => values);
      if (valid.length === 0) return nothingWritten(NO_VALID_ROWS);
      const created = kind.write(db, valid);
      ActivityLogHelper.insert(db, [null], ActivityLogHelper.saveOperation, kind.activityCode);
      return { ...outcome(valid.length), ...created };
    }) as ImportResult & Created;
  } catch (error) {
    logger.error(error);
    return nothingWritten(safeErrorDetail(error, sheet.path));
  }
}

/** The three steps of an import: what the sheet holds, what would become of its rows, and the import itself. */
export const importSteps = <Created extends object, Field extends string>(kind: ImportKind<Created, Field>) => ({
  describe: (db: DataSource, sheet: ImportSheet) => describeSheet(db, kind, sheet),
  preview: (db: DataSource, sheet: ImportSheet, choices: ImportChoices) => previewImport(db, kind, sheet, choices),
  write: (db: DataSource, sheet: ImportSheet, choices: ImportChoices & { fingerprint: string }) =>
    importSheet<Created>(db, kind, sheet, choices),
});

function invalidRowsOf(rows: ImportRow[], errorText: Readonly<Record<string, string>>) {
  const failedRows = rows
    .filter(({ valid }) => !valid)
    .map(({ rowNumber, values, errors }) => ({
      rowNumber,
      name: values.name ?? '',
      errors: Object.values(errors) as string[],
    }));
  const errors = failedRows.map(
    ({ rowNumber, name, errors }) =>
      `Row ${rowNumber}${name && ` (${name})`}: ${errors.map((code) => errorText[code]).join(' ')}`,
  );
  return { errors, failedRows };
}
