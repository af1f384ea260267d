/*
 * Lets the user restore a company from a backup found on the computer or from a file picked by
 * hand. The pick button and the rows only put a question into state, which opens the confirming
 * dialog; the dialog's button then starts the restore through useOutcome. While that runs, the
 * buttons that lead to another restore are disabled and the window is held. The result ends up in
 * the alert at the top, and nothing appears there when the user gave up. Help and the Drive status
 * stand beside this path and don't affect it.
 */
import BackupOutlined from '@mui/icons-material/BackupOutlined';
import FolderOpenOutlined from '@mui/icons-material/FolderOpenOutlined';
import HelpOutlineOutlined from '@mui/icons-material/HelpOutlineOutlined';
import WarningAmber from '@mui/icons-material/WarningAmber';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useLast } from '@renderer/foundation/state/use-last';
import { formatSize } from '@shared/format/plain-numbers';
import type { BackupFile } from '@shared/ipc/operations/backup';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ProgressNote, UTILITY_PAGE_WIDTH } from '../progress-note';
import { BackupRow } from './backup-row';
import { formatBackupTime, loadBackupStatus } from './backup-status';
import { HelpPopover } from './help-popover';
import { OutcomeAlert, useHoldWindow, useOutcome } from './outcome';
import { restoreBackup } from './restore-backup';

/**
 * Each name stands for a pair of translation keys and the order here is the order on screen:
 * 'lost' becomes faq.lostQ for the question and faq.lostA for the answer. A new name needs both
 * texts.
 */
const FAQ = ['lost', 'android', 'help'];

