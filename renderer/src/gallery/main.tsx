/*
 * Starts the gallery: it sets up the providers and the router, and shows one group at a time under
 * a row of tabs. The path after the hash picks the group, and a tab is a link that changes that
 * path, so the choice outlives a page reload.
 */
import '@renderer/texts/texts';
import Box from '@mui/material/Box';
import Tab from '@mui/material/Tab';
import Tabs from '@mui/material/Tabs';
import { UnsavedChangesQuestion } from '@renderer/foundation/forms/unsaved-changes';
import { openRoad } from '@renderer/foundation/input/road';
import { ErrorBoundary } from '@renderer/foundation/page/crash-views';
import { ToastHost } from '@renderer/foundation/page/toasts';
import { LanguageProvider } from '@renderer/texts/language';
import { ColorModeProvider } from '@renderer/theme/color-mode';
import { createRoot } from 'react-dom/client';
import { createHashRouter, Link, Navigate, Route, Routes, useLocation } from 'react-router';
import { RouterProvider } from 'react-router/dom';
import { groups } from './groups';

/** Every piece of the window in all its states, for looking at them while they are made. */
function Gallery() {
  const { pathname } = useLocation();
  // An unknown path falls back to the first group. At '/', for instance, open is 'look', and the
  // catch-all route below redirects to /look, replacing the history entry so that Back does not
  // return to the bad path.
  const open = groups.find(({ id }) => pathname === `/${id}`) ?? groups[0]!;
  // The main area needs its minimum height of 0 to shrink below its content; it then scrolls by
  // itself and the tabs stay in view.
  return (
    <Box sx={{ display: 'flex', flexDirection: 'column', height: '100vh' }}>
      <Box component="nav" sx={{ flexShrink: 0, bgcolor: 'background.paper', borderBottom: 1, borderColor: 'divider' }}>
        <Tabs value={open.id} variant="scrollable" aria-label="Groups">
          {groups.map(({ id, title }) => (
            <Tab key={id} value={id} label={title} component={Link} to={`/${id}`} />
          ))}
        </Tabs>
      </Box>
      <Box component="main" sx={{ flex: 1, minHeight: 0, overflow: 'auto' }}>
        <Routes>
          {groups.map(({ id, Content }) => (
            <Route key={id} path={`/${id}/*`} element={<Content />} />
          ))}
          <Route path="*" element={<Navigate to={`/${open.id}`} replace />} />
        </Routes>
      </Box>
    </Box>
  );
}

/**
 * A single catch-all route, because Gallery matches the groups itself.
 */
const router = createHashRouter([{ path: '*', element: <Gallery /> }]);

openRoad();
// The boundary wraps just the router, so toasts and the unsaved changes question stay mounted when
// a group crashes.
createRoot(document.getElementById('root')!).render(
  <LanguageProvider>
    <ColorModeProvider>
      <ErrorBoundary>
        <RouterProvider router={router} />
      </ErrorBoundary>
      <UnsavedChangesQuestion />
      <ToastHost />
    </ColorModeProvider>
  </LanguageProvider>,
);
