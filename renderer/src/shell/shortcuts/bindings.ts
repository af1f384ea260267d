import type { CatalogueName, NamedChannel } from '@shared/ipc/catalogue';
import type { FeatureName } from '@shared/settings/feature-switches';

export type ShortcutTarget = { kind: 'route'; route: string } | { kind: 'reports-menu' } | { kind: 'calculator' };

interface ShortcutBinding {
  target: ShortcutTarget;
  /** The module that must be switched on. */
  feature?: FeatureName;
  /** The request that the user must be allowed to make. */
  channel?: CatalogueName | NamedChannel;
  indiaOnly?: boolean;
}

const to = (route: string): ShortcutTarget => ({ kind: 'route', route });

/** What the keys open, anywhere in the application frame. */
export const APP_SHORTCUT_BINDINGS: Readonly<Record<string, ShortcutBinding>> = {
  'Alt+S': { target: to('/sale/invoices/new'), channel: 'SALE_GET_LIST' },
  'Alt+P': { target: to('/purchase/bills/new'), channel: 'PURCHASE_GET_LIST' },
  'Alt+I': { target: to('/payments/receive/new') },
  'Alt+O': { target: to('/payments/make/new') },
  'Alt+E': { target: to('/expenses/new'), channel: 'EXPENSE_GET_LIST' },
  'Alt+N': { target: to('/parties/new'), channel: 'parties:getList' },
  'Alt+A': { target: to('/items/new'), channel: 'ITEMS_GET_LIST' },
  'Alt+F': { target: to('/orders/new?type=sale'), feature: 'order_form_enabled', channel: 'ORDERS_GET_LIST' },
  'Alt+G': { target: to('/orders/new?type=purchase'), feature: 'order_form_enabled', channel: 'ORDERS_GET_LIST' },
  'Alt+D': {
    target: to('/sale/delivery-challan/new'),
    feature: 'delivery_challan_enabled',
    channel: 'CHALLANS_GET_LIST',
  },
  'Alt+M': { target: to('/sale/estimates/new'), feature: 'estimate_enabled', channel: 'ESTIMATES_GET_LIST' },
  'Alt+R': { target: to('/sale/returns/new'), feature: 'credit_note_enabled', channel: 'SALE_RETURN_GET_LIST' },
  'Alt+L': { target: to('/purchase/returns/new'), feature: 'debit_note_enabled', channel: 'PURCHASE_RETURN_GET_LIST' },
  'Alt+B': { target: to('/cash-bank/bank-accounts/new'), channel: 'BANK_ACCOUNT_GET_LIST' },
  'Alt+Q': { target: to('/other-income/new'), feature: 'other_income_enabled', channel: 'INCOME_GET_LIST' },
  'Alt+J': { target: to('/cash-bank/party-to-party-transfers?new=1') },
  'Shift+H': { target: to('/') },
  'Shift+P': { target: to('/parties'), channel: 'parties:getList' },
  'Shift+I': { target: to('/items'), channel: 'ITEMS_GET_LIST' },
  'Shift+R': { target: { kind: 'reports-menu' } },
  'Shift+B': { target: to('/cash-bank/bank-accounts'), channel: 'BANK_ACCOUNT_GET_LIST' },
  'Shift+C': { target: to('/cash-bank/cash-in-hand'), channel: 'CASH_IN_HAND_GET' },
  'Shift+E': { target: to('/expenses'), channel: 'EXPENSE_GET_LIST' },
  'Shift+N': { target: to('/other-income'), channel: 'INCOME_GET_LIST' },
  'Shift+O': { target: to('/orders?type=sale'), feature: 'order_form_enabled', channel: 'ORDERS_GET_LIST' },
  'Shift+S': { target: to('/sale/estimates'), feature: 'estimate_enabled', channel: 'ESTIMATES_GET_LIST' },
  'Shift+U': { target: to('/cash-bank/cheques'), channel: 'CHEQUE_GET_LIST' },
  'Shift+1': { target: to('/settings/general') },
  'Shift+2': { target: to('/print-center') },
  'Shift+3': { target: { kind: 'calculator' } },
  'Shift+4': { target: to('/more/refer-and-earn'), indiaOnly: true },
  F12: { target: to('/shortcuts') },
};

/** What decides whether a shortcut may run now. */
export interface Availability {
  featureOn: (name: FeatureName) => boolean;
  canCall: (operation?: string) => boolean;
  isIndia: () => boolean;
}

export const isBindingAvailable = (
  { feature, channel, indiaOnly }: ShortcutBinding,
  { featureOn, canCall, isIndia }: Availability,
): boolean => (!feature || featureOn(feature)) && (!indiaOnly || isIndia()) && canCall(channel);
