import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { copyFileSync, mkdirSync, rmSync, statSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';

const PORT_FILE = 'DevToolsActivePort';
const PROFILE = '--user-data-dir=';
/** How long a browser may take to end by itself once its program is gone. */
const ENDING_MS = 3000;

/**
 * Runs a Chromium of this machine for each "browser" that starts under Wine, and answers the port to reach this at.
 * The browsers keep their profiles in a folder outside Wine, whose programs cannot delete the links in them.
 */
export async function startBrowserRelay(wine, profiles) {
  /** A path of Windows as this machine sees it. */
  const outside = (path) =>
    join(wine, 'dosdevices', path.slice(0, 2).toLowerCase(), path.slice(2).replaceAll('\\', '/'));

  function serve(socket, switches, firstOrders) {
    const given = outside(switches.find((text) => text.startsWith(PROFILE)).slice(PROFILE.length));
    const profile = join(profiles, createHash('sha256').update(given).digest('hex').slice(0, 16));
    mkdirSync(profile, { recursive: true });
    rmSync(join(profile, PORT_FILE), { force: true });
    const asRoot = process.getuid() === 0 ? ['--no-sandbox'] : [];
    const browser = spawn('chromium', [...asRoot, ...switches, PROFILE + profile], {
      // What it makes of other paths of Windows are folders beside the profiles.
      cwd: profiles,
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    });
    const [orders, answers] = browser.stdio.slice(3);
    // The tests look for the port in the folder that the program named.
    const watch = setInterval(() => {
      // The browser makes it before it writes the port.
      if (!statSync(join(profile, PORT_FILE), { throwIfNoEntry: false })?.size) return;
      clearInterval(watch);
      mkdirSync(given, { recursive: true });
      copyFileSync(join(profile, PORT_FILE), join(given, PORT_FILE));
    }, 50);
    for (const pipe of [socket, orders, answers]) pipe.on('error', () => undefined);
    orders.write(firstOrders);
    socket.pipe(orders);
    answers.pipe(socket);
    browser.once('exit', () => {
      clearInterval(watch);
      socket.destroy();
    });
    socket.once('close', () => setTimeout(() => browser.kill('SIGKILL'), ENDING_MS));
  }

  const server = createServer({ allowHalfOpen: true, noDelay: true }, (socket) => {
    let received = Buffer.alloc(0);
    socket.on('data', function readSwitches(data) {
      received = Buffer.concat([received, data]);
      const end = received.indexOf(1);
      if (end < 0) return;
      socket.off('data', readSwitches);
      const switches = received.subarray(0, end).toString().split('\0').filter(Boolean);
      serve(socket, switches, received.subarray(end + 1));
    });
  });
  await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve));
  return server.address().port;
}
