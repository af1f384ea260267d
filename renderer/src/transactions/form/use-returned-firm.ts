import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { pickedPartyId } from '@renderer/parties/party-options';
import { useState } from 'react';
import { isReturn } from '../kinds/form-kinds';
import type { TxnDraft } from './draft';

/**
 * Each firm has numbers of its own. Where only another firm than the chosen one has the invoice whose number is typed
 * into a return, the return goes to that firm, until the user chooses again.
 */
export function useReturnedFirm({ txnType, header, party, saved }: TxnDraft, firmId: number) {
  const { returnRefDate: day, date } = header;
  const number = header.returnRefNumber.trim();
  const nameId = pickedPartyId(party);
  const isTyped = number !== (saved?.txn_return_ref_number ?? '');
  const name = JSON.stringify(isTyped && [nameId, number, day]);
  const { value, loading } = useLoaded(
    async () =>
      isReturn(txnType) && isTyped && nameId
        ? accepted(await borvik.db.TXN_RETURNED_FIRM_GET({ txnType, nameId, firmId, number, day, date }))
        : null,
    '',
    name,
  );
  const [chosenFor, setChosenFor] = useState<string>();
  return {
    firmId: chosenFor === name ? null : value,
    isWaiting: loading,
    keepChosenFirm: () => setChosenFor(name),
  };
}
