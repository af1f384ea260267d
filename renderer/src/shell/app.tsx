/*
 * Builds the router once for the life of the window and nests the page inside the crash view and
 * the lock. The window chrome stands outside both, so it stays when a page crashes or the app is
 * locked.
 */
import { ErrorBoundary } from '@renderer/foundation/page/crash-views';
import { noteOpened } from '@renderer/foundation/page/history-position';
import { LegacyImportGate } from '@renderer/utilities/companies/legacy-import-gate';
import { createHashRouter } from 'react-router';
import { RouterProvider } from 'react-router/dom';
import { AppLockGate } from './lock/app-lock-gate';
import { routes } from './routes';
import { WindowChrome } from './title-bar/window-chrome';

const router = createHashRouter(routes);
// During a navigation the destination is noted, otherwise the current address.
router.subscribe(({ navigation, location }) => noteOpened(navigation.location ?? location));

/** Everything that the window shows, from the outside in. */
export function App() {
  return (
    <>
      <WindowChrome />
      <ErrorBoundary>
        <AppLockGate>
          <RouterProvider router={router} />
          <LegacyImportGate />
        </AppLockGate>
      </ErrorBoundary>
    </>
  );
}
