/*
 * Shows the page on which a payment is entered or edited: header, banners, fields, action bar and
 * the dialogs that may follow a save. The address gives the id, and `usePaymentForm` holds the
 * state that all parts share through one model. Every save button calls `model.save` with the
 * place to go afterwards. If part of the saved payment is still to be linked, the model sets
 * `toLink`, the link dialog opens, and the form leaves once that is closed.
 */
import Alert from '@mui/material/Alert';
import Typography from '@mui/material/Typography';
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { FormShell, SummaryFigure } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { listLeftHref, WAY_BACK } from '@renderer/foundation/page/list-memory';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PAGE_GUTTER_SX } from '@renderer/foundation/page/screens';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { partyList } from '@renderer/transactions/lookups/lookups';
import { formatCurrency } from '@shared/format/currency';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams } from 'react-router';
import { DIRECTIONS, type Direction } from '../directions';
import { LinkPaymentModal } from '../linking/link-payment-modal';
import { PaymentFields } from './payment-fields';
import { type PaymentFormModel, usePaymentForm } from './use-payment-form';

/**
 * Each id is a `PaymentAction` and also the end of a text key, so a new entry needs both. The
 * fourth action, `list`, belongs to the main save button.
 */
const SPLIT_ACTIONS = [
  ['new', 'CTRL_N'],
  ['preview', 'CTRL_R'],
  ['print', 'CTRL_P'],
] as const;

/** A new payment, or the one that the address names. */
export function PaymentForm({ direction }: { direction: Direction }) {
  const { id } = useParams();
  // The key remounts the form when the address moves from one payment to another, say from 5 to 7.
  // `usePaymentForm` relies on an `editId` that stays the same, and values typed for 5 must not
  // show up in 7.
  return <FormOfPayment key={id} direction={direction} editId={id === undefined ? undefined : Number(id)} />;
}

function FormOfPayment({ direction, editId }: { direction: Direction; editId?: number }) {
  const { t } = useTranslation(['payments', 'common', 'forms']);
  const navigate = useNavigate();
  const model = usePaymentForm(direction, editId);
  const { loaded, loadError, saving, reload } = model.form;
  const { listRoute, txnType } = DIRECTIONS[direction];
  const may = useTxnRight();
  const confirmNavigation = useUnsavedChanges(model.holdsWork);
  // Has to stand below all hooks, as React needs the same hooks on every render. A failed load
  // goes past it, so that the header, the way back and the retry are there; saving stays disabled
  // because `loaded` is false.
  if (!loaded && !loadError) return <Typography sx={PAGE_GUTTER_SX}>{t('common:loading.data')}</Typography>;

  // The total is shown just when there is a discount field; without one it would repeat the
  // amount.
  const actionBar = (
    <FormActionBar
      summary={
        model.showsDiscount && (
          <SummaryFigure label={t('common:list.total')} emphasis>
            {formatCurrency(model.total)}
          </SummaryFigure>
        )
      }
      onCancel={() => confirmNavigation(() => navigate(listLeftHref(listRoute), WAY_BACK))}
      onSave={() => model.save('list')}
      saving={saving}
      maySave={may(editId === undefined ? 'add' : 'modify', txnType)}
      saveDisabled={!loaded}
      split={SPLIT_ACTIONS.map(([id, shortcut]) => ({
        id,
        shortcut,
        label: t(`forms:shell.split.${id}`),
        run: () => model.save(id),
      }))}
      splitRememberKey="PaymentLastAction"
    />
  );
  return (
    <>
      <PageHeader
        title={t(`${direction}.${editId === undefined ? 'formTitle' : 'editTitle'}`)}
        backTo={{ label: t(`${direction}.title`), href: listLeftHref(listRoute) }}
      />
      <FormShell
        banner={<Banners model={model} />}
        actionBar={actionBar}
        after={
          <>
            {model.passcodeDialog}
            <LinkPaymentModal payment={model.toLink} isBeforeForm={model.isBeforeNext} onClose={model.endLinking} />
          </>
        }
      >
        {loadError ? <ErrorState compact message={loadError} onRetry={reload} /> : <PaymentFields model={model} />}
      </FormShell>
    </>
  );
}

function Banners({ model }: { model: PaymentFormModel }) {
  const { t } = useTranslation('payments');
  const { invoice } = model.source;
  const { party } = model.form.values;
  // No party yet counts as no mismatch, so the banner stays an info until somebody else is picked.
  // Without an invoice this can be true as well, but it is read just inside the invoice's banner.
  const isOtherParty = party !== null && party.id !== invoice?.nameId;
  return (
    <>
      {model.error && (
        <Alert severity="error" onClose={model.clearError}>
          {model.error}
        </Alert>
      )}
      {model.partiesFailed && <ErrorState compact message={t('form.partiesFailed')} onRetry={partyList.reload} />}
      {invoice && (
        <Alert severity={isOtherParty ? 'warning' : 'info'}>
          {t(isOtherParty ? 'form.partyChanged' : 'form.forInvoice', {
            doc: invoice.doc,
            docName: invoice.docName,
            amount: formatCurrency(invoice.outstanding),
          })}
        </Alert>
      )}
    </>
  );
}
