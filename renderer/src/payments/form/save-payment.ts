/*
 * Saves a payment and links it to bills where that needs no question. The entry becomes a payload
 * and is sent, with a passcode if one is asked for; then the part not yet linked goes to the
 * invoice the form was opened for, or to the party's oldest bills if that feature is on. The
 * answer tells the form where to go and what is left for the user to link. A save that fails is
 * thrown, whereas a failed link to the invoice just shows a toast, since the payment is stored by
 * then.
 */
import { borvik } from '@renderer/bridge';
import type { FormExit } from '@renderer/foundation/forms/form-exit';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { featureOn, settingValue } from '@renderer/foundation/settings/snapshot';
import { passcodeArg } from '@renderer/foundation/transactions/passcode';
import type { useTxnPasscode } from '@renderer/foundation/transactions/passcode-prompt';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { texts } from '@renderer/texts/texts';
import { invoiceLinkAmount } from '@renderer/transactions/form/payment-prefill';
import { previewAfterSave } from '@renderer/transactions/kinds/field-settings';
import { toNum } from '@shared/format/lenient-numbers';
import { typedAmount } from '@shared/format/plain-numbers';
import { cents, roundToCents } from '@shared/format/rounded-amounts';
import { PAYMENT_LINKED_FLOOR, type PaymentFormRecord } from '@shared/ipc/operations/payments';
import { DIRECTIONS } from '../directions';
import { type LinkablePayment, linkToOldest } from '../linking/auto-link';
import { cappedAt, less } from '../linking/link-amounts';
import { paymentText } from '../payment-texts';
import { type PaymentEntry, type PaymentValues, paymentPayload, paymentTotal } from './payment-values';
import type { PaidInvoice } from './use-payment-source';

export type PaymentAction = 'list' | 'new' | 'preview' | 'print';

interface PaymentSave {
  entry: PaymentEntry;
  action: PaymentAction;
  invoice?: PaidInvoice;
  withPasscode: ReturnType<typeof useTxnPasscode>['withPasscode'];
}

export interface PaymentSaved {
  nameId: number;
  exit: FormExit;
  /** The user is asked to link it before the form leaves. */
  toLink: LinkablePayment | null;
}

/**
 * An empty amount is reported as required, while "0" or a negative one is reported as invalid.
 */
export const paymentFormErrors = ({ party, amount }: PaymentValues) => ({
  party: party ? undefined : texts.t('errors.requiredField'),
  amount: toNum(amount) > 0 ? undefined : texts.t(amount ? 'errors.invalidValue' : 'errors.requiredField'),
});

/**
 * Saves a payment that `paymentFormErrors` has passed, and links it as far as that goes without the user. Answers null
 * when the passcode prompt was cancelled; a failed save is raised, in the words for the user.
 */
export async function savePayment({ entry, action, invoice, withPasscode }: PaymentSave): Promise<PaymentSaved | null> {
  const { direction, record } = entry;
  // The `!` holds because `paymentFormErrors` refuses a form without a party.
  const payload = paymentPayload(entry, entry.party!);
  // Takes the passcode as an argument so that `withPasscode` can send the same payload with or
  // without one.
  const send = (passcode?: string) => borvik.db[DIRECTIONS[direction].save]({ ...payload, ...passcodeArg(passcode) });
  const saved = await withPasscode(send, 'save')
    .then(accepted)
    .catch((error) => Promise.reject(new Error(saveFailure(error))));
  if (!saved) return null;
  showToast.success(paymentText('form.saved'));

  const { txnId, nameId } = saved;
  // What an edited payment has already settled is not free to be linked again. With a stored
  // amount of 450, a discount of 50 and a balance of 300, 200 is linked; if the new total is 600,
  // 400 is available.
  const available = less(paymentTotal(entry), record ? linkedOf(record) : 0);
  const payment = { paymentId: txnId, partyId: nameId, direction, available };
  let rest = available;
  // The invoice goes first, but just while the payment still belongs to its party. If that link
  // fails, `rest` stays whole and the link dialog is offered instead. An edited payment is not
  // linked to the oldest bills by itself.
  if (invoice?.nameId === nameId) {
    // What the invoice does not take stays on account, without a further question.
    if (await linkToInvoice(payment, invoice)) rest = 0;
  } else if (!record && featureOn('auto_link_payment')) rest = await linkToOldest(payment);

  const toLink = cents(rest) > 0 ? { ...payment, available: rest } : null;
  return { nameId, exit: paymentExitAfterSave(action, txnId, entry), toLink };
}

