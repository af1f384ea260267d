import { useEffect, useEffectEvent } from 'react';
import { useSearchParams } from 'react-router';

/** Acts on a key of the address, such as "?new=1", once the screen is ready for it, and takes the key out. */
export function useAddressRequest(key: string, ready: boolean, act: (value: string) => void): void {
  const [query, setQuery] = useSearchParams();
  const value = query.get(key);
  const take = useEffectEvent((value: string) => {
    act(value);
    const rest = new URLSearchParams(query);
    rest.delete(key);
    // Drawn at once: a list that changes its address next would write the key into it again.
    setQuery(rest, { replace: true, flushSync: true });
  });
  useEffect(() => {
    if (ready && value !== null) take(value);
  }, [ready, value]);
}
