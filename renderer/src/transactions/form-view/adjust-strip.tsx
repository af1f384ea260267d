import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { heights } from '@renderer/theme/tokens';
import { formatCurrency } from '@shared/format/currency';
import { withoutDust } from '@shared/format/rounded-amounts';
import { isOne } from '@shared/settings/stored-settings';
import { type Ref, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { FooterSavePayload } from '../amounts/footer-state';
import { TxnFooterFields } from '../footer/txn-footer-fields';
import { isFromScratch } from '../form/draft';
import { readAdjustOpen, rememberAdjustOpen } from '../form/remembered';
import { linkedAmount } from '../form/save-rules';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { additionalChargesShown } from '../kinds/field-settings';
import { TXN_FORM_SETTING_KEYS } from '../kinds/setting-keys';

const adjustHasValue = ({
  discountAmount,
  taxAmount,
  ac1Amount,
  ac2Amount,
  ac3Amount,
  roundOffAmount,
}: FooterSavePayload) => [discountAmount, taxAmount, ac1Amount, ac2Amount, ac3Amount, roundOffAmount].some(Boolean);

/** Whether the strip of discount, tax, charges and round-off is offered and open. */
export function useAdjustStrip({ draft, fields, footer, balanceRows, read }: TxnFormModel) {
  const { state } = footer;
  const hasValue = adjustHasValue(footer.savePayload);
  const offered =
    hasValue ||
    fields.discount ||
    fields.tax ||
    balanceRows ||
    state.roundOff ||
    isOne(read, TXN_FORM_SETTING_KEYS.roundOff) ||
    additionalChargesShown(read, state.chargesSaved, draft.txnType).includes(true);

  const [isOpen, setOpen] = useState<boolean>();
  // What a loaded document holds there is shown without being asked for.
  if (isOpen === undefined && !draft.loading) setOpen(readAdjustOpen() || (hasValue && !isFromScratch(draft)));
  const ref = useRef<HTMLDivElement>(null);
  const toggle = () => {
    flushSync(() => setOpen(!isOpen));
    rememberAdjustOpen(!isOpen);
    // Whoever opens the strip wants to type into it.
    ref.current?.querySelector('input')?.focus();
  };
  return { offered, hasValue, open: isOpen === true && offered, toggle, ref };
}

export function AdjustStrip({ form, ref }: { form: TxnFormModel; ref: Ref<HTMLDivElement> }) {
  const { footer, fields } = form;
  return (
    <Box ref={ref} sx={{ px: 2, py: 0.5, flexShrink: 0, borderTop: 1, borderColor: 'divider' }}>
      <TxnFooterFields
        footer={footer}
        discountOn={fields.discount}
        taxOn={fields.tax}
        txnType={form.draft.txnType}
        chargeNames={form.chargeNames}
        layout="row"
        showTotal={false}
      >
        {form.hasBalances && <Balances form={form} />}
      </TxnFooterFields>
    </Box>
  );
}

/** They have their room before there is a party, or the strip would move under the click that leaves the party's field. */
function Balances({ form: { balanceRows, footer, draft } }: { form: TxnFormModel }) {
  const t = useFormTexts();
  const { balanceAmount, totalOutstanding, ...totals } = footer.totals;
  // What is linked is gone from the balance beside it, so it must not be taken off what was owed before, too.
  const previousBalance = withoutDust(totals.previousBalance + linkedAmount(draft, balanceAmount));
  const line = (name: 'previousBalance' | 'totalOutstanding', amount: number) => (
    <Typography variant="body2" component="div" color="textSecondary" noWrap>
      {t(`footer.${name}`)}: <b>{formatCurrency(amount)}</b>
    </Typography>
  );
  return (
    <Box sx={{ height: heights.row, alignContent: 'center', visibility: balanceRows ? undefined : 'hidden' }}>
      {line('previousBalance', previousBalance)}
      <Box sx={previousBalance === 0 ? { height: 0, visibility: 'hidden' } : undefined}>
        {line('totalOutstanding', totalOutstanding)}
      </Box>
    </Box>
  );
}
