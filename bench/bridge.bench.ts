import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { newDataFolder, Program } from '../tests/program';
import type { Report } from './report';

const REQUESTS = 1000;

export default async function measureBridge(report: Report): Promise<void> {
  const userData = newDataFolder();
  writeFileSync(join(userData, 'local-storage.json'), JSON.stringify({ small: '1', large: 'x'.repeat(4 * 2 ** 20) }));
  const program = await Program.start({ userData });
  const read = (key: string, times: number) =>
    program.page.evaluate(
      async (key, times) => {
        const start = performance.now();
        for (let request = 0; request < times; request++) await window.borvik.localStorage.getValue(key);
        return (performance.now() - start) / times;
      },
      key,
      times,
    );
  await read('small', 100);
  // In its first seconds the window draws its frame and reads the code of all screens; a request waits its turn.
  report('A small request while the window starts', await read('small', REQUESTS));
  await program.page.waitForNetworkIdle({ idleTime: 2000 });
  report('A small request there and back', await read('small', REQUESTS), 1.5);
  report('An answer of 4 MB', await read('large', 3), 300);
  await program.dispose();
}
