import ArrowBack from '@mui/icons-material/ArrowBack';
import SearchOff from '@mui/icons-material/SearchOff';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import useMediaQuery from '@mui/material/useMediaQuery';
import type { TabPreviewProps } from '@renderer/foundation/form-tabs/tab-preview';
import { StandBy } from '@renderer/foundation/forms/stand-by';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { canGoBack, getHistoryPosition } from '@renderer/foundation/page/history-position';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { listLeftHref, WAY_BACK } from '@renderer/foundation/page/list-memory';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell } from '@renderer/foundation/page/screens';
import { useIsReadOnly } from '@renderer/foundation/transactions/txn-rights';
import { hasTxnRoutes, txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import { MIRROR_IN_RTL_SX } from '@renderer/theme/tokens';
import { txnTypeOf } from '@shared/printing/document-kinds';
import type { InvoicePrintData } from '@shared/printing/print-data';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import type { TFunction } from 'i18next';
import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate, useNavigationType, useParams } from 'react-router';
import { ClosedNotice } from './closed-notice';
import { type FirstAction, PreviewBody } from './preview-body';
import { usePrintData } from './use-print-data';

const PAGE_WIDTH = 1200;
/** The title bar has no room for both the title and the buttons. */
const NARROW = '(max-width: 1279.98px)';

function previewTitle(t: TFunction<'printing'>, data: InvoicePrintData | undefined): string {
  if (!data) return t('preview.untitled');
  const { documentTitle: title, transaction } = data;
  const isInvoice = txnTypeOf(data) === TxnTypeConstant.TXN_TYPE_SALE && !transaction.asDeliveryChallan;
  const other = title ? title[0] + title.slice(1).toLowerCase() : t('preview.transaction');
  const name = isInvoice ? t('preview.invoice') : other;
  const reference = transaction.txnRefNumberChar;
  return reference ? t('preview.title', { name, reference }) : t('preview.unnumbered', { name });
}

/** A saved transaction as it will print, as a page of its own. The address says which, and what to do with it. */
export function InvoicePreview() {
  const { id } = useParams();
  const location = useLocation();
  const navigate = useNavigate();
  const isReplaced = useNavigationType() === 'REPLACE';
  const [visit, setVisit] = useState({ count: 0, location });
  if (location !== visit.location && !(isReplaced && location.pathname === visit.location.pathname))
    setVisit({ count: visit.count + 1, location });

  // Coming back to the address, or reloading it, must not print again.
  useEffect(() => {
    const query = new URLSearchParams(location.search);
    if (query.has('print') || query.has('eway')) navigate(location.pathname, { replace: true, state: location.state });
  }, [location, navigate]);

  return (
    <PreviewPage
      key={visit.count}
      txnId={Number(id)}
      query={new URLSearchParams(visit.location.search)}
      from={location.state?.from}
    />
  );
}

interface PreviewPageProps {
  txnId: number;
  query: URLSearchParams;
  /** The report that opened the preview. */
  from?: { title: string; href: string };
}

function PreviewPage({ txnId, query, from }: PreviewPageProps) {
  const { t } = useTranslation('printing');
  const navigate = useNavigate();
  const isNarrow = useMediaQuery(NARROW);
  const asks = (name: string) => query.get(name) === '1';
  const { loading, data, closed } = usePrintData({
    txnId,
    asDeliveryChallan: asks('challan'),
    copy: Number(query.get('copy')) || 0,
  });
  const txnType = data?.transaction.txnType;
  const { listName, list, edit } = txnRoutes(txnType);
  const mayEdit = !useIsReadOnly(txnType) && hasTxnRoutes(txnType);

  const goBack = () =>
    requestLeave(() =>
      from && canGoBack(getHistoryPosition()) ? navigate(-1) : navigate(from?.href ?? listLeftHref(list), WAY_BACK),
    );
  const header = (actions?: ReactNode) => (
    <>
      <PageHeader
        title={previewTitle(t, data)}
        backTo={{ label: from?.title ?? listName, onClick: goBack }}
        toolbar={!isNarrow && actions}
      />
      {isNarrow && actions}
      {closed && <ClosedNotice {...closed} />}
    </>
  );

  return (
    <PageShell maxWidth={PAGE_WIDTH} gap={1} fill>
      {!loading && <StandBy label={t('preview.back')} shortcut="CTRL_W" onClick={goBack} />}
      {data ? (
        <PreviewBody
          data={data}
          firstAction={(['print', 'eway'] satisfies FirstAction[]).find(asks)}
          header={header}
          onEdit={closed || !mayEdit ? undefined : () => navigate(edit(txnId))}
        />
      ) : (
        <NoDocument loading={loading} header={header} />
      )}
    </PageShell>
  );
}

/** The same inside the form tab that saved the transaction. */
export function EmbeddedInvoicePreview({ txnId, autoPrint, copy, onClose }: TabPreviewProps) {
  const { t } = useTranslation('printing');
  const { loading, data, closed } = usePrintData({ txnId, copy });
  const header = (actions?: ReactNode) => (
    <Stack direction="row" sx={{ alignItems: 'center', flexWrap: 'wrap', gap: 1 }}>
      <Button
        size="small"
        variant="outlined"
        startIcon={<ArrowBack sx={MIRROR_IN_RTL_SX} />}
        data-shortcut="CTRL_W"
        onClick={onClose}
      >
        {t('preview.closeTab')}
      </Button>
      <Typography variant="pageTitle" component="h2" sx={{ marginInlineEnd: 'auto' }}>
        {previewTitle(t, data)}
      </Typography>
      {actions}
      {closed && <ClosedNotice {...closed} />}
    </Stack>
  );
  return (
    <PageShell maxWidth={PAGE_WIDTH} gap={1} fill>
      {data ? (
        <PreviewBody data={data} firstAction={autoPrint ? 'print' : undefined} header={header} />
      ) : (
        <NoDocument loading={loading} header={header} />
      )}
    </PageShell>
  );
}

function NoDocument({ loading, header }: { loading: boolean; header: () => ReactNode }) {
  const { t } = useTranslation('printing');
  const navigate = useNavigate();
  const { listName, list } = txnRoutes();
  if (loading) {
    return (
      <Box sx={{ flex: 1, display: 'grid', placeItems: 'center' }}>
        <CircularProgress />
      </Box>
    );
  }
  return (
    <>
      {header()}
      <EmptyState
        icon={<SearchOff />}
        title={t('preview.notFound')}
        action={
          <Button variant="contained" onClick={() => requestLeave(() => navigate(list))}>
            {t('preview.backTo', { listName })}
          </Button>
        }
      />
    </>
  );
}
