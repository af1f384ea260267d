import { borvik } from '@renderer/bridge';
import { createStore } from '@renderer/foundation/state/store';
import { useSyncExternalStore } from 'react';

const fullScreen = createStore(false);
let isTold = false;

function subscribeFullScreen(changed: () => void) {
  // Once for the life of the page: the core tells only of changes.
  if (!isTold) {
    isTold = true;
    borvik.app.onMenuAction(({ action, arg }) => {
      if (action === 'windowFullScreen') fullScreen.set(arg === true);
    });
  }
  return fullScreen.watch(changed);
}

const isFullScreen = (): boolean => fullScreen.get();

export const useFullScreen = (): boolean => useSyncExternalStore(subscribeFullScreen, isFullScreen);

function watchFocus(changed: () => void) {
  window.addEventListener('focus', changed);
  window.addEventListener('blur', changed);
  return () => {
    window.removeEventListener('focus', changed);
    window.removeEventListener('blur', changed);
  };
}

/** Whether the user's keys go to this window. */
export const useWindowActive = (): boolean => useSyncExternalStore(watchFocus, () => document.hasFocus());
