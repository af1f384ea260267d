import type { Page, PDFOptions } from 'puppeteer-core';
import { launchBrowser, type RunningBrowser } from '../browser/launch';
import type { PdfOptions, PrintableHtml } from '../types';
import { joinPdfs } from './join-pdfs';

/** A report of a hundred thousand rows takes minutes. */
const LONGEST_JOB_MS = 15 * 60 * 1000;

const SWITCHES = ['--disable-extensions', '--disable-gpu', '--disable-software-rasterizer', 'about:blank'];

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

/**
 * The hidden browser that lays documents out: started for the first one and kept.
 * Its single page runs no script and reaches no network.
 */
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
      const pdfs: Uint8Array[] = [];
      for (const part of [html].flat()) pdfs.push(await this.#layOut(part, options));
      return pdfs.length === 1 ? pdfs[0]! : joinPdfs(pdfs);
    });
    this.#lastJob = job.catch(() => undefined);
    return job;
  }

  async close(): Promise<void> {
    const running = await this.#running?.catch(() => undefined);
    this.#running = undefined;
    await running?.close();
  }

  async #layOut(html: string, options: PdfOptions): Promise<Uint8Array> {
    this.#running ??= this.#start();
    const { page } = await this.#running;
    await page.setContent(html, { waitUntil: 'load' });
    const pdf = await page.pdf(pageOptions(options));
    // A large document would stay in memory until the next one.
    await page.setContent('');
    return pdf;
  }

  async #start(): Promise<RunningBrowser & { page: Page }> {
    try {
      const running = await launchBrowser({ profile: this.#profile, headless: true }, SWITCHES);
      running.browser.once('disconnected', () => {
        this.#running = undefined;
      });
      const page = await running.target.asPage();
      // A page that ran out of memory answers nothing more; the next document gets a new browser.
      page.once('error', () => void running.close());
      page.setDefaultTimeout(LONGEST_JOB_MS);
      await page.setJavaScriptEnabled(false);
      await page.setOfflineMode(true);
      return { ...running, page };
    } catch (error) {
      this.#running = undefined;
      throw error;
    }
  }
}
