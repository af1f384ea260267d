import type { DataSource } from '@main/db/data-source';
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
  if (!line) return [];
  const { batchNumber, serials } = line;
  const slips = [timesFirstLine(payload, 'rate', 10)];
  if (!(batchNumber || serials)) {
    const itemId = random.pick(ids(db, "SELECT item_id FROM kb_items WHERE item_name LIKE 'Product%'"));
    slips.push(timesFirstLine(payload, 'quantity', 2), inFirstLine(payload, { itemId }));
  }
  // Where goods came in, a number that differs little is the same one corrected; what was sold of it follows.
  if (payload.txnId) return slips;
  if (batchNumber) slips.push(inFirstLine(payload, { batchNumber: `${batchNumber}7` }));
  const [number, ...others] = (serials ?? []) as string[];
  if (number) slips.push(inFirstLine(payload, { serials: [`${number}7`, ...others] }));
  return slips;
}

/** What the form holds, with one slip in it. */
export function withSlip(db: DataSource, random: Random, payload: Payload): Payload {
  const slips: Payload[] = payload.date ? [{ date: shiftDay(String(payload.date), -1 - random.below(60)) }] : [{}];
  for (const field of ['amount', 'qty', 'stockQuantity', 'atPrice'])
    if (payload[field] && !(payload.lines as unknown[])?.length) slips.push({ [field]: Number(payload[field]) * 10 });
  if (payload.type === 'ADD') slips.push({ type: 'REDUCE' });
  if (payload.paymentTypeId) slips.push({ paymentTypeId: random.pick([CASH, CHEQUE, 3]) });
  // A payment in another firm than its bill follows when that comes back from there.
  if (payload.firmId && !payload.txnId)
    slips.push({ firmId: random.pick(ids(db, 'SELECT firm_id FROM kb_firms')), links: undefined });
  const partyId = random.pick(ids(db, "SELECT name_id FROM kb_names WHERE full_name LIKE 'Party%'"));
  for (const field of ['nameId', 'partyId', 'toNameId'])
    if (payload[field]) slips.push({ [field]: partyId, links: undefined });
  return { ...payload, ...random.pick([...slips, ...slipsInLine(db, random, payload)]) };
}
