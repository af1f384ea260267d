import { borvik } from '@renderer/bridge';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { GlobalSearchResult } from '@shared/ipc/operations/search';
import { PRINTABLE_TXN_TYPES } from '@shared/printing/document-kinds';
import { useEffect, useState } from 'react';

export type SearchHit = GlobalSearchResult[keyof GlobalSearchResult][number];

interface Answer {
  /** The text that was searched for. */
  query: string;
  /** Parties, items and transactions, in this order. */
  hits: readonly SearchHit[];
  error?: string;
}

const NO_ANSWER: Answer = { query: '', hits: [] };

interface SearchOptions {
  /** The hits of each kind; the core decides when none is given. */
  limit?: number;
  /** How long the user pauses before the core is asked. */
  pauseMs?: number;
}

/** Searches as the user types. The last hits stay until the next ones are there; an answer that comes late is dropped. */
export function useGlobalSearch(text: string, { limit, pauseMs = 0 }: SearchOptions = {}) {
  const query = text.trim();
  const [answer, setAnswer] = useState(NO_ANSWER);

  useEffect(() => {
    if (!query) return setAnswer(NO_ANSWER);
    let current = true;
    const search = async () => {
      try {
        const reply = await borvik.db.SEARCH_GLOBAL(query, limit);
        // A refusal says why by itself.
        const hits = 'parties' in reply ? [...reply.parties, ...reply.items, ...reply.transactions] : [];
        if (current) setAnswer({ query, hits });
      } catch (error) {
        console.error('Search failed:', error);
        const message = ipcErrorMessage(error, 'Search execution failed');
        if (current) setAnswer(({ hits }) => ({ query, hits, error: message }));
      }
    };
    const timer = setTimeout(search, pauseMs);
    return () => {
      current = false;
      clearTimeout(timer);
    };
  }, [query, limit, pauseMs]);

  const searching = answer.query !== query;
  return { query, searching, hits: answer.hits, error: searching ? undefined : answer.error };
}

/** The screen that shows a hit. */
export function searchResultRoute(hit: SearchHit): string {
  if (hit.type === 'party') return `/parties/${hit.id}`;
  if (hit.type === 'item') return `/items/${hit.id}/edit`;
  return PRINTABLE_TXN_TYPES.has(hit.txnType) ? txnPreviewRoute(hit.id) : '/reports/daybook';
}
