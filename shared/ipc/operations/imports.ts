import type { FileProblemCode } from '../../imports/limits';
import type { FeatureName } from '../../settings/feature-switches';

/** Which column, counted from 1, holds which field. */
export type ImportMapping = Partial<Record<string, number>>;

/** Corrections that stand in for cells of the file: by row number, then by field. */
export type ImportEdits = Record<string, Partial<Record<string, string>>>;

export interface SheetDescription {
  fileName: string;
  /** The number of the row that holds the headers, and the rows among which another may be chosen. */
  headerRow: number;
  headerChoices: { rowNumber: number; text: string }[];
  headers: string[];
  fields: { field: string; header: string }[];
  mapping: ImportMapping;
  rowCount: number;
  /** Rows that lie below the last one that is read. */
  unreadRows: number;
}

export interface ImportRow {
  /** As the spreadsheet shows it. */
  rowNumber: number;
  values: Partial<Record<string, string>>;
  /** The code of each field's problem. */
  errors: Partial<Record<string, string>>;
  valid: boolean;
}

export interface ImportPreview {
  rows: ImportRow[];
  validCount: number;
  invalidCount: number;
  /** Ties the import to exactly what was checked. */
  fingerprint: string;
}

export interface ImportResult {
  success: boolean;
  totalRows: number;
  importedCount: number;
  failedCount: number;
  unreadRows: number;
  /** The switches that were turned on to show what was imported. */
  switchedOn: FeatureName[];
  /** Those that somebody else has to turn on first. */
  stillOff: FeatureName[];
  errors: string[];
  failedRows: { rowNumber: number; name: string; errors: string[] }[];
  /** Why nothing was written. */
  message?: string;
}

export interface CreatedWithParties {
  createdGroups: string[];
}

export interface CreatedWithItems {
  createdCategories: string[];
  createdUnits: string[];
}

type PartyImportResult = ImportResult & CreatedWithParties;
type ItemImportResult = ImportResult & CreatedWithItems;

export interface FileProblemAnswer {
  success: false;
  code: FileProblemCode;
  message: string;
}

export type PickedSheet = SheetDescription & { fileToken: string };
export type PickAnswer = ({ success: true } & PickedSheet) | { success: false; canceled: true } | FileProblemAnswer;
export type PreviewAnswer = ({ success: true } & ImportPreview) | FileProblemAnswer;

export interface ImportOperations {
  EXCEL_PARTIES_PICK_FILE(): PickAnswer;
  /** Takes the headers from this row of the file, and describes it anew. */
  EXCEL_PARTIES_HEADER_ROW(fileToken: string, rowNumber: number): PickAnswer;
  EXCEL_PARTIES_PREVIEW(fileToken: string, mapping: ImportMapping): PreviewAnswer;
  EXCEL_IMPORT_PARTIES(
    fileToken: string,
    mapping: ImportMapping,
    fingerprint: string,
  ): PartyImportResult | FileProblemAnswer;
  EXCEL_ITEMS_PICK_FILE(): PickAnswer;
  EXCEL_ITEMS_HEADER_ROW(fileToken: string, rowNumber: number): PickAnswer;
  EXCEL_ITEMS_PREVIEW(fileToken: string, mapping: ImportMapping, edits?: ImportEdits | null): PreviewAnswer;
  EXCEL_IMPORT_ITEMS(
    fileToken: string,
    mapping: ImportMapping,
    fingerprint: string,
    edits?: ImportEdits | null,
  ): ItemImportResult | FileProblemAnswer;
  EXCEL_GENERATE_TEMPLATE(kind: string): { success: boolean; message: string };
  EXCEL_PARSE_HEADERS(filePath?: string): { success: boolean; headers: string[]; filePath: string; message?: string };
}
