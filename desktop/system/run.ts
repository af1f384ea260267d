import { execFile } from 'node:child_process';
import { promisify } from 'node:util';

/** Runs a program of the system to its end and answers what it printed; rejects with its own complaint. */
export async function run(command: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<string> {
  try {
    const { stdout } = await promisify(execFile)(command, args, {
      env: { ...process.env, ...env },
      windowsHide: true,
      maxBuffer: 16 * 1024 * 1024,
    });
    return stdout;
  } catch (error) {
    const { stderr, code, message } = error as { stderr?: string; code?: number | string; message: string };
    throw new Error(stderr?.trim() || (typeof code === 'number' ? `${command}: exit ${code}` : message));
  }
}

/** Runs a script with what Windows ships. Names and paths reach it through its environment, never in its text. */
export const runPowerShell = (script: string, env: NodeJS.ProcessEnv): Promise<string> =>
  run('powershell.exe', ['-NoProfile', '-NonInteractive', '-ExecutionPolicy', 'Bypass', '-Command', script], env);
