import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { useTrackingConfig } from '@renderer/items/tracking/use-tracking-config';
import type { BatchRow } from '@shared/items/tracking';
import { missingTracking } from '../lines/rules/tracked-lines';
import { LOW_STOCK_TXN_TYPES, lowStockCheck, type StockWarning } from './low-stock';
import { addsBackOld } from './save-rules';
import type { TxnFormModel } from './use-txn-form';

/** What the user is asked before a document is saved as it stands. */
export type SaveQuestion = { about: 'tracking'; items: string[] } | { about: 'stock'; warning: StockWarning };

/** Without their answer nothing is said of the batches; the sale goes on. */
async function batchesOfLines({ draft, editId }: TxnFormModel): Promise<Map<number, readonly BatchRow[]>> {
  const itemIds = new Set(draft.rows.flatMap(({ batch, itemId }) => (batch ? itemId : [])));
  const asked = [...itemIds].map(async (itemId) => {
    const request = { itemId, txnType: draft.txnType, txnId: editId };
    return [itemId, accepted(await borvik.db.ITEM_TRACKING_BATCHES_GET(request))] as const;
  });
  return new Map(await Promise.all(asked).catch(() => []));
}

/** Answers the first question after the one that the user has said yes to. */
export function useSaveQuestions(form: TxnFormModel) {
  const { draft, items, editId } = form;
  const { txnType, rows } = draft;
  const tracking = useTrackingConfig();
  const warnsOfStock = LOW_STOCK_TXN_TYPES.includes(txnType);
  // A shop that has hardly entered any stock is not warned of running out of it.
  const purchasesExist = useLoaded(
    async () => warnsOfStock && (await borvik.db.ITEMS_PURCHASES_EXIST()) === true,
    '',
    txnType,
  ).value;

  return async (answered?: SaveQuestion['about']): Promise<SaveQuestion | undefined> => {
    if (answered === 'stock') return undefined;
    const itemsById = new Map(items.options.map((item) => [item.id, item]));
    const scope = { txnType, itemsById, tracking, editing: editId !== undefined };
    const untracked = answered ? [] : rows.filter((row) => missingTracking(row, scope));
    if (untracked.length > 0) return { about: 'tracking', items: [...new Set(untracked.map((row) => row.itemName))] };

    if (!purchasesExist || !featureOn('show_low_stock_dialog') || !featureOn('stock_tracking_enabled'))
      return undefined;
    const warning = lowStockCheck({
      rows,
      items: items.options,
      addedBack: addsBackOld(draft) ? draft.savedStock : undefined,
      batches: await batchesOfLines(form),
      tracking,
    });
    return warning && { about: 'stock', warning };
  };
}
