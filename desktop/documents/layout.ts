import puppeteer, { type Browser, type Page, type PDFOptions } from 'puppeteer-core';
import { findBrowser, sandboxArguments } from '../browser';
import type { PdfOptions, PrintableHtml } from '../types';
import { joinPdfs } from './join-pdfs';

/** A report of a hundred thousand rows takes minutes. */
const LONGEST_JOB_MS = 15 * 60 * 1000;

/** What printers leave free by themselves. */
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
  #page: Promise<Page> | undefined;
  #lastJob: Promise<unknown> = Promise.resolve();

  /** Documents wait for each other. */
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
    const page = await this.#page?.catch(() => undefined);
    this.#page = undefined;
    await page?.browser().close();
  }

  async #layOut(html: string, options: PdfOptions): Promise<Uint8Array> {
    this.#page ??= this.#start();
    const page = await this.#page;
    await page.setContent(html, { waitUntil: 'load' });
    const pdf = await page.pdf(pageOptions(options));
    // A large document would stay in memory until the next one.
    await page.setContent('');
    return pdf;
  }

  async #start(): Promise<Page> {
    try {
      const browser = await this.#launch();
      browser.once('disconnected', () => {
        this.#page = undefined;
      });
      const [page] = await browser.pages();
      // A page that ran out of memory answers nothing more; the next document gets a new browser.
      page!.once('error', () => void browser.close());
      page!.setDefaultTimeout(LONGEST_JOB_MS);
      await page!.setJavaScriptEnabled(false);
      await page!.setOfflineMode(true);
      return page!;
    } catch (error) {
      this.#page = undefined;
      throw error;
    }
  }

  #launch(): Promise<Browser> {
    return puppeteer.launch({
      executablePath: findBrowser(),
      headless: true,
      pipe: true,
      args: ['--disable-gpu', '--disable-software-rasterizer', ...sandboxArguments],
      handleSIGINT: false,
      handleSIGTERM: false,
      handleSIGHUP: false,
    });
  }
}
