import { extname } from 'node:path';
import { isZipHeader, sha256File } from '@main/company-file/safe-copy';
import { type ImportSheet, PartyImportFileProblem, safeErrorDetail } from '@main/repositories/imports/sheet';
import { readFirstSheet } from '@main/workbooks/first-sheet';

type Texts = Pick<ImportSheet, 'rows' | 'unreadRows'>;

/** Each corrected cell asks for the sheet again; it is parsed anew only when the file has changed. */
let lastParsed: (Texts & { digest: string }) | undefined;

async function readTexts(path: string): Promise<Texts> {
  try {
    const digest = await sha256File(path);
    if (lastParsed?.digest === digest) return lastParsed;
    // A workbook is a ZIP archive. The reader's own words for anything else are meant for programmers.
    if (!isZipHeader(path)) throw new Error('It is another kind of file, or it has a password.');
    lastParsed = { digest, ...(await readFirstSheet(path)) };
    return lastParsed;
  } catch (error) {
    throw new PartyImportFileProblem('unreadable', safeErrorDetail(error, path));
  }
}

/** The first sheet of a workbook as texts, of items as well as of parties. Its first row with a text holds the headers. */
export async function readPartySheet(path: string): Promise<ImportSheet> {
  if (extname(path).toLowerCase() !== '.xlsx') throw new PartyImportFileProblem('xlsxOnly');
  const { rows: all, unreadRows } = await readTexts(path);
  const [header, ...rows] = all;
  if (!header) throw new PartyImportFileProblem('empty');
  return { path, headers: header.cells, rows, unreadRows };
}
