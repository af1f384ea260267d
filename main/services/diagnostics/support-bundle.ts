/*
 * Gathers the diagnostics, the masked end of the log and a readme as texts in memory, packs them
 * into a ZIP archive and streams that to the chosen path.
 */
import { resolveLogPath } from '@main/logger';
import { pipeToFile } from '@main/support/files';
import { type PlacedFile, writeBeside } from '@main/support/saved-files';
import { ZipFile } from 'yazl';
import { collectDiagnostics } from './collect';
import { readLogTail } from './log-tail';

const README =
  'This bundle contains versions, sizes, record counts, the database integrity result and the end of the application log with e-mail addresses and long numbers masked. It contains no business records.\n';

/** Writes the archive that a user sends to support. */
export async function createSupportBundle(path: string): Promise<PlacedFile> {
  // Both reads finish before the archive is begun, so a failure in either rejects before
  // writeBeside is called.
  const entries = {
    'diagnostics.json': JSON.stringify(await collectDiagnostics(), null, 2),
    'applicationLogs.tail.log': await readLogTail(resolveLogPath()),
    'README.txt': README,
  };
  const archive = new ZipFile();
  for (const [name, text] of Object.entries(entries)) archive.addBuffer(Buffer.from(text), name);
  // Without this the output stream would not end, and the copying to the file would not finish.
  archive.end();
  return writeBeside(path, (unfinished) => pipeToFile(archive.outputStream, unfinished));
}
