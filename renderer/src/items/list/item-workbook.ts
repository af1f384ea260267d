import { borvik } from '@renderer/bridge';
import type { ExportColumn } from '@renderer/foundation/lists/list-output';
import { accepted } from '@renderer/foundation/requests/failures';
import { DISCOUNT_TYPE_AMOUNT, DISCOUNT_TYPE_PERCENT, EXCLUSIVE, INCLUSIVE } from '@shared/imports/cell-words';
import { ITEM_IMPORT_FIELDS, type ItemField } from '@shared/imports/fields';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ITEM_DISCOUNT_AMOUNT } from '@shared/items/discount';
import { ItemType } from '@shared/items/item-types';
import { type ItemColumnsContext, itemExportColumns } from './item-list-columns';

const taxWord = (taxType: number | null): string =>
  taxType === ItemType.ITEM_TXN_TAX_INCLUSIVE ? INCLUSIVE : EXCLUSIVE;

function discountType({ discountType, discount }: ItemListRow): string {
  if (discountType === ITEM_DISCOUNT_AMOUNT) return DISCOUNT_TYPE_AMOUNT;
  return discount ? DISCOUNT_TYPE_PERCENT : '';
}

/** The list of products with all that another company needs to import them as they are. */
export async function itemWorkbookColumns(context: ItemColumnsContext): Promise<ExportColumn<ItemListRow>[]> {
  const { categoryNames, showCosts } = context;
  const texts = new Map(accepted(await borvik.db.ITEMS_GET_EXPORT_TEXTS()).map((text) => [text.itemId, text]));
  const more: Partial<Record<ItemField, ExportColumn<ItemListRow>['value']>> = {
    category: ({ categoryId }) =>
      categoryId === ItemType.DEFAULT_CATEGORYID ? '' : (categoryNames?.get(categoryId) ?? ''),
    description: ({ itemId }) => texts.get(itemId)?.description ?? '',
    hsn: ({ hsnSacCode }) => hsnSacCode,
    taxRate: ({ itemId }) => texts.get(itemId)?.taxRate ?? '',
    inclusiveOfTax: ({ taxTypeSale }) => (taxWord(taxTypeSale) === INCLUSIVE ? INCLUSIVE : ''),
    ...(showCosts && {
      purchaseInclusiveOfTax: ({ taxTypeSale, taxTypePurchase }) =>
        taxWord(taxTypeSale) === taxWord(taxTypePurchase) ? '' : taxWord(taxTypePurchase),
    }),
    cess: ({ itemAdditionalCess }) => itemAdditionalCess,
    discountType,
    discount: ({ discount }) => discount,
    wholesalePrice: ({ wholesalePrice }) => wholesalePrice,
    wholesaleMinQty: ({ wholesaleMinQty }) => wholesaleMinQty,
    minStock: ({ minStock }) => minStock,
    location: ({ location }) => location,
    baseUnit: ({ itemId }) => texts.get(itemId)?.baseUnit ?? '',
    secondaryUnit: ({ itemId }) => texts.get(itemId)?.secondaryUnit ?? '',
    conversionRate: ({ itemId }) => texts.get(itemId)?.conversionRate ?? '',
  };
  const headerOf = (field: string) => ITEM_IMPORT_FIELDS.find((known) => known.field === field)!.header;
  return [
    ...itemExportColumns(context),
    ...Object.entries(more).map(([field, value]) => ({ header: headerOf(field), value, optional: true })),
  ];
}
