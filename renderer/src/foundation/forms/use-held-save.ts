import { leaveAfter } from '@renderer/foundation/page/leave-guards';
import { useEffect, useState } from 'react';

interface HeldSave<Action> {
  action: Action;
  end: (outcome: unknown) => void;
}

/**
 * Save may be pressed before something that the form has asked for has arrived; it then follows by itself, and whoever
 * leaves meanwhile goes on after it. `save` answers false when it was refused. Also answers whether one is to follow.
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

  const hold = (action: Action) =>
    leaveAfter(async () => (await new Promise((end) => setHeld({ action, end }))) !== false);
  const saveWhenReady = (action: Action) => {
    if (!isWaiting) void save(action);
    else if (held) setHeld({ ...held, action });
    else void hold(action);
  };
  return [saveWhenReady, held !== undefined] as const;
}
