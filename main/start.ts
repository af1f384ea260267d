import { userDataDir } from './app-folders';
import { openCompanyAtStart } from './companies/first-company';
import { followDataFolder } from './companies/moved-folder';
import { initLegacyImportState, legacyUserDataDir } from './companies/previous-generation';
import { registerOpenCompany } from './companies/register-open-company';
import { getActiveDatabasePath, resolveDefaultDbPath } from './company-file/open-company';
import { runOneTimeSettingMoves } from './company-file/setting-moves';
import { runStartupWithRecovery } from './company-file/startup-recovery';
import { getDesktop } from './desktop';
import { windowChannel } from './ipc/channel';
import { registerIpcHandlers } from './ipc/register';
import { logger } from './logger';
import { cleanupTempPdfs } from './printing/temp-pdfs';
import { refreshAppLockFromDb } from './repositories/settings/app-lock-switches';
import { refreshUtilitySettingsFromDb } from './repositories/settings/utility-settings';
import { startAutoBackupScheduler } from './services/auto-backup';
import { initAutoLaunch } from './services/auto-launch';
import { localStorageBridge } from './services/local-storage';
import { installCrashHandlers } from './shell/crash-dialogs';
import { createWindow, restoreAndFocusMainWindow, showAtStart } from './shell/main-window';
import { holdOwnFiles } from './shell/own-files';
import { prepareToQuit } from './shell/quit';
import { showRecoveryDialog } from './shell/recovery-dialog';
import { startPaymentReminderNotifications } from './shell/reminder-notices';
import { getMainWindow } from './shell/state';
import { createTray } from './shell/tray';
import { checkForUpdates } from './shell/updates';

const UPDATE_CHECK_DELAY_MS = 15_000;

/** A step whose failure is logged and keeps nothing else from starting. */
async function attempt(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.error(error);
  }
}

export const onSecondStart = (): void => void restoreAndFocusMainWindow();

/** The start-up order of the core. */
export async function start(): Promise<void> {
  const desktop = getDesktop();
  // From here on, uncaught errors are logged and do not end the program.
  installCrashHandlers();
  void initAutoLaunch(localStorageBridge.getValue('autoLaunch'));
  desktop.onAllWindowsClosed(() => desktop.quit());
  desktop.onQuit(prepareToQuit);

  await attempt(holdOwnFiles);
  cleanupTempPdfs();
  await attempt(() => followDataFolder(userDataDir()));
  const company = await runStartupWithRecovery({
    initDataSource: openCompanyAtStart,
    dbPath: resolveDefaultDbPath(),
    logTechnicalError: logger.error,
    showRecoveryDialog,
    openBackupFolder: desktop.showInFolder,
  });
  if (!company.ok) return desktop.quit();

  await attempt(() => initLegacyImportState(userDataDir(), legacyUserDataDir()));
  await attempt(() => {
    const path = getActiveDatabasePath();
    if (path) registerOpenCompany(userDataDir(), path, company.dataSource);
  });
  await attempt(() => runOneTimeSettingMoves(company.dataSource));
  refreshUtilitySettingsFromDb(company.dataSource);
  refreshAppLockFromDb(company.dataSource, true);

  registerIpcHandlers();
  startAutoBackupScheduler();
  startPaymentReminderNotifications();
  setTimeout(checkForUpdates, UPDATE_CHECK_DELAY_MS);

  await createWindow(windowChannel());
  await attempt(showAtStart);
  createTray();
  desktop.onActivate(() => {
    if (!getMainWindow()) void createWindow(windowChannel()).then(showAtStart);
  });
}
