import { service } from './linux/session-bus';
import { run } from './run';

const WINDOWS_KEY = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\Themes\\Personalize';

/** The colour scheme's value in the desktop portal's settings. */
const DARK = 1;

/** Whether the system prefers dark colours; false when it states no preference. */
export async function prefersDark(): Promise<boolean> {
  try {
    if (process.platform === 'win32')
      return /0x0\s*$/.test(await run('reg.exe', ['query', WINDOWS_KEY, '/v', 'AppsUseLightTheme']));
    if (process.platform === 'darwin')
      return (await run('defaults', ['read', '-g', 'AppleInterfaceStyle'])).trim() === 'Dark';
    const settings = await service('org.freedesktop.portal.Desktop', '/org/freedesktop/portal/desktop');
    return (await settings.Read('org.freedesktop.appearance', 'color-scheme')) === DARK;
  } catch {
    return false;
  }
}
