import { leaveAfter } from '@renderer/foundation/page/leave-guards';
import { useEffect, useRef, useState } from 'react';

interface HeldSave<Action> {
  action: Action;
  end: (outcome: unknown) => void;
}

/**
 * Save may be pressed before something that the form has asked for has arrived; it then follows by itself, and whoever
 * leaves meanwhile goes on after it. `save` answers false when it was refused, and what is given back tells it, too. Also
 * answers whether one is to follow.
 */
export function useHeldSave<Action extends string | boolean>(isWaiting: boolean, save: (action: Action) => unknown) {
  const [held, setHeld] = useState<HeldSave<Action>>();
  useEffect(() => {
    if (held === undefined || isWaiting) return;
    setHeld(undefined);
    held.end(save(held.action));
  });
  // A form that is taken away is not saved any more.
  const end = held?.end;
  useEffect(() => () => end?.(false), [end]);

  const outcome = useRef(Promise.resolve(false));
  const hold = (action: Action) =>
    leaveAfter(async () => (await new Promise((end) => setHeld({ action, end }))) !== false);
  const saveWhenReady = async (action: Action): Promise<boolean> => {
    if (!isWaiting) return (await save(action)) !== false;
    if (held) setHeld({ ...held, action });
    else outcome.current = hold(action);
    return outcome.current;
  };
  return [saveWhenReady, held !== undefined] as const;
}
