import type { Random } from '@main/testing/seeded-random';
import type { CDPSession, MouseClickOptions } from 'puppeteer-core';
import type { Program } from '../program';
import { HELD, type Sought, seek } from '../screen';

type Seek = typeof seek;

/** Covers the window without being seen while a drop-down is open. */
const UNSEEN = '.MuiModal-root:not([aria-hidden="true"]) > .MuiBackdrop-invisible';

/** Runs in the page. Waits until the mouse can meet the control, and answers where that is, or what lies over it. */
async function aim(seek: Seek, sought: Sought, across: number, unseen: string) {
  for (const deadline = Date.now() + 30_000; Date.now() < deadline; ) {
    const control = seek({ ...sought, usable: !document.querySelector(unseen) });
    control?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    const { left, top, width, height } = control?.getBoundingClientRect() ?? new DOMRect();
    const [x, y] = [left + width * across, top + height / 2];
    const met = control && document.elementFromPoint(x, y);
    const needsOwnPress = control?.matches('button:not([role="combobox"], [data-saves])');
    if (met && (control.contains(met) || (met.matches(unseen) && !needsOwnPress))) return { x, y };
    if (met?.closest('.MuiPopper-root')) return 'covered by a search';
    if (met?.matches(unseen) || met?.closest('[role="listbox"]')) return 'covered by choices';
    met?.closest('.MuiSnackbar-root')?.querySelector('button')?.click();
    // Some controls are larger than what shows of them.
    across = 0.5;
    await new Promise(requestAnimationFrame);
  }
  throw new Error(`Nothing to click: ${JSON.stringify(sought)}`);
}

/** Runs in the page. */
const isIn = (seek: Seek, sought: Sought) => Boolean(seek(sought)?.contains(document.activeElement));

/** Where he is and what he sees marked. */
export interface Sight {
  /** Also while he chooses from a list of that line. */
  line: string | undefined;
  /** The field that takes his keys. */
  field: string | null | undefined;
  wrongLines: number[];
  discountIsWrong: boolean;
}

/** Runs in the page. */
function look(before?: string): Sight {
  const marked = [...document.querySelectorAll<HTMLElement>('[inputmode="decimal"][aria-invalid="true"]')];
  const lines = marked.map((input) => input.closest<HTMLElement>('[data-line]')?.dataset.line);
  const field = document.activeElement as HTMLElement | null;
  return {
    line: field?.closest('.MuiModal-root') ? before : field?.closest<HTMLElement>('[data-line]')?.dataset.line,
    field: field?.dataset.cell ?? field?.ariaLabel,
    wrongLines: lines.filter(Boolean).map(Number),
    discountIsWrong: marked.some(({ ariaLabel }) => ariaLabel?.startsWith('Discount')),
  };
}

/** Keys that a finger meets beside the digits. */
const WRONG_KEYS = ['q', 'x', 'e', '-', '+', '/', ',', ' '];

