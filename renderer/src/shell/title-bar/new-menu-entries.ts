import type { AccessCheck } from '@renderer/foundation/rights/access';
import type { FeatureName } from '@shared/settings/feature-switches';

interface NewMenuEntry {
  id: string;
  /** A key of the common texts. */
  labelKey: string;
  route: string;
  shortcut: string;
  check: AccessCheck;
  /** The switch that must be on as well. */
  feature?: FeatureName;
}

const entry = (id: string, route: string, shortcut: string, resource: string, feature?: FeatureName): NewMenuEntry => ({
  id,
  labelKey: `shell.new.${id}`,
  route,
  shortcut,
  check: { resource, action: 'add' },
  feature,
});

const NEW_MENU_ENTRIES: readonly NewMenuEntry[] = [
  entry('sale', '/sale/invoices/new', 'Alt+S', 'SALE'),
  entry('purchase', '/purchase/bills/new', 'Alt+P', 'PURCHASE'),
  entry('paymentIn', '/payments/receive/new', 'Alt+I', 'PAYMENT_IN'),
  entry('paymentOut', '/payments/make/new', 'Alt+O', 'PAYMENT_OUT'),
  entry('expense', '/expenses/new', 'Alt+E', 'EXPENSES'),
  entry('party', '/parties/new', 'Alt+N', 'PARTY'),
  entry('item', '/items/new', 'Alt+A', 'ITEM', 'item_enabled'),
];

export const NEW_MENU_CHECKS: Readonly<Record<string, AccessCheck>> = Object.fromEntries(
  NEW_MENU_ENTRIES.map(({ id, check }) => [id, check]),
);

export const visibleNewMenuEntries = (
  allowed: Readonly<Record<string, boolean>>,
  featureOn: (name: FeatureName) => boolean,
): NewMenuEntry[] => NEW_MENU_ENTRIES.filter(({ id, feature }) => allowed[id] && (!feature || featureOn(feature)));
