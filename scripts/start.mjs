/*
 * Starts the built program in this process; if installPackages had to keep the old packages, the
 * existing build is used unchanged.
 */
import { buildWhenOld, installPackages, needBrowser } from './prepare.mjs';
import { stop } from './project.mjs';

if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) {
  stop('Borvik opens a window, and this session has no display (neither DISPLAY nor WAYLAND_DISPLAY is set).');
}

needBrowser();
if (installPackages(true)) await buildWhenOld();
await import('../build/main/index.js');
