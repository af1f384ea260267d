import { borvik } from '@renderer/bridge';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { GENERIC_FAILURE } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { unitIdOf } from '@renderer/items/item-settings';
import type { FeatureName } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { switchText } from '../model/page-values';
import { usePageValue, useSettingsModel, useSwitch } from '../model/use-settings';
import { useControlLabel } from '../rows/control-label';
import { RowButton } from '../rows/row-button';
import { SwitchRow, type SwitchRowProps } from '../rows/switch-row';
import { TextRow } from '../rows/text-row';
import { DefaultUnitDialog } from './default-unit-dialog';
import { ItemTypeRow } from './item-type-row';

export const COLUMN_NAME_MAX_LENGTH = 30;

/** A switch of the items, which the search knows by its element id. */
function ItemSwitch({ id, ...row }: SwitchRowProps & { id: string }) {
  const { t } = useTranslation('settings');
  const labelOf = useControlLabel();
  return <SwitchRow id={id} label={labelOf(id)} help={t(`items.help.${row.setting}`, { defaultValue: '' })} {...row} />;
}

/** One that cannot be turned off once documents carry units. */
function GuardedSwitch({ id, setting, refusal }: { id: string; setting: FeatureName; refusal: string }) {
  const { handleSwitchChange } = useSettingsModel();
  const { run } = useAction();
  const switchOffGuarded = (on: boolean) =>
    run(GENERIC_FAILURE, async () => {
      if (!on && (await borvik.db.ITEM_UNITS_USED_IN_LINES()) !== false) throw new Error(refusal);
      handleSwitchChange(setting, on);
    });
  return <ItemSwitch id={id} setting={setting} onChange={switchOffGuarded} />;
}

export function ItemSettingsCard() {
  const { t } = useTranslation('settings');
  const hasItems = useSwitch('item_enabled');
  return (
    <>
      <GuardedSwitch id="settings-item-enabled" setting="item_enabled" refusal={t('items.itemsInUse')} />
      {hasItems && <ItemRows />}
    </>
  );
}

function ItemRows() {
  const { t } = useTranslation('settings');
  const { change } = useSettingsModel();
  const scans = useSwitch('barcode_scan_enabled');
  const sellsForCash = useSwitch('default_cash_sale_enabled');
  const hasUnits = useSwitch('unit_conversion_enabled');
  const hasDescription = useSwitch('item_description_enabled');
  return (
    <>
      <ItemTypeRow />
      <ItemSwitch
        id="settings-barcode-scan"
        setting="barcode_scan_enabled"
        onChange={(on) => change({ barcode_scan_enabled: switchText(on), direct_barcode_scan_enabled: '0' })}
      />
      {scans && sellsForCash && <ItemSwitch id="settings-direct-barcode" setting="direct_barcode_scan_enabled" />}
      <ItemSwitch id="settings-stock-enabled" setting="stock_tracking_enabled" />
      <ItemSwitch id="settings-low-stock-dialog" setting="show_low_stock_dialog" />
      <GuardedSwitch id="settings-items-unit" setting="unit_conversion_enabled" refusal={t('items.unitsInUse')} />
      {hasUnits && <DefaultUnitRows />}
      <ItemSwitch id="settings-item-category" setting="item_category_enabled" />
      <ItemSwitch id="settings-party-item-rate" setting="party_wise_item_rate_enabled" />
      <ItemSwitch id="settings-wholesale-price" setting="wholesale_price_enabled" label={t('items.wholesale')} />
      <ItemSwitch id="settings-item-description" setting="item_description_enabled" />
      <TextRow
        indent
        id="settings-item-description-name"
        label={t('items.descriptionName')}
        setting={Queries.SETTING_ITEM_DESCRIPTION_VALUE}
        unset={t('common:columns.description')}
        maxLength={COLUMN_NAME_MAX_LENGTH}
        disabled={!hasDescription}
      />
      <ItemSwitch id="settings-itemwise-tax" setting="item_wise_tax_enabled" />
      <ItemSwitch id="settings-itemwise-discount" setting="line_item_discount_enabled" />
      <ItemSwitch id="settings-update-sale-price" setting="update_sale_price_from_txn_enabled" />
      <QuantityDecimalsRow />
    </>
  );
}

function DefaultUnitRows() {
  const { t } = useTranslation('settings');
  const { handleSwitchChange } = useSettingsModel();
  const isOn = useSwitch('default_unit_enabled');
  const unitId = unitIdOf(usePageValue(Queries.SETTING_ITEM_DEFAULT_UNIT_PRIMARY_UNIT_ID));
  const [choosing, setChoosing] = useState(false);
  return (
    <>
      <ItemSwitch
        id="settings-default-unit"
        setting="default_unit_enabled"
        onChange={(on) => {
          handleSwitchChange('default_unit_enabled', on);
          setChoosing(on);
        }}
      />
      {isOn && (
        <RowButton setting="default_unit_enabled" onClick={() => setChoosing(true)}>
          {t(unitId ? 'items.changeDefaultUnit' : 'items.addDefaultUnit')}
        </RowButton>
      )}
      {choosing && <DefaultUnitDialog onClose={() => setChoosing(false)} />}
    </>
  );
}

const DEFAULT_DECIMALS = '2';

function QuantityDecimalsRow() {
  const { t } = useTranslation('settings');
  const places = Number(usePageValue(Queries.SETTING_QUANTITY_DECIMAL) || DEFAULT_DECIMALS);
  return (
    <TextRow
      id="settings-quantity-decimals"
      setting={Queries.SETTING_QUANTITY_DECIMAL}
      unset={DEFAULT_DECIMALS}
      help={t('items.example', { value: (0).toFixed(places) })}
      filter={NumericFilters.whole(1, 5)}
    />
  );
}
