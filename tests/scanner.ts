import { inWesternScript } from '@shared/format/typed-figure';
import type { CDPSession, Page } from 'puppeteer-core';

const SHIFT = { key: 'Shift', code: 'ShiftLeft', windowsVirtualKeyCode: 16, location: 1 };
const SHIFTED = 8;
/** Nobody scans twice within a moment. */
const PAUSE_MS = 200;

/** What an Urdu keyboard writes with some keys, and what an American one does. */
const URDU_KEYS: Record<string, string> = { ڑ: 'R', آ: 'A', ص: 'S', ں: 'N', '۔': '.' };
const SIGN_KEYS: Record<string, string> = { '-': 'Minus', '.': 'Period', '/': 'Slash' };

/** The keys that a scanner presses for one character. */
function keysFor(character: string) {
  const key = { '\n': 'Enter', '\t': 'Tab' }[character] ?? character;
  const text = { '\n': '\r', '\t': '' }[character] ?? character;
  const sign = URDU_KEYS[character] ?? inWesternScript(character);
  const isCapital = /^[A-Z]$/.test(sign);
  const letter = sign.toUpperCase();
  const isSign = !/^[A-Z\d]$/.test(letter);
  const windowsVirtualKeyCode = isSign ? undefined : letter.charCodeAt(0);
  const code = isSign ? SIGN_KEYS[sign] : `${/\d/.test(letter) ? 'Digit' : 'Key'}${letter}`;
  const modifiers = isCapital ? SHIFTED : 0;
  const pressed = [
    { type: 'keyDown', key, code, text, windowsVirtualKeyCode, modifiers },
    { type: 'keyUp', key, code, windowsVirtualKeyCode, modifiers },
  ] as const;
  if (!isCapital) return pressed;
  return [{ ...SHIFT, type: 'keyDown', modifiers }, ...pressed, { ...SHIFT, type: 'keyUp' }] as const;
}

const sessions = new WeakMap<Page, CDPSession>();
/** The time of the last key. */
let at = 0;

async function keyboardOf(page: Page) {
  const session = sessions.get(page) ?? (await page.createCDPSession());
  sessions.set(page, session);
  return (text: string, pace: number) =>
    [...text].flatMap(keysFor).map((key) => {
      if (key.type === 'keyDown') at += pace;
      return session.send('Input.dispatchKeyEvent', { ...key, timestamp: at / 1000 });
    });
}

/** Types as a quick hand does, or at another pace. */
export async function typeByHand(page: Page, text: string, pace = 90): Promise<void> {
  const press = await keyboardOf(page);
  at = Math.max(at, Date.now()) + PAUSE_MS;
  await Promise.all(press(text, pace));
}

/**
 * Sends codes as a scanner does, without waiting for the window. The keys bear the times of their pace, in milliseconds
 * a key, however busy the machine is. Each code ends with Enter, unless it ends with a Tab.
 */
export async function scan(page: Page, codes: readonly string[], pace = 5): Promise<void> {
  const press = await keyboardOf(page);
  at = Math.max(at, Date.now()) + PAUSE_MS;
  const sent = codes.flatMap((code) => {
    const keys = press(/[\t\n]$/.test(code) ? code : `${code}\n`, pace);
    at += PAUSE_MS;
    return keys;
  });
  await Promise.all(sent);
  // Whatever is pressed next comes later.
  await new Promise((done) => setTimeout(done, at - Date.now()));
}
