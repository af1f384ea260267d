import type { RowAction } from '@renderer/foundation/lists/row-options-menu';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { type ReactNode, useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { goneWithDocument } from './gone-with-document';
import { invokeTxnDelete } from './invoke-txn-delete';
import { PaymentLinksDialog } from './payment-links-dialog';
import type { CommonTxnAction, LabelledAction, PartyTxnActionContext } from './row-actions';
import { useIsSalesman, useTxnRight } from './txn-rights';
import { type ConfirmedDelete, useConfirmedDelete } from './use-confirmed-delete';

const CHECKS = { paymentOut: { resource: 'PAYMENT_OUT', action: 'view' } } as const;

/** The switches and rights that decide what a transaction's row offers. */
export function useTxnActionContext(): PartyTxnActionContext {
  const billToBill = useFeature('bill_to_bill_enabled');
  const saleReturnOn = useFeature('credit_note_enabled');
  const purchaseReturnOn = useFeature('debit_note_enabled');
  const paymentOutViewable = useUrpAccess(CHECKS).allowed.paymentOut;
  const { canCall } = useUrpSession();
  const may = useTxnRight();
  const salesman = useIsSalesman();
  return useMemo(
    () => ({
      billToBill,
      saleReturnOn,
      purchaseReturnOn,
      paymentOutViewable,
      salesman,
      canCall,
      canAdd: (type) => may('add', type),
      canModify: (type) => may('modify', type),
      canDelete: (type) => may('delete', type),
    }),
    [billToBill, saleReturnOn, purchaseReturnOn, paymentOutViewable, salesman, canCall, may],
  );
}

type AnyAction = LabelledAction & { kind: string };

interface TxnRowActionsOptions<Row, Action> {
  /** The row's transaction, with its type and number as the question before a delete names them. */
  describe: (row: Row) => { txnId: number | null; type: string; number?: string | null };
  /** Called after a delete, and after a payment was unlinked. */
  onChanged: () => void;
  /** Runs the kinds of action that only this screen has. */
  runOwn?: (action: Exclude<Action, CommonTxnAction>, row: Row, askToDelete: (asked: ConfirmedDelete) => void) => void;
}

interface TxnRowActions<Row, Action> {
  /** It and `menu` never change, so the grid's columns may depend on them. */
  run: (action: Action | undefined, row: Row) => void;
  menu: (actions: readonly Action[], row: Row) => RowAction[];
  /** The screen draws them once. */
  dialogs: ReactNode;
}

const isDelete = (action?: AnyAction) => action?.kind.startsWith('delete') === true;

/** Runs what the user chose for a row of transactions, on whichever screen the row stands. */
export function useTxnRowActions<Row, Action extends AnyAction>(
  options: TxnRowActionsOptions<Row, Action>,
): TxnRowActions<Row, Action> {
  const { t } = useTranslation('parties');
  const navigate = useNavigate();
  const { ask, dialogs: deleteDialogs } = useConfirmedDelete(options.onChanged);
  const [historyOf, setHistoryOf] = useState<number | null>(null);
  const present = useRef(options);
  useLayoutEffect(() => {
    present.current = options;
  });

  const run = useCallback(
    (chosen: Action | undefined, row: Row) => {
      if (!chosen) return;
      const { describe, runOwn } = present.current;
      const { txnId, type, number } = describe(row);
      const action = chosen as AnyAction as CommonTxnAction;
      switch (action.kind) {
        case 'navigate':
          return void navigate(action.to);
        case 'history':
          return setHistoryOf(txnId);
        case 'delete':
          return ask({
            title: t('detail.delete.txnTitle'),
            message: t('detail.delete.txnMessage', { type, number: number ? ` ${number}` : '' }),
            consequence: () => goneWithDocument(action.channel, action.id),
            send: (passcode) => invokeTxnDelete(action.channel, action.id, passcode),
            done: t('detail.delete.txnDone'),
            failed: t('detail.delete.txnFailed'),
          });
        default:
          runOwn?.(chosen as Exclude<Action, CommonTxnAction>, row, ask);
      }
    },
    [ask, navigate, t],
  );

  const menu = useCallback(
    (actions: readonly Action[], row: Row) =>
      actions.map(
        (action, place): RowAction => ({
          key: action.key,
          label: t(action.labelKey),
          color: isDelete(action) ? 'error' : undefined,
          // Rules set a delete apart from its neighbours.
          divider: place < actions.length - 1 && (isDelete(action) || isDelete(actions[place + 1])),
          onClick: () => run(action, row),
        }),
      ),
    [run, t],
  );

  const dialogs = (
    <>
      {deleteDialogs}
      <PaymentLinksDialog
        open={historyOf !== null}
        txnId={historyOf}
        onClose={() => setHistoryOf(null)}
        onChanged={options.onChanged}
      />
    </>
  );
  return { run, menu, dialogs };
}
