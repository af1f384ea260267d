import { createHashRouter, RouterProvider } from 'react-router';
import { ErrorBoundary } from '../foundation/crash-views';
import { WindowChrome } from './chrome/window-chrome';
import { routes } from './routes';

const router = createHashRouter(routes);

/** Everything that the window shows, from the outside in. */
export function App() {
  return (
    <>
      <WindowChrome />
      <ErrorBoundary>
        <RouterProvider router={router} />
      </ErrorBoundary>
    </>
  );
}
