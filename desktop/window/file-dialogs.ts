import { existsSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { homedir } from 'node:os';
import { basename, dirname, extname, join, parse } from 'node:path';
import type { WebWorker } from 'puppeteer-core';
import type { OpenDialogOptions, SaveDialogOptions } from '../types';
import { followDownload } from './in-page/download-place';
import { pickFile, startDownload } from './in-page/pick-file';
import type { View } from './view';
import { chooseFileOnWindows, chooseSavePathOnWindows } from './windows/file-dialogs';

/** The window refuses it, so nothing is ever downloaded from it. */
export const REFUSED_PATH = '/save';

const EXTENSION = {
  'manifest.json': JSON.stringify({
    manifest_version: 3,
    name: 'Save dialog',
    version: '1',
    permissions: ['downloads'],
    background: { service_worker: 'worker.js' },
  }),
  'worker.js': '',
};

/** The browser shows the system's own dialogs; their titles and button texts are the system's. */
function askForFile({ page }: View, { filters }: OpenDialogOptions): Promise<string | undefined> {
  const extensions = (filters ?? []).flatMap((filter) => filter.extensions).filter((extension) => extension !== '*');
  return page.pathOf(pickFile, extensions.map((extension) => `.${extension}`).join());
}

async function installExtension({ browser, profile }: View): Promise<string> {
  const folder = join(profile, 'save-dialog');
  await mkdir(folder, { recursive: true });
  for (const [name, text] of Object.entries(EXTENSION)) await writeFile(join(folder, name), text);
  return browser.installExtension(folder);
}

/**
 * The browser asks where a download shall lie even when the download is refused. It then writes nothing, so a file that
 * the user wants replaced stays until the new one is there.
 */
async function askForPlace(view: View, { proposedName }: SaveDialogOptions): Promise<string | undefined> {
  const { browser, page, closed } = view;
  const extension = await installExtension(view).catch(() => undefined);
  if (!extension) return freePlace(join(homedir(), 'Downloads'), proposedName);
  let worker: WebWorker | null = null;
  try {
    const target = await browser.waitForTarget((candidate) => candidate.url().includes(extension));
    worker = await target.worker();
    await worker!.evaluate(followDownload);
    await page.run(startDownload, REFUSED_PATH, proposedName);
    return ((await Promise.race([worker!.evaluate('place'), closed])) as string | undefined) || undefined;
  } finally {
    // The browser keeps the session of a worker that is gone.
    await worker?.client.detach().catch(() => undefined);
    // Reinstalled for the next dialog, because the extension's worker may have gone to sleep by then.
    await browser.uninstallExtension(extension).catch(() => undefined);
  }
}

/**
 * For computers whose policy forbids extensions, so that no save dialog is possible: picks an unused name in the
 * downloads folder.
 */
export async function freePlace(folder: string, proposedName: string): Promise<string> {
  // Windows refuses to make the top of a drive, also when it is there.
  if (!existsSync(folder)) await mkdir(folder, { recursive: true });
  const { name, ext } = parse(proposedName);
  let path = join(folder, name + ext);
  for (let copy = 2; existsSync(path); copy++) path = join(folder, `${name} (${copy})${ext}`);
  return path;
}

/** A name typed without its ending gets it. Nobody was asked about a file of the longer name, so that one stays. */
export async function withEnding(path: string, { proposedName, type }: SaveDialogOptions): Promise<string> {
  const endings = type?.extensions.map((extension) => `.${extension}`) ?? [extname(proposedName)];
  if (endings.some((ending) => path.toLowerCase().endsWith(ending.toLowerCase()))) return path;
  return freePlace(dirname(path), basename(path) + endings[0]);
}

let lastDialog: Promise<unknown> = Promise.resolve();

/**
 * One dialog after the other, so that each answer goes where it belongs. Windows is asked itself where it lets us: Edge
 * offers a download in a flyout, not in a dialog.
 */
function inTurn(ofWindows: () => Promise<string | undefined>, ofBrowser: () => Promise<string | undefined>) {
  const answer = lastDialog.then(() => (process.platform === 'win32' ? ofWindows().catch(ofBrowser) : ofBrowser()));
  lastDialog = answer.catch(() => undefined);
  return answer;
}

export const chooseFile = (view: View, options: OpenDialogOptions): Promise<string | undefined> =>
  inTurn(
    () => chooseFileOnWindows(options),
    () => askForFile(view, options),
  );

export async function chooseSavePath(view: View, options: SaveDialogOptions): Promise<string | undefined> {
  const path = await inTurn(
    () => chooseSavePathOnWindows(options),
    () => askForPlace(view, options),
  );
  return path && withEnding(path, options);
}
