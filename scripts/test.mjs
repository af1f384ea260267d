/*
 * Runs the check and the build side by side, then the tests if the check passed, and ends with a
 * count by result.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { buildWhenOld, installPackages, needBrowser } from './prepare.mjs';
import { root, stop } from './project.mjs';

needBrowser();
installPackages();

console.log('Types, style and import rules…');
const check = once(spawn('npm run --silent check', { cwd: root, stdio: 'inherit', shell: true }), 'exit');
/**
 * `once` gives the arguments of the exit event as an array, hence the double brackets. A check
 * ended by a signal has status null and stops here too.
 */
const [[status]] = await Promise.all([check, buildWhenOld()]);
if (status !== 0) stop('The check found a fault; no test was run.');

const { startVitest } = await import('vitest/node');
const vitest = await startVitest('test', process.argv.slice(2), { watch: false });
const results = vitest.state.getTestModules().flatMap((module) => [...module.children.allTests()]);
const count = (state) => results.filter((test) => test.result().state === state).length;
await vitest.close();
console.log(`Tests: ${count('passed')} passed, ${count('failed')} failed, ${count('skipped')} skipped`);
