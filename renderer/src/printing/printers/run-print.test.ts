import { expect, it, vi } from 'vitest';

const toasts = vi.hoisted(() => [] as string[]);
vi.mock('@renderer/foundation/page/toasts', () => ({
  showToast: new Proxy({}, { get: (_toasts, kind: string) => (text: string) => toasts.push(`${kind}: ${text}`) }),
}));

import { missingPrinterNotice, runPrint } from './run-print';

const state = {
  printers: [{ name: 'Office', isDefault: true }],
  saved: { regularPrinter: 'Gone', thermalPrinter: '' },
};
const warning = (name: string) => `warning: ${missingPrinterNotice(name, 'regular')}`;

it.each<[string, string | undefined, unknown, string[]]>([
  [
    'a default printer that is gone, once',
    undefined,
    { success: true, missingPrinter: 'Gone' },
    [warning('Gone'), 'success: Sent to the printer.'],
  ],
  [
    'a printer that only the core misses',
    'Office',
    { canceled: true, missingPrinter: 'Office' },
    [warning('Office'), 'info: Printing was cancelled.'],
  ],
  [
    'nothing of the default when the dialog is wanted',
    '',
    { success: true, printer: 'Office' },
    ['success: Sent to Office.'],
  ],
  [
    'a failure that speaks of cancelling',
    '',
    { success: false, message: 'Job cancelled: jam' },
    ['error: Job cancelled: jam'],
  ],
  ['a refusal', '', { error: 'PERMISSION_DENIED', message: 'Not allowed.' }, ['error: Not allowed.']],
  ['no reply', '', undefined, ['error: Printing failed.']],
  ['a request that raises', '', new Error('The pipe broke'), ['error: The pipe broke']],
])('tells of %s', async (_name, requested, reply, told) => {
  toasts.length = 0;
  await runPrint('regular', () => (reply instanceof Error ? Promise.reject(reply) : Promise.resolve(reply)), {
    state,
    requested,
  });
  expect(toasts).toEqual(told);
});
