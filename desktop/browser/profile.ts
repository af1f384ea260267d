import { mkdirSync, readFileSync, readlinkSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { hostname } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { run } from '../system/run';

/** How long a new browser waits for the one before it, whose program was killed, to leave the profile. */
const TAKE_OVER_MS = 10_000;

/** Turns off the browser features that an application window should not have. */
const PREFERENCES = {
  // The page opens the save dialog by starting a download.
  download: { prompt_for_download: true },
  // Otherwise the browser blocks a second download until the user allows several.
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
  const before = JSON.stringify(stored);
  for (const [key, value] of Object.entries(PREFERENCES))
    Object.assign(stored, { [key]: typeof value === 'object' ? { ...stored[key], ...value } : value });
  if (JSON.stringify(stored) === before) return;
  mkdirSync(folder, { recursive: true });
  try {
    writeFileSync(`${file}.new`, JSON.stringify(stored));
    renameSync(`${file}.new`, file);
  } catch {
    // On a full disk the browser starts with what it has.
  }
}

/** The whole command line, which `ps` cuts at the width of a terminal unless it is told not to. */
const commandOf = async (pid: number): Promise<string> =>
  process.platform === 'linux'
    ? readFileSync(`/proc/${pid}/cmdline`, 'utf8')
    : run('ps', ['-ww', '-o', 'args=', '-p', String(pid)]);

/** A profile that was copied from another computer still says that the browser there has it open. */
function forgetOtherComputer(profile: string): void {
  const lock = join(profile, 'SingletonLock');
  try {
    const holder = readlinkSync(lock);
    if (holder.slice(0, holder.lastIndexOf('-')) !== hostname()) rmSync(lock);
  } catch {
    // There is none.
  }
}

/**
 * The browser of a program that was killed ends a moment after it, or never when it is stuck. Until then a new window
 * would open in that one, where nobody answers it.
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

/** Makes the folder ready for a browser to start in. */
export async function prepareProfile(profile: string): Promise<void> {
  await endLeftBrowser(profile);
  forgetOtherComputer(profile);
  writePreferences(profile);
}
