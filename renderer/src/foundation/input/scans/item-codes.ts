import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';

let codes: ReadonlySet<string> = new Set();

/** Ready at once, for the key that closes a scan cannot wait for the core. */
export const isItemCode = (text: string): boolean => codes.has(text);

/** Leaves what is known when it cannot be read: the digits of a bar code tell themselves. */
export async function readItemCodes(): Promise<void> {
  codes = await borvik.db.ITEMS_GET_CODES().then(
    (answer) => new Set(accepted(answer)),
    () => codes,
  );
}
