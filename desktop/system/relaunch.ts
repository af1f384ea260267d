import { spawn } from 'node:child_process';

/** The new process is started just as this one exits, after windows and files are closed. */
export function relaunch(extraArgs: string[]): void {
  const own = process.argv.slice(1);
  const args = [...process.execArgv, ...own, ...extraArgs.filter((argument) => !own.includes(argument))];
  process.once('exit', () => {
    spawn(process.execPath, args, { detached: true, stdio: 'ignore', windowsHide: true }).unref();
  });
}
