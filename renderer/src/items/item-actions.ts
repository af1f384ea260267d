import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { IstType } from '@shared/items/tracking';
import { useMemo } from 'react';
import { ITEM_LIST_CHECKS, type ItemRights } from './item-list-checks';
import { isService } from './item-rows';

export interface ItemActionContext {
  rights: ItemRights;
  stockOn: boolean;
  partyRatesOn: boolean;
  serialsOn: boolean;
}

export function useItemActionContext(): ItemActionContext {
  const { allowed: rights } = useUrpAccess(ITEM_LIST_CHECKS);
  const stockOn = useFeature('stock_tracking_enabled');
  const partyRatesOn = useFeature('party_wise_item_rate_enabled');
  const serialsOn = useFeature('serial_tracking_enabled');
  return useMemo(() => ({ rights, stockOn, partyRatesOn, serialsOn }), [rights, stockOn, partyRatesOn, serialsOn]);
}

export type ItemActionKey = 'edit' | 'adjust' | 'rates' | 'serials' | 'barcode' | 'toggleActive' | 'delete';

const offeredKeys = (offered: Partial<Record<ItemActionKey, boolean>>) =>
  (Object.keys(offered) as ItemActionKey[]).filter((key) => offered[key]);

const productRowActions = (item: ItemListRow, { rights, stockOn, partyRatesOn, serialsOn }: ItemActionContext) =>
  offeredKeys({
    edit: rights.modify,
    adjust: stockOn && rights.stockModify,
    rates: partyRatesOn && rights.partyRates,
    serials: serialsOn && item.istType === IstType.SERIAL && rights.stockView,
    barcode: true,
    toggleActive: rights.status,
    delete: rights.delete,
  });

const serviceRowActions = (rights: ItemRights) =>
  offeredKeys({ edit: rights.modify, toggleActive: rights.status, delete: rights.delete });

/** What the user can do with a product or a service, in the order of its menu. */
export const itemRowActions = (item: ItemListRow, context: ItemActionContext): ItemActionKey[] =>
  isService(item) ? serviceRowActions(context.rights) : productRowActions(item, context);

export const itemRoute = ({ id }: ItemListRow): string => `/items/${id}`;

export const itemEditRoute = ({ id }: ItemListRow): string => `/items/${id}/edit`;

export const itemBarcodeRoute = ({ id }: ItemListRow): string => `/utilities/barcode-generator?itemId=${id}&generate=1`;
