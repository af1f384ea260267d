import type { Desktop, PrintOptions, PrintOutcome, Question, QuestionAnswer } from '../types';
import { DocumentLayout } from './layout';
import { printers, sendPdf, sendRaw } from './printers';

type Ask = (question: Question) => Promise<QuestionAnswer>;

/** What to print on and how often; none when the user cancels. */
async function askForPrinter(ask: Ask, wanted: PrintOptions): Promise<{ printer: string; copies: number } | undefined> {
  const installed = await printers();
  if (installed.length === 0) throw new Error('No printer is installed.');
  const proposed =
    installed.find(({ name }) => name === wanted.printer) ?? installed.find(({ isDefault }) => isDefault);
  const selected = proposed ? installed.indexOf(proposed) : 0;
  const answer = await ask({
    kind: 'question',
    title: 'Print',
    message: 'Where should this be printed?',
    buttons: ['Print', 'Cancel'],
    defaultButton: 0,
    cancelButton: 1,
    choice: { label: 'Printer', options: installed.map(({ name }) => name), selected },
    count: { label: 'Copies', value: wanted.copies ?? 1 },
  });
  if (answer.button !== 0) return undefined;
  return { printer: installed[answer.choice ?? selected]!.name, copies: answer.count ?? 1 };
}

/** Printers and printed documents. `ask` puts the print dialog over the program's window. */
export function documentServices(ask: Ask) {
  const layout = new DocumentLayout();

  async function printHtml(html: string, options: PrintOptions = {}): Promise<PrintOutcome> {
    try {
      const target = options.silent
        ? { printer: options.printer, copies: options.copies ?? 1 }
        : await askForPrinter(ask, options);
      if (!target) return { printed: false, cancelled: true };
      const pdf = await layout.toPdf(html, options);
      const paper = typeof options.paper === 'string' ? options.paper : undefined;
      await sendPdf(pdf, { ...target, paper });
      return { printed: true };
    } catch (error) {
      return { printed: false, cancelled: false, reason: error instanceof Error ? error.message : String(error) };
    }
  }

  return {
    printers,
    htmlToPdf: (html, options = {}) => layout.toPdf(html, options),
    printHtml,
    printRaw: sendRaw,
    /** Ends the hidden browser, if a document ever started it. */
    closeDocuments: () => layout.close(),
  } satisfies Partial<Desktop> & { closeDocuments(): Promise<void> };
}
