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
 * The desktop's end in the page: delivers messages in order and unpacks the long ones. This function is injected as
 * text, so it must not use anything outside itself.
 */
export function createDelivery({ toPage }: EventNames) {
  let unpacking: Promise<void> | undefined;
  const hand = (message: string) => void dispatchEvent(new CustomEvent(toPage, { detail: message }));

  async function unpack(packed: string): Promise<void> {
    const characters = atob(packed);
    const bytes = new Uint8Array(characters.length);
    // A hundred times as fast as handing the text to `Uint8Array.from`.
    for (let at = 0; at < bytes.length; at++) bytes[at] = characters.charCodeAt(at);
    // Not through a blob, which would travel to the browser's own process and back.
    const stream = new Response(bytes).body!.pipeThrough(new DecompressionStream('deflate-raw'));
    hand(await new Response(stream).text());
  }

  return (message: string, isPacked: boolean): void => {
    if (!isPacked && !unpacking) {
      hand(message);
      return;
    }
    const mine = (unpacking ?? Promise.resolve()).then(() => (isPacked ? unpack(message) : hand(message)));
    unpacking = mine;
    void mine.finally(() => {
      if (unpacking === mine) unpacking = undefined;
    });
  };
}
