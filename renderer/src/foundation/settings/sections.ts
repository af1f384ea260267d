import type { OperationName } from '@shared/ipc/catalogue';

interface SettingsSubPage {
  id: string;
  labelKey: string;
}

interface SettingsSection extends SettingsSubPage {
  subs?: readonly SettingsSubPage[];
  /** The sub-page that opens for a section that has no page of its own. */
  defaultSub?: string;
  /** The request whose right the user needs to see the section. */
  channel?: OperationName;
}

/** A page of the settings. */
export interface SettingsLocation {
  section: string;
  sub?: string;
}

const page = (id: string, label = id): SettingsSubPage => ({ id, labelKey: `settings:page.sections.${label}` });

export const SETTINGS_SECTIONS: readonly SettingsSection[] = [
  page('general'),
  page('business'),
  page('firms'),
  { ...page('taxes'), channel: 'TAX_RATES_GET_LIST' },
  page('items'),
  page('parties'),
  { ...page('transactions'), subs: [page('amounts'), page('other', 'otherTransactions')] },
  { ...page('numbering'), channel: 'PREFIX_GET_SETTINGS' },
  {
    ...page('print'),
    subs: [
      page('layout', 'printLayout'),
      page('theme', 'printTheme'),
      page('header', 'printHeader'),
      page('columns', 'printColumns'),
      page('footer', 'printFooter'),
      page('thermal', 'printThermal'),
      page('printers', 'printPrinters'),
    ],
    defaultSub: 'layout',
  },
  { ...page('users'), subs: [page('roles')], channel: 'URP_USERS_GET_LIST' },
  page('security'),
  page('backup'),
  page('appearance'),
  { ...page('activity-log', 'activity'), channel: 'URP_ACTIVITY_LOG_GET' },
];

export const DEFAULT_SETTINGS_LOCATION: SettingsLocation = { section: 'general' };

/** The values of the query parameter `tab` in addresses of earlier versions. */
const LEGACY_TAB_LOCATION: Readonly<Record<string, SettingsLocation>> = {
  general: { section: 'general' },
  taxes: { section: 'taxes' },
  items: { section: 'items' },
  parties: { section: 'parties' },
  transactions: { section: 'transactions' },
  print: { section: 'print', sub: 'layout' },
  users: { section: 'users' },
  activity: { section: 'activity-log' },
};

const LEGACY_PATHS: Readonly<Record<string, SettingsLocation>> = {
  '/settings/roles': { section: 'users', sub: 'roles' },
  '/settings/activity': { section: 'activity-log' },
};

export const settingsSection = (id: string | undefined): SettingsSection | undefined =>
  SETTINGS_SECTIONS.find((section) => section.id === id);

export const settingsPath = ({ section, sub }: SettingsLocation): string =>
  `/settings/${section}${sub ? `/${sub}` : ''}`;

export const sameLocation = (one: SettingsLocation, other: SettingsLocation): boolean =>
  settingsPath(one) === settingsPath(other);

/** Where a section begins. */
const firstPage = ({ id, defaultSub }: SettingsSection): SettingsLocation => ({ section: id, sub: defaultSub });

export const allSettingsLocations = (): SettingsLocation[] =>
  SETTINGS_SECTIONS.flatMap(({ id, subs = [], defaultSub }) => [
    ...(defaultSub ? [] : [{ section: id }]),
    ...subs.map((sub) => ({ section: id, sub: sub.id })),
  ]);

const withoutSlashes = (path: string): string => path.replace(/\/+$/, '');

/** The page that a path names, if it names one. */
export function parseSettingsPath(path: string): SettingsLocation | undefined {
  const named = `/${withoutSlashes(path).replace(/^\/+/, '')}`;
  return allSettingsLocations().find((location) => settingsPath(location) === named);
}

/** Where to go from a path that names no page, such as one of an earlier version. */
export function settingsRedirect(path: string, query = ''): string | undefined {
  const asked = withoutSlashes(path);
  if (parseSettingsPath(asked)) return undefined;
  const section = settingsSection(asked.split('/')[2]);
  const tab = asked === '/settings' ? new URLSearchParams(query).get('tab') : null;
  return settingsPath(
    (tab !== null && Object.hasOwn(LEGACY_TAB_LOCATION, tab) && LEGACY_TAB_LOCATION[tab]) ||
      (Object.hasOwn(LEGACY_PATHS, asked) && LEGACY_PATHS[asked]) ||
      (section && firstPage(section)) ||
      DEFAULT_SETTINGS_LOCATION,
  );
}

/** Whether the window is still where the redirect was worked out; the user may have left by then. */
export function settingsRedirectStillDue(target: string, hash: string): boolean {
  const [path = '', query = ''] = hash.replace(/^#/, '').split(/\?(.*)/s);
  const asked = path.startsWith('/') ? path : `/${path}`;
  return /^\/settings(\/|$)/.test(asked) && settingsRedirect(asked, query) === target;
}
