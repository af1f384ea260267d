import { borvik } from '@renderer/bridge';
import { isSaving } from '@renderer/foundation/page/leave-guards';
import { leaveFieldFor, returnToField } from '@renderer/foundation/page/left-field';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { flushSync } from 'react-dom';
import { closeOpenLists } from './beside';
import { findShortcutButton, topDialog } from './open-form';
import { isUnseen } from './scans/hear-keys';

/** A core that takes longer will not answer any more. */
const LONGEST_SAVE_MS = 10_000;

/** Whatever a save has asked for may bring the next dialog, such as that for the batch of a new item. */
async function saveIsOver(isReading = () => false): Promise<void> {
  const giveUpAt = performance.now() + LONGEST_SAVE_MS;
  while ((isSaving() || isReading()) && performance.now() < giveUpAt)
    // Then the page shows what it was told by now.
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
}

/**
 * Ends the open dialogs as their "Save" does, for somebody who goes on with the form under them. One that cannot be saved
 * stays, and so does a question: this is no answer to it.
 */
export async function saveDialogs(): Promise<void> {
  // A note holds what was typed in it. A list that the scanner has typed into must not choose.
  if (isTextEntry()) closeOpenLists();
  for (let dialog = topDialog(); dialog; dialog = topDialog()) {
    // It may have been pressed before.
    await saveIsOver();
    if (topDialog() !== dialog) continue;
    const button = findShortcutButton('CTRL_S');
    if (!button || isUnseen(dialog)) return;
    const isReading = borvik.app.watchAnswers();
    leaveFieldFor(button);
    flushSync(() => button.click());
    await saveIsOver(isReading);
    if (topDialog() !== dialog) continue;
    returnToField();
    return;
  }
}
