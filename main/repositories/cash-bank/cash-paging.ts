import { withPlainApostrophes } from '@shared/format/as-seen';
import { searchedAmount } from '@shared/format/plain-numbers';
import type { CashInHandPage, CashInHandQuery, CashInHandRow } from '@shared/ipc/operations/cash-bank';

const CASH_IN_HAND_DEFAULT_PAGE_SIZE = 100;
const MAX_PAGE_SIZE = 1000;
const ALL_ON_ONE_PAGE = 0;

const within = (value: number, least: number, most: number): number =>
  Math.min(Math.max(Math.trunc(value), least), most);

export const pageSizeOf = ({ pageSize = CASH_IN_HAND_DEFAULT_PAGE_SIZE }: CashInHandQuery): number =>
  pageSize === ALL_ON_ONE_PAGE ? pageSize : within(pageSize, 1, MAX_PAGE_SIZE);

const searchWords = ({ search }: CashInHandQuery): string[] =>
  withPlainApostrophes(search ?? '')
    .toLowerCase()
    .match(/\S+/g) ?? [];

const isNewestFirst = ({ sort }: CashInHandQuery): boolean => !sort || (sort.field === 'date' && sort.dir === 'desc');

/** Whether the query asks for a plain stretch of the ledger, which older rows cannot be part of. */
export const asksForNewestRows = (query: CashInHandQuery): boolean =>
  isNewestFirst(query) && !query.types?.length && !searchWords(query).length && pageSizeOf(query) !== ALL_ON_ONE_PAGE;

function searchText({ typeLabel, name, date, amount, description }: CashInHandRow): string {
  const day = date.length < 10 ? date : `${date.slice(8)}/${date.slice(5, 7)}/${date.slice(0, 4)}`;
  return withPlainApostrophes(`${typeLabel} ${name} ${day} ${searchedAmount(amount)} ${description}`).toLowerCase();
}

function filtered(rows: readonly CashInHandRow[], query: CashInHandQuery): CashInHandRow[] {
  const { kinds, types } = query;
  const words = searchWords(query);
  return rows.filter((row) => {
    if (kinds?.length && !kinds.includes(row.kind)) return false;
    if (types?.length && !types.includes(row.type)) return false;
    const text = words.length > 0 ? searchText(row) : '';
    return words.every((word) => text.includes(word));
  });
}

/** The place of each row's text in the alphabet. Comparing is slow, and many rows share one text. */
function alphabeticalRanks(texts: readonly string[]): number[] {
  const alphabet = [...new Set(texts)].sort(new Intl.Collator().compare);
  const ranks = new Map(alphabet.map((text, rank) => [text, rank]));
  return texts.map((text) => ranks.get(text)!);
}

/** Rows that are equal in the sorted field stay newest first, in both directions. */
function sorted(rows: CashInHandRow[], query: CashInHandQuery): CashInHandRow[] {
  if (isNewestFirst(query)) return rows;
  const { field, dir } = query.sort!;
  if (field === 'date') return rows.reverse();
  const keys =
    field === 'amount'
      ? rows.map(({ amount, out }) => (out ? -amount : amount))
      : alphabeticalRanks(rows.map((row) => (field === 'name' ? row.name : row.typeLabel).toLowerCase()));
  const direction = dir === 'asc' ? 1 : -1;
  return [...rows.keys()].sort((one, other) => direction * (keys[one]! - keys[other]!)).map((at) => rows[at]!);
}

/** Filters and sorts rows that come newest first, and cuts a page out of them; past the end, the last one. */
export function pageCashInHand(allRows: readonly CashInHandRow[], query: CashInHandQuery): CashInHandPage {
  const rows = sorted(filtered(allRows, query), query);
  const total = rows.length;
  const pageSize = pageSizeOf(query);
  if (pageSize === ALL_ON_ONE_PAGE) return { rows, total, page: 0, pageSize };
  const page = within(query.page ?? 0, 0, Math.max(0, Math.ceil(total / pageSize) - 1));
  return { rows: rows.slice(page * pageSize, (page + 1) * pageSize), total, page, pageSize };
}
