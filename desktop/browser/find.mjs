/** Plain JavaScript, because the scripts look for the browser before anything is installed or built. */
import { accessSync, constants, existsSync, realpathSync } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, isAbsolute, join } from 'node:path';

const LINUX_COMMANDS = [
  'chromium',
  'google-chrome-stable',
  'google-chrome',
  'microsoft-edge-stable',
  'microsoft-edge',
  'chromium-browser',
];

const MAC_PROGRAMS = ['Google Chrome', 'Chromium', 'Microsoft Edge'];

const WINDOWS_PROGRAMS = [
  'Google\\Chrome\\Application\\chrome.exe',
  'Microsoft\\Edge\\Application\\msedge.exe',
  'Chromium\\Application\\chrome.exe',
];

/** @param {string} path */
function isProgram(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** @param {string} command */
function onPath(command) {
  const folders = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
  return folders.map((folder) => join(folder, command)).find(isProgram);
}

/**
 * A snap's browser may not write to the program's data folder, so it cannot show the window.
 * @param {string} path
 */
function isSnap(path) {
  if (realpathSync(path).endsWith('/snap')) return true;
  return path.endsWith('/chromium-browser') && existsSync('/snap/bin/chromium');
}

function knownPlaces() {
  if (process.platform === 'win32') {
    const { ProgramFiles, 'ProgramFiles(x86)': ProgramFiles86, LOCALAPPDATA } = process.env;
    const roots = [ProgramFiles, ProgramFiles86, LOCALAPPDATA].filter((root) => root !== undefined);
    return WINDOWS_PROGRAMS.flatMap((program) => roots.map((root) => join(root, program)));
  }
  if (process.platform === 'darwin') {
    return MAC_PROGRAMS.flatMap((name) =>
      ['/Applications', join(homedir(), 'Applications')].map((root) =>
        join(root, `${name}.app`, 'Contents', 'MacOS', name),
      ),
    );
  }
  return LINUX_COMMANDS.map(onPath).filter((path) => path !== undefined && !isSnap(path));
}

/**
 * What may draw the windows and the printed pages, the preferred one first; BORVIK_BROWSER names the only one.
 * @returns {string[]}
 */
export function findBrowsers() {
  const chosen = process.env.BORVIK_BROWSER;
  if (chosen) {
    const path = isAbsolute(chosen) ? chosen : onPath(chosen);
    if (path && isProgram(path)) return [path];
    throw new Error(`BORVIK_BROWSER names a program that is not there: ${chosen}`);
  }
  const found = knownPlaces().filter(isProgram);
  // One browser may go by several names.
  return found.filter((path, at) => found.findIndex((other) => realpathSync(other) === realpathSync(path)) === at);
}

/**
 * The browser refuses to start as root while its sandbox is on.
 * @type {readonly string[]}
 */
export const sandboxArguments = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
