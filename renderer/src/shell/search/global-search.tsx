import { useCloseOnLeave } from '@renderer/foundation/page/leave-guards';
import { useEffect, useState } from 'react';
import { useWindowKeys } from '../shortcuts/window-keys';
import { OPEN_GLOBAL_SEARCH_EVENT } from './open-search';
import { GlobalSearchModal } from './search-dialog';

/** By the physical key, so that it works on every keyboard. */
const isSearchKey = ({ code, ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent) =>
  code === 'KeyK' && (ctrlKey || metaKey) && !altKey && !shiftKey;

/** The quick search, opened by Ctrl+K and by whoever asks for it. */
export function GlobalSearch() {
  const [open, setOpen] = useState(false);
  useCloseOnLeave(() => setOpen(false));
  useWindowKeys((event) => {
    if (!isSearchKey(event)) return;
    event.preventDefault();
    setOpen(true);
  });
  useEffect(() => {
    const show = () => setOpen(true);
    window.addEventListener(OPEN_GLOBAL_SEARCH_EVENT, show);
    return () => window.removeEventListener(OPEN_GLOBAL_SEARCH_EVENT, show);
  }, []);
  return open && <GlobalSearchModal onClose={() => setOpen(false)} />;
}
