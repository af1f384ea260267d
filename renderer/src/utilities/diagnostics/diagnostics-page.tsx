/*
 * Shows the state of the program and its database, and lets the user create a support bundle. One
 * load supplies the record for both the integrity line and the table of facts, and the refresh
 * button repeats it. The bundle has its own action and outcome, so it can be created even when the
 * record could not be loaded.
 */
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { accepted, ipcErrorMessage, ipcRefusal } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { formatSize } from '@shared/format/plain-numbers';
import type { Diagnostics } from '@shared/ipc/operations/diagnostics';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

const useTexts = () => useTranslation('utilities', { keyPrefix: 'diagnostics' }).t;

/** Raises a plain error rather than a refusal, so that the record of an earlier load stays. */
async function loadDiagnostics(): Promise<Diagnostics> {
  // Only an answer that really carries data is returned, so the components below can read the
  // record's fields without checking for its absence.
  const answer = await borvik.db.DIAGNOSTICS_GET();
  if ('data' in answer && answer.data) return answer.data;
  throw new Error(ipcRefusal(answer, '') ?? '');
}

export function DiagnosticsPage() {
  const t = useTexts();
  // Value and error can be set together: after a failed refresh the earlier record stays below the
  // error. The spinner is for the time when there is neither, while a refresh over an existing
  // record shows in the header.
  const { value, loading, error, reload } = useLoaded(loadDiagnostics, t('loadFailed'));
  return (
    <PageShell maxWidth={760}>
      <PageHeader title={t('title')} info={t('info')} onRefresh={reload} refreshing={loading} />
      {error && <Typography color="error">{error}</Typography>}
      {!value && !error && <CircularProgress aria-label={t('loading')} />}
      {value && <Integrity result={value.integrity} />}
      {value && <Facts record={value} />}
      <SupportBundle />
    </PageShell>
  );
}

function Integrity({ result }: { result: string }) {
  const t = useTexts();
  // Just the exact text 'ok' counts as sound. Any other result becomes the label itself, and is
  // repeated as the title because a chip cuts off a long label.
  const sound = result === 'ok';
  return (
    <Stack direction="row" sx={{ alignItems: 'center', gap: 1, flexWrap: 'wrap' }}>
      <Typography>{t('integrity')}</Typography>
      <Chip color={sound ? 'success' : 'error'} label={sound ? t('ok') : result} title={sound ? undefined : result} />
      {!sound && <Typography color="error">{t('restoreFirst')}</Typography>}
    </Stack>
  );
}

/**
 * Turns the record into table rows by way of a plain object, whose entries come out in the order
 * they are written.
 */
function Facts({ record }: { record: Diagnostics }) {
  const t = useTexts();
  const { counts, freeDiskBytes } = record;
  // Each key is also the translation key of its row's heading, so a new fact needs a text of the
  // same name. Counts of 12 parties, 30 items and 7 transactions read "12 / 30 / 7". Free disk
  // space is unknown only at null; 0 bytes is formatted as a size.
  const facts = {
    appVersion: record.appVersion,
    shell: `${record.browserVersion ?? '-'} / ${record.nodeVersion}`,
    system: `${record.platform} ${record.osRelease}`,
    databaseFile: record.databasePath,
    databaseSize: formatSize(record.databaseSizeBytes),
    databaseVersion: record.databaseVersion,
    freeDisk: freeDiskBytes === null ? t('unknown') : formatSize(freeDiskBytes),
    counts: [counts.parties, counts.items, counts.transactions].join(' / '),
    users: counts.users,
    closeBookBackups: record.closeBookBackups,
  };
  return (
    <Panel padding="none">
      <Table size="small" sx={{ '& tr:last-child > *': { border: 0 } }}>
        <TableBody>
          {Object.entries(facts).map(([name, value]) => (
            <TableRow key={name}>
              <TableCell component="th" scope="row" sx={{ width: 230, color: 'text.secondary' }}>
                {t(name)}
              </TableCell>
              <TableCell sx={{ overflowWrap: 'anywhere' }}>{value}</TableCell>
            </TableRow>
          ))}
        </TableBody>
      </Table>
    </Panel>
  );
}

/**
 * Creates the bundle on request and tells where it was saved, or why it failed, in a status line
 * beside the button. That line is rendered even when empty, so screen readers can announce a text
 * that appears in it later.
 */
function SupportBundle() {
  const t = useTexts();
  const { busy, run } = useAction();
  const [outcome, setOutcome] = useState<{ color: 'success' | 'error'; text: string }>();
  const create = () =>
    run(t('bundleFailed'), async () => {
      // Removes the last outcome first, so the path of an earlier bundle is not taken for the one
      // being created.
      setOutcome(undefined);
      try {
        const { path } = accepted(await borvik.db.SUPPORT_BUNDLE_CREATE());
        setOutcome({ color: 'success', text: t('savedTo', { path }) });
      } catch (error) {
        // Caught here rather than left to run, so the failure appears in the same line as a
        // success would.
        setOutcome({ color: 'error', text: ipcErrorMessage(error, t('bundleFailed')) });
      }
    });
  return (
    <Stack direction="row" sx={{ alignItems: 'center', gap: 2 }}>
      <Button variant="contained" disabled={busy} onClick={create} sx={{ flexShrink: 0 }}>
        {t(busy ? 'creating' : 'createBundle')}
      </Button>
      <Typography role="status" variant="body2" color={outcome?.color} sx={{ overflowWrap: 'anywhere' }}>
        {outcome?.text}
      </Typography>
    </Stack>
  );
}
