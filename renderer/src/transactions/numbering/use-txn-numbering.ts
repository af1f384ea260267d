import { borvik } from '@renderer/bridge';
import { useSettingValue } from '@renderer/foundation/settings/snapshot';
import { createStore } from '@renderer/foundation/state/store';
import { Queries } from '@shared/settings/keys';
import { DEFAULT_PREFIX_FIRM_ID, isPrefixTxnType } from '@shared/vocabulary/number-prefixes';
import { useEffect, useMemo, useState } from 'react';
import { createNumbering, type NumberingRequests, shownPrefixes } from './numbering-store';

const REQUESTS: NumberingRequests = {
  prefixes: (series) => borvik.db.PREFIX_GET_LIST(series),
  nextNumber: ({ txnType, firmId }, ...more) => borvik.db.GET_NEXT_REF_NUMBER(txnType, firmId, ...more),
};

const saves = createStore(0);

/** Forms side by side were all offered the same number. Once one is saved, the others ask for the next. */
export const renewSuggestedNumbers = (): void => saves.set(saves.get() + 1);

interface TxnNumberingOptions {
  txnType: number;
  /** The stored document that is edited. */
  editId?: number;
  /** Whether the core is asked for the next number. */
  autoNumber: boolean;
  /** Without one, the company's default firm. */
  firmId?: number | null;
}

export function useTxnNumbering({ txnType, editId, autoNumber, firmId: formFirmId }: TxnNumberingOptions) {
  const [numbering] = useState(() => createNumbering(REQUESTS, editId));
  const state = numbering.store.use();
  const defaultFirmId = Number(useSettingValue(Queries.SETTING_DEFAULT_FIRM_ID));
  const firmId = formFirmId || defaultFirmId || DEFAULT_PREFIX_FIRM_ID;
  const series = useMemo(() => ({ txnType, firmId }), [txnType, firmId]);

  useEffect(() => void numbering.openSeries(series), [numbering, series]);
  useEffect(() => {
    if (!autoNumber) return;
    const renew = () => numbering.isProposed() && void numbering.suggest(series);
    renew();
    return saves.watch(renew);
  }, [numbering, series, autoNumber]);

  return useMemo(
    () => ({
      prefixes: isPrefixTxnType(series.txnType) ? shownPrefixes(state) : [],
      prefixId: state.prefixId,
      refNumber: state.refNumber,
      autoRefNumber: state.autoRefNumber,
      /** The next number of a new document, until another one is typed. */
      isNext: editId === undefined && numbering.isProposed(),
      /** A document saved now would go without its number or its prefix. */
      isWaiting: state.series !== series || state.unanswered > 0,
      setRefNumber: numbering.setRefNumber,
      loadSaved: numbering.loadSaved,
      changePrefix(prefixId: number | null) {
        numbering.choosePrefix(prefixId);
        if (autoNumber) void numbering.suggest(series);
      },
    }),
    [numbering, state, series, autoNumber, editId],
  );
}

export type TxnNumbering = ReturnType<typeof useTxnNumbering>;
