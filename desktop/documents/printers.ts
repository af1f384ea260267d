import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { run, runPowerShell } from '../system/run';
import type { Paper, Printer } from '../types';
import { paperNamed } from './paper';
import listPrinters from './windows/list-printers.ps1?raw';
import printPdf from './windows/print-pdf.ps1?raw';
import WIN_SCRIPT from './windows/print-raw.ps1?raw';
import printerPaper from './windows/printer-paper.ps1?raw';

const isWindows = process.platform === 'win32';

export async function printers(): Promise<Printer[]> {
  // Without a print spooler the list of printers is empty.
  if (isWindows) {
    const lines = (await runPowerShell(listPrinters).catch(() => '')).split(/\r?\n/).filter(Boolean);
    return lines.map((line) => ({ name: line.slice(1), isDefault: line.startsWith('*') }));
  }
  const answer = (option: string) => run('lpstat', [option]).catch(() => '');
  const [names, chosen] = await Promise.all([answer('-e'), answer('-d')]);
  const defaultName = chosen.split(': ')[1]?.trim();
  return names
    .split('\n')
    .filter(Boolean)
    .map((name) => ({ name, isDefault: name === defaultName }));
}

/** The paper that the printer is set to, if it says so in a way that we know. */
export async function paperOf(printer = ''): Promise<Paper | undefined> {
  const chosen = isWindows
    ? runPowerShell(printerPaper, { BORVIK_PRINTER: printer })
    : run('lpoptions', [...(printer ? ['-p', printer] : []), '-l']).then(
        (options) => /^PageSize\/.*\*(\S+)/m.exec(options)?.[1] ?? '',
      );
  return paperNamed(await chosen.catch(() => ''));
}

/** The temporary file is removed once the spooler has read it. */
async function withFile(
  prefix: string,
  name: string,
  bytes: Uint8Array,
  work: (file: string) => Promise<unknown>,
): Promise<void> {
  const folder = await mkdtemp(join(tmpdir(), prefix));
  try {
    const file = join(folder, name);
    await writeFile(file, bytes);
    await work(file);
  } finally {
    // Windows keeps a file that a virus scanner, say, still reads. The paper has come out all the same.
    await rm(folder, { recursive: true, force: true, maxRetries: 3 }).catch(() => undefined);
  }
}

interface PdfJob {
  /** Left out for the default printer. */
  printer?: string;
  copies: number;
  /** The paper as the spooler names it; the printer's own setting when there is none. */
  paper?: string;
}

export const sendPdf = (pdf: Uint8Array, { printer = '', copies, paper }: PdfJob): Promise<void> =>
  withFile('borvik-', 'Borvik.pdf', pdf, (file) =>
    isWindows
      ? runPowerShell(printPdf, { BORVIK_PDF: file, BORVIK_PRINTER: printer, BORVIK_COPIES: String(copies) })
      : run('lp', [
          ...(printer ? ['-d', printer] : []),
          ...['-n', String(copies)],
          ...(copies > 1 ? ['-o', 'collate=true'] : []),
          ...(paper ? ['-o', `media=${paper}`] : []),
          file,
        ]),
  );

const runPrinterCommand = (file: string, printer: string): Promise<string> =>
  isWindows
    ? runPowerShell(WIN_SCRIPT, { BORVIK_RAW_FILE: file, BORVIK_RAW_PRINTER: printer })
    : run('lp', ['-d', printer, '-o', 'raw', file]);

/** Receipt printers take commands, such as the one that cuts the paper, as they are. */
export const sendRaw = (bytes: Uint8Array, printer: string): Promise<void> =>
  withFile('borvik-raw-', 'job.bin', bytes, (file) => runPrinterCommand(file, printer));
