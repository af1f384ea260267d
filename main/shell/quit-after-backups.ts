import { setTimeout as wait } from 'node:timers/promises';
import type { DesktopWindow } from '@desktop/types';
import { inTurnWithBackups } from '@main/company-file/staging';
import { getDesktop } from '@main/desktop';
import { getTrayIconPath } from './icons';
import { shellState } from './state';

/** So long the program may take to close without a word. */
const UNNOTICED_MS = 500;

async function userCannotWait(over?: DesktopWindow): Promise<boolean> {
  const { button } = await getDesktop().ask(
    {
      kind: 'warning',
      title: 'Borvik',
      message: 'Borvik is still copying your data.',
      detail: 'Wait until that is done, then close it again. What is cut short now has to be made again.',
      buttons: ['Wait', 'Quit Now'],
      defaultButton: 0,
      cancelButton: 0,
      icon: getTrayIconPath(),
    },
    over,
  );
  return button === 1;
}

/**
 * Ends the program, unless a backup, a restore or the close of a book is at work and its user waits for it. People back
 * up in the evening and close the window right away. Who waits also sees whether the backup has failed.
 */
export async function quitAfterBackups(over?: DesktopWindow): Promise<boolean> {
  const isIdle = await Promise.race([inTurnWithBackups(() => true), wait(UNNOTICED_MS, false)]);
  // A box that cannot be shown does not keep the program from ending.
  if (!isIdle && !(await userCannotWait(over).catch(() => true))) return false;
  shellState.mainWindow = undefined;
  getDesktop().quit();
  return true;
}
