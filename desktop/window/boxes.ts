import { readFile } from 'node:fs/promises';
import type { BrowserSettings } from '../browser/process';
import type { Question, QuestionAnswer } from '../types';
import { fileAnswer } from './built-files';
import { showQuestion } from './in-page/question';
import type { Page } from './page';
import { openView } from './view';

const ADDRESS = 'https://question.localhost/';
const PLACE = { width: 480, height: 260 };
const EMPTY_PAGE = { status: 200, type: 'text/html', body: Buffer.from('<!doctype html>') };

async function withIcon(question: Question): Promise<Question> {
  if (!question.icon) return question;
  return { ...question, icon: `data:image/png;base64,${await readFile(question.icon, 'base64')}` };
}

/** Asks over the page of a window. */
export const askInPage = async (page: Page, question: Question, dark: boolean): Promise<QuestionAnswer> =>
  page.run(showQuestion, await withIcon(question), dark, false);

/** Asks in a small separate window. Closing that window counts as the cancel button, whoever does it. */
export async function askAlone(
  settings: BrowserSettings,
  icon: string,
  question: Question,
  dark: boolean,
  settled?: AbortSignal,
): Promise<QuestionAnswer> {
  const backgroundColor = dark ? '#1a1d24' : '#ffffff';
  const { page, close } = await openView(
    settings,
    { title: question.title, bounds: PLACE, backgroundColor },
    {
      address: ADDRESS,
      headers: { 'Content-Security-Policy': "default-src 'none'; img-src 'self' data:" },
      answer: async (path) => (path === '/' ? EMPTY_PAGE : fileAnswer(icon)),
      mayNavigate: (url) => url === ADDRESS,
      channelScript: '',
      backgroundColor,
    },
    { message: () => undefined, load: () => undefined, leave: () => true, event: () => undefined },
  );
  if (settled?.aborted) void close();
  settled?.addEventListener('abort', () => void close(), { once: true });
  const answer = await page.run(showQuestion, await withIcon(question), dark, true).catch((error) => {
    if (!page.session.detached) throw error;
    return { button: question.cancelButton, checkboxChecked: false };
  });
  await close();
  return answer;
}
