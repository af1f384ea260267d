import { type ChildProcess, spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { sandboxArguments } from './find.mjs';
import { prepareProfile } from './profile';

export interface BrowserSettings {
  /** The folder in which the browser keeps its own files and what the page stores. */
  profile: string;
  headless: boolean;
  /** Lets a developer's tool or a test attach to the running page. */
  debuggingPort?: string;
}

export interface BrowserProcess {
  child: ChildProcess;
  /** Done when the process has ended, or could not begin. */
  ended: Promise<void>;
  /** What the browser says when a rule of the computer forbids what it was started for. */
  forbidden: Promise<string>;
  /** The last line of its error output. */
  lastWords(): string;
}

const FORBIDDEN = /(DevTools remote debugging|Headless mode) is disallowed.*/;

export const UNWANTED_FEATURES = [
  'AcceptCHFrame',
  'MediaRouter',
  'OptimizationHints',
  'Translate',
  // Pages of the browser's own, each loaded ahead for an address bar that is never shown.
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxPopup',
  'WebUIReloadButton',
  // Either would give a page or a preview's frame a process that the desktop does not watch.
  'IsolateSandboxedIframes',
  'ProcessPerSiteUpToMainFrameThreshold',
  // Edge would sign a new profile in, and stay in the background.
  'msEdgeStartupBoost',
  'msImplicitSignin',
];

const SWITCHES = [
  '--remote-debugging-pipe',
  // Edge, and a Chrome with an administrator's rights, would start themselves anew and lose the pipe.
  '--edge-skip-compat-layer-relaunch',
  '--do-not-de-elevate',

  // Nothing of a browser shows or asks.
  '--disable-hang-monitor',
  '--disable-infobars',
  '--disable-search-engine-choice-screen',
  '--hide-crash-restore-bubble',
  '--no-first-run',
  '--noerrdialogs',
  '--password-store=basic',
  '--test-type',
  '--use-mock-keychain',

  // Nothing runs beside the page, and whatever slips through the page's rules finds no network.
  '--disable-background-networking',
  '--disable-breakpad',
  '--disable-client-side-phishing-detection',
  '--disable-component-extensions-with-background-pages',
  '--disable-crash-reporter',
  '--disable-default-apps',
  '--disable-sync',
  `--disable-features=${UNWANTED_FEATURES.join()}`,
  '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost, EXCLUDE 127.0.0.1',
  // A network that is never used needs no process of its own, which the start would wait 50 ms for.
  '--enable-features=NetworkServiceInProcess2',
  '--metrics-recording-only',
  // Some Linux systems name extensions for every browser they start.
  '--load-extension=',

  // The page works at full speed, seen or not.
  '--allow-pre-commit-input',
  '--disable-backgrounding-occluded-windows',
  '--disable-dev-shm-usage',
  '--disable-ipc-flooding-protection',
  '--disable-renderer-backgrounding',
  '--force-color-profile=srgb',
];

/** On Linux a browser reads names of files by the computer's settings: a folder "Café" is not found where these are old. */
function withUnicodeNames(env: NodeJS.ProcessEnv): NodeJS.ProcessEnv {
  const { LC_ALL, LC_CTYPE, LANG } = env;
  if (/utf-?8/i.test(LC_ALL || LC_CTYPE || LANG || '')) return env;
  return { ...env, [LC_ALL ? 'LC_ALL' : 'LC_CTYPE']: 'C.UTF-8' };
}

/** Starts a browser that takes its orders through a private pipe, and ends when the pipe does. */
export async function startProcess(path: string, settings: BrowserSettings, args: string[]): Promise<BrowserProcess> {
  const { profile, headless, debuggingPort } = settings;
  await prepareProfile(profile);
  const switches = [
    ...SWITCHES,
    `--user-data-dir=${profile}`,
    ...(headless ? ['--headless=new', '--mute-audio'] : []),
    ...(debuggingPort ? [`--remote-debugging-port=${debuggingPort}`] : []),
    ...sandboxArguments,
    ...args,
    // For a developer or a test; of two switches of one name the last counts.
    ...(process.env.BORVIK_BROWSER_SWITCHES?.match(/\S+/g) ?? []),
  ];
  const child = spawn(path, switches, {
    env: withUnicodeNames(process.env),
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
    // Ctrl+C in a terminal reaches the program alone, which closes its browsers in good order.
    detached: process.platform !== 'win32',
  });

  let lastWords = '';
  const forbidden = new Promise<string>((resolve) => {
    createInterface(child.stderr!).on('line', (line) => {
      lastWords = line || lastWords;
      const [rule] = FORBIDDEN.exec(line) ?? [];
      if (rule) resolve(rule);
    });
  });
  const kill = () => child.kill('SIGKILL');
  process.once('exit', kill);
  const ended = new Promise<void>((resolve) => {
    child.once('exit', () => resolve());
    child.on('error', (error) => {
      lastWords = error.message;
      resolve();
    });
  }).then(() => void process.off('exit', kill));
  // Nobody listens yet when a browser ends at once.
  for (const pipe of child.stdio.slice(3)) pipe?.on('error', () => undefined);
  return { child, ended, forbidden, lastWords: () => lastWords };
}

export async function killProcess({ child, ended }: BrowserProcess): Promise<void> {
  child.kill('SIGKILL');
  await ended;
}
