import type { PageHeaderProps } from '@renderer/foundation/page/page-header';
import {
  ITEM_SETTING_PRODUCT,
  ITEM_SETTING_PRODUCT_AND_SERVICE,
  ITEM_SETTING_SERVICE,
  ItemType,
} from '@shared/items/item-types';

type ItemsTab = 'products' | 'services' | 'category' | 'units';

/** The part of the page's header that all tabs share; each adds its own actions. */
type ItemsHeader = Pick<PageHeaderProps, 'title' | 'tabs'>;

/** What the Items screen hands to the tab that it shows. */
export interface ItemsTabProps {
  header: ItemsHeader;
}

/** `kinds` is the setting that says what the business sells. */
export function visibleItemTabs(kinds: number, categoriesOn: boolean, unitsOn: boolean): [ItemsTab, ...ItemsTab[]] {
  const shows: Record<ItemsTab, boolean> = {
    products: kinds === ITEM_SETTING_PRODUCT || kinds === ITEM_SETTING_PRODUCT_AND_SERVICE,
    services: kinds === ITEM_SETTING_SERVICE || kinds === ITEM_SETTING_PRODUCT_AND_SERVICE,
    category: categoriesOn,
    units: unitsOn,
  };
  const [first = 'products', ...others] = (Object.keys(shows) as ItemsTab[]).filter((tab) => shows[tab]);
  return [first, ...others];
}

export const resolveItemsTab = (asked: string | null, visible: readonly [ItemsTab, ...ItemsTab[]]): ItemsTab =>
  visible.find((tab) => tab === asked) ?? visible[0];

export const itemsTabFor = (itemType: number): ItemsTab =>
  itemType === ItemType.ITEM_TYPE_SERVICE ? 'services' : 'products';

/** Given an item's id, the Items screen goes on to that item's own page. */
export const itemsListLink = (tab: ItemsTab, itemId?: number): string =>
  `/items?tab=${tab}${itemId ? `&itemId=${itemId}` : ''}`;
