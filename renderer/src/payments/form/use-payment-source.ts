/*
 * Finds out what a new payment starts from. Ids are taken from the address, the invoice or the
 * copied payment is read, and the result gives the party, the invoice if there is one, and the
 * field to begin in. A document that cannot be paid or copied raises its refusal, which comes out
 * as `error`. When a saved payment is edited, nothing is read.
 */
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { PREFILL_PARAM, useOneShotQueryId } from '@renderer/transactions/form/one-shot-query';
import {
  type InvoicePaymentTarget,
  invoicePaymentRefusal,
  invoicePaymentTarget,
  paymentDocKey,
  paymentDuplicate,
  paymentDuplicateRefusal,
} from '@renderer/transactions/form/payment-prefill';
import { toNum } from '@shared/format/lenient-numbers';
import { DIRECTIONS, type Direction } from '../directions';
import { paymentText } from '../payment-texts';

/** The document that a payment is made for. */
export interface PaidInvoice extends InvoicePaymentTarget {
  /** As stored; `outstanding` is this in whole cents. */
  open: number;
  /** Such as "invoice", and "invoice #12". */
  docName: string;
  doc: string;
}

interface PaymentSource {
  partyId?: number | null;
  invoice?: PaidInvoice;
}

async function readInvoice(direction: Direction, invoiceId: number): Promise<PaymentSource> {
  const { header } = accepted(await borvik.db[DIRECTIONS[direction].readInvoice](invoiceId));
  const refusal = invoicePaymentRefusal(header, direction === 'receive');
  if (refusal || !header) throw new Error(refusal ?? '');
  const target = invoicePaymentTarget(header);
  const docName = paymentText(`form.docs.${paymentDocKey(target.txnType)}`);
  // A document without a number is called by its name alone.
  const doc = target.refNumber ? `${docName} #${target.refNumber}` : docName;
  // `open` keeps the balance unrounded, because `linkToInvoice` caps the link by it.
  return { partyId: target.nameId, invoice: { ...target, open: toNum(header.txn_current_balance), docName, doc } };
}

async function readCopied(direction: Direction, paymentId: number): Promise<PaymentSource> {
  const payment = accepted(await borvik.payments.getById(paymentId));
  const refusal = paymentDuplicateRefusal(payment, direction === 'receive');
  if (refusal || !payment) throw new Error(refusal ?? '');
  // The party is all that is taken over; amount, mode and notes start as in an empty form.
  return { partyId: paymentDuplicate(payment).nameId };
}

/** What the address says a new payment starts from: an invoice, another payment, or a party. */
export function usePaymentSource(direction: Direction, isEdit: boolean) {
  const invoiceId = useOneShotQueryId(DIRECTIONS[direction].invoiceKey);
  const copiedId = useOneShotQueryId(PREFILL_PARAM.duplicate);
  const partyId = useOneShotQueryId('partyId');
  // The first that applies wins: an invoice goes before a copied payment, and a party id in the
  // address needs no reading.
  const read = async (): Promise<PaymentSource> => {
    if (isEdit) return {};
    if (invoiceId) return readInvoice(direction, invoiceId);
    return copiedId ? readCopied(direction, copiedId) : {};
  };
  // The second text also stands when neither id is given, but then `read` answers an empty source
  // and has nothing to fail on.
  const { value, loading, error } = useLoaded(read, paymentText(invoiceId ? 'form.invoiceFailed' : 'form.copyFailed'));
  return {
    invoice: value?.invoice,
    partyId: isEdit || loading ? undefined : (value?.partyId ?? partyId),
    invoiceLoading: loading && !isEdit && invoiceId !== undefined,
    /** Whoever takes a payment of somebody, or corrects one, types the amount next. */
    startsIn: isEdit || invoiceId || copiedId || partyId ? 'amount' : 'party',
    error,
  };
}
