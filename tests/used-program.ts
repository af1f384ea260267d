import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { accepted } from '@renderer/foundation/requests/failures';
import type { Viewport } from 'puppeteer-core';
import { expect } from 'vitest';
import type { Program } from './program';

/** What changes in a data folder with any use. */
const IN_USE = /^(browser|borvik\.sqlite.*|local-storage\.json.*|window-state\.json.*|applicationLogs.*)$/;

/** A screen that reads and writes nothing. */
const QUIET_SCREEN = '/shortcuts';

const ownEntries = ({ userData }: Program): string[] => readdirSync(userData).filter((name) => !IN_USE.test(name));

/** What the installation remembers, whichever company is open: its lock, its choices, its other companies. */
function memoryOf({ userData }: Program): string {
  const read = (name: string) =>
    existsSync(join(userData, name)) ? JSON.parse(readFileSync(join(userData, name), 'utf8')) : {};
  // When it last looked for due payments: every program notes that soon after its start.
  const choices = { ...read('local-storage.json'), lastNotifications: undefined };
  return JSON.stringify([read('app-lock.json'), choices, readdirSync(join(userData, 'BusinessNames'))]);
}

/** A program that one test has used, and that the next may have when nothing of the first is left in it. */
export class UsedProgram {
  readonly program: Program;
  readonly #entries: string[];
  readonly #memory: string;

  /** Takes a program that has just started. */
  constructor(program: Program) {
    this.program = program;
    this.#entries = ownEntries(program);
    this.#memory = memoryOf(program);
  }

  /**
   * Gives it other books, as an import does, and a new page at that address. Answers false when that would not make it
   * as good as new.
   */
  async renew(writeBooks: (file: string) => Promise<void>, route: string, window: Viewport): Promise<boolean> {
    const { program } = this;
    const { page, screen, userData } = program;
    if (!program.isRunning || memoryOf(program) !== this.#memory) return false;
    // A sign-in, and the count of wrong passcodes, last as long as the core.
    if (accepted(await program.request('URP_IS_ENABLED')).data) return false;
    // What the former screen still wants to store goes into the former books.
    await screen.open(QUIET_SCREEN);

    const books = join(userData, 'next.sqlite');
    await writeBooks(books);
    expect(await program.request('DATABASE_IMPORT_FILE', books)).toMatchObject({ success: true });
    for (const name of ownEntries(program).filter((name) => !this.#entries.includes(name))) {
      rmSync(join(userData, name), { recursive: true, force: true });
    }
    program.calls.length = 0;
    program.answers = {};
    page.removeAllListeners('console').removeAllListeners('pageerror');

    await page.setViewport(window);
    await page.mouse.reset();
    await program.loadsAnew(() => page.evaluate(loadAnewAt, route));
    await screen.shows('nav');
    // A screen may take what it was asked for out of its address at once.
    await screen.stands();
    return true;
  }

  async end(): Promise<undefined> {
    await this.program.dispose();
  }
}

/** Runs in the page. */
function loadAnewAt(route: string): void {
  addEventListener('pagehide', () => localStorage.clear());
  history.replaceState(null, '', `#${route}`);
  location.reload();
}
