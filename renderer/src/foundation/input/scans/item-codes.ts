import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { asSeen } from '@shared/format/as-seen';

let codes: ReadonlySet<string> = new Set();

/**
 * The code that a text means: exactly this one, or else the only one that looks the same but for its capitals. With
 * CapsLock on, a scanner writes them small. Answers the text itself when there is none.
 */
export function codeMeant(text: string, known: ReadonlySet<string> = codes): string {
  if (known.has(text)) return text;
  const seen = asSeen(text);
  const [code, another] = [...known].filter((code) => asSeen(code) === seen);
  return another ? text : (code ?? text);
}

/** Ready at once, for the key that closes a scan cannot wait for the core. */
export const isItemCode = (text: string): boolean => codes.has(text);

/** Leaves what is known when it cannot be read: the digits of a bar code tell themselves. */
export async function readItemCodes(): Promise<void> {
  codes = await borvik.db.ITEMS_GET_CODES().then(
    (answer) => new Set(accepted(answer)),
    () => codes,
  );
}
