import { borvik } from '@renderer/bridge';
import type { MenuType } from '@shared/ipc/menu-type';
import type { TitleBarTheme } from '@shared/ipc/operations/shell';

/** Sends a value to the core unless it has it already; after a failure the same value is sent again. */
function sendOnce<Value>(send: (value: Value) => Promise<unknown>, keyOf: (value: Value) => string) {
  let last: string | undefined;
  return (value: Value): void => {
    const key = keyOf(value);
    if (key === last) return;
    last = key;
    send(value).catch(() => {
      last = undefined;
    });
  };
}

/** Colours what the system draws at the top of the window. */
export const setTitleBarTheme = sendOnce<TitleBarTheme>(
  (theme) => borvik.app.setTitleBarTheme(theme),
  ({ color, symbolColor, colorMode }) => [color, symbolColor, colorMode].join('|'),
);

export const buildAppMenu = sendOnce<MenuType>((kind) => borvik.app.buildAppMenu(kind), String);

/** Opens the application menu right below a button. */
export async function popupAppMenuBelow(button: HTMLElement): Promise<void> {
  const { left, bottom } = button.getBoundingClientRect();
  // The menu is a convenience: without it the button just does nothing.
  await borvik.app.popupAppMenu(Math.round(left), Math.round(bottom)).catch(() => undefined);
}
