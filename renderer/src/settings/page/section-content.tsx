/*
 * Turns the path of a settings page into the React element that fills it, by a plain lookup in one
 * table. The paths are matched whole, so a section and its sub-page are separate entries, and no
 * entry stands in for another. '/settings/transactions' has content of its own, for example, while
 * '/settings/print' has none and must be reached through a sub-page such as
 * '/settings/print/layout'.
 */
import type { ComponentType } from 'react';
import { PasscodeSettings } from '../passcodes/passcode-settings';
import { PrintColumnSettings } from '../print/print-column-settings';
import { PrintFooterSettings } from '../print/print-footer-settings';
import { PrintHeaderSettings } from '../print/print-header-settings';
import { PrintLayoutSettings } from '../print/print-layout-settings';
import { PrintThemeSettings } from '../print/print-theme-settings';
import { PrinterSettingsPage } from '../print/printer-settings-page';
import { ThermalPrintSettings } from '../print/thermal-settings';
import { AmountsSection } from '../sections/amounts-section';
import { AppearanceSection } from '../sections/appearance-section';
import { BackupSection } from '../sections/backup-section';
import { BusinessSection } from '../sections/business-section';
import { FirmsSection } from '../sections/firms-section';
import { GeneralSection } from '../sections/general-section';
import { ItemsSection } from '../sections/items-section';
import { NumberingSection } from '../sections/numbering-section';
import { OtherTransactionsSection } from '../sections/other-transactions-section';
import { PartiesSection } from '../sections/parties-section';
import { TaxesSection } from '../sections/taxes-section';
import { TransactionFormSection } from '../sections/transaction-form-section';
import { ActivityLog } from '../users/activity-log';
import { RolePermissions } from '../users/role-permissions';
import { UserManagement } from '../users/user-management';

/** What each page of the settings shows. */
const CONTENTS: Readonly<Record<string, ComponentType>> = {
  '/settings/general': GeneralSection,
  '/settings/business': BusinessSection,
  '/settings/firms': FirmsSection,
  '/settings/taxes': TaxesSection,
  '/settings/items': ItemsSection,
  '/settings/parties': PartiesSection,
  '/settings/transactions': TransactionFormSection,
  '/settings/transactions/amounts': AmountsSection,
  '/settings/transactions/other': OtherTransactionsSection,
  '/settings/numbering': NumberingSection,
  '/settings/print/layout': PrintLayoutSettings,
  '/settings/print/theme': PrintThemeSettings,
  '/settings/print/header': PrintHeaderSettings,
  '/settings/print/columns': PrintColumnSettings,
  '/settings/print/footer': PrintFooterSettings,
  '/settings/print/thermal': ThermalPrintSettings,
  '/settings/print/printers': PrinterSettingsPage,
  '/settings/users': UserManagement,
  '/settings/users/roles': RolePermissions,
  '/settings/security': PasscodeSettings,
  '/settings/backup': BackupSection,
  '/settings/appearance': AppearanceSection,
  '/settings/activity-log': ActivityLog,
};

/**
 * A plain function, not a component: the element it returns has the page's own type. When the path
 * changes at the same place in the tree, React therefore unmounts the old page with its local
 * state and mounts the new one.
 */
export function sectionContent(path: string) {
  // The path must be a key of CONTENTS, since React cannot render an undefined type. The capital
  // letter matters too: JSX would take a lowercase name for an HTML tag.
  const Content = CONTENTS[path]!;
  return <Content />;
}
