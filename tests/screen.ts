// biome-ignore-all lint/performance/useDomNodeTextContent: only the text that is drawn counts
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { ElementHandle, KeyInput, Page } from 'puppeteer-core';

const PICTURES = fileURLToPath(new URL('../build/screenshots/', import.meta.url));
const PATIENCE_MS = 30_000;

/** A press as most hands make it. The list of a drop-down has come under it by the time it ends. */
export const HELD = { delay: 250 };

/** Places to look in, for the `within` of the functions below. */
export const DIALOG = '[role="dialog"]';
export const MENU = '[role="menu"]';

const CONTROLS =
  'button, a, label, [role="button"], [role="tab"], [role="menuitem"], [role="option"], [role="columnheader"], input[aria-label]';
const FIELDS = 'input:not([aria-hidden]), textarea:not([aria-hidden]), [role="combobox"], [role="group"]';

export interface Sought {
  /** A selector. */
  what: string;
  within?: string;
  /** Its label, placeholder or whole text. */
  name?: string;
  /** A text that it holds. */
  holding?: string;
  /** Only what the user could use now. */
  usable?: boolean;
}

/**
 * Runs in the page. Of several the first counts; what lies under a dialog or a menu cannot be used. While keys wait for
 * their form, nobody can say what the screen will hold.
 */
export function seek({ what, within, name, holding, usable }: Sought): Element | undefined {
  if (document.documentElement.ariaBusy === 'true') return undefined;
  const plain = (text?: string | null) =>
    (text ?? '')
      .replace(/[\s\u200b]+/g, ' ')
      .replace(/\*\s*$/, '')
      .trim();
  const namesOf = (element: HTMLInputElement) => [
    element.ariaLabel,
    element.placeholder,
    element.textContent,
    element.innerText,
    element.innerText?.split('\n')[0],
    ...[...(element.labels ?? [])].map((label) => label.textContent),
    ...(element.getAttribute('aria-labelledby')?.split(' ') ?? []).map(
      (id) => document.getElementById(id)?.textContent,
    ),
  ];
  return [...document.querySelectorAll<HTMLInputElement>(what)].find(
    (element) =>
      element.checkVisibility({ checkVisibilityCSS: true }) &&
      (!within || element.closest(within)) &&
      !(usable && (element.disabled || element.closest('label:has(:disabled), [aria-hidden="true"], [inert]'))) &&
      (holding === undefined || plain(element.innerText).includes(holding)) &&
      (name === undefined || namesOf(element).some((text) => plain(text) === name)),
  );
}

/** Runs in the page. What a failed test tells of it. */
function describeScreen(): string {
  const values = [...document.querySelectorAll('input')].flatMap(({ value }) => value || []);
  return [
    `It says: ${document.body.innerText.replace(/\s+/g, ' ').slice(0, 1500)}`,
    `Its fields hold: ${values.join(' | ').slice(0, 500)}`,
    `The focus is on: ${(document.activeElement?.cloneNode() as Element | undefined)?.outerHTML.slice(0, 300)}`,
  ].join('\n');
}

/** Runs in the page. The address changes first; the old screen stays until the code of the new one has been read. */
function showsItsAddress(): boolean {
  const shown = document.querySelector<HTMLElement>('main[data-address]')?.dataset.address;
  return shown === undefined || location.hash === `#${shown}`;
}

/** Runs in the page. Closes a toast that lies over the control, and answers whether there was one. */
function closeToastOver(control: Element): boolean {
  const { x, y, width, height } = control.getBoundingClientRect();
  const toast = document.elementFromPoint(x + width / 2, y + height / 2)?.closest('.MuiSnackbar-root');
  if (!toast || toast.contains(control)) return false;
  toast.querySelector('button')?.click();
  return true;
}

type Look = 'light' | 'dark';

interface PictureOptions {
  look?: Look;
  width?: number;
  height?: number;
}

