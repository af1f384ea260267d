import { extname } from 'node:path';
import { isZipHeader, sha256File } from '@main/company-file/safe-copy';
import { logger } from '@main/logger';
import {
  type ImportSheet,
  isSystemCode,
  PartyImportFileProblem,
  safeErrorDetail,
} from '@main/repositories/imports/sheet';
import { readFirstSheet } from '@main/workbooks/first-sheet';

type Texts = Pick<ImportSheet, 'rows' | 'unreadRows'>;

/** Each corrected cell asks for the sheet again; it is parsed anew only when the file has changed. */
let lastParsed: (Texts & { digest: string }) | undefined;

const OTHER_KIND = 'It is another kind of file, or it has a password.';
const SAVE_AGAIN = 'Open it in Excel, save it again as .xlsx and select it.';

async function readTexts(path: string): Promise<Texts> {
  try {
    const digest = await sha256File(path);
    if (lastParsed?.digest === digest) return lastParsed;
    // A workbook is a ZIP archive.
    if (!isZipHeader(path)) throw new PartyImportFileProblem('unreadable', OTHER_KIND);
    lastParsed = { digest, ...(await readFirstSheet(path)) };
    return lastParsed;
  } catch (error) {
    if (error instanceof PartyImportFileProblem) throw error;
    logger.warn(error);
    // A system's code says what to do; the reader's own words are meant for programmers.
    const detail = safeErrorDetail(error, path);
    throw new PartyImportFileProblem('unreadable', isSystemCode(detail) ? detail : SAVE_AGAIN);
  }
}

/** The first sheet of a workbook as texts, of items as well as of parties. */
export async function readPartySheet(path: string, headerRow?: number): Promise<ImportSheet> {
  if (extname(path).toLowerCase() !== '.xlsx') throw new PartyImportFileProblem('xlsxOnly');
  const { rows, unreadRows } = await readTexts(path);
  return { path, headerRow, rows, unreadRows };
}
