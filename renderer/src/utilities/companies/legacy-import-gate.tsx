import { borvik } from '@renderer/bridge';
import { lazy, Suspense, useEffect, useState } from 'react';

// Almost no start needs it.
const Dialog = lazy(() => import('./legacy-import-dialog').then((file) => ({ default: file.LegacyImportDialog })));

/** Offers the previous generation's companies at each start, until the user has copied them or declined. */
export function LegacyImportGate() {
  const [offered, setOffered] = useState(false);
  useEffect(() => {
    borvik.db.COMPANY_V8_IMPORT_STATUS().then(
      (status) => setOffered('offer' in status && status.offer),
      () => setOffered(false),
    );
  }, []);
  return <Suspense>{offered && <Dialog open firstRun onClose={() => setOffered(false)} />}</Suspense>;
}
