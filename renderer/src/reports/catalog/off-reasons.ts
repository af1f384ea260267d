import type { FeatureName } from '@shared/settings/feature-switches';
import { gstSwitchPatch } from '@shared/settings/gst-switch';
import { Queries } from '@shared/settings/keys';
import { isOne, type SettingReader } from '@shared/settings/stored-settings';

/** Why a report is switched off. Its text stands under its key in the group `off`. */
export interface ReportOffReason {
  key: string;
  /** The settings page that holds the switch. */
  settingsHref: string;
  /** The settings that turn the report on, where one press may do that. */
  enable?: Partial<Record<FeatureName, string>>;
  /** The text key of the button that saves them. */
  enableLabel?: string;
}

const reason = (key: string, page: string, enable?: ReportOffReason['enable']): ReportOffReason => ({
  key,
  settingsHref: `/settings/${page}`,
  ...(enable && { enable, enableLabel: `offEnable.${key}` }),
});

const REPORT_OFF_REASONS = {
  paymentTerms: reason('paymentTerms', 'parties', { payment_terms_enabled: '1' }),
  partyGroups: reason('partyGroups', 'parties'),
  gst: reason('gst', 'taxes', gstSwitchPatch(true)),
  stock: reason('stock', 'items'),
  serial: reason('serial', 'items'),
  batch: reason('batch', 'items'),
  itemCategory: reason('itemCategory', 'items'),
  stockCategory: reason('stockCategory', 'items'),
  discount: reason('discount', 'transactions/amounts'),
  tax: reason('tax', 'taxes', { transaction_tax_enabled: '1' }),
  orders: reason('orders', 'transactions/other'),
  otherIncome: reason('otherIncome', 'transactions/other'),
} as const;

export type OffReasonKey = keyof typeof REPORT_OFF_REASONS;

export const reportOffReason = (key: OffReasonKey): ReportOffReason => REPORT_OFF_REASONS[key];

export interface ReportSwitches {
  feature(name: FeatureName): boolean;
  setting: SettingReader;
}

type ReportRule = (switches: ReportSwitches) => boolean;

const anyFeature =
  (...names: FeatureName[]): ReportRule =>
  ({ feature }) =>
    names.some((name) => feature(name));

const itemsAndStock: ReportRule = ({ feature, setting }) =>
  isOne(setting, Queries.SETTING_ITEM_ENABLED) && feature('stock_tracking_enabled');

const taxEnabled: ReportRule = ({ setting }) =>
  isOne(setting, Queries.SETTING_TAX_ENABLED) || isOne(setting, Queries.SETTING_ITEMWISE_TAX_ENABLED);

/** When the reports of each reason are on. */
export const ON_WHEN: Record<OffReasonKey, ReportRule> = {
  paymentTerms: anyFeature('payment_terms_enabled'),
  partyGroups: anyFeature('party_group_enabled'),
  gst: anyFeature('gst_enabled'),
  stock: itemsAndStock,
  serial: anyFeature('serial_tracking_enabled'),
  batch: anyFeature(
    'mrp_enabled',
    'batch_enabled',
    'expiry_date_enabled',
    'mfg_date_enabled',
    'serial_no_enabled',
    'item_size_enabled',
  ),
  itemCategory: anyFeature('item_category_enabled'),
  stockCategory: ({ feature }) => feature('stock_tracking_enabled') && feature('item_category_enabled'),
  discount: anyFeature('transaction_discount_enabled', 'line_item_discount_enabled'),
  tax: taxEnabled,
  orders: anyFeature('order_form_enabled'),
  otherIncome: anyFeature('other_income_enabled'),
};
