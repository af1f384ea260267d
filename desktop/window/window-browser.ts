import { findBrowsers } from '../browser/find.mjs';
import { type BrowserProcess, type BrowserSettings, startProcess } from '../browser/process';
import type { WindowOutline } from '../types';

/** What makes a browser show one application window. It is blank until the desktop leads it to its page. */
export function windowArguments({ title, bounds, backgroundColor }: WindowOutline): string[] {
  const { x, y, width, height } = bounds;
  // Any of the Intl services tells the system's language; this one needs no tables read for it, which saves 20 ms.
  const { locale } = new Intl.PluralRules().resolvedOptions();
  // The page's own address would be asked of the network first, and show the browser's error page for a moment.
  const blank = `<title>${title}</title><body bgcolor="${backgroundColor}">`;
  return [
    `--app=data:text/html,${encodeURIComponent(blank)}`,
    `--window-size=${width},${height}`,
    ...(x === undefined ? [] : [`--window-position=${x},${y}`]),
    '--class=Borvik',
    `--lang=${locale}`,
    `--accept-lang=${locale}`,
    // The save dialog's answer reaches only an extension.
    '--enable-unsafe-extension-debugging',
  ];
}

/** Starts a window's browser ahead of the window. What fails here fails again, and is told, when the window opens. */
export async function startEarly(
  settings: BrowserSettings,
  outline: WindowOutline,
): Promise<BrowserProcess | undefined> {
  try {
    const [path] = findBrowsers();
    return path ? await startProcess(path, settings, windowArguments(outline)) : undefined;
  } catch {
    return undefined;
  }
}
