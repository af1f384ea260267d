import { type ChildProcess, fork } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import type { OutwardCall, OutwardReply } from '@desktop/headless';
import type { BridgeApi } from '@shared/ipc/bridge-api';
import Database from 'better-sqlite3';
import puppeteer, { type Browser, type ElementHandle, type Page } from 'puppeteer-core';
import { removeFolder } from './remove-folder';
import { screenOf } from './screen';
import { letTremble } from './tremble';

export const core = fileURLToPath(new URL('../build/main/index.js', import.meta.url));

const LONGEST_START_MS = 40_000;

/** Under Wine the browser runs outside, where the drives are folders. */
const asTheBrowserSees = (path: string): string =>
  process.env.WINE_DRIVES
    ? `${process.env.WINE_DRIVES}/${path[0]!.toLowerCase()}${path.slice(1).replaceAll('\\', '/')}`
    : path;

type OutwardName = OutwardCall['name'];
type Answer = (...args: never[]) => unknown;

export interface StartOptions {
  /** The per-user data folder; a new one by default. */
  userData?: string;
  args?: string[];
  /** Given to its browsers, after their own. */
  browserSwitches?: string[];
  /** What the user's system answers, such as the path that a file dialog gives. */
  answers?: Partial<Record<OutwardName, Answer>>;
  /** The window to attach to: the main one, or that of a question which comes before it. */
  window?: 'window' | 'question';
}

export const newDataFolder = (): string => mkdtempSync(join(tmpdir(), 'borvik-program-'));

/** The built program, running without a screen: its page takes real input, and the test stands in for the system. */
export class Program {
  readonly userData: string;
  /** Everything that the program asked of the user's system, in order. */
  readonly calls: OutwardCall[] = [];
  answers: Partial<Record<OutwardName, Answer>>;
  page!: Page;
  readonly screen = screenOf(() => this.page);
  readonly #process: ChildProcess;
  readonly #ended: Promise<void>;
  #browser: Browser | undefined;
  #output = '';

  static async start(options: StartOptions = {}): Promise<Program> {
    const program = new Program(options);
    await program.attach(options.window ?? 'window');
    return program;
  }

