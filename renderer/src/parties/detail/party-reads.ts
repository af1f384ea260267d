/*
 * Holds the three reads behind a party's page and one reload that renews them. The party and its
 * transactions are read right away, the statement only when its tab needs it.
 */
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded, useRows } from '@renderer/foundation/requests/use-loaded';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { partyStatementRequest } from '../ledger/party-actions';

export type PartyReads = ReturnType<typeof usePartyReads>;

/** What the party's page shows. The statement is read only once its tab is shown. */
export function usePartyReads(partyId: number, statementShown: boolean) {
  const { t } = useTranslation('parties');
  const [round, setRound] = useState(0);
  // The reload round that the statement was last read for, or null while its tab has not been
  // shown.
  const [statementRound, setStatementRound] = useState<number | null>(null);
  // Setting state while rendering makes React render again at once. After a reload on another tab,
  // round is 1 and statementRound still 0; showing the statement then sets it to 1 and reads anew.
  if (statementShown && statementRound !== round) setStatementRound(round);

  const party = useLoaded(async () => accepted(await borvik.parties.getById(partyId)), t('detail.loadFailed'));
  const transactions = useRows(
    async () => accepted(await borvik.db.GET_NAME_TRANSACTIONS(partyId)),
    t('detail.loadFailed'),
  );
  const statement = useLoaded(
    async () =>
      statementRound === null
        ? null
        : accepted(await borvik.db.REPORT_PARTY_STATEMENT_GET(partyStatementRequest(partyId))),
    t('detail.statement.refused'),
    statementRound,
  );

  const reload = () => {
    void party.reload();
    void transactions.reload();
    setRound((round) => round + 1);
  };
  return { party, transactions, statement, reload };
}
