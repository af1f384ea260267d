import { showToast } from '@renderer/foundation/page/toasts';
import type { IpcErrorNotice } from '@shared/ipc/answers';

const SAME_NOTICE_MS = 1500;

const TITLES: Partial<Record<IpcErrorNotice['code'], string>> = {
  PERMISSION_DENIED: 'Not allowed',
  NO_COMPANY_FILE: 'Company file not available',
  INVALID_PAYLOAD: 'Invalid data',
};

let lastShown = '';

/** Shows the core's refusals; the same refusal twice in quick succession is shown once. */
export function showErrorNotice({ code, channel, message }: IpcErrorNotice): void {
  const notice = `${code}:${channel}`;
  if (notice === lastShown) return;
  lastShown = notice;
  setTimeout(() => {
    lastShown = '';
  }, SAME_NOTICE_MS);
  showToast.error(message, TITLES[code] ?? 'Please wait');
}
