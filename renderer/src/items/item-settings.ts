import { toNum } from '@shared/format/lenient-numbers';
import type { UnitMappingRow } from '@shared/ipc/operations/items';
import { ITEM_SETTING_PRODUCT_AND_SERVICE, itemSettingType } from '@shared/items/item-types';
import { trackingConfig } from '@shared/items/tracking';
import { type FeatureName, isFeatureOn } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';
import { getter, isOne, raw, type SettingsMap, type StoredSetting } from '@shared/settings/stored-settings';
import { createUtilitySettings } from '@shared/settings/utility-settings';

export const showTypeSwitch = (settingType: number, lockedType?: number): boolean =>
  lockedType === undefined && settingType === ITEM_SETTING_PRODUCT_AND_SERVICE;

/** The settings that shape the item form. */
export function itemFormSwitches(settings: SettingsMap) {
  const utility = createUtilitySettings(settings);
  const isOn = (feature: FeatureName) => isFeatureOn(settings, feature);
  return {
    settingType: itemSettingType(settings[Queries.SETTING_ITEM_TYPE]),
    category: isOn('item_category_enabled'),
    description: isOn('item_description_enabled'),
    /** Empty unless the company has renamed the field. */
    descriptionLabel: raw(getter(settings), Queries.SETTING_ITEM_DESCRIPTION_VALUE).trim(),
    images: isOn('item_images_enabled'),
    stock: isOn('stock_tracking_enabled'),
    tax: isOn('item_wise_tax_enabled'),
    discount: isOn('line_item_discount_enabled'),
    cess: isOn('additional_cess_enabled'),
    wholesale: isOn('wholesale_price_enabled'),
    units: isOn('unit_conversion_enabled'),
    hsn: utility.getGSTEnabled(),
    hsnMandatory: utility.getGSTEnabled() && isOn('hsn_sac_mandatory'),
    tracking: trackingConfig(settings),
  };
}

export type ItemFormSwitches = ReturnType<typeof itemFormSwitches>;

export const unitIdOf = (stored: StoredSetting): number | null => (toNum(stored) > 0 ? toNum(stored) : null);

export const isDefaultUnitOn = (settings: SettingsMap): boolean =>
  isOne(getter(settings), Queries.SETTING_IS_ITEM_UNIT_ENABLED) &&
  isOne(getter(settings), Queries.SETTING_IS_ITEM_DEFAULT_UNIT_ENABLED);

type DefaultUnit = { baseUnitId: number } & Partial<UnitMappingRow>;

/** The unit that a new item starts with: the stored conversion, else the stored base unit alone. */
export function defaultUnitFor(settings: SettingsMap, conversions: readonly UnitMappingRow[]): DefaultUnit | null {
  if (!isDefaultUnitOn(settings)) return null;
  const mappingId = unitIdOf(settings[Queries.SETTING_ITEM_DEFAULT_UNIT_MAPPING_ID]);
  const baseUnitId = unitIdOf(settings[Queries.SETTING_ITEM_DEFAULT_UNIT_PRIMARY_UNIT_ID]);
  return conversions.find(({ id }) => id === mappingId) ?? (baseUnitId ? { baseUnitId } : null);
}

/** The settings that store a default unit, by their keys; null when there is none to store. */
export function defaultUnitRows(
  baseUnitId: number | null,
  conversion: UnitMappingRow | null,
): Record<string, string> | null {
  const primaryId = conversion?.baseUnitId ?? baseUnitId;
  if (!primaryId) return null;
  return {
    [Queries.SETTING_ITEM_DEFAULT_UNIT_PRIMARY_UNIT_ID]: String(primaryId),
    [Queries.SETTING_ITEM_DEFAULT_UNIT_SECONDARY_UNIT_ID]: String(conversion?.secondaryUnitId ?? 0),
    [Queries.SETTING_ITEM_DEFAULT_UNIT_MAPPING_ID]: String(conversion?.id ?? 0),
  };
}
