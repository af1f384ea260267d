import BuildOutlined from '@mui/icons-material/BuildOutlined';
import VerifiedUserOutlined from '@mui/icons-material/VerifiedUserOutlined';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useUrpSession } from '@renderer/foundation/rights/session';
import type { DataCheckReport, DataMismatch } from '@shared/ipc/operations/verify-data';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ProgressNote, UTILITY_PAGE_WIDTH } from '../progress-note';
import { MismatchTable } from './mismatch-table';

const mismatchCount = ({ items, parties }: DataCheckReport): number => items.length + parties.length;
const idsOf = (rows: DataMismatch[]): number[] => rows.map(({ id }) => id);

export function VerifyDataPage() {
  const { t } = useTranslation('utilities', { keyPrefix: 'verifyData' });
  const { t: navText } = useTranslation('nav');
  const [report, setReport] = useState<DataCheckReport>();
  const [error, setError] = useState('');
  const [isAsking, setAsking] = useState(false);
  const checking = useAction();
  const fixing = useAction();

  async function check(): Promise<DataCheckReport | undefined> {
    setError('');
    setReport(undefined);
    try {
      const { data } = accepted(await borvik.db.DATA_VERIFY());
      setReport(data);
      return data;
    } catch (error) {
      setError(ipcErrorMessage(error, t('checkFailed')));
      return undefined;
    }
  }

  async function fix({ items, parties }: DataCheckReport): Promise<void> {
    setAsking(false);
    try {
      accepted(await borvik.db.DATA_VERIFY_FIX(idsOf(items), idsOf(parties)));
    } catch (error) {
      return setError(ipcErrorMessage(error, t('fixFailed')));
    }
    const after = await check();
    if (after && mismatchCount(after) === 0) showToast.success(t('fixed'));
  }

  const busy = checking.busy || fixing.busy;
  return (
    <PageShell maxWidth={UTILITY_PAGE_WIDTH}>
      <PageHeader title={navText('utilities.verifyData')} info={t('about')} />
      <Panel>
        <Button
          variant="contained"
          startIcon={<VerifiedUserOutlined />}
          disabled={busy}
          onClick={() => checking.run(t('checkFailed'), async () => void (await check()))}
        >
          {t('start')}
        </Button>
        {busy && <ProgressNote>{t(fixing.busy ? 'fixing' : 'checking')}</ProgressNote>}
      </Panel>
      {error && <Alert severity="error">{error}</Alert>}
      {report && <ReportPanel report={report} isFixing={fixing.busy} onFix={() => setAsking(true)} />}
      <ConfirmDialog
        open={isAsking}
        title={t('confirmTitle')}
        message={t('confirmMessage')}
        confirmLabel={t('confirmBtn')}
        onConfirm={() => report && fixing.run(t('fixFailed'), () => fix(report))}
        onCancel={() => setAsking(false)}
      />
    </PageShell>
  );
}

function ReportPanel({ report, isFixing, onFix }: { report: DataCheckReport; isFixing: boolean; onFix: () => void }) {
  const { t } = useTranslation('utilities', { keyPrefix: 'verifyData' });
  const problems = report.integrity.join('; ');
  const count = mismatchCount(report);
  const mayFix = useUrpSession().canCall('DATA_VERIFY_FIX');
  return (
    <Panel sx={{ display: 'flex', flexDirection: 'column', gap: 2 }}>
      {problems === 'ok' ? (
        <Alert severity="success">{t('fileOk')}</Alert>
      ) : (
        <Alert severity="error">{t('fileProblems', { problems })}</Alert>
      )}
      {count === 0 ? (
        <Alert severity="success">{t('allMatch')}</Alert>
      ) : (
        <>
          <Alert severity="warning">{t('mismatches', { count })}</Alert>
          <MismatchTable title={t('itemsTitle')} unit={t('stock')} rows={report.items} />
          <MismatchTable title={t('partiesTitle')} unit={t('balance')} rows={report.parties} />
          <Button
            variant="contained"
            startIcon={<BuildOutlined />}
            disabled={isFixing || !mayFix}
            onClick={onFix}
            sx={{ alignSelf: 'start' }}
          >
            {t('fixBtn', { count })}
          </Button>
        </>
      )}
    </Panel>
  );
}
