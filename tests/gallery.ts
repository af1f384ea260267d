import { execFileSync } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findBrowsers, sandboxArguments } from '@desktop/browser/find';
import puppeteer, { type Page } from 'puppeteer-core';
import { preview } from 'vite';

const configFile = 'vite.gallery.config.ts';

/** Builds the development page into a new folder. */
export function buildGallery(): string {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-gallery-'));
  // In its own process, because inside the test runner the slow development build would be made.
  const vite = join(createRequire(import.meta.url).resolve('vite/package.json'), '../bin/vite.js');
  execFileSync(process.execPath, [vite, 'build', '--config', configFile, '--outDir', folder, '--logLevel', 'error'], {
    env: { ...process.env, NODE_ENV: 'production' },
  });
  return folder;
}

/** The built development page in a browser of its own. */
export interface Gallery {
  address: string;
  /** A page with a storage of its own, and the way to end it. */
  newPage(): Promise<{ page: Page; close: () => Promise<void> }>;
  close(): Promise<void>;
}

export async function openGallery(folder: string): Promise<Gallery> {
  const server = await preview({
    configFile,
    logLevel: 'error',
    build: { outDir: folder },
    preview: { port: 0 },
  });
  const browser = await puppeteer.launch({ executablePath: findBrowsers()[0], args: [...sandboxArguments] });
  return {
    address: `${server.resolvedUrls!.local[0]}gallery.html`,
    async newPage() {
      const context = await browser.createBrowserContext();
      const page = await context.newPage();
      await page.setViewport({ width: 1024, height: 800 });
      return { page, close: () => context.close() };
    },
    async close() {
      await browser.close();
      await server.close();
    },
  };
}
