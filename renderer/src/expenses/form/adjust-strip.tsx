/*
 * Decides whether discount, tax and round-off of the whole entry can be shown, and draws them. The
 * hook works out the state once per render, and the form hands its result both to the action bar's
 * button and to the strip. With a typed total the strip only displays amounts, otherwise its
 * fields write to the footer.
 */
import Box from '@mui/material/Box';
import { FooterRow, Money } from '@renderer/transactions/footer/footer-parts';
import { TxnFooterFields } from '@renderer/transactions/footer/txn-footer-fields';
import { useFormTexts } from '@renderer/transactions/form-texts';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { hasQuantity } from '../lines/expense-lines';
import { footerTaxRefused } from './save-payload';
import { type ExpenseFormModel, roundOffOn } from './use-expense-form';

/** The discount and tax on the whole entry. One that never had lines keeps those it was saved with. */
function wholeAmounts({ usedRows, isTyped, savedLineCount, record, footer }: ExpenseFormModel) {
  // The same condition makes linesAndFooter send zeros, so the strip shows what a save would
  // store.
  if (isTyped && hasQuantity(usedRows)) return { discount: 0, tax: 0 };
  if (usedRows.length > 0) return { discount: footer.totals.invoiceDiscount, tax: footer.totals.invoiceTax };
  // An entry saved with lines that have since been removed gets 0 here, since its old amounts
  // belonged to those lines.
  const kept = savedLineCount > 0 ? undefined : record;
  return { discount: kept?.discountAmount ?? 0, tax: kept?.taxAmount ?? 0 };
}

/** The field below the lines that a refused save is about. */
export function wrongInFooter({ errors, isTyped, footer: { totals }, taxCodes }: ExpenseFormModel) {
  // The order matters: a discount that is too high is named before the tax, and 'paid' is what
  // remains when neither is at fault.
  if (errors.footer === undefined) return undefined;
  if (!isTyped && totals.discountTooHigh) return 'discount';
  return !isTyped && footerTaxRefused(totals.taxPercent, totals.invoiceTax, taxCodes) ? 'tax' : 'paid';
}

/** Whether the strip of discount, tax and round-off is offered and open. */
export function useExpenseAdjustStrip(form: ExpenseFormModel) {
  const { fields, footer, isTyped, lineItems, record } = form;
  const amounts = wholeAmounts(form);
  // Round-off can be negative, such as -1000.8, so it is compared with 0 by !== and not by >.
  const hasValue = amounts.discount > 0 || amounts.tax > 0 || (!isTyped && footer.totals.roundOffAmount !== 0);
  const roundsOff = !isTyped && (roundOffOn() || footer.state.roundOff);
  const offered = lineItems && (hasValue || fields.discount || fields.tax || roundsOff);
  const savedWithValue = Boolean(record?.discountAmount || record?.taxAmount || record?.roundOffAmount);
  const [chosen, choose] = useState<boolean>();
  const holdsWrong = ['discount', 'tax'].includes(wrongInFooter(form) ?? '');
  // A refused discount or tax keeps the strip open whatever was chosen. Otherwise the user's
  // choice wins, and until there is one the saved amounts decide.
  const isOpen = holdsWrong || (chosen ?? savedWithValue);
  const ref = useRef<HTMLDivElement>(null);
  const toggle = () => {
    // flushSync puts the strip into the page before its first input is looked up. After closing,
    // ref.current is null and no focus moves.
    flushSync(() => choose(!isOpen));
    ref.current?.querySelector('input')?.focus();
  };
  return { amounts, offered, hasValue, open: isOpen && offered, toggle, ref };
}

export type Adjust = ReturnType<typeof useExpenseAdjustStrip>;

export function ExpenseAdjustStrip({ form, adjust: { amounts, ref } }: { form: ExpenseFormModel; adjust: Adjust }) {
  const t = useFormTexts();
  const { fields, footer } = form;
  return (
    <Box ref={ref} inert={form.readOnly} sx={{ px: 2, py: 0.5, flexShrink: 0, borderTop: 1, borderColor: 'divider' }}>
      {form.isTyped ? (
        <Box sx={{ display: 'flex', justifyContent: 'flex-end', gap: 3 }}>
          {(['discount', 'tax'] as const)
            .filter((name) => fields[name] || amounts[name] > 0)
            .map((name) => (
              <FooterRow key={name} label={t(`footer.${name}`)}>
                <Money value={amounts[name]} />
              </FooterRow>
            ))}
        </Box>
      ) : (
        <TxnFooterFields
          footer={footer}
          discountOn={fields.discount}
          taxOn={fields.tax}
          chargesOn={false}
          wrong={wrongInFooter(form)}
          layout="row"
          showTotal={false}
        />
      )}
    </Box>
  );
}
