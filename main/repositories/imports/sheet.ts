import { basename } from 'node:path';
import { errorText } from '@main/support/error-text';
import type { FileProblemCode } from '@shared/imports/limits';

export interface SheetRow {
  rowNumber: number;
  /** From the first column to the last that holds a text. */
  cells: string[];
  /** A merged cell runs down into it from the row above, and repeats its text. */
  continues?: boolean;
  /** The columns, counted from 1, that hold an error or a formula without a result. */
  broken?: number[];
}

/** The texts of a workbook's first sheet. */
export interface ImportSheet {
  path: string;
  /** The row that the user has chosen for the headers. */
  headerRow?: number;
  rows: SheetRow[];
  unreadRows: number;
}

/** The file as a whole cannot be imported, whether of parties or of items. */
export class PartyImportFileProblem extends Error {
  readonly code: FileProblemCode;

  constructor(code: FileProblemCode, detail?: string) {
    super(detail ? `${code}: ${detail}` : code);
    this.code = code;
  }
}

/** Such as ENOENT. */
export const isSystemCode = (text: string): boolean => /^E[A-Z]+$/.test(text);

/** What went wrong, without the folders of the file: the window never learns its path. */
export function safeErrorDetail(error: unknown, path: string): string {
  const code = String((error as { code?: unknown } | null)?.code);
  return isSystemCode(code) ? code : errorText(error).split(path).join(basename(path));
}
