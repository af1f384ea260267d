/**
 * What the program may ask of the desktop it runs on.
 * The core says what it wants (a window, a question, a PDF), never how; another desktop shell fits behind the same types.
 */
export interface Desktop {
  readonly platform: NodeJS.Platform;
  /** The operating system's release text. */
  readonly release: string;
  /** The name and version of what draws the windows; null while there is none. */
  shellVersion(): Promise<string | null>;
  /** Whether the program's menu lies in a bar of the system's, as on macOS; without one it opens in the window. */
  readonly hasMenuBar: boolean;

  /**
   * Resolves to false when another start of the program holds the lock;
   * that one is handed this start's arguments, those after the program's path.
   */
  takeInstanceLock(onSecondStart: (argv: string[]) => void): Promise<boolean>;
  /** Registers the program to open when the user logs in, with these arguments, or removes the registration. */
  setStartAtLogin(enabled: boolean, args: string[]): Promise<void>;

  /** Calls every quit listener, then closes the windows and ends the process. */
  quit(): void;
  /** Ends the process at once, without asking. */
  exit(code?: number): Promise<void>;
  /** Starts the program again, with its own arguments and these, when this process ends. */
  relaunch(extraArgs: string[]): void;
  /** The listener runs before the windows close. */
  onQuit(listener: () => void): void;
  /** The system asks to bring the program up again (the dock icon of macOS). */
  onActivate(listener: () => void): void;
  onAllWindowsClosed(listener: () => void): void;
  onChildGone(listener: (details: { type: string; reason: string; exitCode: number }) => void): void;

  /** Has the first window come up, still blank, while the program goes on loading. A question asked before takes its place. */
  prepareWindow(outline: WindowOutline): Promise<void>;
  createWindow(options: WindowOptions): DesktopWindow;
  windows(): DesktopWindow[];

  /**
   * A question with named buttons, over a window or in one of its own. One of its own closes by itself, as if cancelled,
   * when `settled` says that there is nothing to ask any more.
   */
  ask(question: Question, over?: DesktopWindow, settled?: AbortSignal): Promise<QuestionAnswer>;
  /** Shows a failure in the system's own message box, for when no window can be opened. */
  showError(title: string, text: string): Promise<void>;
  /** The system's open dialog; none when the user cancels. */
  chooseFile(options: OpenDialogOptions): Promise<string | undefined>;
  /** The system's save dialog; none when the user cancels. */
  chooseSavePath(options: SaveDialogOptions): Promise<string | undefined>;

  /** The menu bar of the program, where the desktop has one outside the window. */
  setApplicationMenu(menu: MenuItem[]): void;
  /** Does nothing on a desktop without a tray. */
  createTray(options: TrayOptions): void;
  notificationsSupported(): boolean;
  /** Rejects when the desktop does not take the notification. */
  notify(notification: NotificationOptions): Promise<void>;

  /** Hands a web, mail or telephone link to the system; rejects when nothing opens it. */
  openExternal(url: string): Promise<void>;
  /** Opens a file with the system's program for it; rejects when there is none. */
  openPath(path: string): Promise<void>;
  showInFolder(path: string): Promise<void>;
  /** Starts a program of its own that outlives this one; rejects when it does not start. */
  startDetached(command: string, args: string[]): Promise<void>;
  prefersDark(): Promise<boolean>;
  freeSpace(folder: string): Promise<number>;

  printers(): Promise<Printer[]>;
  /** Lays a document out and answers it as PDF. No script of the document runs. */
  htmlToPdf(html: PrintableHtml, options?: PdfOptions): Promise<Uint8Array>;
  printHtml(html: PrintableHtml, options?: PrinterOptions): Promise<PrintOutcome>;
  /** Sends bytes to a printer as they are (receipt printers). */
  printRaw(bytes: Uint8Array, printer: string): Promise<void>;
}

/** What `createDesktop` is told about the program. */
export interface DesktopOptions {
  /** Shown in the system's about box, as are version and icon. */
  name: string;
  version: string;
  icon: string;
  /** The identity by which Windows groups the program's windows and notifications. */
  appId: string;
  /** Where the desktop keeps what is its own: the page's local storage, the instance lock. */
  dataDir: string;
  /** Without a screen: the process that started the program stands in for the user's system. */
  headless?: boolean;
  /** Lets a developer's tool or a test attach to the running page; 0 takes any free port. */
  debuggingPort?: string;
}

