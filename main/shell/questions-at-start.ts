import type { Question, QuestionAnswer } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { shellState } from './state';
import { mainWindowOutline } from './window-outline';

/** Asks before there is a main window. When the user starts the program again meanwhile, the question comes up anew, on top. */
export async function askAtStart(question: Question): Promise<QuestionAnswer> {
  // Whoever answers wants to see the program, also after a start at login.
  shellState.isAwaited = true;
  while (true) {
    const { signal } = shellState.nextCall;
    const answer = await getDesktop().ask(question, undefined, signal);
    if (!signal.aborted) return answer;
  }
}

/** Shows that the program goes on after a question: the window comes up, still blank. */
export const comeUp = async (): Promise<void> =>
  getDesktop()
    .prepareWindow(await mainWindowOutline())
    .catch(logger.error);
