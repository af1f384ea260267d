import type { DesktopWindow, Question } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { tellFailure } from './failure';
import { getMainWindow } from './state';

const failureText = (error: unknown): string => (error instanceof Error ? error.stack || error.message : String(error));

let installed = false;

/** Failures that nothing caught are written down; the core goes on. */
export function installCrashHandlers(): void {
  if (installed) return;
  installed = true;
  process.on('uncaughtException', (error) => logger.error(`uncaughtException: ${failureText(error)}`));
  process.on('unhandledRejection', (reason) => logger.error(`unhandledRejection: ${failureText(reason)}`));
  getDesktop().onChildGone(({ type, reason, exitCode }) =>
    logger.error(`child process gone: ${type}, ${reason}, exit code ${exitCode}`),
  );
}

/**
 * Offers a new page when the window's own process has ended. The question stands alone: there is no page to draw it. It
 * goes away by itself when the page is back, for the browser offers that, too.
 */
export function watchCrashes(window: DesktopWindow): void {
  let settled: AbortController | undefined;
  window.on('load', () => {
    if (!settled) return;
    settled.abort();
    settled = undefined;
    // The new page does not get the keyboard by itself.
    void window.focus();
  });
  window.on('crashed', async ({ reason, exitCode }) => {
    logger.error(`window process gone: ${reason}, exit code ${exitCode}`);
    if (reason === 'clean-exit' || window.destroyed || window !== getMainWindow()) return;
    settled = new AbortController();
    const { signal } = settled;
    const question: Question = {
      kind: 'error',
      title: 'Borvik stopped working',
      message: 'The window stopped unexpectedly. Your data is saved. Reload to continue.',
      buttons: ['Reload', 'Quit'],
      defaultButton: 0,
      cancelButton: 1,
    };
    try {
      const { button } = await getDesktop().ask(question, undefined, signal);
      if (signal.aborted) return;
      if (button === 0) {
        await window.reload();
        return;
      }
    } catch (error) {
      // No window opens any more, as when the user's session ends.
      await tellFailure(error);
    }
    getDesktop().quit();
  });
}

/** The question goes away by itself when the window answers again. */
export function watchUnresponsive(window: DesktopWindow): void {
  let settled: AbortController | undefined;
  window.on('responsive', () => settled?.abort());
  window.on('unresponsive', async () => {
    logger.warn('window unresponsive');
    settled = new AbortController();
    const question: Question = {
      kind: 'warning',
      title: 'Borvik is not responding',
      message: 'The window is busy or stuck. You can wait, or reload it (saved data is not affected).',
      buttons: ['Wait', 'Reload'],
      defaultButton: 0,
      cancelButton: 0,
    };
    const { button } = await getDesktop().ask(question, undefined, settled.signal);
    if (button === 1 && !window.destroyed) await window.reload();
  });
}
