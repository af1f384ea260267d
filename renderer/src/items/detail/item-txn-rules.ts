import { formatMoney, formatQty } from '@renderer/foundation/reports/cell-texts';
import {
  type LabelledAction,
  type PartyTxnAction,
  type PartyTxnActionContext,
  partyTxnActions,
  partyTxnOpenAction,
} from '@renderer/foundation/transactions/row-actions';
import { withEveryWord } from '@renderer/foundation/transactions/row-filters';
import { partyTxnDateText } from '@renderer/foundation/transactions/row-texts';
import { searchedAmount } from '@shared/format/plain-numbers';
import type { ItemHistoryRow } from '@shared/ipc/operations/items';
import { AdjustmentType } from '@shared/items/item-types';
import type { ItemRights } from '../item-list-checks';

export const ALL_TYPES = 0;

/** The types that occur, by name. */
export function itemTxnTypeOptions(rows: readonly ItemHistoryRow[]): { value: number; label: string }[] {
  const labels = new Map<number, string>();
  for (const { typeNum, type } of rows) if (!labels.has(typeNum)) labels.set(typeNum, type);
  return [...labels]
    .map(([value, label]) => ({ value, label }))
    .sort((one, other) => one.label.localeCompare(other.label));
}

/** "12 + 2 kg", where 2 came free. */
export const itemTxnQtyText = ({ qty, freeQty, unitShortName }: ItemHistoryRow): string =>
  formatQty(qty) + (freeQty ? ` + ${formatQty(freeQty)}` : '') + (unitShortName && ` ${unitShortName}`);

/** In the line's own unit. A gram may cost a small part of the smallest amount. */
export const itemTxnPriceText = ({ pricePerUnit, pricePlaces: places }: ItemHistoryRow): string =>
  formatMoney(pricePerUnit, { places });

export const itemTxnDateText = ({ date, txnTime, typeNum }: ItemHistoryRow, timeOn: boolean): string =>
  partyTxnDateText({ txnDate: date, txnTime, txnTypeId: typeNum }, timeOn);

export function filterItemTxns(
  rows: readonly ItemHistoryRow[],
  { type, search }: { type: number; search: string },
  timeOn: boolean,
): readonly ItemHistoryRow[] {
  const ofType = type === ALL_TYPES ? rows : rows.filter(({ typeNum }) => typeNum === type);
  return withEveryWord(ofType, search, (row) => [
    row.type,
    row.name,
    row.invoiceNo,
    itemTxnDateText(row, timeOn),
    row.date,
    row.paymentStatus,
    searchedAmount(row.amount),
  ]);
}

export type ItemTxnAction =
  PartyTxnAction | (LabelledAction & ({ kind: 'editItem' } | { kind: 'editAdj' | 'deleteAdj'; adjId: number }));

export type ItemTxnContext = PartyTxnActionContext & Pick<ItemRights, 'modify' | 'stockModify' | 'stockDelete'>;

function adjustmentActions(adjId: number, type: number, context: ItemTxnContext): ItemTxnAction[] {
  if (type === AdjustmentType.OPENING) {
    return context.modify ? [{ key: 'editItem', kind: 'editItem', labelKey: 'items:detail.actions.editItem' }] : [];
  }
  const action = (kind: 'editAdj' | 'deleteAdj', label: string) =>
    ({ key: kind, kind, labelKey: `items:detail.actions.${label}`, adjId }) as const;
  return [
    context.stockModify && action('editAdj', 'editAdjustment'),
    context.stockDelete && !context.salesman && action('deleteAdj', 'deleteAdjustment'),
  ].filter((offer) => offer !== false);
}

export function itemTxnActions(row: ItemHistoryRow, context: ItemTxnContext): ItemTxnAction[] {
  const { adjId, txnId, typeNum, paymentStatusId } = row;
  if (adjId) return adjustmentActions(adjId, typeNum, context);
  return txnId ? partyTxnActions({ txnId, txnTypeId: typeNum, txnPaymentStatus: paymentStatusId }, context) : [];
}

/** What a double click on the row does. */
export const itemTxnOpenAction = (row: ItemHistoryRow, context: ItemTxnContext): ItemTxnAction | undefined =>
  row.txnId ? partyTxnOpenAction({ txnId: row.txnId, txnTypeId: row.typeNum }) : itemTxnActions(row, context)[0];
