/** What a start, a test run and a benchmark need first. Each step is quick when there is nothing to do. */
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { findBrowsers } from '../desktop/browser/find.mjs';
import { inSqlite, root, stop, stopWhileInUse } from './project.mjs';

/** The oldest version that the build runs on. */
const OLDEST_NODE = '20.19';

const BUILD_RULES = readdirSync(root).filter((name) => name.startsWith('vite.'));
const SOURCES = ['shared', 'desktop', 'bridge', 'main', 'renderer', 'package.json', ...BUILD_RULES];
const OUTPUTS = ['build/renderer/index.html', 'build/bridge.js', 'build/main/index.js'];

const PACKAGES = join(root, 'node_modules');
const OLD_PACKAGES = `${PACKAGES}.tmp`;

/** Takes what npm has kept, for the internet may be down, and does not try for minutes to reach it. */
const INSTALL = 'npm ci --no-audit --no-fund --prefer-offline --fetch-retry-mintimeout=1000';

/** Adds a dot to the line every second, and ends with the one who asked for it, however that ends. */
const DOTS =
  "process.stdin.resume().on('end', () => process.exit()); setInterval(() => process.stderr.write('.'), 1000)";

/** Runs what may take minutes without a word. Through the shell, because npm is a script on Windows. */
function run(what, command, env = {}) {
  process.stderr.write(`${what}, which may take some minutes `);
  const dots = spawn(process.execPath, ['-e', DOTS], { stdio: ['pipe', 'ignore', 'inherit'] });
  const options = { cwd: root, stdio: 'inherit', shell: true, env: { ...process.env, ...env } };
  const { status, error } = spawnSync(command, options);
  dots.kill();
  console.error();
  if (error) stop(`${command} could not be started: ${error.message}`);
  return status === 0;
}

function packagesOf(lockFile) {
  try {
    return JSON.parse(readFileSync(join(root, lockFile), 'utf8')).packages;
  } catch {
    return {};
  }
}

/** Native packages are made for one version of Node; after a change of it they must be made again. */
const nativePackagesLoad = () => inSqlite("new Database(':memory:').close()").status === 0;

/** Removes the old packages once the new are complete, and else brings them back. npm writes its list of them last. */
function settlePackages() {
  if (!existsSync(OLD_PACKAGES)) return;
  const isNew = existsSync(join(PACKAGES, '.package-lock.json'));
  rmSync(isNew ? OLD_PACKAGES : PACKAGES, { recursive: true, force: true, maxRetries: 5 });
  if (!isNew) renameSync(OLD_PACKAGES, PACKAGES);
}

/**
 * Installs the packages of the lock file unless exactly those are there; optional ones belong to other systems. Where
 * that fails and `mayStayOld`, it answers false if the program can run as it was built before.
 */
export function installPackages(mayStayOld = false) {
  const { node } = process.versions;
  if (node.localeCompare(OLDEST_NODE, 'en', { numeric: true }) < 0)
    stop(`Borvik needs Node ${OLDEST_NODE} or newer, and this is ${node}.`);
  // The last installation may have been cut short.
  settlePackages();
  const installed = packagesOf('node_modules/.package-lock.json');
  const wanted = Object.entries(packagesOf('package-lock.json')).filter(([path, { optional }]) => path && !optional);
  const isComplete = wanted.every(([path, { version }]) => installed[path]?.version === version);
  if (isComplete && nativePackagesLoad()) return true;

  stopWhileInUse();
  // Native packages compile against the headers that came with Node, where there are any.
  const nodeFolder = dirname(dirname(process.execPath));
  const headers = existsSync(join(nodeFolder, 'include/node/node.h')) ? { npm_config_nodedir: nodeFolder } : {};
  if (existsSync(PACKAGES)) renameSync(PACKAGES, OLD_PACKAGES);
  const isInstalled = run('Installing packages', INSTALL, headers);
  settlePackages();
  if (isInstalled) return true;
  const isUsable = mayStayOld && OUTPUTS.every((path) => existsSync(join(root, path))) && nativePackagesLoad();
  if (!isUsable) stop('The packages could not be installed. Connect this computer to the internet and start again.');
  console.error('The new packages could not be installed, so Borvik starts as it was before.');
  return false;
}

/** A folder's own time tells of files that were removed. */
function newestChange(path) {
  const status = statSync(path);
  if (!status.isDirectory()) return status.mtimeMs;
  return Math.max(status.mtimeMs, ...readdirSync(path).map((name) => newestChange(join(path, name))));
}

export async function buildWhenOld() {
  const built = OUTPUTS.map((path) => statSync(join(root, path), { throwIfNoEntry: false })?.mtimeMs ?? 0);
  const changed = SOURCES.map((path) => newestChange(join(root, path)));
  if (Math.min(...built) > Math.max(...changed)) return;
  console.log('Building…');
  await import('./build.mjs');
}

function hasBrowser() {
  try {
    return findBrowsers().length > 0;
  } catch (error) {
    return stop(error.message);
  }
}

/** Before anything else: nobody should wait for an installation to learn that it was in vain. */
export function needBrowser() {
  if (hasBrowser()) return;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const quiet = { DEBIAN_FRONTEND: 'noninteractive' };
    run('Installing Chromium', 'apt-get update -qq && apt-get install -y -qq chromium', quiet);
    if (hasBrowser()) return;
  }
  stop('Borvik shows its window with Chromium, Chrome or Edge: install one of them (not as a snap) and start again.');
}
