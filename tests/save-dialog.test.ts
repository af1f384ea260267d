import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chooseSavePath } from '@desktop/window/file-dialogs';
import { ShellWindow } from '@desktop/window/window';
import { expect, test } from 'vitest';
import { newDataFolder } from './program';
import { removeFolder } from './remove-folder';

// Under Wine the browser runs outside, and names the chosen place as this machine does.
test.skipIf(process.env.WINE_DRIVES)('a file chosen to be replaced stays until the new one is written', async () => {
  const folder = newDataFolder();
  const documents = join(folder, 'documents');
  const backup = join(documents, 'backup.zip');
  mkdirSync(documents);
  writeFileSync(backup, 'the only good one');
  writeFileSync(join(folder, 'index.html'), '');
  const size = { width: 800, height: 600 };
  const window = new ShellWindow(
    {
      title: '',
      bounds: size,
      fitToDisplays: () => size,
      minWidth: 0,
      minHeight: 0,
      icon: '',
      backgroundColor: '#ffffff',
      page: { address: 'https://borvik.localhost/', folder, headers: {} },
      channel: { script: '', receive: () => undefined },
      mayNavigate: () => true,
    },
    { profile: join(folder, 'browser'), headless: true },
    { showAbout: () => undefined, takeEarlyBrowser: () => undefined, browserGone: () => undefined },
  );
  try {
    await window.show();
    const view = window.view!;
    const choose = () => chooseSavePath(view, { title: '', proposedName: 'backup.zip' });
    // Without a screen the browser's dialog cancels itself.
    expect(await choose()).toBeUndefined();
    // It takes this folder and the proposed name as if the user had chosen them.
    await view.page.session.send('Browser.setDownloadBehavior', { behavior: 'allow', downloadPath: documents });
    expect(await choose()).toBe(backup);
    expect(readFileSync(backup, 'utf8')).toBe('the only good one');
    expect(readdirSync(documents)).toEqual(['backup.zip']);
  } finally {
    await window.close();
    await removeFolder(folder);
  }
});
