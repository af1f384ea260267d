/*
 * Shows the notices above a form: a failed start, the document that this one was made from, and
 * the document that a return is against. All of it is read from the draft, and closing the error
 * clears `startError` there. A start in `return` mode shows no error here.
 */
import Alert, { type AlertProps } from '@mui/material/Alert';
import { ALERT_DENSE_CLASS } from '@renderer/theme/tokens';
import { formatCurrency } from '@shared/format/currency';
import { conversionDocName } from '@shared/transactions/conversions';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import type { TxnPrefill } from '../form/sources';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { isReturn } from '../kinds/form-kinds';

/**
 * The given props come last, so a caller's `severity` replaces `info`.
 */
export const Banner = (alert: AlertProps) => <Alert severity="info" className={ALERT_DENSE_CLASS} square {...alert} />;

/** Where the document comes from, or why it could not be started. */
export function Banners({ form }: { form: TxnFormModel }) {
  const t = useFormTexts();
  const { txnType, start, startError, prefill, header, returnOfTxnId } = form.draft;
  // Just for a new return. The reference number is preferred, and the id of the transaction stands
  // in when there is none; with neither, the banner is left out.
  const returnRef = isReturn(txnType) && !form.editId && (header.returnRefNumber || returnOfTxnId);
  const doc = t(txnType === TxnTypeConstant.TXN_TYPE_PURCHASE_RETURN ? 'banners.bill' : 'banners.invoice');
  return (
    <>
      {startError && start.mode !== 'return' && (
        <Banner severity="error" onClose={() => form.change({ startError: null })}>
          {startError}
        </Banner>
      )}
      {prefill && <PrefillBanner prefill={prefill} targetName={form.title} />}
      {returnRef && <Banner>{t('banners.returnAgainst', { doc, ref: returnRef })}</Banner>}
    </>
  );
}

function PrefillBanner({ prefill, targetName }: { prefill: TxnPrefill; targetName: string }) {
  const t = useFormTexts();
  const { mode, sourceType, sourceRef, advance } = prefill;
  const sourceDoc = conversionDocName(sourceType);
  // The advance on a purchase order was paid, not received, so it has a text of its own.
  const told = sourceType === TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER ? 'advancePaid' : 'advance';
  const source = sourceRef ? `${sourceDoc} #${sourceRef}` : sourceDoc;
  return (
    <Banner>
      {t(`banners.${mode}`, { source, sourceDoc, target: targetName.toLowerCase() })}
      {advance && ` ${t(`banners.${told}`, { amount: formatCurrency(advance.amount) })}`}
    </Banner>
  );
}