/**
 * Amount and discount less the balance is the part already linked; it is held at 0 if the balance
 * is the larger.
 */
const linkedOf = ({ amount, discountAmount, currentBalance }: PaymentFormRecord) =>
  Math.max(toNum(amount) + toNum(discountAmount) - toNum(currentBalance), 0);

const LINKED_FLOOR = new RegExp(`${PAYMENT_LINKED_FLOOR}:(-?\\d+(?:\\.\\d+)?)`);

/**
 * Answers null when the message names no such amount. A floor of 0 is a real answer, so callers
 * must compare with null and not test for truth.
 */
function linkedFloorOf(message: string): number | null {
  const found = LINKED_FLOOR.exec(message);
  return found && Number(found[1]);
}

/**
 * A message with the marker and a number, which says how much is linked already, is replaced by a
 * sentence with that amount; any other is shown as it came.
 */
function saveFailure(error: unknown): string {
  const message = ipcErrorMessage(error, paymentText('form.saveFailed'));
  const floor = linkedFloorOf(message);
  return floor === null ? message : paymentText('form.belowLinked', { amount: typedAmount(floor) });
}

function paymentExitAfterSave(action: PaymentAction, txnId: number, { direction, record }: PaymentEntry): FormExit {
  const { listRoute, txnType } = DIRECTIONS[direction];
  if (action === 'new') return { kind: 'new', to: `${listRoute}/new` };
  // A plain save can still end in the preview if the settings ask for it. It then falls through to
  // the last return with `print` false, the same as the action `preview`.
  if (action === 'list' && !previewAfterSave(txnType, Boolean(record), false, settingValue)) {
    return { kind: 'list', to: listRoute };
  }
  const print = action === 'print';
  return { kind: 'preview', to: txnPreviewRoute(txnId, print ? 'print' : ''), txnId, print };
}

/** Tells how it went, and answers whether the link was made. */
async function linkToInvoice({ paymentId, available }: LinkablePayment, invoice: PaidInvoice): Promise<boolean> {
  const { invoiceId, outstanding, open, doc } = invoice;
  // The link may exceed neither what the invoice has open nor what the payment has left: with 80
  // open and 100 available, it is at most 80. `open` is the unrounded balance, so an `outstanding`
  // rounded up cannot ask for more than is stored.
  const amount = cappedAt(invoiceLinkAmount(available, outstanding), Math.min(open, available));
  // An answer that refuses and a call that fails both end as a reason in words, so `savePayment`
  // goes on to its exit either way. No reason means that the link was made.
  const reason = await borvik.db.PAYMENT_LINK_INVOICES({ paymentId, links: [{ invoiceId, amount }] }).then(
    (answer) => ipcFailure(answer, paymentText('form.notLinked')),
    (error) => ipcErrorMessage(error, paymentText('form.linkByHand')),
  );
  if (reason) {
    showToast.error(paymentText('form.linkFailed', { doc, reason }));
    return false;
  }
  // Of 100 available with 80 linked, 20 is left, and the toast mentions it. Rounding comes before
  // the test, so that a stray fraction of a cent is not announced as a rest.
  const left = roundToCents(less(available, amount));
  const figures = { doc, amount: typedAmount(amount), left: typedAmount(left) };
  showToast.success(paymentText(left > 0 ? 'form.linkedWithRest' : 'form.linked', figures));
  return true;
}
