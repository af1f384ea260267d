import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { type LinkablePayment, linkToOldest, readOpenInvoices } from '@renderer/payments/linking/auto-link';
import { LinkPaymentModal } from '@renderer/payments/linking/link-payment-modal';
import { cents } from '@shared/format/rounded-amounts';
import type { P2PTransferRow } from '@shared/ipc/operations/party-transfers';
import { useState } from 'react';

/** To the paying party a transfer is a payment in, to the receiving one a payment out. */
const sidesOf = (transfer: P2PTransferRow): LinkablePayment[] => [
  {
    direction: 'receive',
    paymentId: transfer.receivedTxnId,
    partyId: transfer.fromNameId,
    partyName: transfer.fromNameText ?? undefined,
    available: transfer.amount - transfer.receivedLinked,
  },
  {
    direction: 'make',
    paymentId: transfer.paidTxnId,
    partyId: transfer.toNameId,
    partyName: transfer.toNameText ?? undefined,
    available: transfer.amount - transfer.paidLinked,
  },
];

/** After a transfer, as after a payment, what its parties have open can be settled with it: one party after the other. */
export function useTransferLinks(reload: () => void, mayLink: boolean, isBeforeForm: boolean) {
  const [waiting, setWaiting] = useState<readonly LinkablePayment[]>([]);

  async function openSides(transferId: number, isNew: boolean): Promise<LinkablePayment[]> {
    const transfers = accepted(await borvik.db.PARTY_TO_PARTY_GET_LIST());
    const saved = transfers.find(({ p2pTxnId }) => p2pTxnId === transferId);
    const open: LinkablePayment[] = [];
    for (const side of saved ? sidesOf(saved) : []) {
      const available = isNew && featureOn('auto_link_payment') ? await linkToOldest(side) : side.available;
      if (cents(available) > 0 && (await readOpenInvoices(side)).length > 0) open.push({ ...side, available });
    }
    return open;
  }

  /** The transfer is saved whatever comes of this. */
  async function offer(transferId: number, isNew: boolean): Promise<void> {
    const open = mayLink ? await openSides(transferId, isNew).catch(() => []) : [];
    reload();
    setWaiting(open);
  }

  return {
    offer,
    dialog: (
      <LinkPaymentModal
        payment={waiting[0] ?? null}
        isBeforeForm={isBeforeForm}
        onSuccess={reload}
        onClose={() => setWaiting((sides) => sides.slice(1))}
      />
    ),
  };
}
