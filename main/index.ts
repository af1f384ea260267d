/**
 * The way in. The window takes longest to come up, so it is started before the core is loaded:
 * whatever this file imports delays every start.
 */
import { createDesktop } from '@desktop/index';
import { APP_ID, APP_NAME, parseInstallArg, userDataDir } from './app-folders';
import { getAppVersion } from './app-version';
import { copyModernOwnedFilesOnce, makeOwnFolder } from './companies/own-files';
import { legacyUserDataDir } from './companies/previous-generation';
import { setDesktop } from './desktop';
import { logger } from './logger';
import { startsHidden } from './services/auto-launch';
import { tellFailure } from './shell/failure';
import { getAppIconPath } from './shell/icons';
import { mainWindowOutline } from './shell/window-outline';

/** Arguments that the Windows installer passes while it replaces the program. */
const INSTALLER_ARGUMENTS = ['--squirrel-updated', '--squirrel-obsolete'];

try {
  makeOwnFolder(userDataDir());
  const copied = copyModernOwnedFilesOnce(legacyUserDataDir(), userDataDir());
  if (copied?.length) logger.info(`Copied this app's own files from the old Borvik folder: ${copied.join(', ')}`);
} catch (error) {
  logger.error(error);
}

/** The desktop under the program's name and id, with its data folder. */
const applyAppIdentity = () =>
  createDesktop({
    name: APP_NAME,
    version: getAppVersion(),
    icon: getAppIconPath(),
    appId: APP_ID,
    dataDir: userDataDir(),
    headless: process.argv.includes('--headless'),
    debuggingPort: parseInstallArg('remote-debugging-port'),
  });

const desktop = applyAppIdentity();
setDesktop(desktop);

let core: typeof import('./start') | undefined;

async function coreModuleStart(): Promise<void> {
  const isFirst = await desktop.takeInstanceLock(([first]) => {
    if (!first || !INSTALLER_ARGUMENTS.includes(first)) core?.onSecondStart();
  });
  if (!isFirst) return desktop.exit();
  if (!startsHidden()) await desktop.prepareWindow(await mainWindowOutline());
  core = await import('./start');
  await core.start();
}

coreModuleStart().catch(async (error) => {
  await tellFailure(error);
  await desktop.exit(1);
});
