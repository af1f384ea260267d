import type { DataSource } from '@main/db/data-source';
import { returnIds } from '@main/repositories/transactions/documents/returned-goods';
import { shiftDay } from '@shared/format/days';
import type { Random } from '../seeded-random';
import { CASH, CHEQUE } from './books';

/** What a form sends. */
export type Payload = Record<string, unknown>;

const ids = (db: DataSource, sql: string): number[] => db.values<[number]>(sql).map(([id]) => id);

const inFirstLine = ({ lineItems }: Payload, change: Payload): Payload => {
  const [first, ...others] = lineItems as Payload[];
  return { lineItems: [{ ...first, ...change }, ...others] };
};

/** So many times the price or the quantity of the first line. It is linked when it is right. */
function timesFirstLine(payload: Payload, field: 'rate' | 'quantity', times: number): Payload {
  const first = (payload.lineItems as Payload[])[0]!;
  const amounts = [field, 'taxAmount', 'discountAmount', 'total'];
  const change = Object.fromEntries(amounts.map((name) => [name, Number(first[name] ?? 0) * times]));
  const balanceAmount = Number(payload.balanceAmount) + Number(first.total) * (times - 1);
  return { ...inFirstLine(payload, change), balanceAmount, links: undefined };
}

function slipsInLine(db: DataSource, random: Random, payload: Payload): Payload[] {
  const line = (payload.lineItems as Payload[] | undefined)?.[0];
  // What an overpaid bill grows by is taken from its credit, whatever that has paid.
  if (!line || (payload.txnId && Number(payload.balanceAmount) < 0)) return [];
  const { batchNumber, serials } = line;
  const slips = [timesFirstLine(payload, 'rate', 10)];
  // The price was read with tax in it, or without.
  if ((payload.lineItems as Payload[]).length === 1)
    slips.push({ ...timesFirstLine(payload, 'rate', 1.25), taxInclusive: 3 - Number(payload.taxInclusive ?? 2) });
  if (!(batchNumber || serials)) {
    const itemId = random.pick(ids(db, "SELECT item_id FROM kb_items WHERE item_name LIKE 'Product%'"));
    slips.push(timesFirstLine(payload, 'quantity', 2), inFirstLine(payload, { itemId }));
  }
  if (batchNumber)
    for (const wrong of [{ batchNumber: `${batchNumber}7` }, { expiryDate: '2031-01-01' }, { mrp: 99 }])
      slips.push(inFirstLine(payload, wrong));
  const [number, ...others] = (serials ?? []) as string[];
  if (number) slips.push(inFirstLine(payload, { serials: [`${number.slice(0, -1)}x`, ...others] }));
  return slips;
}

/** What the form holds, with one slip in it. */
export function withSlip(db: DataSource, random: Random, payload: Payload): Payload {
  const mistyped = (fields: readonly string[], wrong: (right: unknown) => unknown): Payload[] =>
    fields.filter((field) => payload[field]).map((field) => ({ [field]: wrong(payload[field]) }));
  const anyOf = (sql: string) => () => random.pick(ids(db, sql));
  const anyParty = anyOf("SELECT name_id FROM kb_names WHERE full_name LIKE 'Party%'");
  const { accountId, categoryId, lines, lineItems, txnId } = payload;
  // A return that was unlinked settles its invoice again, once that was settled otherwise or was another party's.
  const invoices = [payload, ...((payload.links as Payload[]) ?? [])];
  const isReturned = invoices.some((invoice) => returnIds(db, Number(invoice.txnId ?? 0)).length > 0);
  const slips = [
    {},
    // A loan that has a payment on its first day can't be made to begin on that day again.
    ...mistyped(accountId ? ['date'] : ['date', 'openingDate', 'openingBalanceDate'], (day) =>
      shiftDay(String(day), 30 - random.below(90)),
    ),
    ...mistyped(
      (lines as unknown[])?.length
        ? []
        : ['amount', 'qty', 'stockQuantity', 'atPrice', 'openingBalance', 'processingFee'],
      (amount) => Number(amount) * 10,
    ),
    ...mistyped(['paymentTypeId', 'loanReceivedIn', 'processingFeePaidFrom'], () => random.pick([CASH, CHEQUE, 3])),
    ...mistyped(['returnRefNumber'], (number) => `${number}7`),
    ...mistyped(['balanceType'], (type) => (type === 'pay' ? 'receive' : 'pay')),
    ...mistyped(
      ['categoryId'],
      anyOf(`SELECT other.name_id FROM kb_names AS other JOIN kb_names AS own USING (name_type)
      WHERE own.name_id = ${categoryId}`),
    ),
    ...(payload.type === 'ADD' ? [{ type: 'REDUCE' }] : []),
    ...(lineItems ? [{ udfValues: [{ fieldId: 1, value: 'Aslam' }] }] : []),
    // What is linked stays with its party and its firm.
    ...[
      ...mistyped(isReturned ? [] : ['nameId', 'toNameId'], anyParty),
      ...(categoryId ? [{ partyId: anyParty() }] : []),
      // A payment that settles bills of two firms stays where one of them has taken it.
      ...mistyped(txnId ? [] : ['firmId'], anyOf('SELECT firm_id FROM kb_firms')),
    ].map((slip) => ({ ...slip, links: undefined })),
    ...slipsInLine(db, random, payload),
  ];
  return { ...payload, ...(isReturned && { links: undefined }), ...random.pick(slips) };
}
