import { randomBytes } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir, userInfo } from 'node:os';
import { join } from 'node:path';
import { getDesktop } from '@main/desktop';
import { errorText } from '@main/support/error-text';
import { DAY_MS } from '@shared/format/days';
import type { PrintReply } from '@shared/ipc/operations/printing';
import dayjs from 'dayjs';
import { titleForFile } from './file-names';
import { failedPdf, type PdfMaker } from './pdf';

const TEMP_PDF_MAX_AGE_MS = DAY_MS;

/** On Linux the users of a computer share its temporary folder, so each has a folder of his own in it. */
const tempPdfDir = (): string =>
  join(tmpdir(), process.platform === 'linux' ? `Borvik PDF ${userInfo().uid}` : 'Borvik PDF');

export function tempPdfFileName(title: string, time = new Date()): string {
  const stamp = dayjs(time).format('YYYYMMDD-HHmmss');
  return `${titleForFile(title, 'Transaction')}-${stamp}-${randomBytes(3).toString('hex')}.pdf`;
}

/** Shows a document in the system's own viewer. */
export async function openInvoicePdf(makePdf: PdfMaker, title: string): Promise<PrintReply> {
  let filePath: string;
  try {
    const pdf = await makePdf();
    mkdirSync(tempPdfDir(), { recursive: true, mode: 0o700 });
    filePath = join(tempPdfDir(), tempPdfFileName(title));
    writeFileSync(filePath, pdf, { mode: 0o600 });
  } catch (error) {
    return failedPdf(error);
  }
  try {
    await getDesktop().openPath(filePath);
    return { success: true, message: 'PDF opened.', filePath };
  } catch (error) {
    const message = `The PDF was made but could not be opened: ${errorText(error)}`;
    return { success: false, message, filePath };
  }
}

function removeIfOld(file: string): boolean {
  try {
    const { mtimeMs } = statSync(file);
    if (Date.now() - mtimeMs <= TEMP_PDF_MAX_AGE_MS) return false;
    rmSync(file);
    return true;
  } catch {
    // Another program may still show it.
    return false;
  }
}

/** Removes the documents that were opened for viewing more than a day ago, and answers how many. */
export function cleanupTempPdfs(folder = tempPdfDir()): number {
  try {
    const documents = readdirSync(folder).filter((name) => name.toLowerCase().endsWith('.pdf'));
    return documents.filter((name) => removeIfOld(join(folder, name))).length;
  } catch {
    // No document was ever opened.
    return 0;
  }
}
