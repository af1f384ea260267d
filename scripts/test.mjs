import { buildWhenOld, installPackages, needBrowser, run, stop } from './prepare.mjs';

installPackages();

console.log('Types…');
if (!run('npx', ['tsc', '--noEmit'])) stop('The types do not fit.');
console.log('Style and import rules…');
if (!run('npx', ['biome', 'check', '.'])) stop('The linter complains.');
if (!run('node', ['scripts/check-imports.mjs'])) stop('An import runs against the layers.');

await buildWhenOld();
await needBrowser();

const { startVitest } = await import('vitest/node');
const vitest = await startVitest('test', process.argv.slice(2), { watch: false });
const results = vitest.state.getTestModules().flatMap((module) => [...module.children.allTests()]);
const count = (state) => results.filter((test) => test.result().state === state).length;
await vitest.close();
console.log(`Tests: ${count('passed')} passed, ${count('failed')} failed, ${count('skipped')} skipped`);