  private constructor({ userData = newDataFolder(), args = [], browserSwitches, answers = {} }: StartOptions) {
    this.userData = userData;
    this.answers = answers;
    // A killed browser leaves a stale port file behind.
    for (const window of ['window', 'question']) rmSync(this.#portFile(window), { force: true });
    const switches = ['--headless', '--remote-debugging-port=0', `--user-data-dir=${userData}`, ...args];
    this.#process = fork(core, switches, {
      env: { ...process.env, BORVIK_BROWSER_SWITCHES: browserSwitches?.join(' ') },
      stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
      serialization: 'advanced',
    });
    this.#ended = new Promise((resolve) => this.#process.once('exit', () => resolve()));
    for (const stream of [this.#process.stdout, this.#process.stderr]) {
      stream!.on('data', (text) => {
        this.#output += text;
      });
    }
    this.#process.on('message', (call: OutwardCall) => {
      this.calls.push(call);
      const answer = this.answers[call.name]?.(...(call.args as never[]));
      this.#reply({ id: call.id, answer });
    });
  }

  #reply(reply: OutwardReply): void {
    // The program may end meanwhile.
    if (this.#process.connected) this.#process.send(reply, () => undefined);
  }

  #portFile(window: string): string {
    return join(this.userData, 'browser', window, 'DevToolsActivePort');
  }

  /** Attaches to a window of the program once it is there. */
  async attach(window: 'window' | 'question'): Promise<void> {
    const deadline = Date.now() + LONGEST_START_MS;
    for (;;) {
      try {
        const port = readFileSync(this.#portFile(window), 'utf8').split('\n')[0];
        this.#browser = await puppeteer.connect({
          browserURL: `http://127.0.0.1:${port}`,
          defaultViewport: null,
          networkEnabled: false,
          issuesEnabled: false,
        });
        const [page] = await this.#browser.pages();
        await page!.waitForFunction(() => document.readyState === 'complete' && location.protocol === 'https:');
        letTremble(page!);
        this.page = page!;
        return;
      } catch (error) {
        if (this.#process.exitCode !== null || Date.now() > deadline)
          throw new Error(`The program shows no ${window}: ${error}\n${this.#output}`);
        await wait(50);
      }
    }
  }

  /** Picks a file in a field of the page. */
  async pickFile(field: string, path: string): Promise<void> {
    const input = (await this.page.waitForSelector(field)) as ElementHandle<HTMLInputElement>;
    await input.uploadFile(asTheBrowserSees(path));
  }

  /** Sends a request as the page does. */
  request<Name extends keyof BridgeApi['db']>(
    name: Name,
    ...args: Parameters<BridgeApi['db'][Name]>
  ): Promise<Awaited<ReturnType<BridgeApi['db'][Name]>>> {
    const ask = (name: string, args: unknown[]) =>
      (window.borvik.db as unknown as Record<string, (...args: unknown[]) => unknown>)[name]!(...args);
    return this.page.evaluate(ask, name, args) as never;
  }

  /** Done when the window shows all that it has asked for, such as a form's number and what its customer owes. */
  async rests(): Promise<void> {
    const asksMore = await this.page.evaluate(async () => {
      const isAsking = window.borvik.app.watchAnswers();
      // Answered after all that was asked before.
      await window.borvik.db.TAX_CODES_GET_LIST();
      await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
      return isAsking();
    });
    await (asksMore ? this.rests() : this.screen.settled());
  }

  /** Runs SQL in the open company behind the program's back; answers the first value of a query. */
  inFile(sql: string): unknown {
    const file = new Database(join(this.userData, 'borvik.sqlite'));
    try {
      // As the program does. Otherwise SQLite would delete the journal, which on Windows the program keeps open.
      file.pragma('journal_mode = TRUNCATE');
      const statement = file.prepare(sql);
      return statement.reader ? statement.pluck().get() : statement.run();
    } finally {
      file.close();
    }
  }

  /** Clicks the element with this accessible name, also in the desktop's own boxes and menus. */
  click(name: string, role?: string): Promise<void> {
    return this.page.locator(`::-p-aria([name="${name}"]${role ? `[role="${role}"]` : ''})`).click();
  }

  /** Presses keys together, such as "Control+KeyS", and lets them go. */
  press(combo: string): Promise<void> {
    return this.screen.press(combo);
  }

  /** Loads the page anew, as the menu does. */
  reload(): Promise<void> {
    return this.loadsAnew(() => this.page.evaluate(() => window.borvik.app.reload()));
  }

  /** Does something after which the page is loaded anew, and waits for that. A change of its address is not enough. */
  async loadsAnew(cause: () => Promise<unknown>): Promise<void> {
    await Promise.all([new Promise((loaded) => this.page.once('load', loaded)), cause()]);
  }

  /** Everything that the window says, as a screen reader would read it. */
  async text(): Promise<string> {
    return JSON.stringify(await this.page.accessibility.snapshot({ interestingOnly: false }));
  }

  /** Calls a function that the program handed to the system, such as a notification's click handler. */
  callBack(handle: unknown): void {
    this.#reply(handle as { call: number });
  }

  /** The core answers nothing while this runs, as on a machine that is busy. Windows cannot hold a process so. */
  async whileCoreIsBusy(work: () => Promise<void>): Promise<void> {
    this.#process.kill('SIGSTOP');
    await work().finally(() => this.#process.kill('SIGCONT'));
  }

  get output(): string {
    return this.#output;
  }

  get isRunning(): boolean {
    return this.#process.exitCode === null && this.#process.signalCode === null;
  }

  /** Done when the program has ended by itself. */
  ended(): Promise<void> {
    return this.#ended;
  }

  /** Does something that ends the program. On a busy machine the window is gone before it has answered that. */
  async endsBy(cause: () => Promise<unknown>): Promise<void> {
    const done = cause().catch((error) => {
      if (!/(Target|Session|Connection) closed/.test(String(error))) throw error;
    });
    await Promise.race([done.then(() => this.#ended), this.#ended]);
  }

  /** Ends the program as a logout does, or at once as a loss of power would. */
  async stop(signal: 'SIGTERM' | 'SIGKILL' = 'SIGTERM'): Promise<void> {
    this.#browser?.disconnect().catch(() => undefined);
    if (this.isRunning) this.#process.kill(signal);
    await this.#ended;
  }

  /** Ends the program and removes its data. */
  async dispose(): Promise<void> {
    await this.stop();
    await removeFolder(this.userData);
  }
}
