import { Program } from '../tests/program';
import type { Report } from './report';

/** From the start of the process to the moment when the page shows something. */
async function startToPaint(userData?: string): Promise<{ program: Program; milliseconds: number }> {
  const started = Date.now();
  const program = await Program.start({ userData });
  const painted = await program.page.waitForFunction(() => {
    const [paint] = performance.getEntriesByName('first-contentful-paint');
    return paint && performance.timeOrigin + paint.startTime;
  });
  return { program, milliseconds: ((await painted.jsonValue()) as number) - started };
}

export default async function measureStart(report: Report): Promise<void> {
  const { program } = await startToPaint();
  const times: number[] = [];
  for (let run = 0; run < 3; run++) {
    await program.stop();
    const again = await startToPaint(program.userData);
    times.push(again.milliseconds);
    await again.program.stop();
  }
  await program.dispose();
  report('Start to first paint', Math.min(...times), 1500);
}
