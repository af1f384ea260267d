import { borvik } from '@renderer/bridge';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { showToast } from '@renderer/foundation/page/toasts';
import { partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import {
  type ActionRow,
  type PartyTxnAction,
  type PartyTxnActionContext,
  partyTxnActions,
  partyTxnOpenAction,
} from '@renderer/foundation/transactions/row-actions';
import { useTxnActionContext, useTxnRowActions } from '@renderer/foundation/transactions/use-txn-row-actions';
import { createInvoicePrintLoader } from '@renderer/printing/print-data/loader';
import { currentPrintSettings } from '@renderer/printing/print-settings';
import type { Party, PartyTxnRow } from '@shared/ipc/operations/parties';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';

export interface PartyRowActions {
  column: GridColumn<PartyTxnRow>;
  open: (row: ActionRow) => void;
  dialogs: ReactNode;
}

async function openPdf(txnId: number): Promise<void> {
  const { data } = await createInvoicePrintLoader()(txnId);
  accepted(await borvik.db.PRINT_INVOICE_OPEN_PDF({ invoiceData: data, settings: currentPrintSettings() }));
}

/** The row menus of a party's transactions. */
export function usePartyTxnActions(party: Party, onEditParty: () => void, onChanged: () => void): PartyRowActions {
  const { t } = useTranslation('parties');
  const pdf = useAction();
  const common = useTxnActionContext();
  const context = useMemo<PartyTxnActionContext>(() => ({ ...common, partyDetail: true }), [common]);

  const { run, menu, dialogs } = useTxnRowActions<ActionRow & { txnRefNo?: string }, PartyTxnAction>({
    describe: ({ txnId, txnTypeId, txnRefNo }) => ({ txnId, type: txnTypeLabel(txnTypeId), number: txnRefNo }),
    onChanged,
    runOwn(action, { txnId }, askToDelete) {
      switch (action.kind) {
        case 'editParty':
          return onEditParty();
        case 'openPdf':
          return void pdf.run(t('detail.openPdfFailed'), () => openPdf(txnId));
        case 'deleteOpening':
          if (action.linked) return showToast.error(t('detail.delete.openingLinked'));
          return askToDelete({
            title: t('detail.delete.txnTitle'),
            message: t('detail.delete.openingMessage', { name: partyNameOf(party) }),
            send: (passcode) => borvik.db.PARTY_OPENING_BALANCE_DELETE(txnId, { nameId: party.nameId, passcode }),
            done: t('detail.delete.openingDone'),
            failed: t('detail.delete.txnFailed'),
          });
      }
    },
  });

  const column = useMemo(
    () =>
      actionsCol<PartyTxnRow>((row) => {
        const actions = partyTxnActions(row, context);
        return actions.length > 0 && <RowOptionsMenu actions={() => menu(actions, row)} />;
      }, 60),
    [context, menu],
  );
  return { column, open: (row) => run(partyTxnOpenAction(row), row), dialogs };
}
