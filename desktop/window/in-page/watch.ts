/** Given by the browser to this world alone: hands a text to the desktop. */
declare const tellDesktop: (text: string) => void;

/**
 * Runs in every page before its own script, in an isolated world that the page's code cannot see or change. It reports
 * what the user does to the window and blocks the browser's navigation keys and gestures. This function is injected as
 * text, so it must not use anything outside itself.
 */
export function watchPage(fromPage: string, isLayerOpen: () => boolean): void {
  if (window !== window.top) return;
  const report = (event: string, ...details: unknown[]) => tellDesktop(JSON.stringify([event, ...details]));

  addEventListener(fromPage, (event) => tellDesktop((event as CustomEvent<string>).detail));

  /** A letter is told by its key: what the key writes may be Arabic. */
  const nameOf = ({ key, keyCode }: KeyboardEvent) => /[A-Z]/.exec(String.fromCharCode(keyCode))?.[0] ?? key;
  const textKeys = /^([acvxyz+\-_=0]|Arrow.*|Home|End|Backspace|Delete|Insert|Enter|Control|Shift|Meta| )$/i;
  // With Shift the others open the inspector or one of the browser's own pages.
  const shiftedTextKeys = /^([vz+\-_=0]|Arrow.*|Home|End|Insert|Enter|Control|Shift|Meta| )$/i;
  const macSystemKeys = /^[HMQW,`]$/;
  const barKeys = /^(ArrowLeft|ArrowRight|Home|[def])$/i;
  const otherKeys = /^(Escape|F([1-7]|10|12)|Browser.*)$/;
  const isBrowserKey = (event: KeyboardEvent) => {
    const { ctrlKey, metaKey, altKey, shiftKey } = event;
    const key = nameOf(event);
    // Ctrl with Alt is AltGr, which types characters on many keyboards.
    if (ctrlKey && altKey) return false;
    if (ctrlKey || metaKey)
      return !(shiftKey ? shiftedTextKeys : textKeys).test(key) && !(metaKey && !shiftKey && macSystemKeys.test(key));
    return (altKey && barKeys.test(key)) || otherKeys.test(key);
  };
  let lastKey = '';
  addEventListener(
    'keydown',
    (event) => {
      lastKey = event.key;
      // It opens the browser's task manager, also from a dialog that keeps its Escape to itself.
      if (event.key === 'Escape' && event.shiftKey) event.preventDefault();
      const { altKey: alt, shiftKey: shift, ctrlKey: control, metaKey: meta } = event;
      if (isLayerOpen()) {
        if (isBrowserKey(event)) event.preventDefault();
      } else if (event.isTrusted) report('key', { key: nameOf(event), alt, shift, control, meta });
    },
    true,
  );
  // The page comes first: it may use such a key itself.
  addEventListener('keydown', (event) => {
    if (isBrowserKey(event)) event.preventDefault();
    if (event.key === 'BrowserBack') report('command', 'browser-backward');
    if (event.key === 'BrowserForward') report('command', 'browser-forward');
  });

  const WHEEL = 1;
  const BACK_BUTTON = 3;
  const FORWARD_BUTTON = 4;
  addEventListener('mouseup', (event) => {
    // On Linux it pastes what was marked last where the cursor is, wherever the mouse is.
    if (event.button === WHEEL && !document.activeElement?.contains(event.target as Node)) event.preventDefault();
    if (event.button !== BACK_BUTTON && event.button !== FORWARD_BUTTON) return;
    event.preventDefault();
    report('command', event.button === BACK_BUTTON ? 'browser-backward' : 'browser-forward');
  });

  addEventListener('contextmenu', (event) => {
    // The page shows a menu of its own.
    if (event.defaultPrevented) return;
    event.preventDefault();
    // After a tap the browser asks for a menu at Ctrl+A, too. A finger that stays on a field asks for one.
    const isByFinger = event instanceof PointerEvent && event.pointerType === 'touch';
    if (event.button < 0 && !isByFinger && lastKey !== 'ContextMenu') return;
    const [target] = event.composedPath();
    const isText = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;
    const editable = isText
      ? !target.readOnly && !target.disabled
      : target instanceof HTMLElement && target.isContentEditable;
    const selectedText = isText
      ? target.value.slice(target.selectionStart ?? 0, target.selectionEnd ?? 0)
      : String((target instanceof HTMLIFrameElement ? target.contentDocument : document)?.getSelection());
    report('contextMenu', { x: event.clientX, y: event.clientY, editable, selectedText });
  });

  // A link never opens a second window, and a file dropped beside its field never replaces the page.
  const keepHere = (event: MouseEvent) => {
    const link = event.composedPath().find((node) => node instanceof HTMLAnchorElement);
    const elsewhere = event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey;
    if (link?.href && (elsewhere || (link.target && link.target !== '_self'))) event.preventDefault();
  };
  addEventListener('click', keepHere);
  addEventListener('auxclick', keepHere);
  for (const type of ['dragover', 'drop'] as const) {
    addEventListener(type, (event) => {
      const [target] = event.composedPath();
      if (!(target instanceof HTMLInputElement)) event.preventDefault();
    });
  }

  // A figure is selected when it is clicked. The next press would carry it into another field when the hand moves.
  addEventListener('dragstart', ({ dataTransfer }) => {
    dataTransfer!.effectAllowed = 'none';
  });

  matchMedia('(display-mode: fullscreen)').addEventListener('change', ({ matches }) => report('fullScreen', matches));

  // Polled, because no event fires when a window is moved.
  const place = () => [screenX, screenY, outerWidth, outerHeight].join();
  let lastPlace = place();
  setInterval(() => {
    if (place() === lastPlace) return;
    lastPlace = place();
    report('bounds');
  }, 500);

  // The window does not close before the desktop has been asked.
  addEventListener('beforeunload', (event) => event.preventDefault());
}
