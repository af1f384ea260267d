/*
 * Takes a transfer from its stored row to form values and on to the payload that is saved.
 * transferLocks reads from the row what is linked, and its least amount goes into
 * p2pTransferFormError. Only values that passed that check may go on to the payload, which takes
 * both parties as present.
 */
import { type PartyOption, toPartyOption, txnPartyRef } from '@renderer/parties/party-options';
import { asSeen } from '@shared/format/as-seen';
import { ymd } from '@shared/format/days';
import type { P2PTransferInput, P2PTransferRow } from '@shared/ipc/operations/party-transfers';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { cashText } from '../cash-texts';
import { isAboveZero, numberText, type PictureChange, transferImageField } from '../kit/entry-values';

interface PartyTransferValues {
  from: PartyOption | null;
  to: PartyOption | null;
  amount: string;
  date: string;
  description: string;
  /** None stands for the default firm. */
  firmId: number | undefined;
  image: PictureChange;
}

/**
 * Without an id there is no party, even if a name is stored.
 */
const storedParty = (id?: number | null, name?: string | null) => (id ? toPartyOption({ id, name }) : null);

export const partyTransferValues = (row?: P2PTransferRow): PartyTransferValues => ({
  from: storedParty(row?.fromNameId, row?.fromNameText),
  to: storedParty(row?.toNameId, row?.toNameText),
  amount: numberText(row?.amount),
  date: ymd(row?.date || new Date()),
  description: row?.description ?? '',
  firmId: row?.firmId ?? undefined,
  image: undefined,
});

/** What is linked to invoices holds its party, and the amount cannot go below it. */
export function transferLocks(row?: P2PTransferRow) {
  const { receivedLinked = 0, paidLinked = 0 } = row ?? {};
  // Both sides carry the same money, so the larger linked sum is the limit and the two are not
  // added: 300 received and 200 paid give 300.
  const leastAmount = Math.max(receivedLinked, paidLinked);
  return { from: receivedLinked > 0, to: paidLinked > 0, any: leastAmount > 0, leastAmount };
}

export function p2pTransferFormError({ from, to, amount }: PartyTransferValues, leastAmount: number): string | null {
  // Compares names and not ids, since a party that is only typed in may have no id yet. A name
  // that comes out empty counts as no party.
  const [payer, payee] = [from, to].map((party) => asSeen(party?.name));
  if (!payer || !payee) return cashText('transfers.noParty');
  if (payer === payee) return cashText('transfers.sameParty');
  if (!isAboveZero(amount)) return cashText('transfers.invalidAmount');
  // The tolerance keeps a tiny rounding difference from refusing an amount that equals the limit.
  const isTooLow = Number(amount) < leastAmount - AMOUNT_TOLERANCE;
  return isTooLow ? ErrorCode.ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_PARTY_TO_PARTY_TRANSACTION : null;
}

function transferPartyFields(payer: PartyOption, payee: PartyOption) {
  // Each party goes out either by its id or as a new name, never as both.
  const [from, to] = [txnPartyRef(payer), txnPartyRef(payee)];
  return {
    ...('nameId' in from ? { fromNameId: from.nameId } : { fromNewPartyName: from.newPartyName }),
    ...('nameId' in to ? { toNameId: to.nameId } : { toNewPartyName: to.newPartyName }),
  };
}

/** For values that `p2pTransferFormError` has passed. */
export function partyTransferPayload(
  values: PartyTransferValues,
  p2pTxnId?: number,
  defaultFirmId?: number,
): P2PTransferInput {
  // A chosen or stored firm goes before the default, and null is sent when there is neither.
  // Without a p2pTxnId its key is left out, which marks a new transfer.
  return {
    ...(p2pTxnId && { p2pTxnId }),
    ...transferPartyFields(values.from!, values.to!),
    amount: Number(values.amount),
    date: values.date,
    description: values.description,
    firmId: values.firmId ?? defaultFirmId ?? null,
    ...transferImageField(values.image),
  };
}
