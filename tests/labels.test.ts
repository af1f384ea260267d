import { spawnSync } from 'node:child_process';
import { mkdtempSync, readdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { documentServices } from '@desktop/documents';
import { buildBarcodeLabelsHtml } from '@shared/printing/barcodes/label-sheet';
import { expect, test } from 'vitest';
import { removeFolder } from './remove-folder';

const MM_PER_POINT = 25.4 / 72;
const run = (program: string, ...args: string[]) => spawnSync(program, args, { encoding: 'utf8', maxBuffer: 1e8 });
const isThere = (program: string) => run(program, '--help').error === undefined;

/** The boxes of all words on each page, in millimetres. */
function wordsOf(pdf: string) {
  const pages = run('pdftotext', '-bbox', pdf, '-').stdout.split('<page ').slice(1);
  return pages.map((page) =>
    [...page.matchAll(/xMin="(.+?)" yMin="(.+?)" xMax="(.+?)" yMax="(.+?)">(.+?)</g)].map(([, ...found]) => {
      const [left, top, right, bottom] = found.slice(0, 4).map((points) => Number(points) * MM_PER_POINT);
      return { left: left!, top: top!, right: right!, bottom: bottom!, word: found[4]! };
    }),
  );
}

function scannedCodes(folder: string, pdf: string): string[] {
  run('pdftoppm', '-r', '300', '-gray', pdf, join(folder, 'page'));
  const pages = readdirSync(folder).filter((name) => name.endsWith('.pgm'));
  return run('zbarimg', '--nodbus', '--quiet', '--raw', ...pages.map((name) => join(folder, name))).stdout.split('\n');
}

/** The sheets as they are sold: the size of a label, and the way from each to the next, in millimetres. */
test.skipIf(!['pdftotext', 'pdftoppm', 'zbarimg'].every(isThere)).each([
  { format: 1, columns: 5, rows: 13, width: 38.1, height: 21.2, across: 40.6 },
  { format: 2, columns: 4, rows: 12, width: 48, height: 24, across: 49.2 },
  { format: 3, columns: 3, rows: 8, width: 64, height: 33.9, across: 66 },
  { format: 4, columns: 2, rows: 6, width: 100, height: 44, across: 100 },
])('a sheet of $columns x $rows labels has each code on its own label, and all can be scanned', async (sheet) => {
  const { format, columns, rows, width, height, across } = sheet;
  const folder = mkdtempSync(join(tmpdir(), 'borvik-labels-'));
  const documents = documentServices(join(folder, 'documents'), () => Promise.reject(new Error('Nothing is asked')));
  const count = columns * rows;
  const numbers = Array.from({ length: 2 * count }, (_, at) => String(1000 + at));
  const labels = numbers.map((number) => ({ code: `T-${number}`, header: `H-${number}`, line2: `Z-${number}` }));
  const pdf = join(folder, 'labels.pdf');
  try {
    const html = buildBarcodeLabelsHtml(labels, format);
    writeFileSync(pdf, await documents.htmlToPdf(html, { printBackground: true, preferDocumentSize: true }));

    const pages = wordsOf(pdf);
    expect(pages.map((words) => words.length)).toEqual([3 * count, 3 * count]);
    const strays = pages.flat().filter(({ word, ...box }) => {
      const at = numbers.indexOf(word.slice(2)) % count;
      const left = 105 + ((at % columns) - columns / 2) * across + (across - width) / 2;
      const top = 148.5 + (Math.floor(at / columns) - rows / 2) * height;
      return box.left < left || box.right > left + width || box.top < top || box.bottom > top + height;
    });
    expect(strays).toEqual([]);
    expect(scannedCodes(folder, pdf).filter(Boolean).sort()).toEqual(labels.map(({ code }) => code));
  } finally {
    await documents.closeDocuments();
    await removeFolder(folder);
  }
});
