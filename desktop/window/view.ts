import type { Target } from 'puppeteer-core';
import { launchBrowser, type RunningBrowser } from '../browser/launch';
import type { BrowserProcess, BrowserSettings } from '../browser/process';
import type { WindowOutline } from '../types';
import { Frame } from './frame';
import { Page, type PageListeners, type PageOptions } from './page';
import { windowArguments } from './window-browser';

/** A browser with its one application window, and the page in it. */
export interface View extends RunningBrowser {
  /** The folder of the browser's own files. */
  profile: string;
  frame: Frame;
  page: Page;
  /** Done when the window is closed, however that came. */
  closed: Promise<void>;
  /** True from the program's call for an inspector until that one is there. */
  awaitsInspector: boolean;
}

export async function openView(
  settings: BrowserSettings,
  outline: WindowOutline,
  pageOptions: PageOptions,
  listeners: PageListeners,
  early?: BrowserProcess,
): Promise<View> {
  const running = await launchBrowser(settings, windowArguments(outline), early);
  const { browser, target } = running;
  const closed = new Promise<void>((resolve) => {
    browser.once('disconnected', () => resolve());
    browser.on('targetdestroyed', (destroyed) => {
      if (destroyed !== target) return;
      resolve();
      // The browser would outlive its window while a page inspector is open.
      void running.close();
    });
  });
  const session = await target.createCDPSession();
  const [frame, page] = await Promise.all([Frame.of(session), Page.open(session, pageOptions, listeners)]);
  const view = { ...running, profile: settings.profile, frame, page, closed, awaitsInspector: false };
  browser.on('targetcreated', (created) => void closeUninvited(view, created).catch(() => undefined));
  return view;
}

/** A key or a menu that got through to the browser leads to no tab, and to no inspector that would show a locked page. */
async function closeUninvited(view: View, target: Target): Promise<void> {
  const isInspector = target.url().startsWith('devtools:');
  if (isInspector && view.awaitsInspector) view.awaitsInspector = false;
  else if (isInspector || target.type() === 'page') await (await target.asPage()).close();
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
export async function inspect(view: View): Promise<void> {
  const { browser, page } = view;
  view.awaitsInspector = true;
  const { targetInfo } = await page.session.send('Target.getTargetInfo');
  const session = await browser.target().createCDPSession();
  await session.send('Target.openDevTools', { targetId: targetInfo.targetId, panelId: 'elements' });
  await session.detach();
}
