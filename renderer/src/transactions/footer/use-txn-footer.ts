import { showToast } from '@renderer/foundation/page/toasts';
import { toNum } from '@shared/format/lenient-numbers';
import { useLayoutEffect } from 'react';
import {
  chargesFor,
  type FooterOptions,
  footerSavePayload,
  footerTotals,
  MAX_DISCOUNT_PERCENT,
  type TxnFooterState,
  withCharge,
  withFirstBases,
} from '../amounts/footer-state';
import type { TxnLineRow } from '../amounts/line-row';
import { formText } from '../form-texts';

interface TxnFooterOptions extends FooterOptions {
  /** The form keeps it among its values: from `newFooterState`, or `footerStateFromHeader` for a saved document. */
  state: TxnFooterState;
  onChange: (patch: Partial<TxnFooterState>) => void;
  /** The filled ones. */
  rows: readonly Partial<TxnLineRow>[];
}

/** The totals of a form, and what its footer's controls do. */
export function useTxnFooter({ state, onChange, rows, ...options }: TxnFooterOptions) {
  const totals = footerTotals(rows, state, options);
  useLayoutEffect(() => {
    const { discount, tax } = withFirstBases(state, rows);
    if (discount !== state.discount || tax !== state.tax) onChange({ discount, tax });
  });

  const set = (patch: Partial<TxnFooterState>) => onChange({ ...patch, dirty: true });
  return {
    state,
    totals,
    charges: chargesFor(state, totals.lineAmounts),
    received: state.receivedFollows ? String(totals.cashAmount || '') : state.received,
    savePayload: footerSavePayload(totals, state),
    setDiscountPercent(percent: string) {
      if (toNum(percent) > MAX_DISCOUNT_PERCENT) showToast.error(formText('footer.discountTooHigh'));
      else set({ discount: { mode: 'percent', percent, amount: '' } });
    },
    setDiscountAmount: (amount: string) =>
      set({ discount: { mode: 'amount', percent: '', amount, at: totals.lineAmounts } }),
    setTaxPercent: (percent: string) => set({ tax: { mode: 'percent', percent, amount: '' } }),
    setTaxAmount: (amount: string) => set({ tax: { mode: 'amount', percent: '', amount, at: totals.taxBase } }),
    setCharge: (index: number, text: string) => set(withCharge(state, index, text)),
    setRoundOff: (roundOff: boolean) => set({ roundOff, roundOffTyped: null, savedRoundOff: null }),
    setRoundOffTyped: (roundOffTyped: string) => set({ roundOffTyped }),
    setReceived: (received: string) => set({ received, receivedFollows: undefined }),
  };
}

export type TxnFooter = ReturnType<typeof useTxnFooter>;
