/** The height of the window's title bar, which the core gives the system's caption buttons too. */
export const TITLE_BAR_HEIGHT = 40;
