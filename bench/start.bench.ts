import { Program } from '../tests/program';
import type { Report } from './report';

/** From the start of the process to the moments when the page shows something, and when it shows the program's frame. */
async function timeStart(userData: string): Promise<{ paint: number; frame: number }> {
  const started = Date.now();
  const program = await Program.start({ userData });
  await program.page.waitForSelector('nav');
  const frame = Date.now() - started;
  const painted = await program.page.waitForFunction(() => {
    const [paint] = performance.getEntriesByName('first-contentful-paint');
    return paint && performance.timeOrigin + paint.startTime;
  });
  const paint = ((await painted.jsonValue()) as number) - started;
  await program.stop();
  return { paint, frame };
}

export default async function measureStart(report: Report): Promise<void> {
  const first = await Program.start();
  await first.stop();
  const times = [];
  for (let run = 0; run < 3; run++) times.push(await timeStart(first.userData));
  await first.dispose();
  report('Start to first paint', Math.min(...times.map(({ paint }) => paint)), 1000);
  report('Start to the navigation', Math.min(...times.map(({ frame }) => frame)), 1500);
}
