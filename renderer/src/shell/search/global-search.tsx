import { useCloseOnLeave } from '@renderer/foundation/page/leave-guards';
import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { OPEN_GLOBAL_SEARCH_EVENT } from '../open-search';
import { GlobalSearchModal } from './search-dialog';

/** The quick search, opened by whoever asks for it. */
export function GlobalSearch() {
  const [open, setOpen] = useState(false);
  useCloseOnLeave(() => setOpen(false));
  useEffect(() => {
    // Drawn at once, for whoever opens it by key types on.
    const show = () => flushSync(() => setOpen(true));
    window.addEventListener(OPEN_GLOBAL_SEARCH_EVENT, show);
    return () => window.removeEventListener(OPEN_GLOBAL_SEARCH_EVENT, show);
  }, []);
  return open && <GlobalSearchModal onClose={() => setOpen(false)} />;
}
