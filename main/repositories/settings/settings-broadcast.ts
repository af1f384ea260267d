import type { SettingsChangedPayload } from '@shared/ipc/answers';
import { isInternalSettingKey } from './key-kinds';
import type { SettingsChange } from './setting-changes';

const SETTINGS_BROADCAST_DELAY_MS = 100;

/** Gives every open window the notice that is made for it. */
export type NoticeSender = (noticeFor: (windowId: number) => SettingsChangedPayload) => void;

interface Batch {
  keys: Set<string>;
  firms: boolean;
  /** The windows that caused the changes; undefined stands for the core itself. */
  origins: Set<number | undefined>;
  timer: NodeJS.Timeout;
}

let send: NoticeSender = () => {};
let pending: Batch | undefined;

export function setSettingsBroadcastTarget(sender: NoticeSender): void {
  send = sender;
}

/** Whatever follows the first change within the delay goes out with it, in one notice. */
export function queueSettingsBroadcast({ keys, firms, origin }: SettingsChange): void {
  const shown = keys.filter((key) => !isInternalSettingKey(key));
  if (shown.length === 0 && !firms) return;
  pending ??= {
    keys: new Set(),
    firms: false,
    origins: new Set(),
    timer: setTimeout(flushSettingsBroadcast, SETTINGS_BROADCAST_DELAY_MS),
  };
  for (const key of shown) pending.keys.add(key);
  pending.firms ||= firms;
  pending.origins.add(origin);
}

/** Sends the waiting notice at once, if there is one. */
export function flushSettingsBroadcast(): void {
  if (!pending) return;
  const { keys, firms, origins, timer } = pending;
  pending = undefined;
  clearTimeout(timer);
  send((windowId) => ({ keys: [...keys], firms, selfOnly: origins.size === 1 && origins.has(windowId) }));
}
