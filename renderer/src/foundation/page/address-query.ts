import { TextExchange } from '@renderer/foundation/state/text-exchange';
import { useLayoutEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { useNavigateFromHere } from './use-navigate-from-here';

type Params = Readonly<Record<string, string | undefined>>;

/** The query with these keys set; one without a text is left out. */
export function withParams(query: URLSearchParams, params: Params): URLSearchParams {
  const next = new URLSearchParams(query);
  for (const [key, value] of Object.entries(params)) {
    if (value) next.set(key, value);
    else next.delete(key);
  }
  return next;
}

function sortedText(query: URLSearchParams | string): string {
  const copy = new URLSearchParams(query);
  copy.sort();
  return copy.toString();
}

/**
 * Changes the query of the address, for a screen that keeps its view there. Several changes may come before the address
 * is drawn again: each builds on the one before. With `flushSync` the screen is drawn at once, before the next click.
 */
export function useAddressQuery() {
  const location = useLocation();
  const navigate = useNavigateFromHere();
  const [address] = useState(() => new TextExchange(location.search));
  useLayoutEffect(() => void address.hear(location.search), [address, location]);

  return (change: (present: URLSearchParams) => URLSearchParams, { flushSync = true } = {}): void => {
    const next = change(new URLSearchParams(address.last));
    if (sortedText(next) === sortedText(address.last)) return;
    address.tell(next.size ? `?${next}` : '');
    void navigate({ search: address.last }, { replace: true, state: location.state, flushSync });
  };
}