export function RestoreBackupPage() {
  const { t } = useTranslation('utilities', { keyPrefix: 'restore' });
  // This translator has no key prefix, unlike t, so it reaches texts outside the restore section.
  // Keys without a namespace are looked up in utilities, and 'nav:' selects the other one.
  const { t: text } = useTranslation(['utilities', 'nav']);
  const navigate = useNavigate();
  // Undefined and an empty list mean different things below: until there is a list, neither rows
  // nor a message appear, while a list of length 0 shows the text that no backups were detected.
  const { value: backups } = useLoaded(async () => (await loadBackupStatus())?.backups, '');
  const { busy, outcome, setOutcome, run } = useOutcome();
  // Depends on busy alone, so an open question or a finished outcome doesn't hold the user on the
  // page.
  useHoldWindow(busy);
  /** Without a backup the user picks a file. */
  const [question, setQuestion] = useState<{ backup?: BackupFile }>();
  // The dialog's texts and the restore take the backup from here and not from question, because
  // question becomes undefined the moment the dialog is told to close.
  const backup = useLast(question)?.backup;
  // The setter is passed to the header's help action as it stands, so that action must call it
  // with an element and not with a click event.
  const [helpAnchor, setHelpAnchor] = useState<HTMLElement>();

  // Uses the backup of the render in which the button was clicked. For a listed file its path goes
  // to restoreBackup; for { } the path is undefined. An undefined answer from restoreBackup clears
  // the outcome, so giving up leaves no alert behind.
  const restore = () =>
    run(t('failedFormat'), async () => {
      // Closes the dialog before the wait for the core begins, which leaves the progress note on
      // the page in view. The path is unaffected, since backup is already fixed in this closure.
      setQuestion(undefined);
      return restoreBackup(backup?.path, { done: t('done'), failed: t('failed') });
    });

  // The pick button sets { } and a row sets { backup: file }. Both are truthy and open the dialog,
  // and the presence of backup then chooses the wording: confirmFile with the backup's time, or
  // confirmPick. Enter doesn't submit this dialog, so replacing a company takes a deliberate press
  // of its button.
  return (
    <PageShell maxWidth={UTILITY_PAGE_WIDTH}>
      <PageHeader
        title={text('nav:backup.restore')}
        info={text('backup.restoreDescription')}
        actions={[
          {
            id: 'help',
            kind: 'secondary',
            label: t('faqTitle'),
            icon: <HelpOutlineOutlined />,
            onClick: setHelpAnchor,
          },
          {
            id: 'backup',
            kind: 'secondary',
            label: text('nav:backup.toComputer'),
            icon: <BackupOutlined />,
            // The move is handed over as a callback instead of being made at once, so that a leave
            // guard set during a restore can have its say first.
            onClick: () => requestLeave(() => navigate('/utilities/backup')),
          },
        ]}
      />
      <OutcomeAlert outcome={outcome} onClose={() => setOutcome(undefined)} reloadLabel={t('reloadNow')} />
      <Panel>
        <Stack direction="row" sx={{ alignItems: 'center', flexWrap: 'wrap', gap: 2 }}>
          <Button
            variant="contained"
            startIcon={<FolderOpenOutlined />}
            disabled={busy}
            onClick={() => setQuestion({})}
          >
            {t('pick')}
          </Button>
          <Typography variant="body2" color="textSecondary" sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
            <WarningAmber color="warning" fontSize="small" />
            {t('safety')}
          </Typography>
        </Stack>
        {busy && <ProgressNote>{t('restoring')}</ProgressNote>}
      </Panel>
      <Panel>
        <Typography variant="sectionTitle" component="h2" gutterBottom>
          {t('detectedTitle')}
        </Typography>
        {backups?.length === 0 && (
          <Typography variant="body2" color="textSecondary">
            {t('detectedEmpty')}
          </Typography>
        )}
        {backups?.map((file) => (
          <BackupRow
            key={file.path}
            title={formatBackupTime(file.createdAt)}
            details={`${t(`kind.${file.kind}`)} · ${formatSize(file.sizeBytes)} · ${file.fileName}`}
            warning={file.mayBeOf && t('mayBeOf', { companies: file.mayBeOf })}
            disabled={busy}
            onRestore={() => setQuestion({ backup: file })}
          />
        ))}
      </Panel>
      <DrivePanel />
      <HelpPopover
        anchor={helpAnchor}
        onClose={() => setHelpAnchor(undefined)}
        title={t('faqTitle')}
        entries={FAQ.map((name) => ({ question: t(`faq.${name}Q`), answer: t(`faq.${name}A`) }))}
        note={t('faq.formats')}
      />
      <Modal
        open={Boolean(question)}
        title={t('confirmTitle')}
        size="form-s"
        plain
        onClose={() => setQuestion(undefined)}
        primaryAction={{
          label: t(backup ? 'confirmBtn' : 'confirmPickBtn'),
          color: 'error',
          disabled: busy,
          onClick: restore,
        }}
        submitOnEnter={false}
      >
        <Stack sx={{ gap: 1, overflowWrap: 'anywhere' }}>
          <Typography>
            {backup ? t('confirmFile', { name: formatBackupTime(backup.createdAt) }) : t('confirmPick')}
          </Typography>
          {backup?.mayBeOf && <Alert severity="warning">{t('mayBeOf', { companies: backup.mayBeOf })}</Alert>}
          <Typography color="error" sx={{ fontWeight: 'fontWeightBold' }}>
            {t('confirmWarning')}
          </Typography>
          <Typography>{t('confirmSafety')}</Typography>
        </Stack>
      </Modal>
    </PageShell>
  );
}

/**
 * Tells whether a Google account is connected. The restore button is disabled in either case, and
 * its tooltip hangs on the span around it because a disabled button fires no pointer events.
 */
function DrivePanel() {
  const { t } = useTranslation('utilities', { keyPrefix: 'restore' });
  // The chip waits for loading to end, so it doesn't show "not connected" for a moment first. If
  // there is no account value by then, it reads the same as for an account that isn't signed in.
  const { value: account, loading } = useLoaded(async () => accepted(await borvik.db.GOOGLE_AUTH_STATUS()), '');
  return (
    <Panel sx={{ display: 'flex', alignItems: 'center', flexWrap: 'wrap', gap: 1 }}>
      <Typography variant="sectionTitle" component="h2">
        {t('driveTitle')}
      </Typography>
      {!loading && (
        <Chip
          size="small"
          color={account?.isAuthenticated ? 'success' : 'default'}
          label={account?.isAuthenticated ? t('driveConnected', { email: account.userEmail }) : t('driveNotConnected')}
        />
      )}
      <Tooltip title={t('driveHint')} describeChild>
        <span style={{ marginInlineStart: 'auto' }}>
          <Button variant="outlined" disabled>
            {t('driveBtn')}
          </Button>
        </span>
      </Tooltip>
    </Panel>
  );
}
