import { useIsAddedFormTab } from '@renderer/foundation/forms/form-exit';
import { useEffect, useState } from 'react';
import { useLocation, useParams } from 'react-router';

export const PREFILL_PARAM = { duplicate: 'duplicateOf', convert: 'convertFrom' } as const;
export const RETURN_SOURCE_PARAM = { sale: 'invoiceId', purchase: 'billId' } as const;

const used = new Set<string>();

const idOf = (text: string | null | undefined) =>
  Number.isInteger(Number(text)) && Number(text) > 0 ? Number(text) : undefined;

/** An id in the address's query, for the first form that asks: a tab beside it, or the form after it, starts blank. */
export function useOneShotQueryId(name: string): number | undefined {
  const { key, pathname, search } = useLocation();
  const mark = `${key} ${pathname}${search} ${name}`;
  const [id] = useState(() => (used.has(mark) ? undefined : idOf(new URLSearchParams(search).get(name))));
  useEffect(() => {
    if (id) used.add(mark);
  }, [id, mark]);
  return id;
}

/** The record that the address names. A tab that was added beside it holds a new one. */
export function useRouteEditId(): number | undefined {
  const { id } = useParams();
  return useIsAddedFormTab() ? undefined : idOf(id);
}
