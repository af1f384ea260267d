import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { DesktopWindow, WindowOptions } from '@desktop/types';
import { appDir } from '@main/app-folders';
import { decode, encode } from '@shared/ipc/codec';
import type { MessageToCore, MessageToWindow, WindowMessages } from '@shared/ipc/messages';
import { answerRequest } from './registry';
import { raisedText } from './result';

type Listener = (...args: unknown[]) => void;

const listeners = new Map<string, Listener>();

/** Takes the one-way messages of this name from every window. */
export function onWindowMessage<Name extends keyof WindowMessages>(
  name: Name,
  listener: (...args: WindowMessages[Name]) => void,
): void {
  listeners.set(name, listener as Listener);
}

const post = (window: DesktopWindow, message: MessageToWindow): void => window.post(encode(message));

/** Takes what a window's bridge sends: a request is answered, a one-way message goes to its listener. */
async function receive(text: string, window: DesktopWindow): Promise<void> {
  const { id, name, args } = decode(text) as MessageToCore;
  if (id === undefined) {
    listeners.get(name)?.(...args);
    return;
  }
  try {
    post(window, { id, value: await answerRequest(name, args, window.id) });
  } catch (error) {
    post(window, { id, error: raisedText(error) });
  }
}

/** The window's end of the bridge, for the window that is created with it. */
export const windowChannel = (): WindowOptions['channel'] => ({
  script: readFileSync(join(appDir, 'build', 'bridge.js'), 'utf8'),
  receive,
});