/** A user at a form, who looks where he clicks and waits for nothing else. What he does answers how he would tell it. */
export function handsOf(program: Program, chance: () => Random, onLeft: (line: number, seen: Sight) => void) {
  const { page } = program;
  let keyboard: CDPSession | undefined;
  /** He has typed since he came to the field. */
  let isTyping = false;
  let seen: Sight = { line: undefined, field: undefined, wrongLines: [], discountIsWrong: false };
  /** What he has typed amiss, with the figure that he meant. */
  const slips = new Map<string, number>();

  const inPage = <Answer>(look: (seek: Seek, ...args: never[]) => Answer, ...args: unknown[]) =>
    page.evaluate(`(${look})(${[seek, ...args.map((arg) => JSON.stringify(arg))]})`) as Promise<Awaited<Answer>>;

  async function moved(): Promise<void> {
    isTyping = false;
    const { line } = seen;
    seen = await page.evaluate(look, line);
    if (line !== undefined && seen.line !== line) onLeft(Number(line), seen);
  }

  async function click(sought: Sought, press: MouseClickOptions = {}): Promise<void> {
    const place = await inPage(aim, sought, chance().pick([0.3, 0.5, 0.7]), UNSEEN);
    if (typeof place === 'string') {
      await program.screen.press(place === 'covered by choices' ? 'Enter' : 'Escape');
      return click(sought, press);
    }
    await page.mouse.click(place.x, place.y, press);
    await moved();
  }

  async function press(key: string): Promise<void> {
    await program.screen.press(key);
    await moved();
  }

  /** Does not wait from key to key. */
  async function type(text: string): Promise<void> {
    keyboard ??= await page.createCDPSession();
    isTyping = true;
    const send = (type: 'keyDown' | 'keyUp', key: string) =>
      keyboard!.send('Input.dispatchKeyEvent', { type, key, text: type === 'keyDown' ? key : undefined });
    await Promise.all([...text].flatMap((key) => [send('keyDown', key), send('keyUp', key)]));
  }

  async function paste(text: string): Promise<void> {
    await program.screen.paste(text);
    isTyping = true;
  }

  async function tabTo(field: Sought): Promise<boolean> {
    const key = chance().pick(['Tab', 'Shift+Tab']);
    for (let tabs = 0; tabs < 8; tabs++) {
      await press(key);
      if (await inPage(isIn, field)) return true;
    }
    return false;
  }

  /** Comes to a field in a way after which typing replaces what it holds. */
  async function goTo(field: Sought, name: string): Promise<string> {
    if (isTyping && (await inPage(isIn, field))) {
      await program.screen.press('Control+KeyA');
      return `selected ${name}`;
    }
    const isTabbing = chance().oneIn(6);
    if (isTabbing && (await tabTo(field))) return `tabbed to ${name}`;
    const isDouble = chance().oneIn(6);
    await click(field, { count: isDouble ? 2 : 1 });
    return `${isTabbing ? 'tabbed, but ' : ''}${isDouble ? 'double-clicked' : 'clicked'} ${name}`;
  }

  /** Puts a figure where the typing goes. */
  async function enter(figure: number): Promise<string> {
    const text = String(figure);
    switch (chance().below(12)) {
      case 0:
        await type('7');
        await program.screen.press('Backspace');
        await type(text);
        return `typed 7, erased it, typed ${text}`;
      case 1:
        await type('38');
        await program.screen.press('Control+KeyA');
        await type(text);
        return `typed 38, then ${text} over it`;
      case 2:
        await paste(figure.toLocaleString('en'));
        return `pasted ${figure.toLocaleString('en')}`;
      case 3: {
        const place = chance().below(text.length + 1);
        const slip = text.slice(0, place) + chance().pick(WRONG_KEYS) + text.slice(place);
        slips.set(slip, figure);
        await type(slip);
        return `typed "${slip}", meaning ${text}`;
      }
      case 4:
        await type(`Rs. ${figure.toLocaleString('en')}`);
        return `typed Rs. ${figure.toLocaleString('en')}`;
      default:
        await type(text);
        return `typed ${text}`;
    }
  }

  /** Picks from a drop-down by mouse, or types the name and goes on at once. */
  async function choose(list: Sought, name: string): Promise<string> {
    const isOpen = await inPage((seek, list: Sought) => seek(list)?.ariaExpanded === 'true', list);
    if (!isOpen) await click(list, HELD);
    if (isOpen || chance().oneIn(2)) {
      await click({ what: '[role="option"]', holding: name });
      return `chose ${name}`;
    }
    await type(name.toLowerCase());
    return `typed ${name} in its list`;
  }

  /** Types what he meant over what he had typed amiss in the field that he has been put into. */
  async function mend(): Promise<string | undefined> {
    await moved();
    const slip = await page.evaluate(() => (document.activeElement as HTMLInputElement).value);
    if (!slips.has(slip)) return undefined;
    await program.screen.press('Control+KeyA');
    await type(String(slips.get(slip)));
    await moved();
    isTyping = true;
    return `mended "${slip}" to ${slips.get(slip)}`;
  }

  return {
    sees: () => seen,
    mend,
    press,
    type,
    click,
    enter,
    choose,
    /** May look first at what the form shows once the core has answered. */
    async fill(field: Sought, name: string, figure: number, looksFirst = false): Promise<string> {
      const told = await goTo(field, name);
      if (looksFirst) {
        await program.rests();
      }
      return `${told}, ${await enter(figure)}`;
    },
  };
}

export type Hands = ReturnType<typeof handsOf>;
