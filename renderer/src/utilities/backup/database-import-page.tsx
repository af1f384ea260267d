import HelpOutlineOutlined from '@mui/icons-material/HelpOutlineOutlined';
import UploadFileOutlined from '@mui/icons-material/UploadFileOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { inWords } from '@renderer/foundation/requests/failures';
import { radiusSx } from '@renderer/theme/tokens';
import { formatSize } from '@shared/format/plain-numbers';
import { BACKUP_CANCELED, DATABASE_FILE_TYPES } from '@shared/ipc/operations/backup';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ProgressNote, UTILITY_PAGE_WIDTH } from '../progress-note';
import { HelpPopover } from './help-popover';
import { hasSucceeded, OutcomeAlert, useHoldWindow, useOutcome } from './outcome';

const GUIDE = ['vkb', 'current', 'after'];

/** A page is not always told where a dropped file lies. Then the core has to ask for it. */
type DroppedFile = File & { path?: string };

const typeOf = (file: File): string => file.name.split('.').at(-1)!.toLowerCase();

export function DatabaseImportPage() {
  const { t } = useTranslation('utilities', { keyPrefix: 'dbImport' });
  const { t: navText } = useTranslation('nav');
  const { busy, outcome, setOutcome, run } = useOutcome();
  useHoldWindow(busy);
  const [file, setFile] = useState<DroppedFile>();
  const [wantsBackup, setWantsBackup] = useState(true);
  const [isAsking, setAsking] = useState(false);
  const [guideAnchor, setGuideAnchor] = useState<HTMLElement>();
  const path = file?.path && /[\\/]/.test(file.path) ? file.path : undefined;

  function select(dropped: File): void {
    const isDatabase = DATABASE_FILE_TYPES.includes(typeOf(dropped));
    setOutcome(isDatabase ? undefined : { ok: false, text: t('badType') });
    if (isDatabase) setFile(dropped);
  }

  const startImport = () =>
    run(t('failedFormat'), async () => {
      setAsking(false);
      if (wantsBackup) {
        const backup = await borvik.db.BACKUP_CREATE();
        const goesOn = hasSucceeded(backup) || backup.message === BACKUP_CANCELED;
        if (!goesOn) return { ok: false, text: t('safetyFailed', { reason: backup.message }) };
      }
      const reply = await borvik.db.DATABASE_IMPORT_FILE(path);
      if (!hasSucceeded(reply)) return { ok: false, text: inWords(reply.message) ?? t('failed') };
      setFile(undefined);
      return { ok: true, replaced: true, text: reply.message || t('done') };
    });

  return (
    <PageShell maxWidth={UTILITY_PAGE_WIDTH}>
      <PageHeader
        title={navText('backup.importDatabase')}
        info={t('info')}
        actions={[
          {
            id: 'guide',
            kind: 'secondary',
            label: t('guideTitle'),
            icon: <HelpOutlineOutlined />,
            onClick: setGuideAnchor,
          },
        ]}
      />
      <OutcomeAlert outcome={outcome} onClose={() => setOutcome(undefined)} reloadLabel={t('reload')} />
      <Panel>
        {file ? (
          <Stack direction="row" sx={{ alignItems: 'center', gap: 2 }}>
            <Box sx={{ flex: 1, overflowWrap: 'anywhere' }}>
              <Typography sx={{ fontWeight: 'fontWeightBold' }}>{file.name}</Typography>
              <Typography variant="body2" color="textSecondary">
                {t('fileLine', { type: typeOf(file).toUpperCase(), size: formatSize(file.size, 2) })}
              </Typography>
            </Box>
            <Button variant="contained" disabled={busy} onClick={() => setAsking(true)}>
              {t('proceed')}
            </Button>
          </Stack>
        ) : (
          <DropArea onDrop={select}>
            <Button
              variant="contained"
              startIcon={<UploadFileOutlined />}
              disabled={busy}
              onClick={() => setAsking(true)}
            >
              {t('pick')}
            </Button>
            <Typography variant="body2" color="textSecondary">
              {t('dropHint')}
            </Typography>
          </DropArea>
        )}
        <FormControlLabel
          sx={{ mt: 1 }}
          label={t('safetyBackup')}
          disabled={busy}
          control={<Checkbox checked={wantsBackup} onChange={(_, checked) => setWantsBackup(checked)} />}
        />
        {busy && <ProgressNote>{t('importing')}</ProgressNote>}
      </Panel>
      <HelpPopover
        anchor={guideAnchor}
        onClose={() => setGuideAnchor(undefined)}
        title={t('guideTitle')}
        entries={GUIDE.map((name) => ({ question: t(`guide.${name}Q`), answer: t(`guide.${name}A`) }))}
      />
      <Modal
        open={isAsking}
        title={t('confirmTitle')}
        size="form-s"
        plain
        onClose={() => setAsking(false)}
        primaryAction={{ label: t('confirmBtn'), color: 'error', disabled: busy, onClick: startImport }}
        submitOnEnter={false}
      >
        <Stack sx={{ gap: 1, overflowWrap: 'anywhere' }}>
          {file && <Typography>{t('confirmText', { name: file.name })}</Typography>}
          {!path && <Typography>{t('confirmPick')}</Typography>}
          {wantsBackup && <Typography color="success">{t('confirmSafety')}</Typography>}
          <Typography color="error">{t('confirmWarning')}</Typography>
        </Stack>
      </Modal>
    </PageShell>
  );
}

function DropArea({ onDrop, children }: { onDrop: (file: File) => void; children: ReactNode }) {
  const [isOver, setOver] = useState(false);
  return (
    <Stack
      data-testid="drop-area"
      onDragOver={(event) => {
        event.preventDefault();
        setOver(true);
      }}
      onDragLeave={() => setOver(false)}
      onDrop={(event) => {
        event.preventDefault();
        setOver(false);
        const [first] = event.dataTransfer.files;
        if (first) onDrop(first);
      }}
      sx={{
        alignItems: 'center',
        textAlign: 'center',
        gap: 1.5,
        p: 4,
        border: '2px dashed',
        borderRadius: radiusSx.control,
        borderColor: isOver ? 'primary.main' : 'divider',
        bgcolor: isOver ? 'action.hover' : undefined,
      }}
    >
      {children}
    </Stack>
  );
}
