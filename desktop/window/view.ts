import type { Browser } from 'puppeteer-core';
import type { WindowPlace } from '../types';
import { startBrowser } from './browser-process';
import { Frame } from './frame';
import { Page, type PageListeners, type PageOptions } from './page';

export interface BrowserSettings {
  /** The folder in which the browser keeps what the page stores. */
  profile: string;
  headless: boolean;
  /** Lets a developer's tool or a test attach to the running page. */
  debuggingPort?: string;
}

/** A browser with its one application window, and the page in it. */
export interface View {
  browser: Browser;
  /** The folder of the browser's own files. */
  profile: string;
  frame: Frame;
  page: Page;
  /** Done when the window is closed, however that came. */
  closed: Promise<void>;
}

export async function openView(
  settings: BrowserSettings,
  { x, y, width, height }: WindowPlace,
  pageOptions: PageOptions,
  listeners: PageListeners,
): Promise<View> {
  const position = x === undefined ? [] : [`--window-position=${x},${y}`];
  const browser = await startBrowser({
    ...settings,
    args: [`--app=${pageOptions.address}`, `--window-size=${width},${height}`, ...position],
  });
  const target = await browser.waitForTarget((candidate) => candidate.type() === 'page');
  const closed = new Promise<void>((resolve) => {
    browser.once('disconnected', () => resolve());
    browser.on('targetdestroyed', (destroyed) => {
      if (destroyed !== target) return;
      resolve();
      // The browser would outlive its window while a page inspector is open.
      browser.close().catch(() => undefined);
    });
  });
  const session = await target.createCDPSession();
  const [frame, page] = await Promise.all([Frame.of(session), Page.open(session, pageOptions, listeners)]);
  return { browser, profile: settings.profile, frame, page, closed };
}

/** Ends the process of a page that no longer does what it is told; the window stays. */
export async function endPage({ browser, page }: View): Promise<void> {
  const ended = new Promise<void>((resolve) => page.session.once('Inspector.targetCrashed', () => resolve()));
  const session = await browser.target().createCDPSession();
  const { processInfo } = await session.send('SystemInfo.getProcessInfo');
  await session.detach();
  for (const { type, id } of processInfo) if (type === 'renderer') process.kill(id);
  await ended;
}

/** Opens the browser's page inspector in a window of its own. */
export async function inspect({ browser, page }: View): Promise<void> {
  const { targetInfo } = await page.session.send('Target.getTargetInfo');
  const session = await browser.target().createCDPSession();
  await session.send('Target.openDevTools', { targetId: targetInfo.targetId, panelId: 'elements' });
  await session.detach();
}
