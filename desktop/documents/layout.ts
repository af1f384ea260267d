import { availableParallelism } from 'node:os';
import type { Page, PDFOptions } from 'puppeteer-core';
import { launchBrowser, type RunningBrowser } from '../browser/launch';
import type { PdfOptions, PrintableHtml } from '../types';
import { joinPdfs } from './join-pdfs';

/** A report of a hundred thousand rows takes minutes. */
const LONGEST_JOB_MS = 15 * 60 * 1000;

/** A page keeps one processor busy; the others stay free for the window. */
const PAGES_AT_ONCE = Math.min(3, Math.ceil(availableParallelism() / 2));

/** Windows may show the hidden browser's windows as blank boxes, so they lie beside every screen. */
const OFF_SCREEN = { left: -32_000, top: -32_000 };

const SWITCHES = [
  '--disable-extensions',
  '--disable-gpu',
  '--disable-software-rasterizer',
  '--hide-scrollbars',
  `--window-position=${OFF_SCREEN.left},${OFF_SCREEN.top}`,
  'about:blank',
];

/** The margins that printers usually leave blank. */
const USUAL_MARGINS = { top: 10, right: 10, bottom: 10, left: 10 };

function pageOptions(options: PdfOptions): PDFOptions {
  const { paper, margins = USUAL_MARGINS, landscape, printBackground, preferDocumentSize } = options;
  const size =
    typeof paper === 'object' ? { width: `${paper.width}mm`, height: `${paper.height}mm` } : { format: paper ?? 'A4' };
  return {
    ...size,
    landscape,
    printBackground,
    preferCSSPageSize: preferDocumentSize,
    margin: {
      top: `${margins.top}mm`,
      right: `${margins.right}mm`,
      bottom: `${margins.bottom}mm`,
      left: `${margins.left}mm`,
    },
    // Tags make a long report take nearly three times as long.
    tagged: false,
  };
}

/** A page for documents runs no script and reaches no network. */
async function prepare(page: Page, running: RunningBrowser): Promise<void> {
  // A page that ran out of memory answers nothing more; the next document gets a new browser.
  page.once('error', () => void running.close());
  page.setDefaultTimeout(LONGEST_JOB_MS);
  await page.setJavaScriptEnabled(false);
  await page.setOfflineMode(true);
}

/** Ready once its pictures are there. Set directly, because a data address above 2 MB is refused. */
const loadHidden = (page: Page, html: string): Promise<void> => page.setContent(html, { waitUntil: 'load' });

async function pdfFromHtml(page: Page, html: string, options: PdfOptions): Promise<Uint8Array> {
  await loadHidden(page, html);
  if (options.prepare) await page.evaluate(options.prepare);
  const pdf = await page.pdf(pageOptions(options));
  // A large document would stay in memory until the next one.
  await page.setContent('');
  return pdf;
}

/** The parts of a long document are laid out side by side, in pages that end with the job. */
async function layOutParts(running: RunningBrowser, parts: string[], options: PdfOptions): Promise<Uint8Array[]> {
  const openPage = () => running.browser.newPage({ type: 'window', windowBounds: OFF_SCREEN });
  const pages = await Promise.all(parts.slice(0, PAGES_AT_ONCE).map(openPage));
  const waiting = parts.entries();
  const pdfs: Uint8Array[] = [];
  async function workThrough(page: Page) {
    await prepare(page, running);
    for (const [place, part] of waiting) pdfs[place] = await pdfFromHtml(page, part, options);
  }
  try {
    await Promise.all(pages.map(workThrough));
    return pdfs;
  } finally {
    await Promise.allSettled(pages.map((page) => page.close()));
  }
}

/** The hidden browser that lays documents out: started for the first one and kept. */
export class DocumentLayout {
  readonly #profile: string;
  #running: Promise<RunningBrowser & { page: Page }> | undefined;
  #lastJob: Promise<unknown> = Promise.resolve();

  constructor(profile: string) {
    this.#profile = profile;
  }

  /** Documents are laid out one at a time. */
  toPdf(html: PrintableHtml, options: PdfOptions): Promise<Uint8Array> {
    const job = this.#lastJob.then(async () => {
      this.#running ??= this.#start();
      const running = await this.#running;
      const parts = [html].flat();
      if (parts.length === 1) return pdfFromHtml(running.page, parts[0]!, options);
      return joinPdfs(await layOutParts(running, parts, options));
    });
    this.#lastJob = job.catch(() => undefined);
    return job;
  }

  async close(): Promise<void> {
    const running = await this.#running?.catch(() => undefined);
    this.#running = undefined;
    await running?.close();
  }

  async #start(): Promise<RunningBrowser & { page: Page }> {
    try {
      const running = await launchBrowser({ profile: this.#profile, headless: true }, SWITCHES);
      running.browser.once('disconnected', () => {
        this.#running = undefined;
      });
      const page = await running.target.asPage();
      await prepare(page, running);
      return { ...running, page };
    } catch (error) {
      this.#running = undefined;
      throw error;
    }
  }
}
