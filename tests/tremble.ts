import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'puppeteer-core';

type Place = readonly [x: number, y: number];

/**
 * Runs in the page. Where a press from there ends that slips by up to 8 px, but not off what it hits. In a text a held one
 * would mark letters, on a busy computer at least.
 */
function slipFrom([x, y]: Place, isHeld: boolean): Place {
  const controlAt = ([x, y]: Place) => {
    const hit = document.elementFromPoint(x, y);
    return hit?.closest('button, a, label, input, [role]') ?? hit;
  };
  if (isHeld && controlAt([x, y])?.matches('input')) return [x, y];
  const ways = [
    [8, 0],
    [-8, 0],
    [5, 6],
    [-5, -6],
  ] as const;
  // The same in every run.
  const first = Math.round(x + y) % ways.length;
  const ends = [1, 0.5, 0.25].flatMap((part) =>
    [...ways.slice(first), ...ways.slice(0, first)].map(([right, down]): Place => [x + part * right, y + part * down]),
  );
  return ends.find((end) => controlAt(end) === controlAt([x, y])) ?? [x, y];
}

/** Gives the page's mouse a hand that trembles. Whoever clicks twice for what only a double click does, holds it still. */
export function letTremble(page: Page): void {
  const { mouse } = page;
  const clickSteadily = mouse.click.bind(mouse);
  mouse.click = async (x, y, options = {}) => {
    if ((options.count ?? 1) > 1) return clickSteadily(x, y, options);
    const end = await page.evaluate(slipFrom, [x, y] as Place, !!options.delay);
    await mouse.move(x, y);
    await mouse.down(options);
    if (options.delay) await wait(options.delay);
    await mouse.move(...end);
    await mouse.up(options);
  };
}
