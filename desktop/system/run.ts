import { execFile } from 'node:child_process';

/**
 * Runs a program of the system to its end and answers what it printed; rejects with its own complaint.
 * Its language is English, because some of the answers are read.
 */
export function run(command: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<string> {
  return new Promise((resolve, reject) => {
    const options = { env: { ...process.env, LC_ALL: 'C.UTF-8', ...env }, windowsHide: true };
    const child = execFile(command, args, options, (error, stdout, stderr) => {
      if (!error) resolve(stdout);
      else reject(new Error(stderr.trim() || (typeof error.code === 'number' ? `exit ${error.code}` : error.message)));
    });
    child.stdin?.end();
  });
}

export const powerShellArguments = (script: string): string[] => [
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
