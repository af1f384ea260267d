/** Any part of the window may raise it; the application frame opens the search. */
export const OPEN_GLOBAL_SEARCH_EVENT = 'borvik:open-global-search';

export const openGlobalSearch = () => window.dispatchEvent(new Event(OPEN_GLOBAL_SEARCH_EVENT));
