/**
 * The connection between the page's script and the desktop. Messages travel as events whose names only the two ends
 * know, so the page cannot find it.
 */
interface EventNames {
  fromPage: string;
  toPage: string;
}

interface DesktopChannel {
  send(message: string): void;
  onMessage(listener: (message: string) => void): void;
}

/**
 * Gives the channel to a script that runs before the page's own, only in the main frame of the program's page. This
 * function is injected as text, so it must not use anything outside itself.
 */
export function connectPage(
  address: string,
  { fromPage, toPage }: EventNames,
  run: (desktopChannel: DesktopChannel) => void,
): void {
  if (window !== window.top || location.href.split(/[?#]/)[0] !== address) return;
  window.open = () => null;
  // The page may replace these later.
  const dispatch = window.dispatchEvent.bind(window);
  const Message = CustomEvent;
  run({
    send: (message) => void dispatch(new Message(fromPage, { detail: message })),
    onMessage: (listener) => addEventListener(toPage, (event) => listener((event as CustomEvent<string>).detail)),
  });
}

/**
 * The desktop's end in the page: delivers messages in order and fetches the long ones. This function is injected as
 * text, so it must not use anything outside itself.
 */
export function createDelivery({ toPage }: EventNames) {
  let fetching: Promise<void> | undefined;
  const hand = (message: string) => void dispatchEvent(new CustomEvent(toPage, { detail: message }));

  async function fetchMessage(path: string): Promise<void> {
    const read = async () => {
      const { body } = await fetch(path, { cache: 'no-store' });
      return new Response(body!.pipeThrough(new DecompressionStream('deflate-raw'))).text();
    };
    // Esc stops whatever a page is loading, this as well.
    hand(await read().catch(read));
  }

  return async (text: string, isPath: boolean): Promise<void> => {
    if (!isPath && !fetching) return hand(text);
    const mine = (fetching ?? Promise.resolve()).then(() => (isPath ? fetchMessage(text) : hand(text)));
    fetching = mine;
    await mine.finally(() => {
      if (fetching === mine) fetching = undefined;
    });
  };
}
