interface Layer {
  root: ShadowRoot;
  /** The user's click or key press; the element is its target inside the layer. */
  onClick(element: Element | null): void;
  onKey(event: KeyboardEvent, element: Element | null): void;
  onEscape(): void;
}

/**
 * Shows a box or a menu above the page and resolves when it closes. The page's code cannot reach the layer, and gets no
 * input while it is open. This function is injected as text, so it must not use anything outside itself.
 */
export function createLayers() {
  const open: Layer[] = [];
  const guarded = ['keydown', 'keyup', 'keypress', 'click', 'dblclick', 'auxclick', 'contextmenu', 'wheel'];
  guarded.push('mousedown', 'mouseup', 'pointerdown', 'pointerup', 'focusin', 'focusout', 'input', 'change');

  /** A held key repeats itself, also into a question that came after it was pressed. */
  const isHeldAnswer = (event: Event) =>
    event instanceof KeyboardEvent && event.repeat && ['Enter', 'Escape', ' '].includes(event.key);

  /** A key that the desktop presses, marked as the left one of two, is for the page. */
  const isForPage = (event: Event) =>
    event instanceof KeyboardEvent && event.location === 1 && !['Shift', 'Control', 'Alt', 'Meta'].includes(event.key);

  /** With the back button the browser would leave the page under the box, and what is not saved there. */
  const isSideButton = (event: Event) => event instanceof MouseEvent && event.type === 'mouseup' && event.button > 2;

  /** Who types does not see what comes up, until he pauses for so long. */
  const TYPING_PAUSE_MS = 700;
  let typedAt = Number.NEGATIVE_INFINITY;
  const noteTyping = (event: Event) => {
    if (event.type === 'pointerdown') typedAt = Number.NEGATIVE_INFINITY;
    if (!(event instanceof KeyboardEvent) || event.type !== 'keydown') return;
    if (event.key.length === 1 && !(event.ctrlKey || event.altKey || event.metaKey)) typedAt = performance.now();
  };

  const guard = (event: Event) => {
    const layer = open.at(-1);
    if (!layer) return noteTyping(event);
    event.stopImmediatePropagation();
    const isNoAnswer = isHeldAnswer(event) || isForPage(event);
    if (isNoAnswer || isSideButton(event)) event.preventDefault();
    if (!event.isTrusted || isNoAnswer) return;
    const { activeElement } = layer.root;
    if (event instanceof KeyboardEvent && event.type === 'keydown') {
      if (event.key === 'Escape') {
        // The browser would close the box without an answer.
        event.preventDefault();
        layer.onEscape();
      } else layer.onKey(event, activeElement);
    }
    if (event.type === 'contextmenu') event.preventDefault();
    if (event.type !== 'click' || !(event instanceof MouseEvent)) return;
    // A click made with the keyboard has no coordinates.
    layer.onClick(event.detail ? layer.root.elementFromPoint(event.clientX, event.clientY) : activeElement);
  };
  for (const type of guarded) addEventListener(type, guard, { capture: true, passive: type === 'wheel' });

  const isOpen = () => open.length > 0;

  async function show<Result>(
    css: string,
    dark: boolean,
    fill: (dialog: HTMLDialogElement, done: (result: Result) => void) => Omit<Layer, 'root'>,
  ): Promise<Result> {
    if (document.readyState === 'loading')
      await new Promise((resolve) => document.addEventListener('DOMContentLoaded', resolve));
    // Half a figure would stay in its field, and look like a whole one.
    while (performance.now() - typedAt < TYPING_PAUSE_MS) await new Promise((again) => setTimeout(again, 50));
    return new Promise((resolve) => {
      const host = document.createElement('div');
      const root = host.attachShadow({ mode: 'closed' });
      const sheet = new CSSStyleSheet();
      sheet.replaceSync(`
        :host { all: initial !important; color-scheme: ${dark ? 'dark' : 'light'} !important;
          --paper: ${dark ? '#1a1d24' : '#ffffff'}; --text: ${dark ? '#e6e9ef' : '#1b2430'};
          --soft-text: ${dark ? '#94a3b8' : '#5b6779'}; --line: ${dark ? '#2d3340' : '#d9dee6'};
          --accent: ${dark ? '#4da6ff' : '#0d6ecc'}; --on-accent: ${dark ? '#0f1117' : '#ffffff'}; }
        dialog { font: 14px/1.45 'Roboto Variable', Roboto, 'Segoe UI', system-ui, sans-serif; color: var(--text);
          background: var(--paper); border: 1px solid var(--line); box-sizing: border-box; outline: none;
          user-select: none; cursor: default; }
        ${css}`);
      root.adoptedStyleSheets = [sheet];
      const dialog = document.createElement('dialog');
      root.append(dialog);

      const focused = document.activeElement;
      const bringUp = () => {
        if (!host.isConnected) document.documentElement.append(host);
        if (!dialog.open) dialog.showModal();
      };
      bringUp();
      // The page may rebuild its document; the layer stays.
      const keeper = new MutationObserver(bringUp);
      keeper.observe(document.documentElement, { childList: true });

      const layer = fill(dialog, (result) => {
        keeper.disconnect();
        open.splice(open.indexOf(opened), 1);
        dialog.close();
        host.remove();
        // The browser gives the focus back to a control, but takes it from a frame again with the layer.
        if (focused instanceof HTMLIFrameElement) focused.focus();
        resolve(result);
      });
      const opened: Layer = { root, ...layer };
      open.push(opened);
    });
  }

  return { show, isOpen };
}

export type ShowLayer = ReturnType<typeof createLayers>['show'];
