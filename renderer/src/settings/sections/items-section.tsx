import { useTranslation } from 'react-i18next';
import { ItemSettingsCard } from '../items/item-settings-card';
import { ItemTrackingSettings } from '../items/item-tracking-settings';
import { useControlLabel } from '../rows/control-label';
import { SettingGroup } from '../rows/setting-group';
import { SwitchRows } from '../rows/switch-row';

export function ItemsSection() {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  return (
    <>
      <SettingGroup title={t('items.itemSettings')}>
        <ItemSettingsCard />
      </SettingGroup>
      <SettingGroup title={t('items.otherItemOptions')}>
        <SwitchRows settings={['low_stock_alert_enabled', 'show_inactive_items', 'item_images_enabled']} />
      </SettingGroup>
      <SettingGroup id="settings-item-tracking" title={labelOf('settings-item-tracking')}>
        <ItemTrackingSettings />
      </SettingGroup>
    </>
  );
}
