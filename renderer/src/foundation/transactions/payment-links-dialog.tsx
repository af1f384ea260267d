import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { ConfirmDialog, DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useLast } from '@renderer/foundation/state/use-last';
import { formatCurrency } from '@shared/format/currency';
import type { TxnLinkEntry, TxnLinkHistory } from '@shared/ipc/operations/links';
import { isPayment, TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { PaymentLinksTable, type PaymentLinksTableProps } from './payment-links-table';
import { useMayUnlink } from './txn-rights';

const CASH_AT_TXN_LABEL: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: 'Received during Sale',
  [Type.TXN_TYPE_SALE_RETURN]: 'Paid during Note',
  [Type.TXN_TYPE_PURCHASE]: 'Paid during Purchase',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'Received during Note',
  [Type.TXN_TYPE_EXPENSE]: 'Paid during Expense',
};

interface PaymentLinksDialogProps {
  open: boolean;
  txnId?: number | null;
  onClose: () => void;
  /** Called after a link was removed. */
  onChanged?: () => void;
}

/** What a transaction was settled with, or what a payment settled. */
export function PaymentLinksDialog({ open, txnId, onClose, onChanged }: PaymentLinksDialogProps) {
  const shownId = useLast(txnId);
  const [subject, setSubject] = useState<{ txnId: number; text: string }>();
  const { t } = useTranslation('forms');
  const title = (
    <>
      {t('paymentLinks.title')}{' '}
      <Typography variant="secondary" component="span" sx={{ marginInlineStart: 1 }}>
        {subject?.txnId === shownId && subject?.text}
      </Typography>
    </>
  );
  return (
    <Modal open={open} onClose={onClose} title={title} size="wide" rawContent>
      {shownId ? (
        <PaymentLinks
          txnId={shownId}
          onLoaded={(history) => setSubject({ txnId: shownId, text: subjectOf(history) })}
          onClose={onClose}
          onChanged={onChanged}
        />
      ) : null}
    </Modal>
  );
}

const subjectOf = ({ txnType, refNumber, partyName }: TxnLinkHistory) =>
  Type.getTxnTypeForUI(txnType) + (refNumber && ` #${refNumber}`) + (partyName && ` · ${partyName}`);

interface PaymentLinksProps extends Pick<PaymentLinksDialogProps, 'onClose' | 'onChanged'> {
  txnId: number;
  onLoaded: (history: TxnLinkHistory) => void;
}

function PaymentLinks({ txnId, onLoaded, onClose, onChanged }: PaymentLinksProps) {
  const { t } = useTranslation('forms', { keyPrefix: 'paymentLinks' });
  const { value, error, reload } = useLoaded(
    async () => {
      const history = accepted(await borvik.db.TXN_LINKS_GET(txnId)).data!;
      onLoaded(history);
      return history;
    },
    t('loadFailed'),
    txnId,
  );
  const history = error ? undefined : value;
  const unlinkable = useMayUnlink();
  const mayUnlink = history !== undefined && unlinkable[history.txnType] === true;
  const { busy, run } = useAction();
  /** Without a link, all of them go. */
  const [removal, setRemoval] = useState<{ link?: TxnLinkEntry } | null>(null);
  const link = useLast(removal)?.link;

  const unlink = async () => {
    if (!removal) return;
    setRemoval(null);
    await run(t('unlinkFailed'), async () => {
      accepted(await borvik.db.TXN_LINKS_UNLINK({ txnId, ...(link && { linkId: link.linkId }) }));
      showToast.success(t(link ? 'unlinked' : 'unlinkedAll'));
      onChanged?.();
    });
    await reload();
  };

  return (
    <DialogBody
      submitOnEnter={false}
      cancelLabel={false}
      start={
        mayUnlink && isPayment(history.txnType) && history.links.length > 0 ? (
          <Button color="error" disabled={busy} onClick={() => setRemoval({})}>
            {t('unlinkAll')}
          </Button>
        ) : undefined
      }
      primaryAction={{ label: t('close'), onClick: onClose, autoFocus: true }}
    >
      {error && <Alert severity="error">{error}</Alert>}
      {!error && !history && <CircularProgress sx={{ display: 'block', mx: 'auto', my: 2 }} />}
      {history && (
        <History history={history} busy={busy} onUnlink={mayUnlink ? (link) => setRemoval({ link }) : undefined} />
      )}
      <ConfirmDialog
        open={removal !== null}
        title={t(link ? 'unlinkTitle' : 'unlinkAllTitle')}
        message={
          link
            ? t(link.otherRefNumber ? 'unlinkMessageWithNumber' : 'unlinkMessage', {
                amount: formatCurrency(Math.abs(link.amount)),
                number: link.otherRefNumber,
              })
            : t('unlinkAllMessage')
        }
        confirmLabel={t('unlink')}
        onConfirm={unlink}
        onCancel={() => setRemoval(null)}
      />
    </DialogBody>
  );
}

function History(table: PaymentLinksTableProps) {
  const { t } = useTranslation('forms', { keyPrefix: 'paymentLinks' });
  const { txnType, cashAtTxn, links, totalAmount, currentBalance } = table.history;
  const paidWithin = cashAtTxn > 0 ? CASH_AT_TXN_LABEL[txnType] : undefined;
  return (
    <Stack sx={{ gap: 1.5 }}>
      {paidWithin && <Typography>{`${paidWithin} : ${formatCurrency(cashAtTxn)}`}</Typography>}
      {links.length > 0 ? <PaymentLinksTable {...table} /> : !paidWithin && <Typography>{t('none')}</Typography>}
      <Typography variant="secondary">
        {t(isPayment(txnType) ? 'unusedLine' : 'dueLine', {
          total: formatCurrency(totalAmount),
          open: formatCurrency(currentBalance),
        })}
      </Typography>
    </Stack>
  );
}
