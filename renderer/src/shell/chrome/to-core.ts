import { borvik } from '@renderer/bridge';
import type { MenuType } from '@shared/ipc/menu-type';
import type { TitleBarTheme } from '@shared/ipc/operations/shell';

/** Sends a value to the core unless it has it already; after a failure the same value is sent again. */
function sendOnce<Value>(send: (value: Value) => Promise<unknown>) {
  let last: string | undefined;
  return (value: Value): void => {
    const key = JSON.stringify(value);
    if (key === last) return;
    last = key;
    send(value).catch(() => {
      last = undefined;
    });
  };
}

/** Colours what the system draws at the top of the window. */
export const setTitleBarTheme = sendOnce<TitleBarTheme>((theme) => borvik.app.setTitleBarTheme(theme));

export const buildAppMenu = sendOnce<MenuType>((kind) => borvik.app.buildAppMenu(kind));

/** Opens the application menu right below a button. */
export async function popupAppMenuBelow(button: HTMLElement): Promise<void> {
  const { left, bottom } = button.getBoundingClientRect();
  // The menu is a convenience: without it the button just does nothing.
  await borvik.app.popupAppMenu(Math.round(left), Math.round(bottom)).catch(() => undefined);
}
