import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { showToast } from '@renderer/foundation/page/toasts';
import { useFeature, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { itemSettingType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Navigate, useSearchParams } from 'react-router';
import { CategoryContainer } from './categories/category-container';
import { resolveItemsTab, visibleItemTabs } from './items-tabs';
import { ProductContainer, ServiceContainer } from './list/item-list';
import { UnitsContainer } from './units/units-container';

const CONTENT = {
  products: ProductContainer,
  services: ServiceContainer,
  category: CategoryContainer,
  units: UnitsContainer,
};

/** The Items screen: products, services, categories and units, one tab at a time. */
export function ItemsContainer() {
  const { t } = useTranslation('items');
  const [query, setQuery] = useSearchParams();
  const [tabWasPicked, setTabWasPicked] = useState(false);
  const settings = useSettingsSnapshot();
  const unitsOn = useFeature('unit_conversion_enabled');
  const categoriesOn = useFeature('item_category_enabled');
  const visible = visibleItemTabs(itemSettingType(settings[Queries.SETTING_ITEM_TYPE]), categoriesOn, unitsOn);
  const tab = resolveItemsTab(query.get('tab'), visible);

  const cannotAddUnit =
    Object.keys(settings).length > 0 && !unitsOn && query.get('tab') === 'units' && Boolean(query.get('add'));
  useEffect(() => {
    if (!cannotAddUnit) return;
    showToast.info(t('units.offNotice'));
    setQuery({ tab }, { replace: true });
  }, [cannotAddUnit, tab, setQuery, t]);

  const itemId = Number(query.get('itemId'));
  if (itemId) return <Navigate to={`/items/${itemId}`} replace />;

  const tabs = (
    <PageTabs
      label={t('tabs.ariaLabel')}
      tabs={visible.map((value) => ({ value, label: t(`tabs.${value}`) }))}
      value={tab}
      autoFocus={tabWasPicked}
      onChange={(tab) => {
        setTabWasPicked(true);
        setQuery({ tab }, { replace: true });
      }}
    />
  );
  const Content = CONTENT[tab];
  return <Content header={{ title: t('title'), tabs }} />;
}
