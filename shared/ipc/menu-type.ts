/** The kinds of application menu, with the values that travel on the bridge. */
export const MenuType = {
  /** The menu of an open company. */
  DEFAULT_MENU: 'default',
  /** The menu of the screens before the frame. */
  LOGIN_MENU: 'login',
  /** The help menu alone. */
  HELP_MENU: 'help',
} as const;

export type MenuType = (typeof MenuType)[keyof typeof MenuType];
