/*
 * Works out a form's totals at each render and returns them with the displayed texts, the save
 * payload and the setters of the footer's controls. The state belongs to the form: setters only
 * send patches through `onChange`. What the user types marks the state dirty, while the hook's own
 * follow-up patches do not.
 */
import { toNum } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { useLayoutEffect } from 'react';
import {
  chargesFor,
  type FooterOptions,
  footerSavePayload,
  footerTotals,
  type TxnFooterState,
  withCharge,
  withFirstBases,
} from '../amounts/footer-state';
import { isUnsettled, type TxnLineRow } from '../amounts/line-row';
import { baseOfAmount, type PercentAmountInput } from '../amounts/percent-amount';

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
  // An amount refers to what the bill comes to once every number before it can be read.
  const linesAreWrong = rows.some(isUnsettled);
  const isSettled = !linesAreWrong && !state.discount.unsettled;
  // Looks after every render for a base for amounts that were typed too early. The comparison by
  // identity ends the cycle, so `withFirstBases` has to return the same objects when there is
  // nothing to fill in.
  useLayoutEffect(() => {
    if (!isSettled) return;
    const { discount, tax } = withFirstBases(state, rows);
    if (discount !== state.discount || tax !== state.tax) onChange({ discount, tax });
  });

  const set = (patch: Partial<TxnFooterState>) => onChange({ ...patch, dirty: true });
  // A good entry after a wrong one becomes `mended`, and stays so until `leaveDiscount`. Until
  // then `isSettled` is false and a typed tax amount gets no base.
  const setDiscount = (typed: PercentAmountInput, isWrong: boolean) =>
    set({ discount: { ...typed, unsettled: isWrong ? 'wrong' : state.discount.unsettled && 'mended' } });
  return {
    state,
    totals,
    charges: chargesFor(state, totals.lineAmounts),
    received:
      options.paidInFull || state.isRefund
        ? String(withoutDust(totals.cashAmount - (options.advance ?? 0)) || '')
        : state.received,
    savePayload: footerSavePayload(totals, state),
    setDiscountPercent: (percent: string, isWrong: boolean) =>
      setDiscount({ mode: 'percent', percent, amount: '' }, isWrong),
    // If 150 is typed while the lines come to 100, `at` becomes 0, as it does while a line is
    // wrong. The effect above looks for a base later.
    setDiscountAmount: (amount: string, isWrong: boolean) =>
      setDiscount(
        {
          mode: 'amount',
          percent: '',
          amount,
          at: linesAreWrong ? 0 : baseOfAmount(toNum(amount), totals.lineAmounts),
        },
        isWrong,
      ),
    leaveDiscount: () =>
      state.discount.unsettled === 'mended' && onChange({ discount: { ...state.discount, unsettled: undefined } }),
    setTaxPercent: (percent: string) => set({ tax: { mode: 'percent', percent, amount: '' } }),
    setTaxAmount: (amount: string) =>
      set({
        tax: { mode: 'amount', percent: '', amount, at: isSettled ? baseOfAmount(toNum(amount), totals.taxBase) : 0 },
      }),
    setCharge: (index: number, text: string) => set(withCharge(state, index, text)),
    // Ticking or unticking drops both the typed and the saved figure.
    setRoundOff: (roundOff: boolean) => set({ roundOff, roundOffTyped: null, savedRoundOff: null }),
    setRoundOffTyped: (roundOffTyped: string) => set({ roundOffTyped }),
    // Typing ends the refund state, or `received` above would go on showing the calculated sum.
    setReceived: (received: string) => set({ received, receivedTyped: true, isRefund: false }),
  };
}

export type TxnFooter = ReturnType<typeof useTxnFooter>;
