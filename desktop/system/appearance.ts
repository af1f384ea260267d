import { run } from './run';

const WINDOWS_KEY = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\Themes\\Personalize';

/** Whether the system prefers dark colours; false where it has no such wish. */
export async function prefersDark(): Promise<boolean> {
  try {
    if (process.platform === 'win32')
      return /0x0\s*$/.test(await run('reg.exe', ['query', WINDOWS_KEY, '/v', 'AppsUseLightTheme']));
    if (process.platform === 'darwin')
      return (await run('defaults', ['read', '-g', 'AppleInterfaceStyle'])).trim() === 'Dark';
    return (await run('gsettings', ['get', 'org.gnome.desktop.interface', 'color-scheme'])).includes('prefer-dark');
  } catch {
    return false;
  }
}
