import type { NavigateFunction } from 'react-router';
import { borvik } from '../../bridge';
import { requestLeave } from '../../foundation/leave-guards';
import { legacyUrlToRoute } from './old-page-names';

/** Follows the core's menus and keys to their screens, until the answered action is called. */
export function wireMenuNavigation(navigate: NavigateFunction): () => void {
  const go = (route: string) => requestLeave(() => navigate(route));
  const ends = [
    borvik.app.onChangeURL((page) => {
      const route = legacyUrlToRoute(page);
      if (route) go(route);
    }),
    borvik.app.onMenuAction(({ action }) => {
      if (action === 'shortcuts' || action === 'settings') go(`/${action}`);
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}
