import { borvik } from '@renderer/bridge';
import { ipcRefusal } from '@renderer/foundation/requests/failures';
import { readIfAllowed } from '@renderer/foundation/rights/access';
import { EMPTY_UNIT_CATALOG, unitCatalogFrom } from '@renderer/foundation/transactions/line-units';

type ListIn<Answer> = Answer extends readonly unknown[]
  ? Answer
  : Answer extends { data?: infer Rows }
    ? Extract<Rows, readonly unknown[]>
    : never;

/** A list that cannot be read is empty: the document then prints with fallback names. */
async function listOf<Answer>(request: Promise<Answer>): Promise<ListIn<Answer>[number][]> {
  const answer = await request.catch(() => undefined);
  const rows = Array.isArray(answer) ? answer : (answer as { data?: unknown } | undefined)?.data;
  return Array.isArray(rows) ? rows : [];
}

function once<Value>(read: () => Promise<Value>): () => Promise<Value> {
  let answer: Promise<Value> | undefined;
  return () => (answer ??= read());
}

const byId = <Answer>(request: () => Promise<Answer>, id: keyof ListIn<Answer>[number]) =>
  once(
    async () =>
      new Map<number | null, ListIn<Answer>[number]>((await listOf(request())).map((row) => [Number(row[id]), row])),
  );

/** The lists that documents draw their names from. Each is read when it is first needed, and only then. */
export function createLookups() {
  const { db } = borvik;
  return {
    firms: once(() => listOf(db.FIRM_GET_LIST())),
    parties: byId(async () => (await readIfAllowed('PARTY', () => db.PARTIES_GET_LIST())) ?? [], 'id'),
    expenseCategories: byId(() => db.EXPENSE_GET_CATEGORIES(), 'nameId'),
    incomeCategories: byId(() => db.INCOME_GET_CATEGORIES(), 'nameId'),
    paymentTypes: byId(() => db.PAYMENT_TYPES_GET_LIST(), 'id'),
    taxCodes: once(() => listOf(db.TAX_CODES_GET_LIST())),
    units: once(async () => unitCatalogFrom(await db.TXN_LINE_UNITS_GET().catch(() => null)) ?? EMPTY_UNIT_CATALOG),
  };
}

export type Lookups = ReturnType<typeof createLookups>;

/** The tracked serial numbers of a document, by the id of their line. */
export async function readSerials(txnId: number): Promise<Record<number, string[]>> {
  const answer = await borvik.db.ITEM_TRACKING_TXN_SERIALS_GET(txnId).catch(() => undefined);
  return answer && ipcRefusal(answer) === null ? (answer as Record<number, string[]>) : {};
}
