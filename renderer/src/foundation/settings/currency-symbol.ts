import { getCurrencySymbol } from '@shared/format/my-double';
import { useSyncExternalStore } from 'react';
import { subscribeSettingsSnapshot } from './snapshot';

const CURRENCY_CHANGE = 'currencychange';

/** Called by the screens that save the currency or the country. */
export const announceCurrencyChange = (): void => void window.dispatchEvent(new Event(CURRENCY_CHANGE));

function watch(changed: () => void): () => void {
  const endings = [subscribeSettingsSnapshot(changed)];
  for (const event of [CURRENCY_CHANGE, 'storage']) {
    window.addEventListener(event, changed);
    endings.push(() => window.removeEventListener(event, changed));
  }
  return () => {
    for (const end of endings) end();
  };
}

/** The currency symbol shown with amounts, followed while it changes. */
export const useCurrencySymbol = (): string => useSyncExternalStore(watch, getCurrencySymbol);
