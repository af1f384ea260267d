import type { TrayOptions } from '../../types';
import { hasSessionBus, service, sessionBus } from './session-bus';

const WATCHER = 'org.kde.StatusNotifierWatcher';
const ITEM_PATH = '/StatusNotifierItem';
const MENU_PATH = '/MenuBar';

/** The panel draws the icon and its menu from these two objects. */
async function offer(options: TrayOptions): Promise<void> {
  const { defineInterface, Variant } = (await import('dbus-native')).default;
  const bus = await sessionBus();
  const constant = (type: string, value: unknown) => ({ type, value, access: 'read' as const });

  const choose = (id: number, event: string) => {
    if (event === 'clicked') options.menu[id - 1]?.click();
  };
  const entries = options.menu.map(({ label }, index) => [index + 1, { label }, []] as const);
  const menu = defineInterface({
    name: 'com.canonical.dbusmenu',
    properties: {
      Version: constant('u', 3),
      TextDirection: constant('s', 'ltr'),
      Status: constant('s', 'normal'),
      IconThemePath: constant('as', []),
    },
    methods: {
      GetLayout: {
        in: { parentId: 'i', recursionDepth: 'i', propertyNames: 'as' },
        out: { revision: 'u', layout: '(ia{sv}av)' },
        handler: () => ({
          revision: 1,
          layout: [0, { 'children-display': 'submenu' }, entries.map((entry) => new Variant('(ia{sv}av)', entry))],
        }),
      },
      GetGroupProperties: {
        in: { ids: 'ai', propertyNames: 'as' },
        out: { properties: 'a(ia{sv})' },
        handler: ({ ids }: { ids: number[] }) =>
          entries.filter(([id]) => ids.length === 0 || ids.includes(id)).map(([id, properties]) => [id, properties]),
      },
      // Panels send the single or the grouped form.
      AboutToShow: { in: { id: 'i' }, out: { needUpdate: 'b' }, handler: () => false },
      AboutToShowGroup: {
        in: { ids: 'ai' },
        out: { updatesNeeded: 'ai', idErrors: 'ai' },
        handler: () => ({ updatesNeeded: [], idErrors: [] }),
      },
      Event: {
        in: { id: 'i', eventId: 's', data: 'v', timestamp: 'u' },
        handler: ({ id, eventId }: { id: number; eventId: string }) => choose(id, eventId),
      },
      EventGroup: {
        in: { events: 'a(isvu)' },
        out: { idErrors: 'ai' },
        handler: ({ events }: { events: [number, string][] }) => {
          for (const [id, eventId] of events) choose(id, eventId);
          return [];
        },
      },
    },
    signals: { LayoutUpdated: { args: { revision: 'u', parent: 'i' } } },
  });

  const item = defineInterface({
    name: 'org.kde.StatusNotifierItem',
    properties: {
      Category: constant('s', 'ApplicationStatus'),
      Id: constant('s', 'borvik'),
      Title: constant('s', options.tooltip),
      Status: constant('s', 'Active'),
      WindowId: constant('i', 0),
      IconName: constant('s', options.icon),
      ToolTip: constant('(sa(iiay)ss)', ['', [], options.tooltip, '']),
      ItemIsMenu: constant('b', false),
      Menu: constant('o', MENU_PATH),
    },
    methods: { Activate: { in: { x: 'i', y: 'i' }, handler: () => options.click() } },
  });

  await bus.export(MENU_PATH, menu);
  await bus.export(ITEM_PATH, item);
}

/** Shows the icon in the desktop's panel, also in one that starts later; without a panel there is no tray. */
export async function createTray(options: TrayOptions): Promise<void> {
  if (!hasSessionBus) return;
  await offer(options);
  const bus = await sessionBus();
  const register = async () => {
    const watcher = await service(WATCHER, '/StatusNotifierWatcher');
    await watcher.RegisterStatusNotifierItem(bus.name);
  };
  const daemon = await service('org.freedesktop.DBus', '/org/freedesktop/DBus');
  daemon.$on('NameOwnerChanged', (name: string, _old: string, owner: string) => {
    if (name === WATCHER && owner) register().catch(() => undefined);
  });
  await register();
}
