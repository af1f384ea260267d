import type { AlertColor } from '@mui/material/Alert';
import { createStore } from '@renderer/foundation/state/store';

export interface Toast {
  /** Unique for the life of the page, so that each toast is a new element with a timer of its own. */
  key: number;
  severity: AlertColor;
  message: string;
  title?: string;
  timeOut: number;
  /** What the user had done when it was raised, as a count of his presses. */
  act: number;
  /** On its way out. */
  isOver?: boolean;
}

/** Refusals stay longer: they have to be read. */
const TIME_OUT: Record<AlertColor, number> = { success: 3000, info: 5000, warning: 7000, error: 8000 };

/** How long a toast can at least be read, when the next outcome or the next screen is there already. */
const LEAST_TIME: Record<AlertColor, number> = { success: 800, info: 800, warning: 2000, error: 2000 };

let lastKey = 0;
let acts = 0;

/** The first is the one on screen. */
export const toastQueue = createStore<readonly Toast[]>([]);

const change = (step: (toasts: readonly Toast[]) => readonly Toast[]) => toastQueue.set(step(toastQueue.get()));

/** The user has pressed a key or the mouse: what is raised from now on tells how something else went. */
export function noteAct(): void {
  acts++;
}

/** The same text is never shown twice at a time. */
export function raiseToast(severity: AlertColor, message: string, title?: string): void {
  const toast = { key: ++lastKey, severity, message, title, timeOut: TIME_OUT[severity], act: acts };
  change((toasts) =>
    toasts.some((other) => other.message === message && !other.isOver) ? toasts : [...toasts, toast],
  );
}

/** Takes a message away that is no longer true. */
export const withdrawToast = (message: string): void =>
  change(([shown, ...waiting]) => [
    ...(shown ? [shown.message === message ? { ...shown, isOver: true } : shown] : []),
    ...waiting.filter((toast) => toast.message !== message),
  ]);

/** The one on screen has gone. */
export const dropToast = (): void => change(([, ...waiting]) => waiting);

/** The user has turned to another screen: what was told before he did so is not about this one. */
export const outdateToasts = (): void =>
  change((toasts) => toasts.map((toast) => (toast.act < acts ? { ...toast, timeOut: 0 } : toast)));

/** How long the toast stays on screen in all, with `next` waiting behind it. */
export function timeOf({ severity, timeOut, act }: Toast, next?: Toast): number {
  const givesWay = next !== undefined && (severity === 'success' || next.act > act);
  return Math.max(LEAST_TIME[severity], givesWay ? 0 : timeOut);
}
