import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Divider from '@mui/material/Divider';
import LinearProgress from '@mui/material/LinearProgress';
import Stack from '@mui/material/Stack';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell } from '@renderer/foundation/page/screens';
import { accepted, ipcErrorMessage, ipcRefusal } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { fieldWidth } from '@renderer/theme/tokens';
import type { CloseBookPrefixes, CloseBookResult } from '@shared/ipc/operations/close-book';
import { use, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useHoldWindow } from '../backup/outcome';
import { UTILITY_PAGE_WIDTH } from '../progress-note';
import { EMPTY_PREFIXES, NewPrefixes } from './new-prefixes';
import { PreCloseBackups } from './pre-close-backups';
import { TypedConfirmation } from './typed-confirmation';

const CONFIRM_WORD = 'CLOSE BOOK';
const CONSEQUENCES = ['backup', 'removed', 'carried', 'reports'];

const loadCopies = async () => accepted(await borvik.db.CLOSE_BOOK_BACKUPS_GET()).data ?? [];
const canClose = async (day: string) => day !== '' && accepted(await borvik.db.CLOSE_BOOK_CAN_CLOSE(day)).data === true;

async function requestClose(closingDate: string, prefixes: CloseBookPrefixes): Promise<CloseBookResult> {
  const hasPrefix = Object.values(prefixes).some((prefix) => prefix.trim() !== '');
  try {
    const reply = await borvik.db.CLOSE_BOOK_RUN({ closingDate, ...(hasPrefix && { prefixes }) });
    return 'code' in reply ? { ok: false, error: ipcRefusal(reply) ?? '' } : reply;
  } catch (error) {
    return { ok: false, error: ipcErrorMessage(error, '') };
  }
}

export function CloseBook() {
  const { t } = useTranslation('utilities', { keyPrefix: 'closeBook' });
  const { t: navText } = useTranslation('nav');
  const [day, setDay] = useState('');
  const [prefixes, setPrefixes] = useState(EMPTY_PREFIXES);
  const [isAsking, setAsking] = useState(false);
  const entries = use(WrongEntriesContext);
  const [result, setResult] = useState<CloseBookResult>();
  const check = useLoaded(() => canClose(day), '', day);
  const copies = useLoaded(loadCopies, '');
  const { busy, run } = useAction();
  useHoldWindow(busy);

  const handleClose = () =>
    run('', async () => {
      setResult(undefined);
      setResult(await requestClose(day, prefixes));
      setAsking(false);
      void copies.reload();
    });

  const isRefused = day !== '' && !check.loading && !check.value;
  const obstacle =
    (day === '' && 'noDay') || (check.loading && 'checking') || (isRefused && 'refused') || (busy && 'running');

  return (
    <PageShell maxWidth={UTILITY_PAGE_WIDTH}>
      <PageHeader title={navText('utilities.closeBook')} info={t('about')} />
      <Box sx={{ width: fieldWidth.lg, mt: 1 }}>
        <AppDateInput label={t('closingDate')} value={day} onChange={setDay} disabled={busy} clearable fullWidth />
      </Box>
      {isRefused && <Alert severity="warning">{t('notEligible')}</Alert>}
      <NewPrefixes prefixes={prefixes} disabled={busy} onChange={setPrefixes} />
      {busy && (
        <>
          <LinearProgress />
          <Alert severity="warning">{t('runningWarning')}</Alert>
        </>
      )}
      <Stack direction="row" sx={{ alignItems: 'center', gap: 2 }}>
        <Tooltip title={obstacle && t(`obstacle.${obstacle}`)} describeChild>
          <Box component="span" sx={{ flexShrink: 0 }}>
            <Button
              variant="contained"
              color="error"
              disabled={Boolean(obstacle)}
              onClick={() => entries.show() || setAsking(true)}
            >
              {t('closeBtn')}
            </Button>
          </Box>
        </Tooltip>
        <Alert severity="warning" sx={{ flex: 1 }}>
          {t('warning')}
        </Alert>
      </Stack>
      {result && <ResultAlert result={result} />}
      <Divider />
      <PreCloseBackups copies={copies.value} disabled={busy} />
      <TypedConfirmation
        open={isAsking}
        title={t('confirmTitle', { date: formatDate(day) })}
        word={CONFIRM_WORD}
        label={t(busy ? 'obstacle.running' : 'confirm')}
        busy={busy}
        onConfirm={handleClose}
        onClose={() => setAsking(false)}
      >
        <Stack component="ul" sx={{ m: 0, paddingInlineStart: 2.5, gap: 1 }}>
          {CONSEQUENCES.map((name) => (
            <Typography component="li" key={name}>
              {t(`consequences.${name}`)}
            </Typography>
          ))}
        </Stack>
      </TypedConfirmation>
    </PageShell>
  );
}

function ResultAlert({ result }: { result: CloseBookResult }) {
  const { t } = useTranslation('utilities', { keyPrefix: 'closeBook' });
  return result.ok ? (
    <Alert severity="success" sx={{ overflowWrap: 'anywhere' }}>
      {t('closed', { date: formatDate(result.openingDate) })} <b>{result.backupPath}</b>. {t('reloadHint')}
    </Alert>
  ) : (
    <Alert severity="error" sx={{ overflowWrap: 'anywhere' }}>
      {result.step ? t('failedAt', { step: result.step }) : t('failed')} {result.error}
    </Alert>
  );
}
