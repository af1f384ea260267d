import { ErrorBoundary } from '@renderer/foundation/page/crash-views';
import { Activity, type ReactElement, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { nothingElseToDo } from './pages';

/** A hidden screen runs no effect, so it cannot tell when it has been drawn. */
const LASTS_MS = 5000;

/**
 * Draws a screen once where nobody sees it, while the window has nothing else to do: the first drawing takes twice as
 * long as any later one. Its effects do not run, so it asks nothing of the core and takes no key.
 */
export function Rehearsal({ of: load }: { of: () => Promise<ReactElement> }) {
  const [offStage] = useState(() => document.createElement('div'));
  const [screen, setScreen] = useState<ReactElement>();
  useEffect(() => void nothingElseToDo().then(load).then(setScreen), [load]);
  useEffect(() => {
    if (!screen) return;
    const timer = setTimeout(() => setScreen(undefined), LASTS_MS);
    return () => clearTimeout(timer);
  }, [screen]);

  return createPortal(
    <ErrorBoundary>
      <Activity mode="hidden">{screen}</Activity>
    </ErrorBoundary>,
    offStage,
  );
}
