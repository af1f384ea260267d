import { rm } from 'node:fs/promises';
import type { OpenDialogOptions, SaveDialogOptions } from '../types';
import { pickFile, startSaving } from './in-page/pick-file';
import type { View } from './view';

/** A download of nothing: the system's dialog asks where it shall lie. */
export const SAVE_PATH = '/save';

/** The browser shows the system's own dialogs; their titles and button texts are the system's. */
export function chooseFile({ page }: View, { filters }: OpenDialogOptions): Promise<string | undefined> {
  const extensions = (filters ?? []).flatMap((filter) => filter.extensions).filter((extension) => extension !== '*');
  return page.pathOf(pickFile, extensions.map((extension) => `.${extension}`).join());
}

export async function chooseSavePath(
  { page, closed }: View,
  { proposedName }: SaveDialogOptions,
): Promise<string | undefined> {
  const { session } = page;
  await session.send('Browser.setDownloadBehavior', { behavior: 'default', eventsEnabled: true });
  const path = await new Promise<string | undefined>((resolve, reject) => {
    session.on('Browser.downloadProgress', function listener({ state, filePath }) {
      if (state === 'inProgress') return;
      session.off('Browser.downloadProgress', listener);
      resolve(state === 'completed' ? filePath : undefined);
    });
    void closed.then(() => resolve(undefined));
    page.run(startSaving, SAVE_PATH, proposedName).catch(reject);
  });
  // Should the program fail to write the file, no empty one stays behind.
  if (path) await rm(path, { force: true });
  return path;
}
