import { execFile } from 'node:child_process';
import { existsSync, mkdtempSync } from 'node:fs';
import { rename, rm } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { findBrowsers, sandboxArguments } from '@desktop/browser/find.mjs';
import puppeteer, { type Page } from 'puppeteer-core';
import { preview } from 'vite';
import { HURRIED_BROWSER } from './hurry';

const configFile = 'vite.gallery.config.ts';

/** Goes with the rest of the build, so it is never older than the program. */
const folder = fileURLToPath(new URL('../build/gallery', import.meta.url));

/** Builds the development page for the first test that needs it. */
async function buildGallery(): Promise<void> {
  if (existsSync(folder)) return;
  const unfinished = mkdtempSync(`${folder}-`);
  // In its own process, because inside the test runner the slow development build would be made.
  const vite = join(createRequire(import.meta.url).resolve('vite/package.json'), '../bin/vite.js');
  const args = [vite, 'build', '--config', configFile, '--outDir', unfinished, '--logLevel', 'error', '--bypass-lock'];
  await promisify(execFile)(process.execPath, args, { env: { ...process.env, NODE_ENV: 'production' } });
  // Another test file may have been quicker.
  await rename(unfinished, folder).catch(() => rm(unfinished, { recursive: true }));
}

/** The built development page in a browser of its own. */
export interface Gallery {
  address: string;
  /** A page with a storage of its own, and the way to end it. */
  newPage(): Promise<{ page: Page; close: () => Promise<void> }>;
  close(): Promise<void>;
}

export async function openGallery(): Promise<Gallery> {
  await buildGallery();
  const server = await preview({
    configFile,
    logLevel: 'error',
    build: { outDir: folder },
    preview: { port: 0 },
  });
  const browser = await puppeteer.launch({
    executablePath: findBrowsers()[0],
    args: [...sandboxArguments, ...HURRIED_BROWSER],
  });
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
