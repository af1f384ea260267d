import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { readIfAllowed } from '@renderer/foundation/rights/access';
import { type ItemOption, toItemOption } from '@renderer/foundation/transactions/item-option';
import { EMPTY_UNIT_CATALOG } from '@renderer/foundation/transactions/line-units';
import { type PartyOption, toPartyOptions } from '@renderer/parties/party-options';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { paymentTypeOptions } from './payment-types';
import { sharedList } from './shared-list';

/** What the optional columns of the line grid show of an item. */
export interface ItemExtras {
  itemCode: string;
  category: string;
  hsn: string;
}

interface Items {
  /** Inactive ones too. */
  options: readonly ItemOption[];
  extras: ReadonlyMap<number, ItemExtras>;
}

async function loadItems(): Promise<Items> {
  const [answer, categories] = await Promise.all([
    borvik.db.ITEMS_GET_LIST(),
    readIfAllowed('ITEM_CATEGORY', () => borvik.db.ITEMS_GET_CATEGORIES().then(accepted)).catch(() => undefined),
    // A new item may bring a pack size of its own.
    unitList.reload(),
  ]);
  const rows = accepted(answer);
  const names = new Map<number | null, string>((categories ?? []).map(({ id, name }) => [id, name]));
  const extras = rows.map(
    (row) =>
      [
        row.itemId,
        { itemCode: row.itemCode ?? '', category: names.get(row.categoryId) ?? '', hsn: row.hsnSacCode },
      ] as const,
  );
  return { options: rows.map(toItemOption), extras: new Map(extras) };
}

export const itemList = sharedList(loadItems, { options: [], extras: new Map() }, 'Failed to load items');

/** Who may not see the parties sells to walk-in customers, and to whom he knows by name. */
export const partyList = sharedList<readonly PartyOption[]>(
  async () => toPartyOptions((await readIfAllowed('PARTY', () => borvik.db.PARTIES_GET_LIST().then(accepted))) ?? []),
  [],
  'Failed to load parties',
);

export const unitList = sharedList(
  async () => accepted(await borvik.db.TXN_LINE_UNITS_GET()),
  EMPTY_UNIT_CATALOG,
  'Failed to load units',
);

export const taxCodeList = sharedList<readonly TaxCodeOption[]>(
  async () => accepted(await borvik.db.TAX_CODES_GET_LIST()),
  [],
  'Failed to load tax codes',
);

export const paymentTypeList = sharedList(
  async () => paymentTypeOptions(accepted(await borvik.db.PAYMENT_TYPES_GET_LIST())),
  paymentTypeOptions([]),
  'Failed to load payment types',
);

/** A save changes stock, prices and balances under the forms that stay open. */
export function refreshLookups(): void {
  itemList.refresh();
  partyList.refresh();
}
