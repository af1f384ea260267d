import type { FileProblemCode } from '../../imports/limits';

/** Which column, counted from 1, holds which field. */
export type ImportMapping = Partial<Record<string, number>>;

/** Corrections that stand in for cells of the file: by row number, then by field. */
export type ImportEdits = Record<string, Partial<Record<string, string>>>;

export interface SheetDescription {
  fileName: string;
  headers: string[];
  /** The fields that the company's settings put in use. */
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

export type PartyImportResult = ImportResult & CreatedWithParties;
export type ItemImportResult = ImportResult & CreatedWithItems;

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
  EXCEL_PARTIES_PREVIEW(fileToken: string, mapping: ImportMapping): PreviewAnswer;
  EXCEL_IMPORT_PARTIES(
    fileToken: string,
    mapping: ImportMapping,
    fingerprint: string,
  ): PartyImportResult | FileProblemAnswer;
  EXCEL_ITEMS_PICK_FILE(): PickAnswer;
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
