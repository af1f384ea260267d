import type { KeyInput, Page } from 'puppeteer-core';

/** Presses keys together, such as "Control+KeyS", and lets them go. */
export async function press(page: Page, combo: string): Promise<void> {
  const keys = combo.split('+') as KeyInput[];
  for (const key of keys) await page.keyboard.down(key);
  for (const key of keys.reverse()) await page.keyboard.up(key);
}
