import type { Desktop, PrintableHtml, PrinterOptions, PrintOutcome, Question, QuestionAnswer } from '../types';
import { DocumentLayout } from './layout';
import { isPaper, sizeOfPdf, spoolerName } from './paper';
import { paperOf, printers, sendPdf, sendRaw } from './printers';

type Ask = (question: Question) => Promise<QuestionAnswer>;

const SAVE_AS_PDF = 'Save as PDF';

/** What to print on and how often. Like every print dialog it offers a PDF file, too. */
async function askForPrinter(
  ask: Ask,
  wanted: PrinterOptions,
): Promise<{ printer: string; copies: number } | 'pdf' | 'cancelled'> {
  const installed = await printers();
  if (installed.length === 0) {
    const { button } = await ask({
      kind: 'info',
      title: 'Print',
      message: 'No printer is installed on this computer.',
      detail: 'You can save the document as a PDF file and print it from another computer.',
      buttons: [SAVE_AS_PDF, 'Cancel'],
      defaultButton: 0,
      cancelButton: 1,
    });
    return button === 0 ? 'pdf' : 'cancelled';
  }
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
    choice: { label: 'Printer', options: [...installed.map(({ name }) => name), SAVE_AS_PDF], selected },
    count: { label: 'Copies', value: wanted.copies ?? 1 },
  });
  if (answer.button !== 0) return 'cancelled';
  const printer = installed[answer.choice ?? selected];
  return printer ? { printer: printer.name, copies: answer.count ?? 1 } : 'pdf';
}

/** Printers and printed documents. `profile` is the hidden browser's folder; `ask` puts the print dialog over the program's window. */
export function documentServices(profile: string, ask: Ask) {
  const layout = new DocumentLayout(profile);

  async function printHtml(html: PrintableHtml, options: PrinterOptions = {}): Promise<PrintOutcome> {
    try {
      const target = options.silent
        ? { printer: options.printer, copies: options.copies ?? 1 }
        : await askForPrinter(ask, options);
      if (target === 'cancelled') return { printed: false, cancelled: true };
      if (target === 'pdf') return { printed: false, cancelled: false, wantsPdf: true };
      const inPrinter = options.paper ? undefined : await paperOf(target.printer);
      const pdf = await layout.toPdf(html, { ...options, paper: options.paper ?? inPrinter ?? options.assumedPaper });
      // A page that is sent without its size is cut to the paper that the printer is set to.
      const size = sizeOfPdf(pdf);
      const isOther = size && !(inPrinter && isPaper(size, inPrinter));
      await sendPdf(pdf, { ...target, paper: isOther ? spoolerName(size) : undefined });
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
