import { useEffect, useState } from 'react';

/**
 * Save may be pressed before something that the form has asked for has arrived; it then follows by itself. Also answers
 * whether one is to follow.
 */
export function useHeldSave<Action extends string | boolean>(isWaiting: boolean, save: (action: Action) => unknown) {
  const [held, setHeld] = useState<Action>();
  useEffect(() => {
    if (held === undefined || isWaiting) return;
    setHeld(undefined);
    save(held);
  });
  const saveWhenReady = (action: Action) => (isWaiting ? setHeld(action) : void save(action));
  return [saveWhenReady, held !== undefined] as const;
}
