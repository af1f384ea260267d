import { setTimeout as wait } from 'node:timers/promises';
import type { Browser, Target } from 'puppeteer-core';
import { findBrowsers } from './find.mjs';
import { type BrowserProcess, type BrowserSettings, killProcess, startProcess } from './process';

/** A first start from a slow disk takes its time; a browser that is silent for longer will never answer. */
const LONGEST_START_MS = 30_000;
/** How often a browser may end at once: it hands over to one that has not quite left the profile yet. */
const ATTEMPTS = 3;
const PAUSE_MS = 500;

export interface RunningBrowser {
  browser: Browser;
  process: BrowserProcess;
  /** The page that it opened with. */
  target: Target;
  /** Done when the process has ended, with everything stored. */
  close(): Promise<void>;
}

class EndedAtOnce extends Error {}

async function takeOver(process: BrowserProcess): Promise<RunningBrowser> {
  const { drive } = await import('./driver');
  const browser = await drive(process);
  const target = await browser.waitForTarget((candidate) => candidate.type() === 'page', { timeout: 0 });
  const close = async () => {
    await browser.close().catch(() => undefined);
    await process.ended;
  };
  return { browser, process, target, close };
}

/** Rejects with what keeps the browser from serving, as soon as that is known. */
async function obstacle(process: BrowserProcess): Promise<never> {
  throw await Promise.race([
    process.forbidden.then((rule) => new Error(`a policy of this computer is in the way. ${rule}`)),
    // Its last words may still be on their way.
    process.ended.then(() => wait(100)).then(() => new EndedAtOnce(`it ended at once. ${process.lastWords()}`)),
    wait(LONGEST_START_MS, undefined, { ref: false }).then(
      () => new Error('it does not answer. A policy of this computer may forbid remote debugging or developer tools.'),
    ),
  ]);
}

async function connectTo(process: BrowserProcess): Promise<RunningBrowser> {
  const failure = obstacle(process);
  try {
    // A broken pipe says less than the reason for it.
    return await Promise.race([takeOver(process).catch(() => failure), failure]);
  } catch (error) {
    await killProcess(process);
    throw error;
  }
}

/**
 * Starts the first of the installed browsers that lets itself be driven; rejects with what is in the way of each.
 * `early` is a process of the first one that was started ahead with the same settings.
 */
export async function launchBrowser(
  settings: BrowserSettings,
  args: string[],
  early?: BrowserProcess,
): Promise<RunningBrowser> {
  const obstacles: string[] = [];
  for (const path of findBrowsers()) {
    for (let attempt = 1; ; attempt++) {
      const process = early ?? (await startProcess(path, settings, args));
      early = undefined;
      try {
        return await connectTo(process);
      } catch (error) {
        if (error instanceof EndedAtOnce && attempt < ATTEMPTS) await wait(PAUSE_MS);
        else {
          obstacles.push(`${path}: ${(error as Error).message.trim()}`);
          break;
        }
      }
    }
  }
  if (obstacles.length === 0) throw new Error('No Chromium, Chrome or Edge was found on this computer.');
  throw new Error(['No Chromium, Chrome or Edge of this computer can be used.', ...obstacles].join('\n'));
}
