import { type Benchmark, report } from './report';

const benchmarks = import.meta.glob<Benchmark>('./*.bench.ts', { import: 'default' });

// The log's lines would stand between the figures.
console.info = () => undefined;

const [wanted = ''] = process.argv.slice(2);
for (const [file, load] of Object.entries(benchmarks)) {
  if (file.includes(wanted)) await (await load())(report);
}
process.exit();
