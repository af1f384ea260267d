import type { Payload } from '../schemas';

export type TitleBarTheme = Payload<'setTitleBarTheme'>;
export type ColorMode = TitleBarTheme['colorMode'];

/** What the bridge itself asks of the core. */
export interface ShellOperations {
  getLocalStorageValue(key: string): string | null;
  setLocalStorageValue(key: string, value: unknown): void;
  removeLocalStorageValue(key: string): void;
  getAllLocalStorageValues(): Record<string, string>;
  buildAppMenu(menuType?: string | number): void;
  popupAppMenu(x: number, y: number): void;
  setTitleBarTheme(theme: TitleBarTheme): void;
  openCalculator(): void;
  sendNotification(message: string): void;
}
