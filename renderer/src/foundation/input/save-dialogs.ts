import { borvik } from '@renderer/bridge';
import { isSaving } from '@renderer/foundation/page/leave-guards';
import { leaveFieldFor, returnToField } from '@renderer/foundation/page/left-field';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { flushSync } from 'react-dom';
import { closeOpenLists } from './beside';
import { findShortcutButton, openDialogs, topDialog } from './open-form';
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
 * Ends the open dialogs as their "Save" does, for somebody who goes on with the form under them. Answers false when one
 * of them stays. A question is not answered by this, and lets him go on unless it is about a dialog.
 */
export async function saveDialogs(): Promise<boolean> {
  // A note holds what was typed in it. A list that the scanner has typed into must not choose.
  if (isTextEntry()) closeOpenLists();
  for (let dialog = topDialog(); dialog; dialog = topDialog()) {
    // It may have been pressed before.
    await saveIsOver();
    if (topDialog() !== dialog) continue;
    if (isUnseen(dialog)) return false;
    if (!dialog.querySelector('[data-shortcut="CTRL_S"]')) return openDialogs().length === 1;
    const button = findShortcutButton('CTRL_S');
    if (!button) return false;
    const isReading = borvik.app.watchAnswers();
    leaveFieldFor(button);
    flushSync(() => button.click());
    await saveIsOver(isReading);
    if (topDialog() !== dialog) continue;
    returnToField();
    return false;
  }
  return true;
}
