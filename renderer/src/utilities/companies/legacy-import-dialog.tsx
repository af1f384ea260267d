/*
 * Copies companies of the previous generation in up to three views that replace each other within
 * one modal: a list to pick from, a report of the copy, and on a first run a notice while the
 * program restarts. The inner component loads the list, keeps the choice and sends it over the
 * bridge. Its state decides the view: a stored report replaces the list, and a company being
 * opened hides both. The first run differs in its texts, in how declining is handled, and in
 * opening the current company after the copy.
 */
import Checkbox from '@mui/material/Checkbox';
import Chip from '@mui/material/Chip';
import CircularProgress from '@mui/material/CircularProgress';
import DialogContentText from '@mui/material/DialogContentText';
import FormControlLabel from '@mui/material/FormControlLabel';
import ListItemText from '@mui/material/ListItemText';
import Stack from '@mui/material/Stack';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal, useOpenWhileSaving } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { accepted, ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import type { LegacyCompany, LegacyCopyReport } from '@shared/ipc/operations/companies';
import { useState } from 'react';
import { openAndRestart } from './open-company';
import { Restarting } from './restarting';
import { Message, useCompanyTexts } from './texts';

interface LegacyImportProps {
  /** The welcome at the start: it wants an answer, and goes on to the company that was open. */
  firstRun?: boolean;
  onClose: () => void;
  /**
   * Called once the copy has been answered and its report stored, even if the report lists no
   * copied company, and before a first run tries to open one.
   */
  onCopied?: () => void;
}

/** Copies companies of the previous generation into this program. */
export function LegacyImportDialog({ open, ...props }: LegacyImportProps & { open: boolean }) {
  const t = useCompanyTexts();
  const title = t(props.firstRun ? 'legacy.welcome' : 'copyV8');
  // A first run hands the modal no onClose, so the welcome ends through the buttons of the inner
  // view. Otherwise the modal can be closed in its own ways too.
  return (
    <Modal open={open} title={title} onClose={props.firstRun ? undefined : props.onClose} disableCloseButton rawContent>
      <LegacyImport {...props} />
    </Modal>
  );
}

function LegacyImport({ firstRun = false, onClose, onCopied }: LegacyImportProps) {
  const t = useCompanyTexts();
  const status = useLoaded(async () => accepted(await borvik.db.COMPANY_V8_IMPORT_STATUS()), t('legacy.listFailed'));
  const { busy: copying, run } = useAction();
  useOpenWhileSaving(copying);
  // Holds the names the user has turned off rather than those chosen. Thus each existing company
  // starts ticked when the list arrives, with no effect needed to fill the choice in.
  const [unticked, setUnticked] = useState<string[]>([]);
  const [report, setReport] = useState<LegacyCopyReport>();
  const [restartingOn, setRestartingOn] = useState<string>();
  const [error, setError] = useState('');
  // While the list loads, or after it failed to, companies is an empty array, so no name is chosen
  // and the copy button stays disabled.
  const { companies = [], legacyDir } = status.value ?? {};
  // A company whose file is missing is dropped here whatever its tick says. With A and C existing,
  // B missing and C unticked, names is just A.
  const names = companies.filter(({ name, exists }) => exists && !unticked.includes(name)).map(({ name }) => name);
  const toggle = (name: string) =>
    setUnticked(unticked.includes(name) ? unticked.filter((other) => other !== name) : [...unticked, name]);

  // Raises a refused copy to the click handler, but handles a failed opening itself, because by
  // then the copies exist and their report should stay on view.
  async function copy(): Promise<void> {
    setError('');
    // Two rows may bear the same name with different paths, which is why the row key joins both.
    // Ticks go by name, so such rows switch together, and the Set sends their name once.
    const report = accepted(await borvik.db.COMPANY_V8_IMPORT_COPY({ names: [...new Set(names)] }));
    setReport(report);
    onCopied?.();
    // Outside a first run this is false, and it is undefined when the current company is not among
    // the copied ones. Either way the report is the last view.
    const current = firstRun && report.copied.find(({ listedAs }) => listedAs === report.currentName);
    if (!current) return;
    setRestartingOn(current.listedAs);
    // The catch handler stores the message and yields undefined, so a failure and an already open
    // company both take the notice down again and uncover the report. On true the notice stays up
    // until the restart.
    const restarts = await openAndRestart({ name: current.listedAs, path: current.to }).catch(failWith('openFailed'));
    if (!restarts) setRestartingOn(undefined);
  }
  // Takes the text key first and the error later, so it can be handed straight to catch. It is a
  // const below copy, which works because copy runs from a click, after the render has defined it.
  const failWith = (text: string) => (error: unknown) => setError(ipcErrorMessage(error, t(text)));
  // Closes whether or not the dismissal could be recorded, so a failing call cannot hold the user
  // in the welcome.
  const dismiss = () => borvik.db.COMPANY_V8_IMPORT_DISMISS().then(onClose, onClose);

  // Must come before the report check: the report is already set when the restart begins, and
  // would otherwise hide the notice.
  if (restartingOn) return <Restarting text={t('legacy.restarting', { name: restartingOn })} />;
  if (report) {
    return (
      <DialogBody cancelLabel={false} primaryAction={{ label: t('legacy.done'), onClick: onClose }}>
        <DialogFormBody>
          <CopyReport report={report} opensOne={firstRun && Boolean(report.currentName)} />
          <Message severity="error" text={error} />
        </DialogFormBody>
      </DialogBody>
    );
  }
  const form = firstRun ? 'legacy.first' : 'legacy.later';
  return (
    <DialogBody
      cancelLabel={false}
      secondaryAction={{ label: t(`${form}.decline`), onClick: firstRun ? dismiss : onClose, disabled: copying }}
      primaryAction={{
        label: t(copying ? 'legacy.copying' : `${form}.copy`),
        onClick: () => run(t('legacy.failed'), () => copy().catch(failWith('legacy.failed'))),
        disabled: copying || names.length === 0,
      }}
    >
      <DialogFormBody>
        <DialogContentText>{t(`${form}.text`)}</DialogContentText>
        {status.loading && <CircularProgress aria-label={t('loading')} sx={{ alignSelf: 'center' }} />}
        {status.value && companies.length === 0 && (
          <Message severity="info" text={t(legacyDir ? 'legacy.noneIn' : 'legacy.none', { legacyDir })} />
        )}
        {companies.map((company) => (
          <LegacyRow
            key={company.name + company.path}
            company={company}
            chosen={names.includes(company.name)}
            onToggle={toggle}
          />
        ))}
        <Message severity="info" text={t('legacy.unchanged')} />
        <Message severity="warning" text={t('legacy.passcode')} />
        <Message severity="error" text={error || status.error} />
      </DialogFormBody>
    </DialogBody>
  );
}

/**
 * Keeps no state of its own: the tick comes from the parent's names and a click goes back by name.
 * A company without its file is shown faded and cannot be ticked.
 */
function LegacyRow({
  company,
  chosen,
  onToggle,
}: {
  company: LegacyCompany;
  chosen: boolean;
  onToggle: (name: string) => void;
}) {
  const t = useCompanyTexts();
  const { name, path, exists, current } = company;
  const title = (
    <Stack direction="row" sx={{ alignItems: 'center', gap: 1, flexWrap: 'wrap' }}>
      {name}
      {current && <Chip color="primary" label={t('legacy.current')} />}
      {!exists && <Chip variant="outlined" label={t('fileMissing')} />}
    </Stack>
  );
  return (
    <FormControlLabel
      disabled={!exists}
      disableTypography
      control={<Checkbox checked={exists && chosen} onChange={() => onToggle(name)} />}
      label={<ListItemText primary={title} secondary={path} sx={{ my: 0, overflowWrap: 'anywhere' }} />}
      sx={{ opacity: exists ? 1 : 0.6 }}
    />
  );
}

function CopyReport({
  report: { copied, missing, failed },
  opensOne,
}: {
  report: LegacyCopyReport;
  /**
   * Leaves out the hint to open one of the copies, since on a first run the program does that
   * itself.
   */
  opensOne: boolean;
}) {
  const t = useCompanyTexts();
  // An empty list gives an empty text, which Message renders as nothing. Two entries A and B give
  // count 2 and the list "A, B".
  const line = (key: string, entries: string[], separator = ', ') =>
    entries.length === 0 ? '' : t(`legacy.${key}`, { count: entries.length, list: entries.join(separator) });
  // A copy can be listed under another name than it had; the text then gives both names so the
  // user can find it.
  const names = copied.map(({ name, listedAs }) =>
    name === listedAs ? name : t('legacy.listedAs', { name, listedAs }),
  );
  const copies = line('copied', names);
  const notFound = line(
    'missing',
    missing.map(({ name, path }) => `${name} (${path})`),
  );
  // Joined with semicolons because the messages may contain commas themselves.
  const failures = line(
    'notCopied',
    failed.map(({ name, message }) => `${name}: ${message}`),
    '; ',
  );
  return (
    <>
      <Message severity="info" text={copies && !opensOne ? `${copies} ${t('legacy.openOne')}` : copies} />
      <Message severity="warning" text={notFound} />
      <Message severity="error" text={failures} />
      {!(copies || notFound || failures) && <Message severity="info" text={t('legacy.nothing')} />}
    </>
  );
}
