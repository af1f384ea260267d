import { borvik } from '@renderer/bridge';
import { useAddressQuery, withParams } from '@renderer/foundation/page/address-query';
import { listReturnHref, rememberListUrl } from '@renderer/foundation/page/list-memory';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { ENTRY_KINDS, type EntryKind, useExpenseTexts, useKindNames, useKindRights } from '../kinds';

const VIEW_KEYS = ['tab', 'q', 'tq', 'cat', 'item', 'period', 'from', 'to'] as const;

/** `q` searches the list at the left, `tq` the transactions. An empty text is the default. */
type View = Record<(typeof VIEW_KEYS)[number], string>;

const NO_COLUMN_FILTER = { columns: '' };

/** What the screen shows, as its address holds it. */
function useView() {
  const { pathname, search } = useLocation();
  const changeQuery = useAddressQuery();
  useEffect(() => rememberListUrl(pathname, search), [pathname, search]);
  const query = new URLSearchParams(search);
  const view = Object.fromEntries(VIEW_KEYS.map((key) => [key, query.get(key) ?? ''])) as View;
  const setView = (patch: Partial<View>) => {
    const showsOthers = 'tab' in patch || 'cat' in patch || 'item' in patch;
    changeQuery((query) => withParams(query, { ...patch, ...(showsOthers && NO_COLUMN_FILTER) }));
  };
  /** Drawn lazily, so that typing stays smooth. */
  const setSearch = (patch: Partial<Pick<View, 'q' | 'tq'>>) =>
    changeQuery((query) => withParams(query, patch), { flushSync: false });
  return { view, setView, setSearch };
}

async function readRecords(kind: EntryKind) {
  const [txns, categories, loans, items] = await Promise.all([
    borvik.db[ENTRY_KINDS[kind].list](),
    borvik.db[ENTRY_KINDS[kind].categories](),
    kind === 'expense' ? borvik.db.EXPENSE_LOAN_ROWS_GET() : [],
    kind === 'expense' ? borvik.db.EXPENSE_ITEM_GET_LIST() : [],
  ]);
  return { txns: accepted(txns), categories: accepted(categories), loans: accepted(loans), items: accepted(items) };
}

const NO_RECORDS: Awaited<ReturnType<typeof readRecords>> = { txns: [], categories: [], loans: [], items: [] };

const openedTxns = new Map<EntryKind, number>();

/** The screen selects this transaction when the user next comes back to it. */
export const rememberOpenedTxn = (kind: EntryKind, txnId: number): void => void openedTxns.set(kind, txnId);

/** The same for a new one, which no column's filter may hide. */
export function rememberNewTxn(kind: EntryKind, txnId: number): void {
  rememberOpenedTxn(kind, txnId);
  const { list } = ENTRY_KINDS[kind].routes;
  const [, query] = listReturnHref(list).split('?');
  rememberListUrl(list, withParams(new URLSearchParams(query), NO_COLUMN_FILTER).toString());
}

function takeOpenedTxn(kind: EntryKind): number | undefined {
  const txnId = openedTxns.get(kind);
  openedTxns.delete(kind);
  return txnId;
}

/** What all tabs of the screen share. */
export function useScreen(kind: EntryKind) {
  const t = useExpenseTexts();
  const { value, ...loaded } = useLoaded(() => readRecords(kind), t('screen.loadFailed'), kind);
  const [txnToSelect, setTxnToSelect] = useState<number>();
  // Taken in an effect, since a render may be thrown away.
  useEffect(() => {
    const txnId = takeOpenedTxn(kind);
    if (txnId) setTxnToSelect(txnId);
  }, [kind]);
  return {
    kind,
    ...useKindNames(kind),
    ...useView(),
    ...(value ?? NO_RECORDS),
    loaded,
    may: useKindRights(kind).allowed,
    txnToSelect,
  };
}

export type Screen = ReturnType<typeof useScreen>;
