import { useEffect, useEffectEvent } from 'react';
import { useLocation } from 'react-router';
import { useAddressQuery, withParams } from './address-query';

/** Acts on a key of the address, such as "?new=1", once the screen is ready for it, and takes the key out. */
export function useAddressRequest(key: string, ready: boolean, act: (value: string) => void): void {
  const value = new URLSearchParams(useLocation().search).get(key);
  const changeQuery = useAddressQuery();
  const take = useEffectEvent((value: string) => {
    act(value);
    changeQuery((present) => withParams(present, { [key]: undefined }));
  });
  useEffect(() => {
    if (ready && value !== null) take(value);
  }, [ready, value]);
}
