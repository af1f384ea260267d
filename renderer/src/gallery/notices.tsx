/*
 * Raises each kind of toast by button and shows the crash card in two ways: behind an error
 * boundary around a component that can be made to throw, and drawn directly from an error.
 */
import Button from '@mui/material/Button';
import { ErrorBoundary, ErrorFallbackView } from '@renderer/foundation/page/crash-views';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { useState } from 'react';
import { Row, Specimen } from './specimen';

/**
 * Made once when the module loads and used by both crash specimens, so they show the same message.
 */
const failure = new TypeError("Cannot read properties of undefined (reading 'balance')");

/** Toasts and crash cards. */
export function NoticesGroup() {
  return (
    <PageShell maxWidth={1200}>
      <Specimen title="Toasts">
        <Row>
          <Button variant="outlined" onClick={() => showToast.success('The invoice was saved.')}>
            Success
          </Button>
          <Button variant="outlined" onClick={() => showToast.info('There is nothing to save.')}>
            Info
          </Button>
          <Button
            variant="outlined"
            onClick={() => showToast.warning('Choose another printer in the settings.', 'Printer not found')}
          >
            Warning
          </Button>
          <Button variant="outlined" onClick={() => showToast.error('This party has invoices and cannot be deleted.')}>
            Error
          </Button>
        </Row>
      </Specimen>
      <Specimen title="A screen that fails while it is drawn">
        <Panel>
          <ErrorBoundary>
            <Fragile />
          </ErrorBoundary>
        </Panel>
      </Specimen>
      <Specimen title="The crash card">
        <ErrorFallbackView error={failure} />
      </Specimen>
    </PageShell>
  );
}

function Fragile() {
  const [broken, setBroken] = useState(false);
  // Throws while rendering and not in the click handler, because React error boundaries do not
  // catch errors from event handlers. The click just sets the flag, and the render that follows
  // fails. A fresh mount starts with the flag false, so the button is back.
  if (broken) throw failure;
  return <Button onClick={() => setBroken(true)}>Break it</Button>;
}