export interface Rectangle {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Without a position the system places the window. */
export interface WindowPlace {
  x?: number;
  y?: number;
  width: number;
  height: number;
}

/** What is seen of a window before its page. */
export interface WindowOutline {
  title: string;
  bounds: WindowPlace;
  backgroundColor: string;
}

export interface WindowOptions extends WindowOutline {
  /**
   * Called once the window opens and the displays are known. Gets their work areas, the primary first, and answers
   * where the window belongs.
   */
  fitToDisplays(workAreas: Rectangle[]): WindowPlace;
  minWidth: number;
  minHeight: number;
  icon: string;
  /** The strip that the system's own window buttons share with the page, where the platform has one. */
  titleBar?: { height: number; color: string; symbolColor: string; buttonPosition?: { x: number; y: number } };
  page: PageSource;
  /** The page's only way to the core: a script that runs before its own, and the messages of that script. */
  channel: { script: string; receive(message: string, window: DesktopWindow): void };
  /** Only these addresses may be navigated to. */
  mayNavigate(url: string): boolean;
}

export interface PageSource {
  /** What the window opens. */
  address: string;
  /** The built files that answer the address in place of a network; without them it is a server's, for development. */
  folder?: string;
  /** Set on everything that the page receives. */
  headers: Record<string, string>;
}

export interface WindowState {
  /** Where the window is, or would be when neither maximized nor full screen. */
  normalBounds: Rectangle;
  maximized: boolean;
  fullScreen: boolean;
  visible: boolean;
  focused: boolean;
}

export interface KeyPress {
  key: string;
  alt: boolean;
  shift: boolean;
  control: boolean;
  meta: boolean;
}

/** A key that goes down or up, as the page has heard it. */
export interface KeyStroke extends KeyPress {
  isUp: boolean;
  repeat: boolean;
  code: string;
  keyCode: number;
}

export interface ContextClick {
  x: number;
  y: number;
  editable: boolean;
  selectedText: string;
}

export interface WindowEvents {
  /** Each completed page load. */
  load: [];
  /** The user asks to close; `hold` keeps the window open. */
  close: [event: { hold(): void }];
  closed: [];
  /** Moved, resized, maximized or restored. */
  bounds: [];
  fullScreen: [entered: boolean];
  unresponsive: [];
  /** It answers again after it did not. */
  responsive: [];
  crashed: [details: { reason: string; exitCode: number }];
  /** Every key-down of the page; the page gets it too. */
  key: [press: KeyPress];
  /** The system's back and forward commands, as a mouse's side buttons send them. */
  command: [name: 'browser-backward' | 'browser-forward'];
  contextMenu: [click: ContextClick];
}

export interface DesktopWindow {
  readonly id: number;
  readonly destroyed: boolean;
  on<Event extends keyof WindowEvents>(event: Event, listener: (...args: WindowEvents[Event]) => void): void;
  /** Hands a message to the page's channel script. */
  post(message: string): void;
  state(): Promise<WindowState>;
  contentSize(): Promise<{ width: number; height: number }>;
  /** A new window is hidden, and its page loads when it is first shown; done when the page is there. */
  show(): Promise<void>;
  focus(): Promise<void>;
  maximize(): Promise<void>;
  /** Loads the page anew, also one that crashed or no longer answers. */
  reload(): Promise<void>;
  setBackgroundColor(color: string): void;
  /** False where the system draws its own title bar. */
  setTitleBar(colors: { height: number; color: string; symbolColor: string }): boolean;
  popupMenu(items: MenuItem[], at: { x: number; y: number }): void;
  /** Presses keys in the page, marked as the left one of two; Shift and its like, which have two, are not marked. */
  pressKeys(strokes: KeyStroke[]): void;
  openInspector(at?: { x: number; y: number }): void;
}

/** Entries that the desktop itself knows how to carry out. */
export type MenuRole =
  | 'about'
  | 'services'
  | 'hide'
  | 'hideOthers'
  | 'showAll'
  | 'quit'
  | 'undo'
  | 'redo'
  | 'cut'
  | 'copy'
  | 'paste'
  | 'selectAll'
  | 'reload'
  | 'minimize'
  | 'zoom'
  | 'fullScreen'
  | 'front';

export interface MenuItem {
  id?: string;
  label?: string;
  separator?: true;
  role?: MenuRole;
  accelerator?: string;
  enabled?: boolean;
  click?(): void;
  submenu?: MenuItem[];
}

export interface Question {
  kind: 'info' | 'question' | 'warning' | 'error';
  title: string;
  message: string;
  detail?: string;
  buttons: string[];
  defaultButton: number;
  /** The button that Escape and closing the box mean. */
  cancelButton: number;
  checkbox?: { label: string; checked: boolean };
  /** One entry of a list to choose, such as a printer. */
  choice?: { label: string; options: string[]; selected: number };
  /** A whole number to give, 1 or more, such as the copies to print. */
  count?: { label: string; value: number };
  icon?: string;
}

export interface QuestionAnswer {
  button: number;
  checkboxChecked: boolean;
  choice?: number;
  count?: number;
}

export interface FileType {
  name: string;
  /** Without the dot. */
  extensions: string[];
}

export interface OpenDialogOptions {
  title: string;
  buttonLabel?: string;
  filters?: FileType[];
}

export interface SaveDialogOptions {
  title: string;
  proposedName: string;
  type?: FileType;
}

export interface TrayOptions {
  icon: string;
  /** On macOS the system tints a template image. */
  template: boolean;
  tooltip: string;
  menu: { label: string; click(): void }[];
  click(): void;
}

export interface NotificationOptions {
  title: string;
  body: string;
  icon: string;
  click?(): void;
}

export interface Printer {
  name: string;
  isDefault: boolean;
}

/** A whole document, or the parts of a long one, each of which begins a new sheet. */
export type PrintableHtml = string | readonly string[];

export type PaperName = 'A4' | 'A5' | 'Letter' | 'Legal';

/** By its name, or in millimetres. */
export type Paper = PaperName | { width: number; height: number };

export interface PdfOptions {
  /** The document's own page rules win when `preferDocumentSize` is set. */
  paper?: Paper;
  preferDocumentSize?: boolean;
  landscape?: boolean;
  /** In millimetres, 10 unless given. The document's own page rules win. */
  margins?: { top: number; right: number; bottom: number; left: number };
  printBackground?: boolean;
  /** Runs in the document before it is laid out. It is injected as text, so it must not use anything outside itself. */
  prepare?: () => void;
}

/** Without a paper size, the document is laid out for the printer's current paper. */
export interface PrinterOptions extends PdfOptions {
  printer?: string;
  /** Without a dialog, on the given or the default printer. */
  silent?: boolean;
  /** For a printer that does not tell its paper; A4 unless given. */
  assumedPaper?: Paper;
  copies?: number;
}

export type PrintOutcome =
  | { printed: true }
  | { printed: false; cancelled: boolean; reason?: string }
  /** The user wants a PDF file in place of paper. */
  | { printed: false; cancelled: false; wantsPdf: true };
