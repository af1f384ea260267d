import { type ChildProcess, execFile, spawn } from 'node:child_process';
import { createInterface } from 'node:readline';

/** English in UTF-8, which macOS knows only by the name of a country. */
const LOCALE = process.platform === 'darwin' ? 'en_US.UTF-8' : 'C.UTF-8';

/**
 * Runs a program of the system to its end and answers what it printed; rejects with its own complaint.
 * Its language is English, because some of the answers are read.
 */
export function run(command: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<string> {
  return new Promise((resolve, reject) => {
    const options = { env: { ...process.env, LC_ALL: LOCALE, ...env }, windowsHide: true };
    const child = execFile(command, args, options, (error, stdout, stderr) => {
      if (!error) resolve(stdout);
      else reject(new Error(stderr.trim() || (typeof error.code === 'number' ? `exit ${error.code}` : error.message)));
    });
    child.stdin?.end();
  });
}

const powerShellArguments = (script: string): string[] => [
  '-NoProfile',
  '-NonInteractive',
  '-ExecutionPolicy',
  'Bypass',
  '-Command',
  script,
];

/** Runs a script with what Windows ships. Names and paths reach it through its environment, never in its text. */
export const runPowerShell = (script: string, env: NodeJS.ProcessEnv = {}): Promise<string> =>
  run('powershell.exe', powerShellArguments(script), env);

/** Starts a long-running script and passes on every line that it prints. */
export function startPowerShell(script: string, env: NodeJS.ProcessEnv, onLine: (line: string) => void): ChildProcess {
  const host = spawn('powershell.exe', powerShellArguments(script), {
    stdio: ['ignore', 'pipe', 'ignore'],
    windowsHide: true,
    env: { ...process.env, ...env },
  });
  createInterface(host.stdout).on('line', onLine);
  return host;
}
