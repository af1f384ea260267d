import { documentOf, lineOf } from '@main/testing/documents';
import { seededRandom } from '@main/testing/seeded-random';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';

export const PARTY_IDS = [101, 102, 103];
export const ITEM_IDS = [201, 202, 203, 204, 205];

/** Every save is of a new version, whose number says all that is in it. */
export function invoiceOf(version: number): TxnSavePayload {
  const random = seededRandom(version * 7919);
  const lines = Array.from({ length: 1 + random.below(12) }, () =>
    lineOf(random.pick(ITEM_IDS), 1 + random.below(9), 10 + random.below(90)),
  );
  return documentOf(random.pick(PARTY_IDS), lines, {
    refNumber: String(version),
    cashAmount: random.below(10),
    paymentTypeId: random.pick([1, 2]),
  });
}

/** A line of the diary: written before a request is sent, and once more, as `answered`, after it. An edit has both. */
export interface Change {
  adds?: number;
  removes?: number;
  answered?: true;
}

export interface Findings {
  invoices: { version: number; nameId: number; cash: number; balance: number; cheques: number; lines: number[][] }[];
  /** Of all invoices, so that none outlives its own. */
  lineCount: number;
  balances: number[];
  stock: number[];
  integrity: unknown;
}
