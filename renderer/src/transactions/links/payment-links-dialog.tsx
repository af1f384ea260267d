import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { ConfirmDialog, Modal } from '@renderer/foundation/forms/dialogs';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useLast } from '@renderer/foundation/state/use-last';
import { formatCurrency } from '@shared/format/currency';
import type { TxnLinkEntry, TxnLinkHistory } from '@shared/ipc/operations/links';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isPayment, LinkHistory } from './link-history';

type Removal = TxnLinkEntry | 'all';

interface PaymentLinksDialogProps {
  txnId?: number | null;
  open: boolean;
  onClose: () => void;
  /** After each removal. */
  onChanged?: () => void;
}

const subtitleOf = ({ txnType, refNumber, partyName }: TxnLinkHistory) =>
  TxnTypeConstant.getTxnTypeForUI(txnType) + (refNumber && ` #${refNumber}`) + (partyName && ` · ${partyName}`);

/** The links of one saved transaction, and their removal. */
export function PaymentLinksDialog({ txnId, open, onClose, onChanged }: PaymentLinksDialogProps) {
  const { t } = useTranslation(['sales', 'common']);
  const wanted = (open && txnId) || null;
  const loaded = useLoaded(
    async () => (wanted ? accepted(await borvik.db.TXN_LINKS_GET(wanted)).data : undefined),
    t('links.history.loadFailed'),
    wanted,
  );
  // The history stays while the dialog fades out, but never stands in for that of another transaction.
  const last = useLast(loaded.value);
  const history = !loaded.error && (!open || last?.txnId === txnId) ? last : undefined;
  const [removal, setRemoval] = useState<Removal | null>(null);
  const { busy, run } = useAction();

  const unlink = async () => {
    setRemoval(null);
    if (!removal || !history) return;
    await run(t('links.unlink.failed'), async () => {
      const one = removal !== 'all' && { linkId: removal.linkId };
      accepted(await borvik.db.TXN_LINKS_UNLINK({ txnId: history.txnId, ...one }));
      showToast.success(t(one ? 'links.unlink.oneDone' : 'links.unlink.allDone'));
      onChanged?.();
    });
    await loaded.reload();
  };

  const title = (
    <>
      {t('links.history.title')}{' '}
      <Typography component="span" color="textSecondary" sx={{ marginInlineStart: 1 }}>
        {history && subtitleOf(history)}
      </Typography>
    </>
  );
  const unlinkAll = history && isPayment(history.txnType) && history.links.length > 0 && (
    <Button color="error" disabled={busy} onClick={() => setRemoval('all')}>
      {t('links.unlink.all')}
    </Button>
  );

  return (
    <Modal
      open={open}
      onClose={onClose}
      title={title}
      size="wide"
      footerStart={unlinkAll}
      cancelLabel={false}
      secondaryAction={{ label: t('common:actions.close'), onClick: onClose }}
    >
      {loaded.error && <ErrorState compact message={loaded.error} />}
      {loaded.loading && !history && <CircularProgress sx={{ display: 'block', mx: 'auto', my: 3 }} />}
      {history && <LinkHistory history={history} working={busy} onUnlink={setRemoval} />}
      <UnlinkQuestion removal={removal} onConfirm={unlink} onCancel={() => setRemoval(null)} />
    </Modal>
  );
}

function UnlinkQuestion({
  removal,
  ...answers
}: {
  removal: Removal | null;
  onConfirm: () => void;
  onCancel: () => void;
}) {
  const { t } = useTranslation('sales', { keyPrefix: 'links.unlink' });
  const asked = useLast(removal);
  const link = asked === 'all' ? null : asked;
  const message = link
    ? t(link.otherRefNumber ? 'oneWithRef' : 'one', { amount: formatCurrency(link.amount), ref: link.otherRefNumber })
    : t('allMessage');
  return (
    <ConfirmDialog
      {...answers}
      open={removal !== null}
      title={t(link ? 'oneTitle' : 'allTitle')}
      message={message}
      confirmLabel={t('action')}
    />
  );
}
