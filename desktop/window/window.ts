import { EventEmitter } from 'node:events';
import { setTimeout as wait } from 'node:timers/promises';
import type { BrowserProcess, BrowserSettings } from '../browser/process';
import type { DesktopWindow, KeyStroke, MenuItem, WindowEvents, WindowOptions, WindowState } from '../types';
import { type Answer, builtFile, fileAnswer } from './built-files';
import { REFUSED_PATH } from './file-dialogs';
import { popupMenu } from './menu';
import { keepMemory, takeMemory } from './page-memory';
import { endPage, inspect, openView, type View } from './view';

/** How often the page is asked whether it still answers, and how long it may be silent. */
const PULSE_MS = 5000;
const LONGEST_SILENCE_MS = 20_000;

interface WindowHooks {
  showAbout(): void;
  /** The browser that was started ahead for this window, once. */
  takeEarlyBrowser(): BrowserProcess | undefined;
  /** The browser of the window ended by itself. */
  browserGone(reason: string, exitCode: number): void;
}

let lastId = 0;

/** An application window of the user's browser. The browser runs from the moment the window is first shown. */
export class ShellWindow implements DesktopWindow {
  readonly id = ++lastId;
  destroyed = false;
  readonly #options: WindowOptions;
  readonly #settings: BrowserSettings;
  readonly #hooks: WindowHooks;
  readonly #events = new EventEmitter();
  #backgroundColor: string;
  #opening: Promise<View> | undefined;
  #view: View | undefined;
  #opensMaximized = false;
  /** True once the program itself closes the window. */
  #mayLeave = false;
  /** True from a crash of the page to its next load. */
  #pageIsGone = false;
  /** True while the page answers nothing. */
  #pageIsSilent = false;

  constructor(options: WindowOptions, settings: BrowserSettings, hooks: WindowHooks) {
    this.#options = options;
    this.#hooks = hooks;
    this.#settings = settings;
    this.#backgroundColor = options.backgroundColor;
    // The browser lets its windows become smaller than the page can be.
    const { minWidth, minHeight } = options;
    this.on('bounds', () => void this.#view?.frame.holdSize(minWidth, minHeight).catch(() => undefined));
  }

  on<Event extends keyof WindowEvents>(event: Event, listener: (...args: WindowEvents[Event]) => void): void {
    this.#events.on(event, listener as (...args: unknown[]) => void);
  }

  #emit<Event extends keyof WindowEvents>(event: Event, ...args: WindowEvents[Event]): void {
    this.#events.emit(event, ...args);
  }

  /** What the window shows, for boxes and dialogs over it; none while the window is hidden or its page has crashed. */
  get view(): View | undefined {
    return this.#pageIsGone ? undefined : this.#view;
  }

  get isDark(): boolean {
    return Number.parseInt(this.#backgroundColor.slice(1, 3), 16) < 128;
  }

  async #answer(path: string): Promise<Answer | undefined> {
    const { page, icon } = this.#options;
    if (path === '/favicon.ico') return fileAnswer(icon);
    return page.folder === undefined ? undefined : builtFile(page.folder, path);
  }

