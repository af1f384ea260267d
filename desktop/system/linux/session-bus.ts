import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { DBusProxy, MessageBus } from 'dbus-native';

const { DBUS_SESSION_BUS_ADDRESS, XDG_RUNTIME_DIR } = process.env;
const socket = join(XDG_RUNTIME_DIR ?? '', 'bus');
const address = DBUS_SESSION_BUS_ADDRESS || (XDG_RUNTIME_DIR && existsSync(socket) ? `unix:path=${socket}` : undefined);

/** Desktop environments have a session bus; a bare window manager may not. */
export const hasSessionBus = address !== undefined;

let bus: Promise<MessageBus> | undefined;

export function sessionBus(): Promise<MessageBus> {
  bus ??= import('dbus-native').then(({ default: dbus }) => {
    const connected = dbus.sessionBus({ busAddress: address, plainValues: true, timeout: 5000 });
    connected.connection.on('error', () => {
      bus = undefined;
    });
    return connected;
  });
  return bus;
}

/** A service of the desktop, such as its notifications; rejects where there is none. */
export async function service(name: string, path: string): Promise<DBusProxy> {
  if (!hasSessionBus) throw new Error('The session has no bus');
  return (await sessionBus()).proxy(name, path);
}
