import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession } from 'puppeteer-core';
import type { Rectangle, WindowPlace, WindowState } from '../types';
import { workAreas } from './displays';

/** How long a window may take to come back from being minimized or full screen. */
const RESTORING_MS = 2000;

/** The window itself, around its page: where it is and how large. */
export class Frame {
  readonly #session: CDPSession;
  readonly #windowId: number;
  #normalBounds: Rectangle;

  private constructor(session: CDPSession, windowId: number, bounds: Rectangle) {
    this.#session = session;
    this.#windowId = windowId;
    this.#normalBounds = bounds;
  }

  static async of(session: CDPSession): Promise<Frame> {
    const { windowId, bounds } = await session.send('Browser.getWindowForTarget');
    const { left = 0, top = 0, width = 0, height = 0 } = bounds;
    return new Frame(session, windowId, { x: left, y: top, width, height });
  }

  async state(): Promise<Omit<WindowState, 'focused'>> {
    const { bounds } = await this.#session.send('Browser.getWindowBounds', { windowId: this.#windowId });
    const { left = 0, top = 0, width = 0, height = 0, windowState } = bounds;
    if (windowState === 'normal') this.#normalBounds = { x: left, y: top, width, height };
    return {
      normalBounds: this.#normalBounds,
      maximized: windowState === 'maximized',
      fullScreen: windowState === 'fullscreen',
      visible: windowState !== 'minimized',
    };
  }

  async moveTo({ x, y, width, height }: WindowPlace): Promise<void> {
    const bounds = { left: x, top: y, width, height };
    await this.#session.send('Browser.setWindowBounds', { windowId: this.#windowId, bounds });
    await this.state();
  }

  /** Moves and resizes a newly opened window to fit the connected displays. */
  async settle(opened: WindowPlace, placeOn: (areas: Rectangle[]) => WindowPlace): Promise<void> {
    const areas = await workAreas(this.#session).catch(() => undefined);
    // Older browsers do not report the displays; they keep their windows on screen themselves.
    if (!areas) return;
    const { x, y, width, height } = placeOn(areas);
    const isRight = x === opened.x && y === opened.y && width === opened.width && height === opened.height;
    if (isRight) return;
    const [primary] = areas;
    const middle = primary && {
      x: Math.round(primary.x + Math.max(0, primary.width - width) / 2),
      y: Math.round(primary.y + Math.max(0, primary.height - height) / 2),
    };
    await this.moveTo({ x: x ?? middle?.x, y: y ?? middle?.y, width, height });
  }

  #become(windowState: 'normal' | 'maximized') {
    return this.#session.send('Browser.setWindowBounds', { windowId: this.#windowId, bounds: { windowState } });
  }

  async maximize(): Promise<void> {
    // A minimized or full-screen window must be a normal one first, and the system takes its time over that.
    await this.#become('normal');
    const deadline = Date.now() + RESTORING_MS;
    for (let state = await this.state(); !state.visible || state.fullScreen; state = await this.state()) {
      if (Date.now() > deadline) return;
      await wait(20);
    }
    await this.#become('maximized');
  }

  /** Brings a minimized window back. */
  async restore(): Promise<void> {
    if (!(await this.state()).visible) await this.#become('normal');
  }

  async holdSize(minWidth: number, minHeight: number): Promise<void> {
    const { normalBounds, maximized, fullScreen, visible } = await this.state();
    const { width, height } = normalBounds;
    if (maximized || fullScreen || !visible || (width >= minWidth && height >= minHeight)) return;
    await this.moveTo({ width: Math.max(width, minWidth), height: Math.max(height, minHeight) });
  }
}
