/** The container for what stays usable while the page is locked: the title strip and the lock screen. */
export const abovePage = document.documentElement.appendChild(document.createElement('div'));
