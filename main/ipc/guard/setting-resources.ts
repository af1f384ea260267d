/*
 * Finds the permission resource that a settings key belongs to. The lookup map is built once at
 * load from two sources, the hand-written names below and the settings keys that the resources
 * carry themselves. A key is first translated through UI_SETTING_V8_KEYS and then looked up; one
 * that neither source knows gives undefined, which the caller has to handle.
 */
import { type ResourceName, UrpResourceConstants } from '@shared/permissions/resources';
import { UI_SETTING_V8_KEYS } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';

/**
 * Matches the stored keys, not the names of the constants, so a new key that fits a pattern is
 * covered without an edit here. Patterns must not have the g flag, which would carry the match
 * position from one key to the next.
 */
const keysLike = (pattern: RegExp): string[] => Object.values<string>(Queries).filter((key) => pattern.test(key));

/** The resources that carry no settings key, and the settings that their names speak of. */
const NAMED_SETTINGS = {
  SETTING_DELIVERY_CHALLAN_GOODS_RETURN: ['BORVIK.DELIVERYCHALLANRETURNENABLED'],
  SETTING_MULTI_FIRM: [Queries.SETTING_MULTIFIRM_ENABLED],
  SETTING_BACKUP: [Queries.SETTING_AUTO_BACKUP_ENABLED, Queries.SETTING_AUTO_BACKUP_DURATION_DAYS],
  SETTING_DUE_DATE_AND_PAYMENT_TERM_ENABLED: [Queries.SETTING_PAYMENT_TERM_ENABLED],
  SETTING_ENABLE_INCLUSIVE_TAX_ON_TXN: [Queries.SETTING_ENABLE_INCLUSIVE_EXCLUSIVE_TAX_ON_TRANSACTION],
  SETTING_ITEM_RATE_TAX_ON_INWARD_TXN_INCLUSIVE: [Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN],
  SETTING_ITEM_RATE_TAX_ON_OUTWARD_TXN_INCLUSIVE: [Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN],
  SETTING_PO_DATE_ENABLED: [Queries.SETTING_PO_DETAILS_ENABLED],
  SETTING_ITEM_DEFAULT_UNIT: keysLike(/^BORVIK\.ITEMDEFAULTUNIT/),
  SETTING_PRINT_ACKNOWLEDGEMENT: [Queries.SETTING_PRINT_ACKNOWLEDGMENT],
  SETTING_TXN_THERMAL_THEME: [Queries.SETTING_THERMAL_PRINTER_THEME],
  SETTING_DEFAULT_THERMAL_PRINTER: [Queries.SETTING_DEFAULT_THERMAL_PRINTER_ADDRESS],
  SETTING_TERMS_AND_CONDITION: keysLike(/TERMSANDCONDITIONS$/),
  SETTING_CHANGE_TRANSACTION_NAMES: keysLike(/^BORVIK\.CUSTOMNAMEFOR/),
  SETTING_COMPOSITE_SCHEME_ENABLED: [Queries.SETTING_IS_COMPOSITE_SCHEME_ENABLED, Queries.SETTING_COMPOSITE_USER_TYPE],
} satisfies Partial<Record<ResourceName, string[]>>;

/**
 * The resources' own keys come second, so they win if a key is in both lists.
 */
const RESOURCE_OF_KEY = new Map<string, ResourceName>([
  ...Object.entries(NAMED_SETTINGS).flatMap(([name, keys]) => keys.map((key) => [key, name as ResourceName] as const)),
  ...UrpResourceConstants.getList().flatMap(({ settingsKey, name }) =>
    settingsKey ? [[settingsKey, name] as const] : [],
  ),
]);

/** The right that a setting has of its own, under whichever of its two names it is written. */
export const resourceOfSetting = (key: string): ResourceName | undefined =>
  RESOURCE_OF_KEY.get(UI_SETTING_V8_KEYS[key] ?? key);
