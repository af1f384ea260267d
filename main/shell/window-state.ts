/*
 * Remembers where the main window was, how large it was and its colour mode, in one JSON file in
 * the user's data folder. Reading checks each value by itself and replaces a bad one with its
 * default. Before use, the bounds are fitted to the displays of the moment. While the window
 * lives, its movements are saved after a short rest, and each save merges into the file, so bounds
 * and colour mode do not erase one another.
 */
import { join } from 'node:path';
import type { DesktopWindow, Rectangle } from '@desktop/types';
import { userDataDir } from '@main/app-folders';
import { logger } from '@main/logger';
import { readRecord, writeFileAtomic } from '@main/support/files';
import type { ColorMode } from '@shared/ipc/operations/shell';
import { TITLE_BAR_HEIGHT } from '@shared/title-bar';

interface SavedWindowState {
  /** The normal bounds, also of a window that was maximized; without a position the system places the window. */
  x?: number;
  y?: number;
  width: number;
  height: number;
  isMaximized: boolean;
  colorMode: ColorMode;
}

const DEFAULT_STATE: SavedWindowState = { width: 1280, height: 800, isMaximized: true, colorMode: 'light' };

export const WINDOW_MIN_WIDTH = 640;
export const WINDOW_MIN_HEIGHT = 480;
/** How much of the title bar must be in reach for a window to be dragged back. */
const MIN_VISIBLE_BAR_WIDTH = 120;
const SAVE_DELAY_MS = 500;

const stateFile = (): string => join(userDataDir(), 'window-state.json');

export function parseWindowState(stored: Record<string, unknown>): SavedWindowState {
  // Number.isFinite converts nothing, so "1" and null are refused along with NaN.
  const finite = (value: unknown) => (Number.isFinite(value) ? (value as number) : undefined);
  const size = (value: unknown, otherwise: number) => {
    const given = finite(value);
    return given && given > 0 ? given : otherwise;
  };
  const { colorMode } = stored;
  return {
    x: finite(stored.x),
    y: finite(stored.y),
    width: size(stored.width, DEFAULT_STATE.width),
    height: size(stored.height, DEFAULT_STATE.height),
    isMaximized: typeof stored.isMaximized === 'boolean' ? stored.isMaximized : DEFAULT_STATE.isMaximized,
    colorMode: colorMode === 'dark' || colorMode === 'system' ? colorMode : DEFAULT_STATE.colorMode,
  };
}

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));

/**
 * The least size gives way to a smaller display: on one 500 wide, a saved width of 800 becomes
 * 500, not 640.
 */
function clampSize(state: SavedWindowState, area: Rectangle) {
  return {
    width: Math.max(Math.min(state.width, area.width), Math.min(WINDOW_MIN_WIDTH, area.width)),
    height: Math.max(Math.min(state.height, area.height), Math.min(WINDOW_MIN_HEIGHT, area.height)),
  };
}

/** Keeps the saved place only while the window could be grabbed there, on whatever displays there are now. */
export function restoreBounds(
  state: SavedWindowState,
  workAreas: readonly Rectangle[],
  primary: Rectangle | undefined,
): SavedWindowState {
  const { x, y } = state;
  if (x !== undefined && y !== undefined) {
    // The first display that shows enough of the title bar wins. The overlap is negative when the
    // bar lies wholly beside a display: a window at x 2000 against one ending at 1920 gives -80.
    const area = workAreas.find((area) => {
      const barWidth = Math.min(x + state.width, area.x + area.width) - Math.max(x, area.x);
      const barHeight = Math.min(y + TITLE_BAR_HEIGHT, area.y + area.height) - Math.max(y, area.y);
      // The overlap can never be higher than the bar, so the bar's full height has to be visible;
      // one that starts at y -20 on a display with its top at 0 fails.
      return barWidth >= MIN_VISIBLE_BAR_WIDTH && barHeight >= TITLE_BAR_HEIGHT;
    });
    if (area) {
      const size = clampSize(state, area);
      // Shrinking can pull the right edge out of reach, so the position is limited again with the
      // new size. On a display from 0 to 1920, a window at x -2200 and 2400 wide shows 200 pixels;
      // cut to 1920 it would end at -280, so x becomes -1800 and 120 stay visible.
      return {
        ...state,
        ...size,
        x: clamp(x, area.x - size.width + MIN_VISIBLE_BAR_WIDTH, area.x + area.width - MIN_VISIBLE_BAR_WIDTH),
        y: clamp(y, area.y, area.y + area.height - TITLE_BAR_HEIGHT),
      };
    }
  }
  // No display fits, so the position is dropped and only the size is kept, limited to the primary
  // display if one is known.
  return { ...state, x: undefined, y: undefined, ...(primary && clampSize(state, primary)) };
}

export const loadWindowState = (): SavedWindowState => parseWindowState(readRecord(stateFile()));

/** Lays the new values over whatever the file holds. */
function save(values: Partial<SavedWindowState>): void {
  // A failed write is logged and goes no further, so losing the window's place never stops the
  // caller.
  try {
    writeFileAtomic(stateFile(), JSON.stringify({ ...readRecord(stateFile()), ...values }, null, '\t'));
  } catch (error) {
    logger.error(error);
  }
}

async function saveBounds(window: DesktopWindow): Promise<void> {
  try {
    const { normalBounds, maximized } = await window.state();
    // The normal bounds are stored even while the window is maximized, so that it has a size to
    // return to.
    const { x, y, width, height } = normalBounds;
    save({ x, y, width, height, isMaximized: maximized });
  } catch (error) {
    logger.error(error);
  }
}

export function saveColorMode(colorMode: ColorMode): void {
  // Compares with the raw file, not the parsed state, so a file without a mode gets one written
  // even when it equals the default.
  if (readRecord(stateFile()).colorMode !== colorMode) save({ colorMode });
}

/** Saves the window's position shortly after it stops moving. Answers a function that saves at once. */
export function trackWindowState(window: DesktopWindow): () => Promise<void> {
  let timer: NodeJS.Timeout | undefined;
  window.on('bounds', () => {
    // Each event restarts the delay, so a drag leads to one write after its last movement.
    clearTimeout(timer);
    timer = setTimeout(() => {
      // The window may be gone by the time the delay ends, and it could no longer be asked for its
      // state.
      if (!window.destroyed) void saveBounds(window);
    }, SAVE_DELAY_MS);
  });
  return () => {
    // Drops the pending save, which this one makes needless. The returned promise can be awaited
    // before the window goes; failures are logged and do not reject it.
    clearTimeout(timer);
    return saveBounds(window);
  };
}
