import type { DataSource } from '@main/db/data-source';
import { KbItemCategories, KbItems, KbItemUnits, KbItemUnitsMapping } from '@main/db/records/party-and-item-records';
import { KbLineitems } from '@main/db/records/transaction-records';
import { ItemType } from '@shared/items/item-types';
import { always, alwaysEmpty, ifOpen, records } from '../operations';

/** Reads its own data source, or else the company that is open at each call. Without one it finds nothing. */
export class ItemsDataLoader {
  readonly #own: DataSource | undefined;

  constructor(dataSource?: DataSource) {
    this.#own = dataSource;
  }

  get ds(): DataSource | undefined {
    return ifOpen(this.#own);
  }

  async #read<Type extends Parameters<typeof records>[1]>(type: Type, clauses?: string, ...values: unknown[]) {
    return this.ds ? records(this.ds, type, clauses, ...values) : [];
  }

  #itemsOfType = (type: number) => this.#read(KbItems, 'WHERE item_type = ? ORDER BY item_name', type);

  getItemStockQuantityFromDbByItemId = async (itemId: number): Promise<number> =>
    (await this.#read(KbItems, 'WHERE item_id = ?', itemId))[0]?.itemStockQuantity ?? 0;
  LoadAllServiceItem = () => this.#itemsOfType(ItemType.ITEM_TYPE_SERVICE);
  LoadAllItems = () => this.#itemsOfType(ItemType.ITEM_TYPE_INVENTORY);
  LoadAllLineItems = (txnId: number) => this.#read(KbLineitems, 'WHERE lineitem_txn_id = ?', txnId);
  getAllItemUnits = () => this.#read(KbItemUnits);
  getAllItemUnitsMapping = () => this.#read(KbItemUnitsMapping);
  loadAllItemsWithoutUnits = () => this.#read(KbItems, 'WHERE base_unit_id IS NULL');
  getItemCategoryStockList = () => this.#read(KbItemCategories);

  getItemDetailList = alwaysEmpty;
  getItemIdListOfCatalogue = alwaysEmpty;
  getCatalogueItemsList = alwaysEmpty;
  isCatalogueItemExists = always(false);
  LoadAllItemExpense = alwaysEmpty;
  loadAllItemExpenseWithTxnAmount = alwaysEmpty;
  LoadAllItemIncome = alwaysEmpty;
  getPurchaseLineItemList = alwaysEmpty;
  isItemUnitUsedInLineItems = always(false);
  LoadAllExpenseTxnsForItem = alwaysEmpty;
  getListOfAdjustmentForItemId = alwaysEmpty;
  getItemAdjRowForItemAdjId = always(undefined);
  LoadPartyWiseItemRate = always(undefined);
  loadLastFiveRecordsOfLineItemOfSaleTransactions = alwaysEmpty;
  canEditBaseUnitForItem = always(true);
  getItemImagesByItemId = alwaysEmpty;
  prepareItemImageList = alwaysEmpty;
  getItemImageDataBasedOnIsDirtyStatus = alwaysEmpty;
}
