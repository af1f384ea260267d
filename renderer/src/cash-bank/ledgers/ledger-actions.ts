import type { TxnDeleteChannel } from '@renderer/foundation/transactions/invoke-txn-delete';
import { type PartyTxnActionContext, partyTxnActions } from '@renderer/foundation/transactions/row-actions';
import type { TxnRight } from '@renderer/foundation/transactions/txn-rights';
import {
  hasTxnRoutes,
  TXN_DELETE_CHANNEL,
  txnPreviewRoute,
  txnRoutes,
} from '@renderer/foundation/transactions/txn-routes';
import type { BankLedgerRow, CashInHandRow } from '@shared/ipc/operations/cash-bank';
import { P2P_TYPES } from '@shared/transactions/document-types';
import { bankAccountRoute, editBankAccountRoute, loanAccountRoute } from '../addresses';
import { type AdjustmentDraft, adjustmentLock } from '../adjustments/adjustment-rules';
import { type BankEntryDraft, draftOfRow, isBankEntryType } from '../bank-entries/bank-entry';
import type { Rights } from '../rights';

/** One thing that can be done with a row of a ledger; the key picks its label. */
export type LedgerRowAction = { key: string } & (
  | { kind: 'navigate'; to: string }
  | { kind: 'bankEntry'; draft: BankEntryDraft }
  | { kind: 'cashAdjustment'; draft: AdjustmentDraft }
  | { kind: 'delete'; channel: TxnDeleteChannel; id: number }
  | { kind: 'locked'; reasonKey: string }
);

const offered = (...actions: (LedgerRowAction | false | undefined)[]) => actions.filter((action) => !!action);
const leadTo = (key: string, to: string): LedgerRowAction => ({ key, kind: 'navigate', to });
const deleting = (channel: TxnDeleteChannel, id: number): LedgerRowAction => ({
  key: 'delete',
  kind: 'delete',
  channel,
  id,
});

/** What a double click on the row does. */
export const ledgerOpenAction = (actions: readonly LedgerRowAction[]): LedgerRowAction | undefined =>
  actions.find(({ kind, key }) => kind !== 'delete' && kind !== 'locked' && key !== 'duplicate');

interface BankLedgerContext {
  accountId: number;
  bank: Rights;
  may: TxnRight;
  salesman: boolean;
}

export function ledgerRowActions(
  row: BankLedgerRow,
  { accountId, bank, may, salesman }: BankLedgerContext,
): LedgerRowAction[] {
  const { kind, type, txnId, adjustmentId, loanAccountId } = row;
  if (kind === 'txn' && txnId) {
    const channel = P2P_TYPES.includes(type) ? undefined : TXN_DELETE_CHANNEL[type];
    return offered(
      hasTxnRoutes(type) && may('modify', type) && leadTo('edit', txnRoutes(type).edit(txnId)),
      leadTo('view', txnPreviewRoute(txnId)),
      channel && !salesman && may('delete', type) && deleting(channel, txnId),
    );
  }
  if (kind === 'adjustment' && adjustmentId) {
    const draft = draftOfRow(row, accountId);
    return offered(
      draft && bank.modify && { key: 'edit', kind: 'bankEntry', draft },
      bank.delete && !salesman && deleting('BANK_ADJUSTMENT_DELETE', adjustmentId),
    );
  }
  if (kind === 'cheque' && txnId) return [leadTo('view', txnPreviewRoute(txnId))];
  if (kind === 'loan' && loanAccountId) return [leadTo('openLoan', loanAccountRoute(loanAccountId))];
  return offered(kind === 'opening' && bank.modify && leadTo('editAccount', editBankAccountRoute(accountId)));
}

interface CashLedgerContext {
  cash: Rights;
  bank: Rights;
  loan: Rights;
  txn: PartyTxnActionContext;
}

/** The actions of a transaction that the cash ledger offers, in its order, each with the key that it has here. */
const TXN_KEYS = { open: 'edit', duplicate: 'duplicate', preview: 'view', print: 'print', delete: 'delete' };

export function cashRowActions(row: CashInHandRow, { cash, bank, loan, txn }: CashLedgerContext): LedgerRowAction[] {
  const { kind, type, txnId, adjustmentId: id, bankId, loanAccountId, amount, date, description, hasImage } = row;
  if (kind === 'txn' && txnId) {
    const all = partyTxnActions({ txnId, txnTypeId: type, p2pTxnId: row.p2pTxnId }, txn).filter(
      ({ key }) => key !== 'open' || txn.canModify(type),
    );
    return Object.entries(TXN_KEYS).flatMap(([common, key]) => {
      const action = all.find((action) => action.key === common);
      return action?.kind === 'navigate' || action?.kind === 'delete' ? { ...action, key } : [];
    });
  }
  if (kind === 'cashAdjustment' && id) {
    const reasonKey = adjustmentLock('cash', type);
    if (reasonKey) return [{ key: 'edit', kind: 'locked', reasonKey }];
    return offered(
      cash.modify && { key: 'edit', kind: 'cashAdjustment', draft: { id, type, amount, date, description } },
      cash.delete && !txn.salesman && deleting('CASH_ADJUSTMENT_DELETE', id),
    );
  }
  if (kind === 'bankAdjustment' && id && bankId && isBankEntryType(type)) {
    return offered(
      bank.modify && {
        key: 'edit',
        kind: 'bankEntry',
        draft: { id, type, bankId, amount, date, description, hasImage },
      },
      bank.view && leadTo('openBank', bankAccountRoute(bankId)),
      bank.delete && !txn.salesman && deleting('BANK_ADJUSTMENT_DELETE', id),
    );
  }
  if (kind === 'cheque' && txnId) return [leadTo('view', txnPreviewRoute(txnId))];
  return kind === 'loan' && loanAccountId && loan.view ? [leadTo('openLoan', loanAccountRoute(loanAccountId))] : [];
}
