import type { Desktop, Question, QuestionAnswer } from '../types';

/** Printers and printed documents. `ask` puts the print dialog over the program's window. */
export function documentServices(_ask: (question: Question) => Promise<QuestionAnswer>) {
  const missing = async () => {
    throw new Error('No document engine');
  };
  return {
    printers: async () => [],
    htmlToPdf: missing,
    printHtml: missing,
    printRaw: missing,
    /** Ends the hidden browser, if a document ever started it. */
    closeDocuments: async () => undefined,
  } satisfies Partial<Desktop> & { closeDocuments(): Promise<void> };
}
