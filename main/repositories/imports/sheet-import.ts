/*
 * Runs the import of a sheet for one kind of list, with the kind supplying its fields, checks and
 * writing. Describing suggests headings and a mapping; previewing checks the rows under the user's
 * choices and answers a fingerprint; writing takes that fingerprint back. No state is kept between
 * the steps, so each gets the sheet again and works out the headings anew. The write also
 * validates again, because the fingerprint covers the sheet and the choices but not what the
 * database holds.
 */
import { createHash } from 'node:crypto';
import { basename } from 'node:path';
import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import type { ImportField } from '@shared/imports/fields';
import { NO_VALID_ROWS } from '@shared/imports/limits';
import type {
  ImportEdits,
  ImportMapping,
  ImportPreview,
  ImportResult,
  ImportRow,
  SheetDescription,
} from '@shared/ipc/operations/imports';
import type { FeatureName } from '@shared/settings/feature-switches';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { ActivityLogHelper } from '../users/activity-log';
import type { ReadRow, RowProblems, RowTexts } from './cell-checks';
import { autoMapColumns, findHeadings, headingChoices } from './headings';
import { type ImportSheet, PartyImportFileProblem, type SheetRow, safeErrorDetail } from './sheet';
import { isInIndia, switchOn } from './switches';

/**
 * The cells of a row line up with the headers by position, and the rows start below the headings.
 */
export interface ListTexts {
  headers: readonly string[];
  rows: readonly SheetRow[];
}

/** What sets the import of parties apart from that of items. */
interface ImportKind<Created extends object, Field extends string = string> {
  /**
   * Part of the fingerprint, so a preview of one kind does not pass for another.
   */
  name: string;
  fields: readonly ImportField<Field>[];
  /** What the cells say of the columns beyond their headings. */
  completeMapping?(mapping: ImportMapping, list: ListTexts): ImportMapping;
  /** Whether a field without a column is checked too, as an empty cell that may be corrected. */
  checksUnmapped: boolean;
  /** Cleans the texts of the rows in place, and answers the problems of each. */
  validateRows(db: DataSource, rows: ReadRow<Field>[]): RowProblems<Field>[];
  /**
   * Keyed by the codes that `validateRows` answers. A code without an entry leaves a gap in the
   * message of its row.
   */
  errorText: Readonly<Record<string, string>>;
  /** Writes the valid rows within the caller's transaction. Answers what else it had to create for them. */
  write(db: DataSource, rows: RowTexts<Field>[]): Created;
  /**
   * Gives a result without any writing the same shape as a successful one.
   */
  nothingCreated: Created;
  /** The switch that shows what a cell brings, where that depends on its text. */
  shownBy?(field: ImportField, text: string, india: boolean): FeatureName | undefined;
  activityCode: number;
}

/** What the user has chosen for a sheet. */
interface ImportChoices {
  /**
   * From a field to its column, counted from 1.
   */
  mapping: ImportMapping;
  /**
   * From a row number to the corrected texts of its fields.
   */
  edits?: ImportEdits | null;
}

/**
 * Describing and preparing both come through here, so the headers that the user chose from are the
 * ones the choices are tested against.
 */
function headingsOf({ fields, completeMapping }: ImportKind<object>, sheet: ImportSheet) {
  const headings = findHeadings(fields, sheet);
  if (!headings) throw new PartyImportFileProblem('empty');
  const rows = sheet.rows.slice(headings.end);
  const told = autoMapColumns(fields, headings.headers);
  const mapping = completeMapping?.(told, { headers: headings.headers, rows }) ?? told;
  // Nothing may stand above a column that its cells tell.
  const width = Math.max(headings.headers.length, ...Object.values(mapping).map(Number));
  // Columns without a heading get an empty one. With three headings and a field mapped to column
  // 5, the headers become five long, and `cleanMapping` accepts column 5.
  const headers = Array.from({ length: width }, (_, at) => headings.headers[at] ?? '');
  return { ...headings, headers, mapping, rows };
}

