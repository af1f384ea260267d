import { getResourcePath } from '@main/app-folders';

/** Also the icon of questions and notifications. */
export const getTrayIconPath = (): string => getResourcePath('favicon-32x32.png');

/** On macOS an image that the system tints. */
export const getTrayImagePath = (platform: NodeJS.Platform): string =>
  platform === 'darwin' ? getResourcePath('trayTemplate.png') : getTrayIconPath();

export const getAppIconPath = (): string => getResourcePath('icon.png');
