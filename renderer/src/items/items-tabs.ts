import type { PageHeaderProps } from '@renderer/foundation/page/page-header';

export type ItemsTab = 'products' | 'services' | 'category' | 'units';

/** What the Items screen hands to the tab that it shows. */
export interface ItemsTabProps {
  header: Pick<PageHeaderProps, 'title' | 'tabs'>;
}

/** `kinds` is the setting that says what the business sells: 1 products, 2 services, 3 both. */
export function visibleItemTabs(kinds: number, categoriesOn: boolean, unitsOn: boolean): [ItemsTab, ...ItemsTab[]] {
  const shows: Record<ItemsTab, boolean> = {
    products: kinds === 1 || kinds === 3,
    services: kinds === 2 || kinds === 3,
    category: categoriesOn,
    units: unitsOn,
  };
  const [first = 'products', ...others] = (Object.keys(shows) as ItemsTab[]).filter((tab) => shows[tab]);
  return [first, ...others];
}

export const resolveItemsTab = (asked: string | null, visible: readonly [ItemsTab, ...ItemsTab[]]): ItemsTab =>
  visible.find((tab) => tab === asked) ?? visible[0];
