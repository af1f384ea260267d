/** Ids that do not follow from the setting's key. */
const ID_OVERRIDES: Readonly<Record<string, string | undefined>> = {
  multi_firm_enabled: 'settings-multi-firm',
  enable_previous_balance: 'settings-previous-balance',
  party_numbering_enabled: 'settings-party-code',
  party_group_enabled: 'settings-party-grouping',
  party_shipping_address_enabled: 'settings-party-shipping',
  tin_number_enabled: 'settings-party-tin',
  party_credit_limit_enabled: 'settings-party-credit',
  payment_reminder_enabled: 'settings-party-reminder',
  additional_cess_enabled: 'settings-additional-cess',
};

/** The element id of a setting's control, by which search and links find it on the page. */
export const settingControlId = (key: string): string =>
  ID_OVERRIDES[key] ?? `settings-${key.toLowerCase().replace(/[^a-z0-9]+/g, '-')}`;
