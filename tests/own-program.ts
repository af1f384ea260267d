import { join } from 'node:path';
import { afterEach } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { newDataFolder, Program, type StartOptions } from './program';
import { screenOf } from './screen';

interface OwnStart extends StartOptions {
  /** Starts in a company that has "Party 1", "Party 2", … with items and documents; in a new one without it. */
  company?: Parameters<typeof makeBigCompany>[1];
  /** The address to show. */
  route?: string;
}

const started: Program[] = [];
afterEach(async () => {
  // The last first: an earlier one may have had the same data folder.
  for (const program of started.splice(0).reverse()) await program.dispose();
});

/** The eyes and hands on the program that the running test started last. */
export const screen = screenOf(() => started.at(-1)!.page);

/** Starts a program for this test alone; it ends with the test. */
export async function startProgram({ company, route, ...options }: OwnStart = {}): Promise<Program> {
  const { userData = newDataFolder() } = options;
  if (company) await makeBigCompany(join(userData, 'borvik.sqlite'), company);
  const program = await Program.start({ ...options, userData });
  started.push(program);
  if (route) {
    await program.page.setViewport({ width: 1280, height: 800 });
    await screen.shows('nav');
    await screen.open(route);
  }
  return program;
}
