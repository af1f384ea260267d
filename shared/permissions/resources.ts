import { Queries, type SettingKey } from '../settings/keys';
import { resources } from './resource-list';

/** In the order in which the editor of a role's rights shows them. */
const categories = [
  'Transactions',
  'Cash_And_Bank',
  'Online_Store',
  'Reports',
  'Settings_Categories',
  'Parties',
  'Items',
  'eWay_Bill',
  'Home_Screen_Cards',
  'Profile',
  'Company',
  'Backup_And_Restore',
  'Utilities',
  'General_Settings',
  'Transaction_Settings',
  'Party_Settings',
  'Item_Settings',
  'Transaction_SMS_Settings',
  'Payment_Reminder_Settings',
  'Invoice_Print_Settings',
  'Taxes_And_Gst_Settings',
  'Auto_Sync_Settings',
  'User_Management_Settings',
  'Auto_Sync',
  'Action',
] as const;

type ResourceCategory = (typeof categories)[number];
export type ResourceName = (typeof resources)[number]['name'];

export interface Resource {
  id: number;
  category: ResourceCategory;
  name: ResourceName;
  /** The setting that the resource stands for. */
  settingsKey?: SettingKey;
}

const settingKeys: Readonly<Record<string, SettingKey | undefined>> = Queries;

/** A resource that stands for one setting has its name. */
const list = resources.map((resource): Resource => ({ ...resource, settingsKey: settingKeys[resource.name] }));

const settingCategories: readonly string[] = categories.filter((category) => category.endsWith('_Settings'));

export const UrpResourceCategory = {
  list: categories,
  /** Whether the resources of a category stand for one setting each. */
  isSettingResource: (category: string): boolean => settingCategories.includes(category),
};

export const UrpResourceConstants = {
  ...(Object.fromEntries(list.map((resource) => [resource.name, resource])) as Record<ResourceName, Resource>),
  getList: (): readonly Resource[] => list,
};
