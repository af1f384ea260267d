import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import type { UnitCatalog } from '@renderer/foundation/transactions/line-units';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import type { TxnLineColumns } from '../kinds/line-columns';
import type { ItemExtras } from '../lookups/lookups';
import type { SavedStock } from '../record/saved-lines';
import type { Rows } from './rules/grid-rows';

export type ExtraColumnKey = keyof ItemExtras;

export interface SaleLineItemGridProps {
  /** Inactive ones too. */
  items: readonly ItemOption[];
  taxCodes: readonly TaxCodeOption[];
  rows: Rows;
  onRowsChange: (rows: Rows) => void;
  /** The document is on its way to the core. */
  isSaving?: boolean;
  /** While a new line waits for its party's rate or its batch, the lines are not ready to be saved. */
  onWaiting?: (waiting: boolean) => void;
  /** Told whether goods stand in the quick entry that are not among the lines yet. */
  onOpenEntry?: (isOpen: boolean) => void;
  taxInclusive?: boolean;
  txnType?: number;
  /** None for a party that is only typed. */
  nameId?: number | null;
  /** Of the document. */
  date: string;
  editing?: boolean;
  /** The rows are those of a document that was copied. */
  isCopy?: boolean;
  convertFrom?: { txnId: number; txnType: number } | null;
  /** The document whose saved serial numbers the rows carry. */
  serialsFromTxnId?: number | null;
  columns?: Partial<TxnLineColumns>;
  /** Lines are added in a strip above the table instead of in blank rows. */
  quickEntry?: boolean;
  itemExtras?: ReadonlyMap<number, ItemExtras>;
  extraColumns?: Partial<Record<ExtraColumnKey, boolean>>;
  onToggleExtraColumn?: (key: ExtraColumnKey, shown: boolean) => void;
  onMoreSettings?: () => void;
  /** Starts with the scan dialog open. */
  directScan?: boolean;
  savedByItem?: SavedStock;
  addBackOld?: boolean;
  unitCatalog?: UnitCatalog;
  onReloadUnits?: () => Promise<UnitCatalog>;
  /** Takes the remaining height of the form. */
  fill?: boolean;
}
