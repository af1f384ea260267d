/** Asks the gate around the window to lock the application. */
export const LOCK_APP_EVENT = 'borvik:lock-app';

export const lockApp = () => window.dispatchEvent(new Event(LOCK_APP_EVENT));
