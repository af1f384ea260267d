import type { DesktopWindow } from '@desktop/types';
import { encode } from '@shared/ipc/codec';
import type { MessageToWindow, Notices } from '@shared/ipc/messages';

/** Sends a window a message that it has not asked for. */
export function pushNotice<Name extends keyof Notices>(
  window: DesktopWindow,
  name: Name,
  ...args: Notices[Name]
): void {
  if (!window.destroyed) window.post(encode({ name, args } satisfies MessageToWindow));
}
