import { setTimeout as wait } from 'node:timers/promises';
import { getDesktop } from '@main/desktop';
import { errorText } from '@main/support/error-text';
import type { PrintReply } from '@shared/ipc/operations/printing';
import { printHtmlOnce } from './print';

/** Commands of receipt printers, in the language that nearly all of them speak. */
const ESC_POS = {
  feed: [10, 10, 10],
  /** Feeds to the knife and cuts. */
  cut: [29, 86, 66, 0],
  /** A pulse on each of the two pins that a cash drawer may hang on. */
  drawer: [27, 112, 0, 25, 250, 27, 112, 1, 25, 250],
};

/** The printer needs the page before it gets a command. */
const PAGE_MS = 1500;

interface ReceiptSwitches {
  thermalAutoCutter: boolean;
  thermalCashDrawer: boolean;
}

/** The pages of a receipt: all its copies, and one alone. */
interface ReceiptPages {
  html: string;
  copyHtml?: string;
  copies: number;
}

type ThermalStep = { print: 'all copies' | 'one copy' } | { send: Uint8Array };

function escPosCommands(cut: boolean, drawer: boolean): Uint8Array {
  return Uint8Array.from([...(cut ? [...ESC_POS.feed, ...ESC_POS.cut] : []), ...(drawer ? ESC_POS.drawer : [])]);
}

/** With a cutter each copy is cut off by itself. The drawer opens once, at the end. */
function thermalJobPlan(copies: number, cut: boolean, drawer: boolean): ThermalStep[] {
  const count = Math.max(1, Math.trunc(copies) || 1);
  if (!cut || count === 1) {
    const commands = escPosCommands(cut, drawer);
    return [{ print: 'all copies' }, ...(commands.length > 0 ? [{ send: commands }] : [])];
  }
  return Array.from({ length: count }, (_, copy): ThermalStep[] => [
    { print: 'one copy' },
    { send: escPosCommands(true, drawer && copy === count - 1) },
  ]).flat();
}

/** Answers why the printer did not get the bytes, if it did not. */
async function sendRawToPrinter(printer: string, bytes: Uint8Array): Promise<string | undefined> {
  if (!printer) return 'Choose a printer by name to send cutter / cash-drawer commands.';
  try {
    if (bytes.length > 0) await getDesktop().printRaw(bytes, printer);
  } catch (error) {
    return errorText(error);
  }
}

/** A receipt that is printed counts as printed, also when its cutter or drawer commands fail. */
export async function printThermalReceipt(
  { html, copyHtml = html, copies }: ReceiptPages,
  { thermalAutoCutter, thermalCashDrawer }: ReceiptSwitches,
  printer?: string,
): Promise<PrintReply> {
  // The dialog prints the page that holds all copies.
  const plan = thermalJobPlan(printer ? copies : 1, thermalAutoCutter, thermalCashDrawer);
  let commandsSent = false;
  let failure: string | undefined;
  for (const step of plan) {
    if ('print' in step) {
      const reply = await printHtmlOnce(step.print === 'one copy' ? copyHtml : html, printer);
      // A file has no paper to cut.
      if (!reply.success || reply.filePath) return reply;
    } else {
      await wait(PAGE_MS);
      failure = (await sendRawToPrinter(printer ?? '', step.send)) ?? failure;
      commandsSent = true;
    }
  }
  let message = printer ? `Receipt sent to ${printer}.` : 'Receipt sent to the printer.';
  if (failure) message += ` The cutter / cash drawer command failed: ${failure}`;
  else if (commandsSent) message += ' Paper cut / cash drawer command sent.';
  return { success: true, message, printer };
}
