import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Desktop } from '@desktop/types';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { ewayBillInvoiceOf } from '@shared/eway-bills/eway-bill-invoice';
import { sampleDocument, sampleLine } from '@shared/printing/testing/sample-documents';
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { registerEwayBillIpcHandlers } from '.';

openCompanyForTests();
const chooseSavePath = vi.fn<Desktop['chooseSavePath']>();
let folder: string;

beforeAll(registerEwayBillIpcHandlers);
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'borvik-eway-'));
  chooseSavePath.mockReset().mockImplementation(async ({ proposedName }) => join(folder, proposedName));
  startFakeDesktop({ chooseSavePath });
  return () => rmSync(folder, { recursive: true });
});

const invoice = ewayBillInvoiceOf(
  sampleDocument({
    cashAmount: 600,
    lines: [
      sampleLine(0),
      {
        ...sampleLine(3),
        quantity: 0,
        freeQuantity: 5,
        unitName: 'Heap',
        totalAmount: 217,
        taxAmount: 10,
        additionalCess: 7,
      },
    ],
  }),
);

it('declares an invoice with its whole value, its taxable amounts and its kinds of tax', async () => {
  const filePath = join(folder, 'EWayBill-INV_25-7.json');
  const reply = await ask('EWAY_BILL_EXPORT_JSON', { invoice, transportInfo: { vehicleNo: 'MH12', transMode: '' } });
  expect(reply).toMatchObject({ success: true, message: `EWay Bill JSON exported to ${filePath}` });
  expect(JSON.parse(readFileSync(filePath, 'utf8'))).toMatchObject({
    ...{ docNo: 'INV/25-7', docDate: '01/04/2025', fromGstin: '27ABCDE1234F1Z5', toGstin: '27PQRSX5678K1Z2' },
    ...{ fromPincode: 411001, toPincode: 422001, totalValue: 1397, cgstValue: 90, sgstValue: 90, igstValue: 10 },
    ...{ vehicleNo: 'MH12', transMode: '1', transDistance: '100' },
    itemList: [
      { quantity: 2, qtyUnit: 'PCS', taxableAmount: 1000, cgstRate: 9, sgstRate: 9, igstRate: 0 },
      { quantity: 5, qtyUnit: 'OTH', taxableAmount: 200, cgstRate: 0, sgstRate: 0, igstRate: 5 },
    ],
  });
});

it('needs the seller’s GSTIN and nothing else', async () => {
  const message = 'Cannot build an e-way bill: missing seller details (firmGstin).';
  expect(await ask('EWAY_BILL_GENERATE', { invoice: { firmGstin: ' ' } })).toEqual({ success: false, message });
  await expect(ask('EWAY_BILL_EXPORT_JSON', {})).rejects.toThrow(message);
  const bare = { firmGstin: '27A', txnId: 4, txnBalanceAmount: 40, lineItems: [{}] };
  expect(await ask('EWAY_BILL_GENERATE', { invoice: bare })).toMatchObject({
    payload: {
      docNo: '4',
      toGstin: 'URP',
      totalValue: 40,
      itemList: [{ productName: 'Item', hsnCode: '999999', quantity: 1 }],
    },
  });
});

it('tells a cancelled export from a failed one', async () => {
  chooseSavePath.mockResolvedValueOnce(undefined).mockResolvedValueOnce(folder);
  expect(await ask('EWAY_BILL_EXPORT_JSON', { invoice })).toMatchObject({ success: false, canceled: true });
  expect((await ask('EWAY_BILL_EXPORT_JSON', { invoice })).message).toMatch(/^Failed to export EWay Bill JSON: /);
});
