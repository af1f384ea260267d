import { release } from 'node:os';
import { join } from 'node:path';
import { type BrowserProcess, type BrowserSettings, killProcess } from './browser/process';
import { documentServices } from './documents';
import { outwardToParent } from './headless';
import { lifecycle } from './lifecycle';
import { systemServices } from './system';
import { stopListening } from './system/instance-lock';
import { endPowerShell } from './system/run';
import type { Desktop, DesktopOptions, Question } from './types';
import { askInPage, inOwnWindow } from './window/boxes';
import { chooseFile, chooseSavePath } from './window/file-dialogs';
import type { View } from './window/view';
import { ShellWindow } from './window/window';
import { startEarly } from './window/window-browser';

/** The desktop on which the program runs: the user's browser for windows and documents, the system for the rest. */
export function createDesktop(options: DesktopOptions): Desktop {
  const { dataDir, headless = false, debuggingPort } = options;
  const browserFor = (folder: string): BrowserSettings => ({
    profile: join(dataDir, 'browser', folder),
    headless,
    debuggingPort,
  });
  const windows: ShellWindow[] = [];
  const childListeners: Parameters<Desktop['onChildGone']>[0][] = [];
  const system = systemServices(options);
  let earlyBrowser: BrowserProcess | undefined;

  function takeEarlyBrowser(): BrowserProcess | undefined {
    const taken = earlyBrowser;
    earlyBrowser = undefined;
    return taken;
  }

  /** The blank window gives way to what tells the user why it stays blank. */
  async function dropEarlyBrowser(): Promise<void> {
    const early = takeEarlyBrowser();
    if (early) await killProcess(early);
  }

  async function ask(question: Question, over?: ShellWindow, settled?: AbortSignal) {
    if (over?.view) return askInPage(over.view.page, question, over.isDark);
    const answer = await alone(question.title, ({ page }, dark) => askInPage(page, question, dark, true), settled);
    // Closing that window counts as the cancel button, whoever does it.
    return answer ?? { button: question.cancelButton, checkboxChecked: false };
  }

  /** Does what takes a window while the program has none. */
  async function alone<Result>(
    title: string,
    work: (view: View, dark: boolean) => Promise<Result>,
    settled?: AbortSignal,
  ) {
    await dropEarlyBrowser();
    const dark = await system.prefersDark();
    const settings = browserFor('question');
    return inOwnWindow(settings, options.icon, title, dark, (view) => work(view, dark), settled);
  }
  const documents = documentServices(browserFor('documents').profile, (question) => ask(question, windows[0]));
  const life = lifecycle(() => {
    stopListening();
    return Promise.all([...windows.map((window) => window.close()), documents.closeDocuments(), endPowerShell()]);
  });

  /** The system's file dialogs are opened through a window's page. */
  function firstView(): View {
    const view = windows[0]?.view;
    if (!view) throw new Error('There is no window to show the dialog over.');
    return view;
  }

  const showAbout = () =>
    void ask(
      {
        kind: 'info',
        title: `About ${options.name}`,
        message: options.name,
        detail: `Version ${options.version}`,
        buttons: ['OK'],
        defaultButton: 0,
        cancelButton: 0,
        icon: options.icon,
      },
      windows[0],
    );

  return {
    platform: process.platform,
    release: release(),
    shellVersion: async () => (await windows[0]?.view?.browser.version()) ?? null,
    // On macOS the bar is the browser's own.
    hasMenuBar: false,
    setApplicationMenu: () => undefined,
    ...system,
    ...documents,
    ...life.services,
    showError: (title, text) => dropEarlyBrowser().then(() => system.showError(title, text)),
    async prepareWindow(outline) {
      earlyBrowser = await startEarly(browserFor('window'), outline);
    },
    createWindow(windowOptions) {
      const window = new ShellWindow(windowOptions, browserFor('window'), {
        showAbout,
        takeEarlyBrowser,
        browserGone(reason, exitCode) {
          for (const listener of childListeners) listener({ type: 'browser', reason, exitCode });
        },
      });
      windows.push(window);
      window.on('closed', () => {
        windows.splice(windows.indexOf(window), 1);
        if (windows.length === 0) life.allWindowsClosed();
      });
      return window;
    },
    windows: () => [...windows],
    onChildGone: (listener) => void childListeners.push(listener),
    // Clicking the browser's dock icon already brings the window up.
    onActivate: () => undefined,
    ask: (question, over, settled) => ask(question, over as ShellWindow | undefined, settled),
    chooseFile: (dialog) =>
      windows.length > 0 ? chooseFile(firstView(), dialog) : alone(dialog.title, (view) => chooseFile(view, dialog)),
    chooseSavePath: async (dialog) => chooseSavePath(firstView(), dialog),
    ...(headless && outwardToParent()),
  };
}
