import type { IpcErrorNotice, MenuActionPayload, PaymentReminderOpenPayload, SettingsChangedPayload } from './answers';

/** One-way messages of the window, with what they carry. */
export interface WindowMessages {
  changeURL: [page: string];
  reload: [];
  pressKeys: [strokes: KeyStroke[]];
  unsavedWork: [exists: boolean];
  leaveGranted: [];
  screenFailed: [error: string];
  openWindowOnnotificationClicked: [];
  enableDisableAutoLaunch: [value: string];
  checkForUpdates: [];
  TerminateBrowserWindow: [];
}

/** A key that went down or up in the page. */
export interface KeyStroke {
  key: string;
  alt: boolean;
  shift: boolean;
  control: boolean;
  meta: boolean;
  isUp: boolean;
  repeat: boolean;
  code: string;
  keyCode: number;
}

/** What the core tells a window unasked. */
export interface Notices {
  menuAction: [MenuActionPayload];
  ipcError: [IpcErrorNotice];
  SETTINGS_CHANGED: [SettingsChangedPayload];
  changeURL: [page: string];
  openPaymentReminderWindow: [PaymentReminderOpenPayload];
  ShowUpdateComapnyName: [];
  launchEventsOnScreenFocus: [checkForPassCode: boolean];
}

/** A request carries a number, and its answer brings the number back; a one-way message has none. */
export interface MessageToCore {
  id?: number;
  name: string;
  args: unknown[];
}

export type MessageToWindow =
  { id: number; value: unknown } | { id: number; error: string } | { name: keyof Notices; args: unknown[] };
