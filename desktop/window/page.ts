import { randomUUID } from 'node:crypto';
import { deflateRawSync } from 'node:zlib';
import type { Protocol } from 'devtools-protocol';
import type { CDPSession } from 'puppeteer-core';
import type { KeyStroke, WindowEvents } from '../types';
import type { Answer } from './built-files';
import { connectPage, createDelivery } from './in-page/channel';
import { createLayers } from './in-page/layer';
import { recall } from './in-page/recall';
import { watchPage } from './in-page/watch';

/** The isolated world in which the desktop's functions run, apart from the page's own scripts. */
const WORLD = 'desktop';

/** Messages of this length or more arrive faster when the page fetches them, packed. */
const LONG_MESSAGE = 64 * 1024;

/** How the browser answers a call whose page was loaded anew meanwhile. */
const PAGE_IS_GONE = /navigated or closed|Cannot find context/;

export interface PageOptions {
  address: string;
  /** Set on every answer. */
  headers: Record<string, string>;
  /** Serves a path of the page's origin; paths that it does not answer go to the network. */
  answer(path: string): Promise<Answer | undefined>;
  mayNavigate(url: string): boolean;
  /** Runs before the page's own script and is given the channel to the core. */
  channelScript: string;
  backgroundColor: string;
  /** What the page had in its own storage when its window was last closed, as JSON. */
  memory?: string;
}

/** What the page tells the desktop: its messages to the core, its loads, and what the user does to the window. */
export interface PageListeners {
  message(text: string): void;
  load(): void;
  /** Called before the page is closed or left; answers whether that is allowed. */
  leave(): boolean;
  event(name: keyof WindowEvents, ...details: unknown[]): void;
}

function keyEventOf(stroke: KeyStroke): Protocol.Input.DispatchKeyEventRequest {
  const { key, alt, shift, control, meta, isUp, repeat, code, keyCode } = stroke;
  // Ctrl with Alt is AltGr, which types characters on many keyboards.
  const writes = [...key].length === 1 && !meta && control === alt;
  const isModifier = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta'].includes(key);
  const text = key === 'Enter' ? '\r' : writes ? key : undefined;
  return {
    type: isUp ? 'keyUp' : text ? 'keyDown' : 'rawKeyDown',
    key,
    text: isUp ? undefined : text,
    code,
    windowsVirtualKeyCode: keyCode,
    modifiers: Number(alt) + 2 * Number(control) + 4 * Number(meta) + 8 * Number(shift),
    autoRepeat: repeat,
    location: isModifier ? 0 : 1,
  };
}

const asHeaders = (headers: Record<string, string>): Protocol.Fetch.HeaderEntry[] =>
  Object.entries(headers).map(([name, value]) => ({ name, value }));

/** The page in a window: it is served, watched and called from here. */
export class Page {
  readonly session: CDPSession;
  readonly #options: PageOptions;
  readonly #listeners: PageListeners;
  readonly #eventNames = { fromPage: randomUUID(), toPage: randomUUID() };
  #frameId = '';
  #contextId: number | undefined;
  #whenReady: (() => void)[] = [];
  #whenPrepared: Promise<unknown> | undefined;
  /** The long messages that the page is about to fetch, each by a path of its own. */
  readonly #longMessages = new Map<string, string>();
  /** Where the page is about to go. */
  #nextAddress: string | undefined;

  private constructor(session: CDPSession, options: PageOptions, listeners: PageListeners) {
    this.session = session;
    this.#options = options;
    this.#listeners = listeners;
  }

  /** Takes the page over and opens the program's own address in it. */
  static async open(session: CDPSession, options: PageOptions, listeners: PageListeners): Promise<Page> {
    const page = new Page(session, options, listeners);
    await page.#open();
    return page;
  }

