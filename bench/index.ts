import { basename } from 'node:path';
import type { Benchmark } from './report';

const benchmarks = import.meta.glob<Benchmark>('./*.bench.ts', { import: 'default' });

// The log's lines would stand between the figures.
console.info = () => undefined;

const line = (name: string, figure: string, aim: string, verdict = ''): string =>
  `${name.padEnd(64)}${figure.padStart(8)}${aim.padStart(8)}  ${verdict}`.trimEnd();

let met = 0;
const faults: string[] = [];

async function run(title: string, load: () => Promise<Benchmark>): Promise<void> {
  console.log(`\n${line(title, 'ms', 'aim')}`);
  try {
    await (await load())((name, milliseconds, aim) => {
      const figure = milliseconds.toFixed(milliseconds < 10 ? 2 : 0);
      const verdict = aim === undefined ? '' : milliseconds <= aim ? 'met' : 'MISSED';
      console.log(line(`  ${name}`, figure, String(aim ?? ''), verdict));
      if (verdict === 'met') met++;
      else if (verdict) faults.push(line(`  ${title}: ${name.trim()}`, figure, String(aim), verdict));
    });
  } catch (error) {
    console.error(error);
    faults.push(line(`  ${title}`, '', '', 'FAILED'));
  }
}

const [wanted = ''] = process.argv.slice(2);
for (const [file, load] of Object.entries(benchmarks)) {
  if (file.includes(wanted)) await run(basename(file, '.bench.ts'), load);
}
console.log([`\nAims met: ${met}. Missed or failed: ${faults.length}.`, ...faults].join('\n'));
process.exit(faults.length > 0 ? 1 : 0);
