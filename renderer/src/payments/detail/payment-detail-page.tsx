import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import EditOutlined from '@mui/icons-material/EditOutlined';
import History from '@mui/icons-material/History';
import LinkIcon from '@mui/icons-material/Link';
import PrintOutlined from '@mui/icons-material/PrintOutlined';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { listLeftHref, WAY_BACK } from '@renderer/foundation/page/list-memory';
import { type PageActions, PageHeader } from '@renderer/foundation/page/page-header';
import { PAGE_GUTTER_SX, PageShell } from '@renderer/foundation/page/screens';
import { useNavigateFromHere } from '@renderer/foundation/page/use-navigate-from-here';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded, useRows } from '@renderer/foundation/requests/use-loaded';
import { PaymentLinksDialog } from '@renderer/foundation/transactions/payment-links-dialog';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { DIRECTIONS, type Direction } from '../directions';
import { LinkPaymentModal } from '../linking/link-payment-modal';
import { readPayment } from '../read-payment';
import { usePaymentDelete } from '../use-payment-delete';
import { LinkedInvoices } from './linked-invoices';
import { PaymentPanel } from './payment-panel';

const PAGE_WIDTH = 960;

/** One saved payment, with the invoices that it settles. */
export function PaymentDetailPage({ direction }: { direction: Direction }) {
  const { id } = useParams();
  return <PageOfPayment key={id} direction={direction} id={Number(id)} />;
}

function PageOfPayment({ direction, id }: { direction: Direction; id: number }) {
  const { t } = useTranslation(['payments', 'common']);
  const navigate = useNavigateFromHere();
  const { listRoute, txnType } = DIRECTIONS[direction];
  const may = useTxnRight();
  const mayModify = may('modify', txnType);
  const { value: payment, ...loaded } = useLoaded(() => readPayment(direction, id), t('detail.loadFailed'));
  const links = useRows(
    async () => accepted(await borvik.db.TXN_LINKS_GET(id)).data?.links ?? [],
    t('detail.linksFailed'),
  );
  const reload = () => Promise.all([loaded.reload(), links.reload()]);

  const [error, setError] = useState<string | null>(null);
  useEffect(() => setError(loaded.error), [loaded.error]);
  const [dialog, setDialog] = useState<'link' | 'history'>();
  const close = () => setDialog(undefined);
  const deletion = usePaymentDelete(direction, () => navigate(listLeftHref(listRoute), WAY_BACK), setError);
  if (loaded.loading && !payment) return <Typography sx={PAGE_GUTTER_SX}>{t('common:loading.data')}</Typography>;

  const listTitle = t(`${direction}.title`);
  const title = payment?.refNumber ? `${listTitle} #${payment.refNumber}` : listTitle;
  const disabled = !payment;
  const actions: PageActions = [
    {
      id: 'print',
      kind: 'secondary',
      label: t('common:actions.print'),
      icon: <PrintOutlined />,
      disabled,
      onClick: () => navigate(txnPreviewRoute(id, 'print')),
    },
    (mayModify || may('add', txnType)) && {
      id: 'link',
      kind: 'secondary',
      label: t('linkModal.title'),
      icon: <LinkIcon />,
      disabled,
      onClick: () => setDialog('link'),
    },
    { id: 'history', label: t('detail.history'), icon: <History />, disabled, onClick: () => setDialog('history') },
    may('delete', txnType) && {
      id: 'delete',
      label: t('common:actions.delete'),
      icon: <DeleteOutlined />,
      disabled,
      onClick: () => deletion.ask({ id }),
    },
  ];
  const linkable = payment && { paymentId: id, partyId: payment.nameId, direction, available: payment.currentBalance };

  return (
    <>
      <PageHeader
        title={title}
        backTo={{ label: listTitle, href: listLeftHref(listRoute) }}
        actions={actions}
        primaryAction={
          mayModify && (
            <Button
              variant="contained"
              startIcon={<EditOutlined />}
              onClick={() => navigate(`${listRoute}/${id}/edit`)}
            >
              {t('common:actions.edit')}
            </Button>
          )
        }
      />
      <PageShell maxWidth={PAGE_WIDTH}>
        {error && (
          <Alert severity="error" onClose={() => setError(null)}>
            {error}
          </Alert>
        )}
        {payment && (
          <PaymentPanel title={title} direction={direction} payment={payment}>
            <LinkedInvoices links={links} onUnlink={mayModify ? () => setDialog('history') : undefined} />
          </PaymentPanel>
        )}
      </PageShell>
      <LinkPaymentModal payment={(dialog === 'link' && linkable) || null} onSuccess={reload} onClose={close} />
      <PaymentLinksDialog open={dialog === 'history'} txnId={id} onClose={close} onChanged={reload} />
      {deletion.dialogs}
    </>
  );
}
