/*
 * Tells mac, linux or windows from what the browser says of itself, with windows as the fallback.
 */
import type { Platform } from '@renderer/theme/tokens';

function platformOf(description: string): Platform {
  if (/mac/i.test(description)) return 'mac';
  // A description that also names windows counts as windows.
  return /linux|x11|cros/i.test(description) && !/windows/i.test(description) ? 'linux' : 'windows';
}

/** The desktop that the window runs on. */
export const chromePlatform = (): Platform => platformOf(`${navigator.platform} ${navigator.userAgent}`);
