import { openBigShop } from './big-shop';
import type { Report } from './report';

/** Runs in the page: goes to the parties by their entry in the navigation and waits until they stand on the screen. */
async function openParties(): Promise<number> {
  const row = '[role="row"][data-id]';
  const until = async (isThere: boolean) => {
    while (Boolean(document.querySelector(row)) !== isThere) await new Promise(requestAnimationFrame);
  };
  const choose = (name: string) => document.querySelector<HTMLElement>(`nav [aria-label="${name}"]`)!.click();
  choose('Home');
  await until(false);
  const start = performance.now();
  choose('Parties');
  await until(true);
  // After the frame with the row.
  await new Promise((drawn) => setTimeout(drawn));
  return performance.now() - start;
}

/** The first list of a shopkeeper who has 5,000 parties and 100,000 documents. */
export default async function measurePartyList(report: Report): Promise<void> {
  const program = await openBigShop();
  const times: number[] = [];
  for (let run = 0; run < 10; run++) times.push(await program.page.evaluate(openParties));
  report('5,000 parties on the screen, the first time', times[0]!, 1000);
  report('5,000 parties on the screen after the click', Math.min(...times), 500);
  await program.dispose();
}
