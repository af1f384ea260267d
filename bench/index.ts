import { existsSync, mkdirSync, renameSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { initDataSource } from '@main/db/open-company';
import { makeBigCompany } from './big-company';

console.info = () => {};

const folder = join(tmpdir(), 'borvik-bench');
const company = join(folder, 'big-company.vkf');

/** The best of some runs: what the program needs, without what else the machine was doing. */
async function milliseconds(work: () => unknown, runs = 5): Promise<number> {
  let best = Number.POSITIVE_INFINITY;
  for (let run = 0; run < runs; run++) {
    const start = performance.now();
    await work();
    best = Math.min(best, performance.now() - start);
  }
  return Math.round(best);
}

if (!existsSync(company)) {
  mkdirSync(folder, { recursive: true });
  const start = performance.now();
  await makeBigCompany(`${company}.new`);
  renameSync(`${company}.new`, company);
  console.log(`made ${company} in ${Math.round((performance.now() - start) / 1000)} s`);
}
console.log(`${Math.round(statSync(company).size / 2 ** 20)} MiB`);
console.log(
  'open the company, checks included:',
  await milliseconds(async () => (await initDataSource(company, { setActive: false })).destroy()),
  'ms',
);
