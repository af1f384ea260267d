import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Desktop, DesktopWindow, WindowOptions, WindowState } from '@desktop/types';
import { setDesktop } from '@main/desktop';
import { afterAll, vi } from 'vitest';

/** A per-user data folder of this test file's own. */
export function ownDataFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-test-'));
  process.argv = [
    ...process.argv.filter((argument) => !argument.startsWith('--user-data-dir=')),
    `--user-data-dir=${folder}`,
  ];
  afterAll(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

/** A window that remembers what was asked of it; `emit` plays the user. */
export function fakeWindow(options?: WindowOptions) {
  const listeners: Record<string, ((...args: unknown[]) => void)[]> = {};
  const current: WindowState = {
    normalBounds: { x: 10, y: 20, width: 900, height: 700 },
    maximized: false,
    fullScreen: false,
    visible: false,
    focused: false,
  };
  const becomes = (change: Partial<WindowState>) => vi.fn(async () => void Object.assign(current, change));
  const emit = (event: string, ...args: unknown[]) => {
    for (const listener of listeners[event] ?? []) listener(...args);
  };
  return {
    id: 1,
    destroyed: false,
    options,
    current,
    emit,
    /** Asks the window to close and answers whether it was held open. */
    askToClose(): boolean {
      const hold = vi.fn();
      emit('close', { hold });
      return hold.mock.calls.length > 0;
    },
    on(event, listener) {
      listeners[event] = [...(listeners[event] ?? []), listener as never];
    },
    post: vi.fn(),
    state: async () => ({ ...current }),
    contentSize: async () => ({ width: 900, height: 660 }),
    show: becomes({ visible: true }),
    focus: becomes({ focused: true }),
    maximize: becomes({ maximized: true }),
    reload: vi.fn(async () => {}),
    setBackgroundColor: vi.fn(),
    setTitleBar: vi.fn(() => true),
    popupMenu: vi.fn<DesktopWindow['popupMenu']>(),
    pressKeys: vi.fn(),
    openInspector: vi.fn(),
  } satisfies DesktopWindow & Record<string, unknown>;
}
type FakeWindow = ReturnType<typeof fakeWindow>;

/** Puts a desktop in place that remembers what was asked of it and answers questions as the test says. */
export function startFakeDesktop(changes: Partial<Desktop> = {}) {
  const windows: FakeWindow[] = [];
  const desktop = {
    platform: 'linux',
    release: '6.1',
    shellVersion: async () => null,
    hasMenuBar: false,
    prepareWindow: async () => {},
    takeInstanceLock: async () => true,
    setStartAtLogin: vi.fn(async () => {}),
    quit: vi.fn(),
    exit: vi.fn(async () => {}),
    relaunch: vi.fn(),
    onQuit: vi.fn(),
    onActivate: vi.fn(),
    onAllWindowsClosed: vi.fn(),
    onChildGone: vi.fn(),
    createWindow(options: WindowOptions) {
      windows.push(fakeWindow(options));
      return windows.at(-1)!;
    },
    windows: () => windows,
    ask: vi.fn<Desktop['ask']>(async () => ({ button: 0, checkboxChecked: false })),
    showError: vi.fn<Desktop['showError']>(async () => {}),
    chooseFile: async () => undefined,
    chooseSavePath: async () => undefined,
    setApplicationMenu: vi.fn<Desktop['setApplicationMenu']>(),
    createTray: vi.fn<Desktop['createTray']>(),
    notificationsSupported: () => true,
    notify: vi.fn<Desktop['notify']>(),
    openExternal: vi.fn<Desktop['openExternal']>(async () => {}),
    openPath: async () => {},
    showInFolder: async () => {},
    startDetached: vi.fn<Desktop['startDetached']>(async () => {}),
    prefersDark: async () => false,
    freeSpace: async () => 1e12,
    printers: async () => [],
    htmlToPdf: async () => new Uint8Array(),
    printHtml: async () => ({ printed: true }),
    printRaw: async () => {},
  } satisfies Desktop;
  setDesktop({ ...desktop, ...changes });
  return desktop;
}