function describeSheet(kind: ImportKind<object>, sheet: ImportSheet): SheetDescription {
  const { headerRow, headers, mapping, rows } = headingsOf(kind, sheet);
  return {
    fileName: basename(sheet.path),
    headerRow,
    headerChoices: headingChoices(sheet),
    headers,
    fields: kind.fields.map(({ field, header }) => ({ field, header })),
    mapping,
    rowCount: rows.length,
    unreadRows: sheet.unreadRows,
  };
}

/** The entries of these fields that pass the test, in the order of the fields. */
function pick<Value>(fields: string[], entries: Partial<Record<string, Value>>, keeps: (value: Value) => boolean) {
  // Going by the fields and not by the entries gives a fixed order. The fingerprint is taken from
  // JSON, where another order of the same choices would count as a change.
  const kept = fields.filter((field) => entries[field] !== undefined && keeps(entries[field]));
  return Object.fromEntries(kept.map((field) => [field, entries[field]]));
}

/**
 * With five headers, a choice of column 5 stays and one of column 6 is dropped.
 */
const cleanMapping = (fields: string[], mapping: ImportMapping, headers: string[]): ImportMapping =>
  pick(fields, mapping, (column) => column <= headers.length);

/**
 * A row whose edits name no known field disappears, so that it cannot alter the fingerprint.
 */
const cleanEdits = (fields: string[], edits: ImportEdits): ImportEdits =>
  Object.fromEntries(
    Object.entries(edits)
      .map(([rowNumber, texts]) => [rowNumber, pick(fields, texts, () => true)] as const)
      .filter(([, texts]) => Object.keys(texts).length > 0),
  );

