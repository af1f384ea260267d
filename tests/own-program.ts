import { join } from 'node:path';
import { DataSource } from '@main/db/data-source';
import { writeSettings } from '@main/repositories/settings/settings-store';
import type { Page } from 'puppeteer-core';
import { afterEach } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { newDataFolder, Program, type StartOptions } from './program';
import { screenOf } from './screen';

interface OwnStart extends StartOptions {
  /** Starts in a company that has "Party 1", "Party 2", … with items and documents; in a new one without it. */
  company?: Parameters<typeof makeBigCompany>[1];
  /** What that company has stored when the program starts. */
  settings?: Record<string, string>;
  /** The address to show. */
  route?: string;
  /** Leaves the animations on, and what the window prepares while it is idle. Takes longer. */
  unhurried?: boolean;
}

const started: Program[] = [];
afterEach(async () => {
  // The last first: an earlier one may have had the same data folder.
  for (const program of started.splice(0).reverse()) await program.dispose();
});

/** The eyes and hands on the program that the running test started last. */
export const screen = screenOf(() => started.at(-1)!.page);

/** Runs in the page. */
function keepStill(): void {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync('*, ::before, ::after { animation-delay: 0s !important; transition-duration: 0s !important }');
  document.adoptedStyleSheets.push(sheet);
  // A page that is never idle does not read every screen ahead for a test of one.
  window.requestIdleCallback = (work, { timeout } = {}) =>
    timeout === undefined ? 0 : window.setTimeout(work, timeout, { didTimeout: true, timeRemaining: () => 0 });
}

/** Spares a test what only pleases the eye, or only pays in a long day's work. */
const hurry = (page: Page) =>
  Promise.all([
    page.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]),
    page.evaluateOnNewDocument(keepStill),
    page.evaluate(keepStill),
  ]);

/** The `settings` that switch these on. */
export const switchedOn = (keys: readonly string[]) => Object.fromEntries(keys.map((key) => [key, '1']));

function storeSettings(file: string, settings: Record<string, string>): void {
  const company = new DataSource(file);
  writeSettings(
    company,
    Object.entries(settings).map(([key, value]) => ({ key, value })),
  );
  company.destroy();
}

/** Starts a program for this test alone; it ends with the test. */
export async function startProgram({
  company,
  settings,
  route,
  unhurried,
  ...options
}: OwnStart = {}): Promise<Program> {
  const { userData = newDataFolder() } = options;
  const file = join(userData, 'borvik.sqlite');
  if (company) await makeBigCompany(file, company);
  if (settings) storeSettings(file, settings);
  const program = await Program.start({ ...options, userData });
  started.push(program);
  if (!unhurried) await hurry(program.page);
  if (route) {
    await program.page.setViewport({ width: 1280, height: 800 });
    await screen.shows('nav');
    await screen.open(route);
  }
  return program;
}
