/*
 * Lays documents out as PDF files and prints them through the real `documentServices`, with the
 * question to the user replaced by a mock. Results are measured in the PDF itself: page sizes in
 * millimetres, page counts, title and images. For printing, small shell scripts take the place of
 * the spooler's commands at the front of `PATH` and write down what they receive, which the tests
 * then read back. One set of services and one profile folder serve all tests, and are closed and
 * removed at the end.
 */
import { chmodSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { documentServices } from '@desktop/documents';
import type { PdfOptions, Question, QuestionAnswer } from '@desktop/types';
import { labelFormat } from '@shared/printing/barcodes/label-formats';
import { buildBarcodeLabelsHtml } from '@shared/printing/barcodes/label-sheet';
import { bulkDocument } from '@shared/printing/print-center';
import { sampleDocument } from '@shared/printing/testing/sample-documents';
import { buildReportHtml } from '@shared/reports/report-html';
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { readPdf } from './pdf';
import { removeFolder } from './remove-folder';

const ask = vi.fn<(question: Question) => Promise<QuestionAnswer>>();
const profile = mkdtempSync(join(tmpdir(), 'borvik-documents-'));
const documents = documentServices(profile, ask);

// `void` matters: `mockReset` returns the mock, which is a function, and vitest would call a
// function returned from this hook as a clean-up after the test.
beforeEach(() => void ask.mockReset());

afterAll(async () => {
  // The services were given this folder, so they are closed before it is removed.
  await documents.closeDocuments();
  await removeFolder(profile);
});

/** Width and height of the first page, and how many pages there are. */
async function pagesOf(pdf: Uint8Array) {
  const { pages } = await readPdf(pdf);
  return [...pages[0]!, pages.length];
}

const receipt = '<style>@page { size: 80mm 120mm; margin: 0 }</style><p>Receipt</p>';

// The numbers are width, height and page count. In the last row, margins of 75 mm at top and
// bottom leave 297 - 150 = 147 mm, so a block of 200 mm needs two pages.
it.each<[string, string, PdfOptions | undefined, number[]]>([
  ['A4 by itself', '<p>Bill</p>', undefined, [210, 297, 1]],
  ['paper and orientation', '<p>Bill</p>', { paper: 'A5', landscape: true }, [210, 148, 1]],
  ['a size in millimetres', '<p>Bill</p>', { paper: { width: 58, height: 90 } }, [58, 90, 1]],
  ["the document's own page rules", receipt, { preferDocumentSize: true }, [80, 120, 1]],
  ['given paper before page rules', receipt, { paper: 'A4' }, [210, 297, 1]],
  [
    'margins that leave half of the page',
    '<div style="height: 200mm">Tall</div>',
    { paper: 'A4', margins: { top: 75, bottom: 75, left: 10, right: 10 } },
    [210, 297, 2],
  ],
])('lays a document out: %s', async (_name, html, options, expected) => {
  expect(await pagesOf(await documents.htmlToPdf(html, options))).toEqual(expected);
});

it('lays a wide report on its side', async () => {
  const report = (columns: number, rows: number) => {
    const keys = Array.from({ length: columns }, (_, column) => `Amount ${column}`);
    const row = Object.fromEntries(keys.map((key) => [key, 1_234_567.5]));
    const document = {
      reportName: 'Sales',
      columns: keys.map((key) => ({ key, header: key })),
      data: Array(rows).fill(row),
    };
    return documents.htmlToPdf(buildReportHtml(document), { preferDocumentSize: true });
  };
  expect(await pagesOf(await report(4, 30))).toEqual([210, 297, 1]);
  // The width alone decides the orientation: four columns stay upright, twelve turn the page. How
  // many pages the hundred rows fill is left open.
  expect(await pagesOf(await report(12, 100))).toEqual([297, 210, expect.any(Number)]);
});

it('prints a batch with a sheet for each invoice, and its real logo kept once', async () => {
  const icon = readFileSync(new URL('../resources/icon.png', import.meta.url));
  const invoice = sampleDocument({ lines: 1 });
  invoice.firm.logoDataUrl = `data:image/png;base64,${icon.toString('base64')}`;
  const { html } = bulkDocument({ invoices: [invoice, invoice, invoice] }, { print_company_logo: '1' }, 'compact');
  const pdf = await documents.htmlToPdf(html);
  expect(await pagesOf(pdf)).toEqual([210, 297, 3]);
  // Passes over images in DeviceGray, since the transparency of a picture is kept as a grey image
  // of its own and would be counted as a second logo.
  const inColour = /\/Width (\d+)\s+\/Height \d+\s+\/ColorSpace (?!\/DeviceGray)/g;
  // Latin-1 maps each byte to one character, so a pattern can search the binary file.
  const widths = [...Buffer.from(pdf).toString('latin1').matchAll(inColour)].map(([, width]) => Number(width));
  // A PNG holds its width at byte 16, after 8 bytes of signature, 4 of length and 4 of chunk name.
  // A single entry means that three invoices share one embedded logo.
  expect(widths).toEqual([icon.readUInt32BE(16)]);
});

it('joins the parts of a long document', async () => {
  // One page from the first part and two from the second, which breaks before its 3, make three.
  // The title comes from the first part.
  const parts = ['<title>Sales</title><p>1', '<p>2<p style="break-before: page">3'];
  const a5 = [148, 210];
  expect(await readPdf(await documents.htmlToPdf(parts, { paper: 'A5' }))).toEqual({
    title: 'Sales',
    pages: [a5, a5, a5],
  });
});

it('keeps the order of parts that are laid out side by side', async () => {
  const widths = [100, 130, 160, 190, 220];
  // Gives the first part far more to lay out than the others, so parts joined in the order they
  // finish would come out wrong.
  const slow = '<span>word </span>'.repeat(5000);
  const part = (width: number, place: number) =>
    `<style>@page { size: ${width}mm 3000mm }</style><p>${place === 0 ? slow : place}`;
  const { pages } = await readPdf(await documents.htmlToPdf(widths.map(part), { preferDocumentSize: true }));
  // Each part has a page width of its own, which makes the widths a record of the order. The set
  // drops repeats from a part with several pages and keeps the order of first appearance.
  expect([...new Set(pages.map(([width]) => width))]).toEqual(widths);
});

it("runs none of the document's scripts", async () => {
  // Were it to run, the body would be 900 mm tall and spill over the single A4 page. It is tried
  // both as a script and as the error handler of an image.
  const grow = "document.body.innerHTML = '<p style=height:900mm>'";
  const html = `<body><img src="data:," onerror="${grow}"><script>${grow}</script></body>`;
  expect(await pagesOf(await documents.htmlToPdf(html))).toEqual([210, 297, 1]);
  expect((await readPdf(await documents.htmlToPdf([html, html]))).pages).toHaveLength(2);
});

it('lays out documents that come at once, one after the other', async () => {
  const sizes = await Promise.all(
    [50, 60, 70].map(
      async (width) => (await pagesOf(await documents.htmlToPdf('x', { paper: { width, height: 100 } })))[0],
    ),
  );
  expect(sizes).toEqual([50, 60, 70]);
});

/** The spooler's commands, which record what they are given. */
describe.skipIf(process.platform === 'win32')('with a spooler', () => {
  let folder: string;
  let path: string;
  // The first line holds the arguments, each followed by a bar; after it come the first five bytes
  // of the printed file.
  const sent = () => readFileSync(join(folder, 'sent'), 'utf8').split('\n');

  beforeAll(() => {
    folder = mkdtempSync(join(tmpdir(), 'borvik-spooler-'));
    const command = (name: string, text: string) => {
      writeFileSync(join(folder, name), `#!/bin/sh\n${text}\n`);
      chmodSync(join(folder, name), 0o755);
    };
    // The star marks the printer's current paper: A5 for Till, whatever follows "Roll-" for a
    // roll, and Letter.Full for the rest. So a test chooses the paper by the name of the printer.
    command(
      'lpoptions',
      `printf 'Duplex/Two-sided: *None\\nPageSize/Media Size: *%s A4\\n' "$(case "$2" in Till) echo A5;; Roll-*) echo "\${2#Roll-}";; *) echo Letter.Full;; esac)"`,
    );
    command('lpstat', `[ "$1" = -e ] && printf 'Office\\nTill\\n' || echo 'system default destination: Till'`);
    // The loop leaves the last argument, the path of the file, in `last`. The printer is `$2`
    // because `-d` comes first. Broken stops with an error before anything is recorded; otherwise
    // the file is copied, so that its pages can be measured later.
    command(
      'lp',
      `for last; do :; done
       [ "$2" = Broken ] && { echo 'lp: out of order' >&2; exit 1; }
       { printf '%s|' "$@"; echo; head -c 5 "$last"; } > '${folder}/sent'
       cp "$last" '${folder}/document'`,
    );
    // The folder stands first, so its commands win, and the rest of the path stays because the
    // scripts themselves need `head` and `cp`.
    path = `${folder}:${process.env.PATH}`;
    vi.stubEnv('PATH', path);
  });

  afterAll(() => {
    vi.unstubAllEnvs();
    rmSync(folder, { recursive: true, force: true });
  });

  it('lists the printers and knows the default one', async () => {
    expect(await documents.printers()).toEqual([
      { name: 'Office', isDefault: false },
      { name: 'Till', isDefault: true },
    ]);
  });

  it('prints on the named printer without asking', async () => {
    // The quote and the command after it must reach the spooler as part of one argument, the name,
    // and never be read by a shell.
    const name = 'Till"; rm -rf $HOME';
    expect(await documents.printHtml('x', { silent: true, printer: name, copies: 2, paper: 'A5' })).toEqual({
      printed: true,
    });
    expect(ask).not.toHaveBeenCalled();
    expect(sent()[0]).toContain(`-d|${name}|-n|2|-o|collate=true|-o|media=A5|`);
    expect(sent()[1]).toBe('%PDF-');
  });

  it('tells the spooler the size of a page that sizes itself', async () => {
    const sized = (size: string) => `<style>@page { size: ${size} }</style>x`;
    // An unusual size is passed on in millimetres and A4 by its name, without the orientation. A
    // document without a page rule names no paper: the path follows directly after the copies.
    for (const [html, media] of [
      [sized('80mm 400mm'), '|-o|media=Custom.80x400mm|'],
      [[sized('A4 landscape'), sized('A4 landscape')], '|-o|media=A4|'],
      ['x', '|-n|1|/'],
    ] as const) {
      await documents.printHtml(html, { silent: true, printer: 'Till', preferDocumentSize: true });
      expect(sent()[0]).toContain(media);
    }
  });

  it('asks for printer and copies, and tells cancelled from failed', async () => {
    // Choice 0 is Office, although Till is the default and comes preselected, so the answer has to
    // win over the default.
    ask.mockResolvedValueOnce({ button: 0, checkboxChecked: false, choice: 0, count: 3 });
    expect(await documents.printHtml('x')).toEqual({ printed: true });
    expect(ask).toHaveBeenLastCalledWith(
      expect.objectContaining({
        choice: { label: 'Printer', options: ['Office', 'Till', 'Save as PDF'], selected: 1 },
      }),
    );
    expect(sent()[0]).toContain('-d|Office|-n|3|');

    // Button 1 is a cancel and gives no reason. A failing `lp` is not a cancel, and its error text
    // becomes the reason.
    ask.mockResolvedValueOnce({ button: 1, checkboxChecked: false });
    expect(await documents.printHtml('x')).toEqual({ printed: false, cancelled: true });
    expect(await documents.printHtml('x', { silent: true, printer: 'Broken' })).toEqual({
      printed: false,
      cancelled: false,
      reason: 'lp: out of order',
    });
  });

  it('lays a document out for the paper in the printer', async () => {
    // Till reports A5, 148 mm wide. Office reports Letter, whose 8.5 inches are 215.9 mm, rounded
    // to 216.
    for (const [printer, width] of [
      ['Till', 148],
      ['Office', 216],
    ] as const) {
      await documents.printHtml('x', { silent: true, printer });
      expect((await pagesOf(readFileSync(join(folder, 'document'))))[0]).toBe(width);
    }
  });

  // Six labels fill three pages in format 1, which has two to a row, and six pages in format 2.
  // The paper w288h72 is in points: 288 / 72 = 4 inches, about 102 mm.
  it.each([
    // The browser rounds the inch of this page up.
    ['w288h72', 1, [102, 26, 3], '|-n|1|/'],
    ['100x25mm', 1, [100, 25, 3], '|-n|1|/'],
    ['4x2', 2, [102, 51, 6], '|-n|1|/'],
    ['Custom.WIDTHxHEIGHT', 1, [100, 25, 3], '|media=Custom.100x25mm|'],
    ['Custom.WIDTHxHEIGHT', 2, [100, 50, 6], '|media=Custom.100x50mm|'],
  ])('puts each row of labels on a page of the roll %s, format %i', async (paper, format, pages, media) => {
    const html = buildBarcodeLabelsHtml(Array(6).fill({ code: 'A-1', header: 'Shop', line1: 'Soap' }), format, 'label');
    // Needed for the rolls whose paper is called Custom.WIDTHxHEIGHT, a name without a size. The
    // row of the label format then gives the size, 100 by 25 mm for format 1.
    const assumedPaper = labelFormat(format, 'label').row;
    await documents.printHtml(html, { silent: true, printer: `Roll-${paper}`, assumedPaper });
    expect(await pagesOf(readFileSync(join(folder, 'document')))).toEqual(pages);
    expect(sent()[0]).toContain(media);
  });

  it('offers a PDF file in place of paper, most of all where there is no printer', async () => {
    const wantsPdf = { printed: false, cancelled: false, wantsPdf: true };
    // The third option follows the two printers and is "Save as PDF", so choice 2 prints nothing
    // and reports the wish to the caller.
    ask.mockResolvedValueOnce({ button: 0, checkboxChecked: false, choice: 2 });
    expect(await documents.printHtml('x')).toEqual(wantsPdf);

    // With the spooler's commands out of reach no printer is found, and the first button itself
    // means the PDF, without a choice.
    vi.stubEnv('PATH', '');
    ask.mockResolvedValueOnce({ button: 0, checkboxChecked: false });
    expect(await documents.printHtml('x')).toEqual(wantsPdf);
    expect(ask.mock.lastCall![0]).toMatchObject({
      message: 'No printer is installed on this computer.',
      buttons: ['Save as PDF', 'Cancel'],
    });
    // `PATH` is set once for the whole group, so the tests that follow need it back.
    vi.stubEnv('PATH', path);
  });

  it('sends bytes to a receipt printer as they are', async () => {
    // Five bytes, just as many as the recording keeps, with an escape and a zero byte among them
    // that any treatment as text might alter.
    await documents.printRaw(Buffer.from('\x1bp\x00AB'), 'Till');
    expect(sent()[0]).toContain('-d|Till|-o|raw|');
    expect(sent()[1]).toBe('\x1bp\x00AB');
  });
});
