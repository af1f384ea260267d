import Button from '@mui/material/Button';
import LinearProgress from '@mui/material/LinearProgress';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { useForm } from '@renderer/foundation/forms/use-form';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useLast } from '@renderer/foundation/state/use-last';
import { formatCurrency } from '@shared/format/currency';
import { useTranslation } from 'react-i18next';
import { AllocationTable } from './allocation-table';
import { type LinkablePayment, readOpenInvoices } from './auto-link';
import { type Allocations, allocatedLinks, allocationRefusal, autoAllocations, unallocated } from './link-amounts';

interface LinkPaymentModalProps {
  /** The dialog is open while there is one. */
  payment: LinkablePayment | null;
  isBeforeForm?: boolean;
  /** Called before `onClose`. */
  onSuccess?: () => void;
  onClose: () => void;
}

/** The user sets a saved payment against the open invoices of its party. */
export function LinkPaymentModal({ payment, ...events }: LinkPaymentModalProps) {
  const { t } = useTranslation('payments');
  const shown = useLast(payment);
  const title = shown?.partyName ? t('linkModal.titleOf', { party: shown.partyName }) : t('linkModal.title');
  return (
    <Modal open={payment !== null} onClose={events.onClose} title={title} size="form-m" rawContent>
      {shown && <LinkForm key={shown.paymentId} payment={shown} {...events} />}
    </Modal>
  );
}

function LinkForm({ payment, isBeforeForm, onSuccess, onClose }: LinkPaymentModalProps & { payment: LinkablePayment }) {
  const { t } = useTranslation('payments', { keyPrefix: 'linkModal' });
  const { t: common } = useTranslation();
  const { paymentId, available } = payment;
  const { rows: invoices, loading, error, reload } = useRows(() => readOpenInvoices(payment), t('loadFailed'));
  const form = useForm<{ allocations: Allocations }>({
    initial: { allocations: {} },
    validate({ allocations }) {
      const refusal = allocationRefusal(available, invoices, allocations);
      return refusal && t(refusal.key, { ref: refusal.ref });
    },
    onFailure: showToast.error,
  });
  const { allocations } = form.values;
  const balance = unallocated(available, allocations);

  const save = () =>
    form.save(t('failed'), async ({ allocations }) => {
      const links = allocatedLinks(available, invoices, allocations);
      accepted(await borvik.db.PAYMENT_LINK_INVOICES({ paymentId, links }));
      showToast.success(t('done'));
      onSuccess?.();
      onClose();
    });

  const body = () => {
    if (loading) return <LinearProgress />;
    if (error) return <ErrorState compact message={t('loadFailed')} onRetry={reload} />;
    if (invoices.length === 0) return <Typography color="textSecondary">{t('empty')}</Typography>;
    return (
      <AllocationTable
        invoices={invoices}
        allocations={allocations}
        onType={(id, text) => form.change((typed) => ({ allocations: { ...typed.allocations, [id]: text } }))}
      />
    );
  };

  const isEmpty = invoices.length === 0;
  return (
    <DialogBody
      isBeforeForm={isBeforeForm && Object.keys(allocations).length === 0}
      primaryAction={{
        label: common('actions.save'),
        shortcut: 'CTRL_S',
        disabled: isEmpty,
        loading: form.saving,
        onClick: save,
      }}
    >
      <Stack sx={{ gap: 1.5 }}>
        <Stack direction="row" sx={{ justifyContent: 'space-between', gap: 2 }}>
          <Typography variant="amount">{t('available', { amount: formatCurrency(available) })}</Typography>
          <Typography variant="amount" role="status" color={balance < 0 ? 'error' : undefined}>
            {t('balance', { amount: formatCurrency(balance) })}
          </Typography>
        </Stack>
        <Button
          variant="outlined"
          disabled={isEmpty}
          onClick={() => form.change({ allocations: autoAllocations(available, invoices) })}
          sx={{ alignSelf: 'flex-end' }}
        >
          {t('autoLink')}
        </Button>
        {body()}
      </Stack>
    </DialogBody>
  );
}
