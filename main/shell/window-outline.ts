import type { WindowOptions, WindowOutline } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { buildChromeOptions, systemPrefersDark } from './title-bar';
import { loadWindowState } from './window-state';

/** The main window as it was left, without its page. */
export async function mainWindowOutline(): Promise<
  WindowOutline & Pick<WindowOptions, 'minWidth' | 'minHeight' | 'titleBar'>
> {
  const { platform, release } = getDesktop();
  const state = loadWindowState();
  // Asking the system takes its time.
  const prefersDark = state.colorMode === 'system' && (await systemPrefersDark());
  return { title: 'Borvik', bounds: state, ...buildChromeOptions(platform, release, state.colorMode, prefersDark) };
}
