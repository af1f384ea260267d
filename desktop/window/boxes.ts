/*
 * Asks the user a question, over a page that is already open or in a small window of its own. The
 * window starts from an empty page, and the caller's work runs in it before it closes. An abort
 * signal can close it earlier.
 */
import { readFile } from 'node:fs/promises';
import type { BrowserSettings } from '../browser/process';
import type { Question, QuestionAnswer } from '../types';
import { fileAnswer } from './built-files';
import { showQuestion } from './in-page/question';
import type { Page } from './page';
import { openView, type View } from './view';

const ADDRESS = 'https://question.localhost/';
const PLACE = { width: 480, height: 260 };
const EMPTY_PAGE = { status: 200, type: 'text/html', body: Buffer.from('<!doctype html>') };

async function withIcon(question: Question): Promise<Question> {
  if (!question.icon) return question;
  // The page gets the picture itself as a data URL, because it cannot read a file path.
  return { ...question, icon: `data:image/png;base64,${await readFile(question.icon, 'base64')}` };
}

/** Asks over the page of a window, or filling one of its own. */
export async function askInPage(page: Page, question: Question, dark: boolean, alone = false): Promise<QuestionAnswer> {
  const { answer, scanned } = await page.run(showQuestion, await withIcon(question), dark, alone);
  // The answer may end the page.
  page.press(scanned).catch(() => undefined);
  return answer;
}

/** Opens a small separate window and closes it after the work. It answers nothing when the window is closed before. */
export async function inOwnWindow<Result>(
  settings: BrowserSettings,
  icon: string,
  title: string,
  dark: boolean,
  work: (view: View) => Promise<Result>,
  settled?: AbortSignal,
): Promise<Result | undefined> {
  const backgroundColor = dark ? '#1a1d24' : '#ffffff';
  const view = await openView(
    settings,
    { title, bounds: PLACE, backgroundColor },
    {
      address: ADDRESS,
      headers: { 'Content-Security-Policy': "default-src 'none'; img-src 'self' data:" },
      // Every path but the root gets the icon file, whatever its name.
      answer: async (path) => (path === '/' ? EMPTY_PAGE : fileAnswer(icon)),
      mayNavigate: (url) => url === ADDRESS,
      channelScript: '',
      backgroundColor,
    },
    { message: () => undefined, load: () => undefined, leave: () => true, event: () => undefined },
  );
  const { page, close } = view;
  // A signal that has already fired sends no further event, so the listener alone would miss it.
  if (settled?.aborted) void close();
  settled?.addEventListener('abort', () => void close(), { once: true });
  // Work cut off by the closing rejects; with the session detached that counts as no answer, and
  // any other error is passed on.
  const answer = await work(view).catch((error) => {
    if (!page.session.detached) throw error;
    return undefined;
  });
  await close();
  return answer;
}
