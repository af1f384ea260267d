import { showToast } from '@renderer/foundation/page/toasts';
import { texts } from '@renderer/texts/texts';
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { isItemCode } from './item-codes';

/** An open form or dialog that takes what is scanned, wherever the focus is. */
interface ScanPlace {
  /** What it holds is being saved; a scan waits for the form that follows, or for the same one after a refusal. */
  isSaving?: boolean;
  /** Whether the text is a code of its own, such as a batch or a serial number, beside those of items. */
  knows?: (text: string) => boolean;
  /** Answers whether it had a use for the code. */
  take: (code: string) => boolean | Promise<boolean>;
}

const places = new Set<ScanPlace & { box: RefObject<Element | null> }>();

/** Answers the ref for an element of the form or dialog; out of sight, it takes nothing. */
export function useScans<Box extends Element>(place: ScanPlace): RefObject<Box | null> {
  const box = useRef<Box>(null);
  // At once, for one form may follow another.
  useLayoutEffect(() => {
    const drawn = { ...place, box };
    places.add(drawn);
    return () => void places.delete(drawn);
  });
  return box;
}

/** The topmost first: dialogs follow the page in the document, and each other. */
const openPlaces = () =>
  [...places]
    .filter(({ box }) => box.current?.checkVisibility())
    .sort(({ box: { current: one } }, { box: { current: other } }) =>
      one!.compareDocumentPosition(other!) & Node.DOCUMENT_POSITION_FOLLOWING ? 1 : -1,
    );

export const placeBeingSaved = () => openPlaces().find(({ isSaving }) => isSaving);

export const isCodeOfPlace = (text: string): boolean => openPlaces().some(({ knows }) => knows?.(text));

async function hand(code: string): Promise<void> {
  while (placeBeingSaved()) await new Promise((go) => setTimeout(go, 20));
  const open = openPlaces();
  // What a place draws and focuses is there before the next key.
  for (const { take } of open) if (await flushSync(() => take(code))) return;
  const reason = open.length === 0 || isItemCode(code) ? 'noPlace' : 'unknown';
  showToast.warning(texts.t(`forms:scans.${reason}`, { code }));
}

/** One scan after the other, also when a form has to look up what the first one stands for. */
let handed: Promise<unknown> = Promise.resolve();
let waiting = 0;

/** Whether something scanned has not reached its form yet. */
export const isScanWaiting = (): boolean => waiting > 0;

export function handOver(code: string): void {
  waiting++;
  handed = handed
    .then(() => hand(code))
    .catch((error) => console.error('Could not take a scanned code', error))
    .finally(() => waiting--);
}
