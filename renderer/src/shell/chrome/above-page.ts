/** For what stays in reach while a lock holds the page's body: the title strip and the lock screen. */
export const abovePage = document.documentElement.appendChild(document.createElement('div'));