/** The eyes and hands of a user. Each function waits for what it needs, so a test never waits for a fixed time. */
export function screenOf(pageNow: () => Page) {
  async function find(sought: Sought): Promise<ElementHandle<HTMLInputElement>> {
    try {
      return (await pageNow().waitForFunction(seek, { timeout: PATIENCE_MS }, sought)) as never;
    } catch (cause) {
      const shown = await pageNow().evaluate(describeScreen);
      throw new Error(`Not on the screen: ${JSON.stringify(sought)}\n${shown}`, { cause });
    }
  }

  async function lose(sought: Sought): Promise<void> {
    const gone = `document.documentElement.ariaBusy !== 'true' && !(${seek})(${JSON.stringify(sought)})`;
    const deadline = Date.now() + PATIENCE_MS;
    while (!(await pageNow().evaluate(gone))) {
      if (Date.now() > deadline) throw new Error(`Still on the screen: ${JSON.stringify(sought)}`);
      await drawn();
    }
  }

  /** Done when the page has drawn what it was told so far. */
  const drawn = () =>
    pageNow().evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));

  /** Done when nothing fades or slides any more; a spinner may go on turning. */
  async function settled(): Promise<void> {
    await drawn();
    await pageNow().waitForFunction(() =>
      document
        .getAnimations()
        .every(({ playState, effect }) => playState !== 'running' || effect?.getTiming().iterations === Infinity),
    );
  }

  /** The mouse meets a control only once what opens or closes over it has come to rest. */
  async function hit(sought: Sought, press?: typeof HELD): Promise<void> {
    await find({ ...sought, usable: true });
    await settled();
    const control = await find({ ...sought, usable: true });
    while (await control.evaluate(closeToastOver)) await settled();
    try {
      await control.click(press);
    } catch (cause) {
      // A list that is read anew may have replaced it in the meantime.
      if (await control.evaluate(({ isConnected }) => isConnected)) throw cause;
      await hit(sought, press);
    }
  }

  /** Presses one key or combination after another, such as `press('Tab', 'Control+KeyS')`. */
  async function press(...combos: string[]): Promise<void> {
    const { keyboard } = pageNow();
    for (const combo of combos) {
      const keys = combo.split('+') as KeyInput[];
      for (const key of keys) await keyboard.down(key);
      for (const key of keys.reverse()) await keyboard.up(key);
    }
  }

  /** The browser's driver would write a Tab into the field. */
  async function type(text: string): Promise<void> {
    for (const part of text.split(/(\t)/)) await (part === '\t' ? press('Tab') : pageNow().keyboard.type(part));
  }
  /** Copies the text, as if in another program, and presses Ctrl+V. */
  async function paste(text: string): Promise<void> {
    const { keyboard } = pageNow();
    await pageNow().evaluate((text) => navigator.clipboard.writeText(text), text);
    await keyboard.down('Control');
    await keyboard.press('KeyV', { commands: ['Paste'] });
    await keyboard.up('Control');
  }
  /** Clicks the button, link, tab, check box, column header or menu entry of exactly this name. */
  const click = (name: string, within?: string) => hit({ what: CONTROLS, name, within });
  const field = (label: string, within?: string) => find({ what: FIELDS, name: label, within, usable: true });

  /** The selector of the grid row that holds the text, for a `within`. */
  async function row(text: string): Promise<string> {
    const found = await find({ what: '[role="row"][data-id]', holding: text });
    return `[role="row"][data-id="${await found.evaluate(({ dataset }) => dataset.id)}"]`;
  }

  async function screenStands(): Promise<void> {
    await pageNow().waitForFunction(showsItsAddress, { timeout: PATIENCE_MS });
    await settled();
  }

  /** Done when the program has typed all that was typed ahead of it, however long a busy computer needs for that. */
  const catchesUp = () => pageNow().waitForFunction(() => document.documentElement.ariaBusy !== 'true', { timeout: 0 });

  async function arrivesAt(route: string): Promise<void> {
    await catchesUp();
    await pageNow().waitForFunction((route) => location.hash === `#${route}`, { timeout: PATIENCE_MS }, route);
    await screenStands();
  }

  async function changeLook(look: Look): Promise<void> {
    await pageNow().evaluate((look) => {
      localStorage.setItem('borvik_color_mode', look);
      window.dispatchEvent(new StorageEvent('storage', { key: 'borvik_color_mode', newValue: look }));
    }, look);
    await settled();
  }

  return {
    changeLook,
    press,
    type,
    paste,
    click,
    row,
    catchesUp,
    arrivesAt,
    /** Waits until the screen that the address names has come, and rests. */
    stands: screenStands,
    settled,
    address: () => pageNow().evaluate(() => location.hash.slice(1)),
    /** Waits until the text is seen. */
    says: async (text: string, within = 'html') => void (await find({ what: within, holding: text })),
    saysNoMore: (text: string, within = 'html') => lose({ what: within, holding: text }),
    /** Waits until something that the selector finds is seen. */
    shows: async (selector: string) => void (await find({ what: selector })),
    /** Waits until no dialog, or nothing that the selector finds, is left. */
    closed: (selector = DIALOG) => lose({ what: selector }),

    /** Takes the toast away, unless it has gone by itself. */
    closeToast: () =>
      pageNow().evaluate(() => document.querySelector<HTMLElement>('.MuiSnackbar-root button')?.click()),

    /** Replaces what the field holds, by keys; the focus stays in it. A date is typed as "15082024". */
    async fill(label: string, text: string, within?: string): Promise<void> {
      await (await field(label, within)).evaluate((field) =>
        (field.querySelector<HTMLElement>('[role="spinbutton"]') ?? field).focus(),
      );
      await press('Control+KeyA', 'Backspace');
      await type(text);
    },
    /** What the field shows. */
    fieldValue: async (label: string, within?: string) =>
      (await field(label, within)).evaluate(
        (field) => field.value ?? field.querySelector('input')?.value ?? field.innerText,
      ),
    /** Opens a drop-down and picks an entry. */
    async choose(label: string, option: string, within?: string): Promise<void> {
      await hit({ what: '[role="combobox"]', name: label, within }, HELD);
      await hit({ what: '[role="option"]', name: option });
    },
    /** Picks an entry from the menu of the row that holds the text. */
    async rowMenu(text: string, entry: string): Promise<void> {
      await hit({ what: '[aria-haspopup="menu"]', within: await row(text) });
      await click(entry, MENU);
    },
    /** The texts of a grid's column, as far as its rows are drawn. */
    column: (field: string) =>
      pageNow().$$eval(`[data-id] [data-field="${field}"]`, (cells) => cells.map((cell) => cell.textContent)),

    /** Goes to an address of the window, past any leave question. */
    async open(route: string): Promise<void> {
      await pageNow().evaluate((route) => {
        // A screen that was clicked may still be read. It would come, for an address that stays tells nobody.
        if (location.hash === `#${route}`) window.dispatchEvent(new PopStateEvent('popstate'));
        else location.hash = route;
      }, route);
      // A screen may take what it was asked for out of its address at once.
      await screenStands();
    },

    /** Writes `build/screenshots/<name>-<look>-<width>.png` and answers its path. The look and the size stay. */
    async screenshot(name: string, { look = 'light', width = 1280, height = 800 }: PictureOptions = {}) {
      const page = pageNow();
      await page.setViewport({ width, height });
      await changeLook(look);
      mkdirSync(PICTURES, { recursive: true });
      const path = `${PICTURES}${name}-${look}-${width}.png` as const;
      await page.screenshot({ path });
      return path;
    },
  };
}
