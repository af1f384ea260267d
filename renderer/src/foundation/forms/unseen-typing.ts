import { useEffect, useRef } from 'react';

/** Whoever sees that something else has come than he types for stops at least so long. */
const PAUSE_MS = 700;

/**
 * Answers whether what has been typed since the form came was typed without a look at it: in one go with what brought
 * it, and without the mouse.
 */
export function useUnseenTyping(): () => boolean {
  const typed = useRef({ at: 0, heardAt: 0, isSeen: false });
  useEffect(() => {
    const { current } = typed;
    current.at = current.heardAt = performance.now();
    const hearKey = ({ timeStamp }: KeyboardEvent) => {
      current.isSeen ||= timeStamp - current.at > PAUSE_MS;
      current.at = timeStamp;
      current.heardAt = performance.now();
    };
    const hearMouse = () => {
      current.isSeen = true;
    };
    window.addEventListener('keydown', hearKey, true);
    window.addEventListener('pointerdown', hearMouse, true);
    return () => {
      window.removeEventListener('keydown', hearKey, true);
      window.removeEventListener('pointerdown', hearMouse, true);
    };
  }, []);
  // A screen reader presses buttons without a key or the mouse.
  return () => !typed.current.isSeen && performance.now() - typed.current.heardAt <= PAUSE_MS;
}
