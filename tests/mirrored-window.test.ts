/*
 * Saves a short and a long Latin name, switches the window to Urdu and measures on four screens
 * where the letters of each name really stand. The measuring runs inside the page and returns one
 * phrase for each place found, which the test compares as a set.
 */
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';

const SHORT = 'Punjab Flour Mills (Pvt.) Ltd.';
const LONG = `The New Karachi General Trading and Logistics Company, Lahore Branch, ${SHORT}`;

/** Runs in the page: how each place that shows the name does so. */
function waysOfShowing(name: string): string[] {
  // The function is sent to the page as source text, so it can use only its argument and what the
  // page itself offers.
  const ways: string[] = [];
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode;
    const box = text.parentElement!;
    // Only a text that equals the name counts, so the short name is not found inside the long one
    // that ends with it.
    if (text.textContent !== name || !box.checkVisibility({ visibilityProperty: true })) continue;
    const [first, last] = [0, name.length - 1].map((place) => {
      const letter = document.createRange();
      letter.setStart(text, place);
      letter.setEnd(text, place + 1);
      return letter.getBoundingClientRect();
    });
    // A name cut at its start has its first letter outside its box: a letter at 60 in a box from
    // 100 is 'without'. One pixel is allowed for rounding.
    const isWhole = first!.left >= box.getBoundingClientRect().left - 1;
    ways.push(
      `${first!.left < last!.left ? 'in order' : 'turned round'}, ${isWhole ? 'from' : 'without'} its beginning`,
    );
  }
  return ways;
}

test('a Latin name keeps its own direction in a mirrored window', async () => {
  const program = await startProgram({ route: '/parties' });
  const { page } = program;
  for (const fullName of [SHORT, LONG]) {
    await page.evaluate((fullName) => window.borvik.parties.save({ fullName, openingBalance: 5 }), fullName);
  }
  await page.evaluate(() => localStorage.setItem('borvik_language', 'ur'));
  await program.reload();
  await page.setViewport({ width: 1024, height: 800 });
  for (const route of ['/parties', '/', '/reports/party', '/search?q=Punjab']) {
    await screen.open(route);
    await screen.says(SHORT);
    await screen.settled();
    for (const name of [SHORT, LONG]) {
      // A name that is shown nowhere gives an empty set and fails as well.
      expect(new Set(await page.evaluate(waysOfShowing, name)), route).toEqual(
        new Set(['in order, from its beginning']),
      );
    }
  }
});
