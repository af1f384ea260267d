/*
 * Holds the state of the payment form and runs its save. Stored values, or the document that a new
 * payment starts from, fill the form; the chosen party then decides the firm, and the firm goes
 * into the numbering. A save waits until firms, usual firm and number are known, then checks,
 * sends and links. It ends by leaving the form, or by keeping the result in `linking` until the
 * link dialog is closed.
 */
import { borvik } from '@renderer/bridge';
import { useFormExit } from '@renderer/foundation/forms/form-exit';
import { useForm } from '@renderer/foundation/forms/use-form';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded, useRows } from '@renderer/foundation/requests/use-loaded';
import { loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { useTxnPasscode } from '@renderer/foundation/transactions/passcode-prompt';
import { afterSaveParty, pickedPartyId } from '@renderer/parties/party-options';
import { partyList } from '@renderer/transactions/lookups/lookups';
import { useSharedList } from '@renderer/transactions/lookups/shared-list';
import { useRestoreById } from '@renderer/transactions/lookups/use-restore-by-id';
import { useTxnNumbering } from '@renderer/transactions/numbering/use-txn-numbering';
import type { PaymentFormRecord } from '@shared/ipc/operations/payments';
import { useEffect, useLayoutEffect, useState } from 'react';
import { DIRECTIONS, type Direction } from '../directions';
import { firmOfOldestBill } from '../linking/auto-link';
import { paymentText } from '../payment-texts';
import { readPayment } from '../read-payment';
import { emptyPayment, type PaymentValues, paymentTotal, savedPaymentValues } from './payment-values';
import { type PaymentAction, type PaymentSaved, paymentFormErrors, savePayment } from './save-payment';
import { usePaymentSource } from './use-payment-source';

/** The state of the form of one payment; `editId` must not change while it is shown. */
export function usePaymentForm(direction: Direction, editId?: number) {
  const isEdit = editId !== undefined;
  const [error, setError] = useState<string | null>(null);
  const form = useForm<PaymentValues, PaymentFormRecord>({
    initial: emptyPayment,
    stored: isEdit
      ? {
          id: editId,
          load: () => readPayment(direction, editId),
          toValues: savedPaymentValues,
          failed: paymentText('form.loadFailed'),
        }
      : undefined,
    // The invoice that is still being read brings its party and its amount.
    validate: (values) => (invoiceLoading ? null : paymentFormErrors(values)),
    onFailure(failure) {
      setError(failure);
      showToast.error(failure);
    },
    onMended: () => setError(null),
  });
  // `record` is undefined for a new payment and until a stored one has been read. `prefill` is for
  // values that the form sets by itself, not for the user's edits.
  const { record, prefill } = form;

  const source = usePaymentSource(direction, isEdit);
  const { invoice, invoiceLoading } = source;
  const { party } = form.values;
  // An empty party counts as the invoice's, because the invoice's own party is put in a moment
  // later.
  const paysInvoice = party === null || party.id === invoice?.nameId;
  const firms = useRows(loadFirms, '');
  const hasFirms = useFeature('multi_firm_enabled');
  const isLinkedNext = useFeature('auto_link_payment') && !isEdit;
  const payerId = pickedPartyId(party);
  /** A payment that was given to another party goes where that one's payments go. */
  const isMoved = payerId !== null && record !== undefined && payerId !== record.nameId;
  // Null means that no firm needs to be looked up: firms are switched off, no party id is known,
  // or an edited payment stays with its party and so with its firm.
  const askedId = hasFirms && (isMoved || !isEdit) ? payerId : null;
  // If the payment will be linked by itself, the firm of the oldest bill is tried first; the
  // party's usual firm is asked for when there is none.
  const usual = useLoaded(
    async () =>
      askedId &&
      ((isLinkedNext && (await firmOfOldestBill(direction, askedId))) ||
        accepted(await borvik.db.PAYMENT_FIRM_GET(askedId))),
    '',
    askedId,
  );
  // A firm that is already settled beats the usual one: first the record's, then the invoice's.
  // For a moved payment both are passed over, so that the new party's usual firm is taken.
  const given = isMoved ? null : (record?.firmId ?? (paysInvoice ? invoice?.firmId : null));
  const firmId = pickFirm(firms.rows, given ?? usual.value)?.firmId;
  const numbering = useTxnNumbering({
    txnType: DIRECTIONS[direction].txnType,
    editId,
    autoNumber: useFeature('auto_numbering_enabled') && direction === 'receive',
    firmId,
  });
  const { loadSaved } = numbering;
  // Runs before the browser paints, so that the saved number is in place when the fields first
  // appear.
  useLayoutEffect(() => {
    if (record) loadSaved(record.txnPrefixId, record.prefixValue, record.refNumber);
  }, [record, loadSaved]);

  const { value: parties, failed: partiesFailed } = useSharedList(partyList);
  // A party picked while the list was still being read is kept; the one from the address fills
  // just an empty field.
  useRestoreById(parties, source.partyId, (given) => prefill(({ party }) => ({ party: party ?? given })));
  useEffect(() => {
    // An amount that was typed before the invoice arrived stays.
    if (invoice) prefill(({ amount }) => ({ amount: amount || String(invoice.outstanding) }));
  }, [invoice, prefill]);
  // Copied into the state, so that the banner of a failed source can be closed like any other
  // error.
  useEffect(() => setError(source.error), [source.error]);

  const savedDiscount = record?.discountAmount ?? 0;
  // A saved discount keeps its field even with the feature off. Hidden, it would count as 0, and a
  // payment of 100 with 20 discount would total 100 instead of 120.
  const showsDiscount = useFeature('discount_in_payments_enabled') || savedDiscount > 0;
  const { refNumber, prefixId } = numbering;
  // An edited payment that stays with its party sends no firm.
  const entryOf = (values: PaymentValues) => ({
    ...values,
    ...{ direction, record, showsDiscount, refNumber, prefixId },
    firmId: isEdit && !isMoved ? undefined : firmId,
  });

  const leave = useFormExit();
  const { withPasscode, dialog: passcodeDialog } = useTxnPasscode();
  /** A saved payment that waits in the link dialog. */
  const [linking, setLinking] = useState<PaymentSaved | null>(null);

  async function save(action: PaymentAction) {
    // Kept outside the callback, because the party may be updated just after `form.save` has
    // ended.
    let nameId: number | undefined;
    const isSaved = await form.save(paymentText('form.saveFailed'), async (values) => {
      // While the invoice is being read, `validate` lets the values pass, so the save is stopped
      // here.
      if (invoiceLoading) return form.hold(paymentText('form.stillLoading'));
      setError(null);
      const saved = await savePayment({ entry: entryOf(values), action, invoice, withPasscode });
      if (!saved) return false;
      nameId = saved.nameId;
      // With something left to link, the form stays open behind the dialog, and `endLinking` does
      // the leaving.
      return saved.toLink ? setLinking(saved) : leave(saved.exit);
    });
    // Not before the save has ended: other values would count as a change, and could be saved a second time.
    if (nameId) prefill(({ party }) => ({ party: afterSaveParty(party, nameId) }));
    return isSaved;
  }

  const [saveWhenNumbered] = useHeldSave(firms.loading || usual.loading || numbering.isWaiting, save);

  const numberIsTyped = refNumber !== numbering.autoRefNumber;
  return {
    direction,
    form,
    /** What the user would lose by leaving. A payment that waits in the link dialog is saved. */
    holdsWork: form.loaded && !form.saving && !linking && (form.dirty || numberIsTyped),
    numbering,
    parties,
    partiesFailed,
    source,
    showsDiscount,
    total: paymentTotal(entryOf(form.values)),
    error,
    clearError: () => setError(null),
    save: saveWhenNumbered,
    passcodeDialog,
    toLink: linking?.toLink ?? null,
    isBeforeNext: linking?.exit.kind === 'new',
    endLinking() {
      setLinking(null);
      // `linking` is still the value of this render, so its exit can be read after the state was
      // cleared.
      if (linking) leave(linking.exit);
    },
  };
}

export type PaymentFormModel = ReturnType<typeof usePaymentForm>;
