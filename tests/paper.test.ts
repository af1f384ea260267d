import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { launchBrowser, type RunningBrowser } from '@desktop/browser/launch';
import { documentServices } from '@desktop/documents';
import { pdfPageOptions } from '@main/printing/pdf';
import { fitOnSheet } from '@shared/printing/fit-on-sheet';
import { PX_PER_MM, pageMm } from '@shared/printing/page';
import { renderInvoiceDocument } from '@shared/printing/render';
import { FULL_SETTINGS, fullInvoice } from '@shared/printing/testing/full-invoice';
import { INVOICE_THEMES } from '@shared/printing/themes';
import type { Page } from 'puppeteer-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { readPdf } from './pdf';
import { removeFolder } from './remove-folder';

const folder = mkdtempSync(join(tmpdir(), 'borvik-paper-'));
const documents = documentServices(join(folder, 'documents'), () => Promise.reject(new Error('Nothing is asked here')));
let running: RunningBrowser;
let page: Page;

beforeAll(async () => {
  running = await launchBrowser({ profile: join(folder, 'measuring'), headless: true }, [
    '--hide-scrollbars',
    'about:blank',
  ]);
  page = await running.target.asPage();
});

afterAll(async () => {
  await documents.closeDocuments();
  await running.close();
  await removeFolder(folder);
});

/** The words and numbers that begin on one line and end on another, and whatever reaches over the side of the sheet. */
function faultsOnSheet(): string[] {
  const sheet = document.querySelector('[data-one-sheet]')!.getBoundingClientRect();
  const isOutside = ({ left, right }: DOMRect) => left < sheet.left - 1 || right > sheet.right + 1;
  const faults = [...document.querySelectorAll('[data-one-sheet] :is(table, td, img, svg)')]
    .filter((element) => isOutside(element.getBoundingClientRect()))
    .map((element) => `outside: ${element.outerHTML.slice(0, 80)}`);
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  while (texts.nextNode())
    for (const { 0: word, index } of (texts.currentNode as Text).data.matchAll(/\S+/g)) {
      range.setStart(texts.currentNode, index);
      range.setEnd(texts.currentNode, index + word.length);
      const boxes = [...range.getClientRects()];
      if (new Set(boxes.map(({ top }) => Math.round(top))).size > 1) faults.push(`broken: ${word}`);
      if (boxes.some(isOutside)) faults.push(`outside: ${word}`);
    }
  return faults;
}

/** Ten times as wide as it is high. */
const WIDE_LOGO =
  'iVBORw0KGgoAAAANSUhEUgAAAAoAAAABAQMAAADdO609AAAAA1BMVEUrTFZNpmATAAAAC0lEQVQI12NgYAAAAAMAASDVlMcAAAAASUVORK5CYII=';

it.each(INVOICE_THEMES.flatMap(({ id, label }) => [[label, 'A4', 1, id] as const, [label, 'A5', 2, id] as const]))(
  'prints a full invoice in %s on %s whole, on %i at most',
  async (_label, paper, sheets, theme) => {
    const icon = readFileSync(new URL('../resources/icon.png', import.meta.url)).toString('base64');
    for (const logo of [icon, WIDE_LOGO]) {
      const data = fullInvoice();
      data.firm.logoDataUrl = `data:image/png;base64,${logo}`;
      const document = renderInvoiceDocument({ data, settings: { ...FULL_SETTINGS, print_page_size: paper }, theme });

      await page.emulateMediaType('screen');
      await page.setContent(document.html);
      await page.evaluate(fitOnSheet);
      await page.emulateMediaType('print');
      const width = (pageMm(document.page).width - 2 * document.page.marginMm) * PX_PER_MM;
      await page.setViewport({ width: Math.floor(width), height: 1000 });
      expect(await page.evaluate(faultsOnSheet)).toEqual([]);

      const { pages } = await readPdf(await documents.htmlToPdf(document.html, pdfPageOptions(document.page)));
      expect(pages.length).toBeLessThanOrEqual(sheets);
    }
  },
);