  async #open(): Promise<void> {
    const { session } = this;
    const { address, channelScript, backgroundColor, memory } = this.#options;
    session.on('Fetch.requestPaused', (request) => void this.#answer(request).catch(() => undefined));
    session.on('Runtime.executionContextCreated', ({ context }) => {
      if (context.name !== WORLD || context.auxData?.frameId !== this.#frameId) return;
      this.#contextId = context.id;
      for (const ready of this.#whenReady.splice(0)) ready();
    });
    session.on('Runtime.executionContextDestroyed', ({ executionContextId }) => {
      if (executionContextId === this.#contextId) this.#contextId = undefined;
    });
    session.on('Runtime.bindingCalled', ({ executionContextId, payload }) => {
      if (executionContextId === this.#contextId) this.#hear(payload);
    });
    session.on('Page.frameRequestedNavigation', ({ frameId, url }) => {
      if (frameId === this.#frameId) this.#nextAddress = url;
    });
    session.on('Page.frameClearedScheduledNavigation', ({ frameId }) => {
      if (frameId === this.#frameId) this.#nextAddress = undefined;
    });
    session.on('Page.javascriptDialogOpening', ({ type }) => {
      if (type !== 'beforeunload') return;
      // The page goes elsewhere, or the window is closed.
      const accept = this.#nextAddress ? this.#options.mayNavigate(this.#nextAddress) : this.#listeners.leave();
      void session.send('Page.handleJavaScriptDialog', { accept }).catch(() => undefined);
    });

    const names = JSON.stringify(this.#eventNames);
    const inWorld = `{
      let isOpen = () => false;
      (${watchPage})(${JSON.stringify(this.#eventNames.fromPage)}, () => isOpen());
      const layers = (${createLayers})();
      isOpen = layers.isOpen;
      globalThis.showLayer = layers.show;
      globalThis.deliver = (${createDelivery})(${names});
    }`;
    const inPage = `(${connectPage})(${JSON.stringify(address)}, ${names}, (desktopChannel) => {${channelScript}\n});`;

    const { targetInfo } = await session.send('Target.getTargetInfo');
    this.#frameId = targetInfo.targetId;
    await session.send('Fetch.enable', { patterns: [{ urlPattern: '*' }] });
    const recalling =
      memory &&
      session.send('Page.addScriptToEvaluateOnNewDocument', {
        source: `(${recall})(${JSON.stringify(address)}, ${memory});`,
      });
    this.#whenPrepared = Promise.all([
      recalling,
      session.send('Page.enable'),
      this.setBackgroundColor(backgroundColor),
      session.send('Runtime.enable'),
      session.send('Runtime.addBinding', { name: 'tellDesktop', executionContextName: WORLD }),
      session.send('Page.addScriptToEvaluateOnNewDocument', { source: inWorld, worldName: WORLD }),
      session.send('Page.addScriptToEvaluateOnNewDocument', { source: inPage }),
      // Everything that a page can ask for is refused, except to put a text on the clipboard.
      session.send('Browser.grantPermissions', {
        origin: new URL(address).origin,
        permissions: ['clipboardSanitizedWrite'],
      }),
    ]);
    // The browser starts a process for the new page meanwhile; the page itself waits for what must run before it.
    const navigate = () => session.send('Page.navigate', { url: address });
    let opened = navigate();
    await this.#whenPrepared;
    session.on('Page.loadEventFired', () => void this.#loaded());
    session.on('Page.frameStoppedLoading', ({ frameId }) => {
      if (frameId === this.#frameId) void this.#loadIfStopped().catch(() => undefined);
    });
    // Escape may also come before there is anything to stop but the way to the page.
    while ((await opened).errorText === 'net::ERR_ABORTED') opened = navigate();
    if (recalling) this.#removeOnceLoaded(await recalling);
    // No way back leads to the blank page that the window opened with.
    await session.send('Page.resetNavigationHistory').catch(() => undefined);
  }

  /** Called when the page has replaced the blank one, whose own load may end late and must not count. */
  #removeOnceLoaded(script: Protocol.Page.AddScriptToEvaluateOnNewDocumentResponse): void {
    const { session } = this;
    session.once('Page.loadEventFired', () => {
      session.send('Page.removeScriptToEvaluateOnNewDocument', script).catch(() => undefined);
    });
  }

  async #loaded(): Promise<void> {
    this.#nextAddress = undefined;
    // Fakes a user gesture: without one the browser closes the page without asking.
    await this.#evaluate('0', { userGesture: true }).catch(() => undefined);
    this.#listeners.load();
  }

  /**
   * To the browser Escape means "Stop loading", until the page has drawn something and hears the key first. A page that
   * was stopped is complete without ever having been loaded; one that fails has been loaded, and stays.
   */
  async #loadIfStopped(): Promise<void> {
    const isStopped = "document.readyState === 'complete' && performance.timing.loadEventStart === 0";
    // The blank page gives way to the program's own in any case.
    const { result } = await this.#evaluate(`location.protocol !== 'data:' && ${isStopped}`);
    if (result.value) await this.session.send('Page.reload');
  }

  #hear(payload: string): void {
    // Reports of the desktop's own world are lists, the messages to the core are records.
    if (payload.startsWith('[')) {
      const [name, ...details] = JSON.parse(payload);
      this.#listeners.event(name, ...details);
    } else this.#listeners.message(payload);
  }

  async #answer({ requestId, request, resourceType, frameId, responseStatusCode, responseHeaders }: Paused) {
    const { session } = this;
    const { address, headers, answer, mayNavigate } = this.#options;
    const url = new URL(request.url);
    const leadsAway = resourceType === 'Document' && frameId === this.#frameId && !mayNavigate(request.url);
    if (leadsAway || url.origin !== new URL(address).origin) {
      // An aborted navigation leaves the page where it is.
      const errorReason = resourceType === 'Document' ? 'Aborted' : 'BlockedByClient';
      return session.send('Fetch.failRequest', { requestId, errorReason });
    }
    if (responseStatusCode) {
      const replaced = new Set(Object.keys(headers).map((name) => name.toLowerCase()));
      const kept = (responseHeaders ?? []).filter(({ name }) => !replaced.has(name.toLowerCase()));
      return session.send('Fetch.continueResponse', {
        requestId,
        responseCode: responseStatusCode,
        responseHeaders: [...kept, ...asHeaders(headers)],
      });
    }
    const message = this.#longMessages.get(url.pathname);
    if (message !== undefined) {
      const body = deflateRawSync(message, { level: 1 }).toString('base64');
      return session.send('Fetch.fulfillRequest', { requestId, responseCode: 200, body });
    }
    const [own] = await Promise.all([answer(url.pathname), this.#whenPrepared]);
    if (!own) return session.send('Fetch.continueRequest', { requestId, interceptResponse: true });
    return session.send('Fetch.fulfillRequest', {
      requestId,
      responseCode: own.status,
      responseHeaders: asHeaders({ 'Content-Type': own.type, ...headers }),
      body: own.body.toString('base64'),
    });
  }

  #evaluate(expression: string, options: Partial<Protocol.Runtime.EvaluateRequest> = {}) {
    return this.session.send('Runtime.evaluate', { expression, contextId: this.#contextId, ...options });
  }

  async #call(
    contextId: number,
    run: string,
    args: unknown[],
    options: Partial<Protocol.Runtime.CallFunctionOnRequest>,
  ) {
    const { result, exceptionDetails } = await this.session.send('Runtime.callFunctionOn', {
      functionDeclaration: run,
      arguments: args.map((value) => ({ value })),
      executionContextId: contextId,
      ...options,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result;
  }

  async #context(): Promise<number> {
    if (this.#contextId === undefined) await new Promise<void>((resolve) => this.#whenReady.push(resolve));
    return this.#contextId!;
  }

  /**
   * Runs a function in the desktop's own world of the page, as if the user had asked for it, and answers its result.
   * When the page is loaded anew meanwhile, the function starts again there.
   */
  async run<Args extends unknown[], Result>(
    work: (...args: Args) => Promise<Result> | Result,
    ...args: Args
  ): Promise<Result> {
    for (;;) {
      const context = await this.#context();
      try {
        const options = { awaitPromise: true, returnByValue: true, userGesture: true };
        return (await this.#call(context, String(work), args, options)).value;
      } catch (error) {
        if (this.session.detached || !PAGE_IS_GONE.test(String(error))) throw error;
        // The news that the old page is gone may come after this error.
        if (context === this.#contextId) this.#contextId = undefined;
      }
    }
  }

  /** The path of a file object that a function in the page answers. */
  async pathOf(work: (...args: string[]) => Promise<File | undefined>, ...args: string[]): Promise<string | undefined> {
    const options = { awaitPromise: true, userGesture: true };
    const { objectId } = await this.#call(await this.#context(), String(work), args, options);
    if (!objectId) return undefined;
    const { path } = await this.session.send('DOM.getFileInfo', { objectId });
    return path;
  }

  /** Hands a message to the page's channel script; a page that is not there yet or any more misses it. */
  post(message: string): void {
    if (this.#contextId === undefined) return;
    const isLong = message.length >= LONG_MESSAGE;
    const path = `/${randomUUID()}`;
    if (isLong) this.#longMessages.set(path, message);
    const deliver = '(text, isPath) => deliver(text, isPath)';
    // Ends when the page has the message, or is gone.
    this.#call(this.#contextId, deliver, [isLong ? path : message, isLong], { silent: true, awaitPromise: true })
      .catch(() => undefined)
      .finally(() => this.#longMessages.delete(path));
  }

  /** Carries out an editing command where the user's cursor or selection is. */
  async edit(command: string): Promise<void> {
    await this.session.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [command] });
  }

  async press(strokes: KeyStroke[]): Promise<void> {
    await Promise.all(strokes.map((stroke) => this.session.send('Input.dispatchKeyEvent', keyEventOf(stroke))));
  }

  /** Resolves when the page responds, however long that takes. */
  async answers(): Promise<void> {
    await this.#evaluate('0');
  }

  async reload(): Promise<void> {
    this.#nextAddress = this.#options.address;
    await this.session.send('Page.reload');
  }

  /** What the window shows while a page has drawn nothing yet. */
  async setBackgroundColor(color: string): Promise<void> {
    const rgb = Number.parseInt(color.slice(1), 16);
    const parts = { r: rgb >> 16, g: (rgb >> 8) & 255, b: rgb & 255 };
    await this.session.send('Emulation.setDefaultBackgroundColorOverride', { color: parts });
  }
}

type Paused = Protocol.Fetch.RequestPausedEvent;
