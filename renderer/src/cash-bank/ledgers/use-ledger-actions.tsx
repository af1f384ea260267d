/*
 * Turns the actions of a ledger row into a menu column, a row-open handler and the dialogs behind
 * them, for cash in hand or one bank. The caller's actionsOf decides what a row offers, and run
 * carries out the chosen action, whether it came from the menu or from opening the row. An action
 * navigates, opens the transfer or adjustment dialog with its draft, or asks before a delete. The
 * caller must render the returned dialogs, or those actions show nothing.
 */
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { paidApart } from '@renderer/foundation/transactions/gone-with-document';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { formatCurrency } from '@shared/format/currency';
import type { BankLedgerRow, CashInHandRow } from '@shared/ipc/operations/cash-bank';
import { useCallback, useMemo } from 'react';
import { useNavigate } from 'react-router';
import { AdjustmentDialog } from '../adjustments/adjustment-dialog';
import { legacyCode } from '../adjustments/adjustment-requests';
import type { AdjustedAccount, AdjustmentDraft } from '../adjustments/adjustment-rules';
import type { TransferStart } from '../bank-entries/bank-entry';
import { MoneyTransferModal } from '../bank-entries/money-transfer-modal';
import { useCashTexts } from '../cash-texts';
import type { Option } from '../kit/fields';
import { type LedgerRowAction, ledgerOpenAction } from './ledger-actions';

interface LedgerOptions<Row> {
  account: AdjustedAccount;
  /** What a new adjustment of a bank may choose from. */
  banks?: readonly Option[];
  /** Memoize it: the menu column follows it. */
  actionsOf: (row: Row) => LedgerRowAction[];
  /**
   * Handed to both dialogs as onSaved and to the delete hook, so one callback covers transfers,
   * adjustments and deletions.
   */
  onChanged: () => void;
}

/** The row menu of the cash ledger or of a bank's, and the dialogs that it leads to. */
export function useLedgerActions<Row extends BankLedgerRow | CashInHandRow>(options: LedgerOptions<Row>) {
  const { account, banks, actionsOf, onChanged } = options;
  const t = useCashTexts();
  // Prefix of the text keys: cash reads cashInHand.deleteMessage, a bank reads
  // bankAccounts.ledger.deleteMessage. A new action key needs its label under the actions of the
  // group.
  const group = account === 'cash' ? 'cashInHand' : 'bankAccounts.ledger';
  const navigate = useNavigate();
  const entry = useDialog<TransferStart>();
  const adjustment = useDialog<AdjustmentDraft>();
  const { ask, dialogs: deleteDialogs } = useConfirmedDelete(onChanged);

  // Depends on the two show functions rather than on the dialog objects, so a change of open or
  // subject does not by itself rebuild run and, through it, the column.
  const run = useCallback(
    (action: LedgerRowAction | undefined, row: BankLedgerRow | CashInHandRow) => {
      if (action?.kind === 'navigate') navigate(action.to);
      if (action?.kind === 'bankEntry') entry.show(action.draft);
      if (action?.kind === 'cashAdjustment') adjustment.show(action.draft);
      // Ends here for a missing action and for a locked one too; what follows may rely on the
      // fields of a delete.
      if (action?.kind !== 'delete') return;
      const failed = t('entry.deleteFailed');
      // Cash rows carry cashAmount and bank rows amount. The sign is dropped, so a row of -500 is
      // confirmed as 500.
      const paid = Math.abs('cashAmount' in row ? row.cashAmount : row.amount);
      const amount = formatCurrency(paid);
      ask({
        title: t('entry.deleteTitle'),
        message: t(`${group}.deleteMessage`, { type: row.typeLabel, amount, date: formatDate(row.date) }),
        consequence: paidApart(action.channel, action.id, paid),
        send: (passcode) => invokeTxnDelete(action.channel, action.id, passcode),
        // Answers of the cash adjustment channel are read by legacyCode, those of the other
        // channels by ipcFailure.
        failureOf: (answer) => (action.channel === 'CASH_ADJUSTMENT_DELETE' ? legacyCode : ipcFailure)(answer, failed),
        done: t('entry.deleted'),
        failed,
      });
    },
    [t, group, navigate, ask, entry.show, adjustment.show],
  );

  const column = useMemo(
    () =>
      menuColumn<Row>((row) =>
        actionsOf(row).map((action) => ({
          key: action.key,
          label: t(`${group}.actions.${action.key}`),
          onClick: () => run(action, row),
          ...(action.kind === 'delete' && { color: 'error' }),
          ...(action.kind === 'locked' && { disabled: true, disabledReason: t(action.reasonKey) }),
        })),
      ),
    [t, group, actionsOf, run],
  );

  return {
    column,
    openRow: (row: Row) => run(ledgerOpenAction(actionsOf(row)), row),
    newEntry: entry.show,
    // The wrapper drops whatever the caller passes, such as a click event, which show would take
    // for a draft to edit.
    newAdjustment: () => adjustment.show(),
    dialogs: (
      <>
        <MoneyTransferModal open={entry.open} start={entry.subject} onClose={entry.close} onSaved={onChanged} />
        <AdjustmentDialog
          open={adjustment.open}
          account={account}
          editing={adjustment.subject}
          banks={banks}
          onClose={adjustment.close}
          onSaved={onChanged}
        />
        {deleteDialogs}
      </>
    ),
  };
}
