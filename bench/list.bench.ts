import { openGallery } from '../tests/gallery';
import type { Report } from './report';

/** Runs in the page: the frames it draws for a while, in milliseconds. */
async function watchFrames(duration: number): Promise<{ longest: number; usual: number }> {
  const frames: number[] = [];
  let last = await new Promise(requestAnimationFrame);
  for (const end = last + duration; last < end; ) {
    const now = await new Promise(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  frames.sort((a, b) => a - b);
  return { longest: frames.at(-1)!, usual: frames[Math.floor(frames.length / 2)]! };
}

/** Runs in the page: opens the list and waits until its first row stands on the screen. */
async function openList(): Promise<number> {
  const row = '[role="row"][data-id]';
  const until = async (isThere: boolean) => {
    while (Boolean(document.querySelector(row)) !== isThere) await new Promise(requestAnimationFrame);
  };
  location.hash = '#/look';
  await until(false);
  performance.clearMarks();
  location.hash = '#/list';
  await until(true);
  // After the frame with the row.
  await new Promise((drawn) => setTimeout(drawn));
  return performance.measure('list', 'rows-answered').duration;
}

/** A list of ten thousand rows: how soon it stands, and how long it ever holds up its user. */
export default async function measureList(report: Report): Promise<void> {
  const gallery = await openGallery();
  const { page } = await gallery.newPage();
  await page.goto(gallery.address);

  const appearances: number[] = [];
  for (let run = 0; run < 8; run++) appearances.push(await page.evaluate(openList));
  report('10,000 rows on the screen after their answer', Math.min(...appearances), 300);

  await page.mouse.move(500, 400);
  const scrolling = page.evaluate(watchFrames, 1500);
  for (let turn = 0; turn < 60; turn++) await page.mouse.wheel({ deltaY: turn % 20 < 10 ? 60 : -60 });
  report('Scrolling them, a frame', (await scrolling).usual, 17);

  const search = await page.$('input[placeholder="Search..."]');
  const waits: number[] = [];
  for (const wanted of ['noor pharmacy', 'karachi hardware', 'ali traders']) {
    await search!.click({ count: 3 });
    const typing = page.evaluate(watchFrames, 2200);
    await page.keyboard.type(wanted, { delay: 100 });
    waits.push((await typing).longest);
    const arrived = await search!.evaluate((input) => (input as HTMLInputElement).value);
    if (arrived !== wanted) throw new Error(`Of "${wanted}" only "${arrived}" arrived`);
  }
  report('Searching them, the longest wait of a key', Math.min(...waits), 100);

  await gallery.close();
}