/** Keeps the choices that fit the sheet. */
function prepareSheet(db: DataSource, kind: ImportKind<object>, sheet: ImportSheet, choices: ImportChoices) {
  // The mapping that `headingsOf` suggests is left out on purpose here: the user's choices replace
  // it.
  const { headers, rows: sheetRows } = headingsOf(kind, sheet);
  const known = kind.fields.map(({ field }) => field);
  const mapping = cleanMapping(known, choices.mapping, headers);
  if (!mapping.name) throw new PartyImportFileProblem('noNameColumn');
  const edits = cleanEdits(known, choices.edits ?? {});
  const fingerprint = createHash('sha256')
    .update(JSON.stringify([kind.name, headers, sheetRows, mapping, edits]))
    .digest('hex');
  // A field that is not checked gets no value from the cells, so the kind sees it as absent and
  // not as empty.
  const isChecked = ({ field, inTemplate }: ImportField) =>
    mapping[field] !== undefined || (kind.checksUnmapped && inTemplate !== 'never');
  const fields = kind.fields.filter(isChecked).map(({ field }) => field);

  // Some fields take their text from the heading of another field's column. If that column is 4
  // and the field has no column of its own, its text is `headers[3]`. If it, or the field it
  // follows, is mapped to column 6 instead, the heading says nothing about it.
  const toldByHeading = kind.fields.flatMap(({ field, toldBy, follows = field }) => {
    const column = toldBy && mapping[toldBy];
    const own = mapping[field] ?? mapping[follows];
    return column && (own ?? column) === column ? { field, text: headers[column - 1]! } : [];
  });

  // Builds new value objects on each call, as `validateRows` changes them in place. The sheet
  // keeps its raw cells.
  function validate(): ImportRow[] {
    const rows = sheetRows.flatMap(({ rowNumber, cells, broken }) => {
      const values: RowTexts<string> = {};
      for (const field of fields) {
        // An edit wins over the cell, even one that is empty after trimming. Column 3 reads
        // `cells[2]`; a field without a column reads index -1, which holds nothing, and ends up
        // empty.
        values[field] = edits[rowNumber]?.[field]?.trim() ?? cells[(mapping[field] ?? 0) - 1] ?? '';
      }
      // Blank rows and the footer of the template are left out of all counts. This has to come
      // before the heading texts are filled in, or a blank row would look filled.
      if (!Object.values(values).some(Boolean) || values.name === StringConstants.SAMPLE_EXCEL_FOOTER_MESSAGE)
        return [];
      for (const { field, text } of toldByHeading) values[field] = edits[rowNumber]?.[field]?.trim() ?? text;
      // Any edit of a broken cell lifts the mark, an empty one included.
      const isBroken = (field: string) =>
        broken?.includes(mapping[field] ?? 0) && edits[rowNumber]?.[field] === undefined;
      return { rowNumber, values, broken: new Set(broken && fields.filter(isBroken)) };
    });
    // Problems are matched to rows by position, so a kind must answer one entry for each row, in
    // the same order.
    const problems = kind.validateRows(db, rows);
    return rows.map(({ rowNumber, values }, at) => {
      const errors = problems[at]!;
      return { rowNumber, values, errors, valid: Object.keys(errors).length === 0 };
    });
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

/** The switches that show what these rows bring. */
function featuresOf(db: DataSource, kind: ImportKind<object>, rows: RowTexts<string>[]): Set<FeatureName> {
  const india = isInIndia(db);
  const features = new Set<FeatureName>();
  for (const field of kind.fields) {
    for (const { [field.field]: text = '' } of rows) {
      // Empty cells and zeros such as "0.00" bring nothing to show. A text that is no number gives
      // NaN and goes on.
      if (text === '' || Number(text) === 0) continue;
      // A kind's own function replaces the field's switch entirely.
      const feature = kind.shownBy ? kind.shownBy(field, text, india) : field.shownBy;
      if (feature) features.add(feature);
    }
  }
  return features;
}

/** Writes every valid row or none, provided that sheet and choices are still those of the preview. */
function importSheet<Created extends object>(
  db: DataSource,
  kind: ImportKind<Created>,
  sheet: ImportSheet,
  choices: ImportChoices & { fingerprint: string },
): ImportResult & Created {
  const { fingerprint, validate } = prepareSheet(db, kind, sheet, choices);
  // This stands outside the `try`, so a stale preview reaches the caller as an exception and not
  // as a result with zero imports.
  if (fingerprint !== choices.fingerprint) throw new PartyImportFileProblem('changed');

  // Declared out here so that the `catch` can still count the rows when the writing fails.
  let rows: ImportRow[] = [];
  // The counts are read when this is called, so it belongs after `validate`. If 8 of 10 rows are
  // valid and the write fails, `failedCount` is 10 while `failedRows` lists the 2 invalid ones.
  const outcome = (importedCount: number): ImportResult => ({
    success: importedCount > 0,
    totalRows: rows.length,
    importedCount,
    failedCount: rows.length - importedCount,
    unreadRows: sheet.unreadRows,
    switchedOn: [],
    stillOff: [],
    ...invalidRowsOf(rows, kind.errorText),
  });
  const nothingWritten = (message: string) => ({ ...outcome(0), message, ...kind.nothingCreated });

  try {
    return db.transaction((): ImportResult => {
      // Validated inside the transaction, so names are compared with the same data that the write
      // then adds to.
      rows = validate();
      const valid = rows.filter((row) => row.valid).map(({ values }) => values);
      if (valid.length === 0) return nothingWritten(NO_VALID_ROWS);
      const created = kind.write(db, valid);
      const switched = switchOn(db, featuresOf(db, kind, valid));
      ActivityLogHelper.insert(db, [null], ActivityLogHelper.saveOperation, kind.activityCode);
      // The order of the spreads matters: `switched` replaces the empty lists that `outcome` puts
      // in.
      return { ...outcome(valid.length), ...switched, ...created };
    }) as ImportResult & Created;
  } catch (error) {
    // The log gets the whole error, the answer just a text without the folders.
    logger.error(error);
    return nothingWritten(safeErrorDetail(error, sheet.path));
  }
}

/** The three steps of an import: what the sheet holds, what would become of its rows, and the import itself. */
export const importSteps = <Created extends object, Field extends string>(kind: ImportKind<Created, Field>) => ({
  describe: (sheet: ImportSheet) => describeSheet(kind, sheet),
  preview: (db: DataSource, sheet: ImportSheet, choices: ImportChoices) => previewImport(db, kind, sheet, choices),
  write: (db: DataSource, sheet: ImportSheet, choices: ImportChoices & { fingerprint: string }) =>
    importSheet<Created>(db, kind, sheet, choices),
});

/**
 * Answers the same problems twice: as codes per row, and as sentences such as "Row 7 (Asha): …". A
 * row without a name leaves out the brackets.
 */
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
