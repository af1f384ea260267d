import type { CDPSession } from 'puppeteer-core';
import type { Rectangle } from '../types';

/** The usable area of every display, the primary one first, as the browser that shows the window sees them. */
export async function workAreas(session: CDPSession): Promise<Rectangle[]> {
  const { screenInfos } = await session.send('Emulation.getScreenInfos');
  return screenInfos
    .sort((a, b) => Number(b.isPrimary) - Number(a.isPrimary))
    .map(({ availLeft, availTop, availWidth, availHeight }) => ({
      x: availLeft,
      y: availTop,
      width: availWidth,
      height: availHeight,
    }));
}