  async #open(): Promise<View> {
    const { title, page, bounds, fitToDisplays, mayNavigate, channel } = this.#options;
    const loaded = new Promise<void>((resolve) => this.#events.once('load', resolve));
    const view = await openView(
      this.#settings,
      { title, bounds, backgroundColor: this.#backgroundColor },
      {
        address: page.address,
        headers: page.headers,
        answer: (path) => this.#answer(path),
        mayNavigate: (url) => new URL(url).pathname !== REFUSED_PATH && mayNavigate(url),
        channelScript: channel.script,
        backgroundColor: this.#backgroundColor,
        memory: takeMemory(this.#settings.profile),
      },
      {
        message: (text) => channel.receive(text, this),
        load: () => {
          this.#noteSilence(false);
          this.#emit('load');
        },
        leave: () => this.#askToClose(),
        event: (name, ...details) => this.#events.emit(name, ...details),
      },
      this.#hooks.takeEarlyBrowser(),
    );
    this.#view = view;
    this.#watch(view);
    await view.frame.settle(bounds, fitToDisplays);
    if (this.#opensMaximized) await view.frame.maximize();
    await loaded;
    return view;
  }

  #watch(view: View): void {
    const { process, page } = view;
    process.child.once('exit', (code, signal) => {
      this.#view = undefined;
      if (code === 0 || this.#mayLeave) {
        this.#closed();
        return;
      }
      const reason = signal ?? 'ended';
      const exitCode = code ?? -1;
      this.#hooks.browserGone(reason, exitCode);
      this.#emit('crashed', { reason, exitCode });
    });
    page.session.on('Inspector.targetCrashed', () => {
      this.#pageIsGone = true;
      // We end an unresponsive page ourselves in order to reload it; that is no crash to report.
      if (!this.#pageIsSilent) this.#emit('crashed', { reason: 'crashed', exitCode: -1 });
    });
    // Before the new page asks for anything: without the answers it would never show.
    page.session.on('Inspector.targetReloadedAfterCrash', () => {
      this.#pageIsGone = false;
    });
    void this.#feelPulse(view);
  }

  async #feelPulse(view: View): Promise<void> {
    while (this.#view === view) {
      const answer = view.page.answers().catch(() => undefined);
      const isSilent = await Promise.race([answer.then(() => false), wait(LONGEST_SILENCE_MS, true, { ref: false })]);
      // A page that ended while it was silent gives no sign of life, only an error.
      if (this.view === view) this.#noteSilence(isSilent);
      await wait(PULSE_MS, undefined, { ref: false });
    }
  }

  #noteSilence(isSilent: boolean): void {
    if (isSilent === this.#pageIsSilent) return;
    this.#pageIsSilent = isSilent;
    this.#emit(isSilent ? 'unresponsive' : 'responsive');
  }

  #askToClose(): boolean {
    if (this.#mayLeave) return true;
    let held = false;
    this.#emit('close', {
      hold: () => {
        held = true;
      },
    });
    return !held;
  }

  #closed(): void {
    this.destroyed = true;
    this.#emit('closed');
  }

  post(message: string): void {
    this.view?.page.post(message);
  }

  async state(): Promise<WindowState> {
    try {
      const focused = (await this.view?.page.run(() => document.hasFocus())) ?? false;
      if (this.#view) return { ...(await this.#view.frame.state()), focused };
    } catch (error) {
      // It may be closed while it is asked.
      if (this.#view?.browser.connected) throw error;
    }
    const { x = 0, y = 0, width, height } = this.#options.bounds;
    const normalBounds = { x, y, width, height };
    return { normalBounds, maximized: this.#opensMaximized, fullScreen: false, visible: false, focused: false };
  }

  async contentSize(): Promise<{ width: number; height: number }> {
    const size = await this.view?.page.run(() => ({ width: innerWidth, height: innerHeight }));
    return size ?? { width: 0, height: 0 };
  }

  async show(): Promise<void> {
    this.#opening ??= this.#open();
    try {
      const { frame } = await this.#opening;
      await frame.restore();
    } catch (error) {
      // The next call tries again.
      if (!this.#view) this.#opening = undefined;
      throw error;
    }
  }

  async focus(): Promise<void> {
    await this.#view?.page.session.send('Page.bringToFront');
  }

  async maximize(): Promise<void> {
    if (this.#view) await this.#view.frame.maximize();
    else this.#opensMaximized = true;
  }

  async reload(): Promise<void> {
    if (!this.#view) {
      this.#opening = undefined;
      return this.show();
    }
    if (this.#pageIsSilent) await endPage(this.#view);
    await this.#view.page.reload();
  }

  /** Closes the window without asking, if it was ever shown. */
  async close(): Promise<void> {
    this.#mayLeave = true;
    const view = await this.#opening?.catch(() => undefined);
    if (this.view) await keepMemory(this.view);
    await view?.close();
  }

  setBackgroundColor(color: string): void {
    this.#backgroundColor = color;
    this.view?.page.setBackgroundColor(color).catch(() => undefined);
  }

  /** The browser draws the window's title bar itself. */
  setTitleBar(): boolean {
    return false;
  }

  popupMenu(items: MenuItem[], at: { x: number; y: number }): void {
    if (this.view) popupMenu(this.view.page, items, at, this.isDark, this.#hooks.showAbout).catch(() => undefined);
  }

  pressKeys(strokes: KeyStroke[]): void {
    this.view?.page.press(strokes).catch(() => undefined);
  }

  openInspector(): void {
    if (this.view) inspect(this.view).catch(() => undefined);
  }
}
