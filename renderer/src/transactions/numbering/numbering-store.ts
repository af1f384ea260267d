import { createStore } from '@renderer/foundation/state/store';
import type { Prefix } from '@shared/ipc/operations/prefixes';
import { isPrefixTxnType } from '@shared/vocabulary/number-prefixes';

interface PrefixOption {
  id: number;
  value: string;
  isDefault: boolean;
}

/** The documents that are numbered together. */
interface Series {
  txnType: number;
  firmId: number;
}

interface NumberingState {
  /** What the prefix and the number belong to. */
  series: Series | null;
  listed: readonly PrefixOption[];
  /** The prefix of the saved document, which its firm may no longer list. */
  saved: PrefixOption | null;
  prefixId: number | null;
  refNumber: string;
  /** The stored number or the last suggestion; a number that differs from it was typed. */
  autoRefNumber: string;
  /** Requests for the prefixes or the number that have not been answered yet. */
  unanswered: number;
}

export interface NumberingRequests {
  prefixes(series: Series): Promise<unknown>;
  /**
   * Without a prefix the core numbers in the default one; 0 is the series without a prefix. A stored document keeps its
   * number where that is free.
   */
  nextNumber(series: Series, prefixId?: number, storedId?: number): Promise<unknown>;
}

const toPrefixOptions = (rows: readonly Prefix[]): PrefixOption[] =>
  rows
    .filter(({ prefixId }) => prefixId > 0)
    .map((row) => ({ id: row.prefixId, value: row.prefixValue ?? '', isDefault: row.prefixIsDefault === 1 }));

export const shownPrefixes = ({ listed, saved }: Pick<NumberingState, 'listed' | 'saved'>): readonly PrefixOption[] =>
  saved && !listed.some(({ id }) => id === saved.id) ? [...listed, saved] : listed;

/** The prefix and the number of one form. Answers may come in any order: only the newest question counts. */
export function createNumbering(requests: NumberingRequests, editId?: number) {
  const store = createStore<NumberingState>({
    series: null,
    listed: [],
    saved: null,
    prefixId: null,
    refNumber: '',
    autoRefNumber: '',
    unanswered: 0,
  });
  const change = (patch: Partial<NumberingState>) => store.set({ ...store.get(), ...patch });
  const countUnanswered = (step: 1 | -1) => change({ unanswered: store.get().unanswered + step });
  /** The number and the prefix are those of a saved document, until another prefix is chosen. */
  let isSaved = editId !== undefined;
  let chosen = isSaved;
  let listTurn = 0;
  let numberTurn = 0;

  return {
    store,

    async openSeries(series: Series) {
      const turn = ++listTurn;
      chosen = isSaved;
      // A listed prefix belongs to one firm and type; it must not be saved with another.
      change({ series, listed: [], prefixId: isSaved ? store.get().prefixId : null });
      if (!isPrefixTxnType(series.txnType)) return;
      countUnanswered(1);
      try {
        const rows = await requests.prefixes(series);
        if (turn !== listTurn || !Array.isArray(rows)) return;
        const listed = toPrefixOptions(rows);
        const preselected = listed.find(({ isDefault }) => isDefault)?.id ?? null;
        change(chosen ? { listed } : { listed, prefixId: preselected });
      } catch (error) {
        console.error('Failed to load the number prefixes', error);
      } finally {
        countUnanswered(-1);
      }
    },

    async suggest(series: Series) {
      const turn = ++numberTurn;
      const { refNumber } = store.get();
      countUnanswered(1);
      try {
        const prefixId = chosen ? (store.get().prefixId ?? 0) : undefined;
        const next = await requests.nextNumber(series, prefixId, isSaved ? editId : undefined);
        const isTyped = store.get().refNumber !== refNumber;
        if (turn !== numberTurn || typeof next !== 'string' || !next || isTyped) return;
        change({ refNumber: next, autoRefNumber: next });
      } catch (error) {
        console.error('Failed to get the next number', error);
      } finally {
        countUnanswered(-1);
      }
    },

    /** Whether no number was typed. */
    isProposed() {
      const { refNumber, autoRefNumber } = store.get();
      return refNumber === autoRefNumber;
    },

    choosePrefix(prefixId: number | null) {
      chosen = true;
      isSaved = false;
      change({ prefixId });
    },

    /** What the user types; a suggestion that is still on its way does not replace it. */
    setRefNumber(refNumber: string) {
      change({ refNumber });
    },

    loadSaved(savedId?: number | null, value?: string | null, number?: string | number | null) {
      chosen = true;
      isSaved = true;
      numberTurn++;
      // Without a text the prefix no longer exists: nothing could show it, and the core refuses to save it.
      const saved = savedId && value ? { id: savedId, value, isDefault: false } : null;
      const refNumber = String(number ?? '');
      change({ prefixId: saved?.id ?? null, saved, refNumber, autoRefNumber: refNumber });
    },
  };
}
