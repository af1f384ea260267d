import { mkdirSync, readFileSync, readlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import puppeteer, { type Browser } from 'puppeteer-core';
import { findBrowser, sandboxArguments } from '../browser';
import { run } from '../system/run';

export interface BrowserOptions {
  /** The folder of the page's local storage. */
  profile: string;
  headless: boolean;
  /** Lets a developer's tool or a test attach to the running page. */
  debuggingPort?: string;
  args: string[];
}

/** How long a new browser waits for the one before it, whose program was killed, to leave the profile. */
const TAKE_OVER_MS = 10_000;
/** The new browser says so, or hands its window to the old one and ends. */
const PROFILE_IN_USE = /already running|Target closed/;

/** A browser offers much that a program's window does not. */
const PREFERENCES = {
  // A download is how the page asks where to save.
  download: { prompt_for_download: true },
  // The browser would hold the next one until the user allows several.
  profile: { default_content_setting_values: { automatic_downloads: 1 } },
  credentials_enable_service: false,
  autofill: { profile_enabled: false, credit_card_enabled: false },
  translate: { enabled: false },
};

function writePreferences(profile: string): void {
  const folder = join(profile, 'Default');
  const file = join(folder, 'Preferences');
  let stored: Record<string, object> = {};
  try {
    stored = JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    // A new profile has none.
  }
  for (const [key, value] of Object.entries(PREFERENCES))
    Object.assign(stored, { [key]: typeof value === 'object' ? { ...stored[key], ...value } : value });
  mkdirSync(folder, { recursive: true });
  writeFileSync(file, JSON.stringify(stored));
}

const commandOf = async (pid: number): Promise<string> =>
  process.platform === 'linux'
    ? readFileSync(`/proc/${pid}/cmdline`, 'utf8')
    : run('ps', ['-o', 'args=', '-p', String(pid)]);

/**
 * The browser of a program that was killed ends soon after it, or never while it listens on a debugging port. Until then
 * a new window would open in that one, where nobody answers it.
 */
async function endLeftBrowser(profile: string): Promise<void> {
  try {
    const pid = Number(readlinkSync(join(profile, 'SingletonLock')).split('-').at(-1));
    // After a crash of the system the number may belong to any other program.
    if (!(await commandOf(pid)).includes(profile)) return;
    process.kill(pid);
    for (const deadline = Date.now() + TAKE_OVER_MS; Date.now() < deadline; await wait(20)) process.kill(pid, 0);
  } catch {
    // There is none, or no longer.
  }
}

/** Starts the browser whose one window is an application window of this program. */
export async function startBrowser({ profile, headless, debuggingPort, args }: BrowserOptions): Promise<Browser> {
  const executablePath = findBrowser();
  if (!executablePath) throw new Error('No Chromium, Chrome or Edge was found to show the window with.');
  await endLeftBrowser(profile);
  writePreferences(profile);
  const { locale } = Intl.DateTimeFormat().resolvedOptions();
  const launch = () =>
    puppeteer.launch({
      executablePath,
      headless,
      pipe: true,
      defaultViewport: null,
      userDataDir: profile,
      waitForInitialPage: false,
      // A question may stay open for hours.
      protocolTimeout: 0,
      handleSIGINT: false,
      handleSIGTERM: false,
      handleSIGHUP: false,
      // The save dialog's answer reaches only an extension.
      enableExtensions: true,
      ignoreDefaultArgs: ['--enable-automation', '--disable-popup-blocking', '--disable-background-timer-throttling'],
      args: [
        '--test-type',
        '--class=Borvik',
        '--hide-crash-restore-bubble',
        // Some Linux systems name extensions for every browser they start.
        '--load-extension=',
        // Whatever slips through the page's rules finds no network.
        '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost, EXCLUDE 127.0.0.1',
        `--lang=${locale}`,
        `--accept-lang=${locale}`,
        ...(debuggingPort ? [`--remote-debugging-port=${debuggingPort}`] : []),
        ...sandboxArguments,
        ...args,
      ],
    });

  const deadline = Date.now() + TAKE_OVER_MS;
  for (;;) {
    try {
      return await launch();
    } catch (error) {
      if (!PROFILE_IN_USE.test(String(error)) || Date.now() > deadline) throw error;
      await wait(200);
    }
  }
}
