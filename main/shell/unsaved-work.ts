import type { DesktopWindow } from '@desktop/types';
import { pushNotice } from '@main/support/push-notice';

/** As the page last reported it, so that a page with nothing to lose never has to answer before the program ends. */
let hasUnsavedWork = false;
let waitingForPage: (() => void) | undefined;

export const pageHasUnsavedWork = (): boolean => hasUnsavedWork;

export function setPageHasUnsavedWork(value: boolean): void {
  hasUnsavedWork = value;
}

/** Goes on at once when nothing is unsaved. Otherwise the page asks its user first, who may decide to stay. */
export function leavePage(window: DesktopWindow, goOn: () => void): void {
  if (!hasUnsavedWork) {
    goOn();
    return;
  }
  waitingForPage = goOn;
  pushNotice(window, 'menuAction', { action: 'leave' });
}

/** The page's user has agreed to lose what is unsaved. */
export function grantLeave(): void {
  const goOn = waitingForPage;
  waitingForPage = undefined;
  goOn?.();
}
