import { createHashRouter, RouterProvider } from 'react-router';
import { ErrorBoundary } from '../foundation/crash-views';
import { routes } from './routes';

const router = createHashRouter(routes);

/** Everything that the window shows, from the outside in. */
export function App() {
  return (
    <ErrorBoundary>
      <RouterProvider router={router} />
    </ErrorBoundary>
  );
}
