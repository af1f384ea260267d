import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

export const APP_NAME = 'Borvik Dazero';
/** By this name Windows groups the program's windows and notifications. */
export const APP_ID = 'ziz.ovivarezi.dadeve';
export const LEGACY_FOLDER_NAME = 'Borvik';

/** A run of the unit tests: it never touches a real company, and logs to the temporary folder. */
export const isIsolatedRun = (): boolean => process.env.BORVIK_ISOLATED_RUN === '1';

/** The value of a `--name=value` argument of this process. */
export function parseInstallArg(name: string): string | undefined {
  const prefix = `--${name}=`;
  return process.argv.find((argument) => argument.startsWith(prefix))?.slice(prefix.length);
}

/** The folder in which the system keeps each user's application data. */
export function appDataDir(): string {
  if (process.platform === 'win32') return process.env.APPDATA || join(homedir(), 'AppData', 'Roaming');
  if (process.platform === 'darwin') return join(homedir(), 'Library', 'Application Support');
  return process.env.XDG_CONFIG_HOME || join(homedir(), '.config');
}

export const hasUserDataDirSwitch = (): boolean => Boolean(parseInstallArg('user-data-dir'));

/** The per-user data folder: companies, log and the program's own files lie in it. */
export function userDataDir(): string {
  const chosen = parseInstallArg('user-data-dir');
  return chosen ? resolve(chosen) : join(appDataDir(), APP_NAME);
}

/** The program's own folder, wherever in it this code was built to. */
export const appDir: string = (() => {
  let folder = dirname(fileURLToPath(import.meta.url));
  while (!existsSync(join(folder, 'package.json')) && dirname(folder) !== folder) folder = dirname(folder);
  return folder;
})();

/** The address of the server that serves the window's pages while they are being developed. */
export const devServerAddress = (): string | undefined => process.env.BORVIK_DEV_SERVER || undefined;

export const isPackaged = (): boolean => !devServerAddress();

/** Icons and the update configuration. */
export const getResourcePath = (name: string): string => join(appDir, 'resources', name);
