import { useEffect, useEffectEvent, useState } from 'react';
import { useLocation } from 'react-router';
import { useNavigateFromHere } from './use-navigate-from-here';

/**
 * Like `useState`, for what the way back to the screen brings again, while every other way to it starts anew. It lies
 * in the entry of the window's history, so it must be plain data.
 */
export function useKeptState<Value>(key: string, initial: Value) {
  const { search, state } = useLocation();
  const navigate = useNavigateFromHere();
  const kept: Value = (state as Record<string, Value> | null)?.[key] ?? initial;
  const [value, setValue] = useState(kept);
  const keep = useEffectEvent((value: Value) => {
    if (JSON.stringify(value) === JSON.stringify(kept)) return;
    void navigate({ search }, { replace: true, state: { ...state, [key]: value } });
  });
  useEffect(() => keep(value), [value]);
  return [value, setValue] as const;
}
