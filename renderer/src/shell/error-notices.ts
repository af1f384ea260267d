import { showToast } from '@renderer/foundation/page/toasts';
import type { IpcErrorNotice } from '@shared/ipc/answers';

const SAME_NOTICE_MS = 1500;

const TITLES: Partial<Record<IpcErrorNotice['code'], string>> = {
  PERMISSION_DENIED: 'Not allowed',
  INVALID_PAYLOAD: 'Invalid data',
};

let lastShown = '';

/** Says what the core refused; a screen that asks for the same thing again at once is not answered twice. */
export function showErrorNotice({ code, channel, message }: IpcErrorNotice): void {
  const notice = `${code}:${channel}`;
  if (notice === lastShown) return;
  lastShown = notice;
  setTimeout(() => {
    lastShown = '';
  }, SAME_NOTICE_MS);
  showToast.error(message, TITLES[code] ?? 'Please wait');
}
