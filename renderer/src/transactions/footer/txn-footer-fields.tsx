/*
 * Draws the footer of a form: discount, tax, charges, round-off and total, as a column or a
 * wrapping row. It holds no figures of its own: values come from the `footer` that `useTxnFooter`
 * returns, and typing goes back through that object's setters, after which the new state and
 * totals come down again. Discount and tax share one row component, in which percent and amount
 * are two views of the same input.
 */
import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import InputAdornment from '@mui/material/InputAdornment';
import { AmountTextField, NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useSettingValue } from '@renderer/foundation/settings/snapshot';
import { fieldWidth } from '@renderer/theme/tokens';
import { typedAmount } from '@shared/format/plain-numbers';
import { type ReactNode, useId } from 'react';
import { amountHolds, type PercentAmountInput, resolvePercentAmount } from '../amounts/percent-amount';
import { useFormTexts } from '../form-texts';
import { TXN_FORM_SETTING_KEYS } from '../kinds/setting-keys';
import { AdditionalChargesFields } from './additional-charges-fields';
import { FIGURE_STYLE, FooterRow, Money, MoneyField } from './footer-parts';
import type { TxnFooter } from './use-txn-footer';

interface TxnFooterFieldsProps {
  footer: TxnFooter;
  /**
   * A discount above 0 shows its row even when this is off, so that nothing lowers the total
   * without being seen. `taxOn` works the same way.
   */
  discountOn: boolean;
  taxOn: boolean;
  /**
   * Turning this off drops all charge rows, saved ones too. While it is on,
   * `AdditionalChargesFields` still decides about each one.
   */
  chargesOn?: boolean;
  chargeNames?: Record<number, string>;
  txnType?: number;
  totalLabel?: string;
  showTotal?: boolean;
  layout?: 'column' | 'row';
  /** What a refused save marks. */
  wrong?: string;
  /** Further rows. */
  children?: ReactNode;
}

const LAYOUTS = {
  column: { display: 'flex', flexDirection: 'column', gap: 0.5 },
  row: { display: 'flex', flexWrap: 'wrap', columnGap: 3, rowGap: 0.5 },
} as const;

export function TxnFooterFields(props: TxnFooterFieldsProps) {
  const {
    footer,
    discountOn,
    taxOn,
    chargesOn = true,
    chargeNames,
    txnType,
    totalLabel,
    showTotal = true,
    layout = 'column',
  } = props;
  const { state, totals } = footer;
  const t = useFormTexts();
  // A document that has round-off ticked keeps the row even when the setting is off.
  const roundOffOn = useSettingValue(TXN_FORM_SETTING_KEYS.roundOff) === '1';
  return (
    <Box sx={LAYOUTS[layout]}>
      {(discountOn || totals.invoiceDiscount > 0) && (
        <PercentAmountRow
          name="discount"
          error={props.wrong === 'discount'}
          input={state.discount}
          base={totals.discountBase}
          onPercent={footer.setDiscountPercent}
          onAmount={footer.setDiscountAmount}
          onLeave={footer.leaveDiscount}
        />
      )}
      {(taxOn || totals.invoiceTax > 0) && (
        <PercentAmountRow
          name="tax"
          error={props.wrong === 'tax'}
          input={state.tax}
          base={totals.taxBase}
          onPercent={footer.setTaxPercent}
          onAmount={footer.setTaxAmount}
        />
      )}
      {chargesOn && (
        <AdditionalChargesFields
          values={footer.charges}
          onChange={footer.setCharge}
          saved={state.chargesSaved}
          names={chargeNames}
          txnType={txnType}
        />
      )}
      {(roundOffOn || state.roundOff) && <RoundOffRow footer={footer} />}
      {showTotal && (
        <FooterRow label={totalLabel ?? t('footer.total')}>
          <Money value={totals.grandTotal} bold />
        </FooterRow>
      )}
      {props.children}
    </Box>
  );
}

interface PercentAmountRowProps {
  name: 'discount' | 'tax';
  error: boolean;
  input: PercentAmountInput;
  /**
   * What the percent is taken of: `discountBase` for the discount, `taxBase` for the tax.
   */
  base: number;
  /**
   * The discount's setters keep `isWrong` as `unsettled`; the tax's setters take the text alone.
   */
  onPercent: (figure: string, isWrong: boolean) => void;
  onAmount: (figure: string, isWrong: boolean) => void;
  /**
   * Runs when either of the two fields is left. Just the discount passes it, to clear its `mended`
   * mark.
   */
  onLeave?: () => void;
}

/** Each field shows what was typed into it for as long as that counts, and else what follows from the other. */
function PercentAmountRow({ name, error, input, base, onPercent, onAmount, onLeave }: PercentAmountRowProps) {
  const t = useFormTexts();
  // With a base of 200, a typed amount of 30 gives 15 percent. If the lines then grow to 400, the
  // percent stays at 15 and the amount becomes 60.
  const { percent, amount } = resolvePercentAmount(input, base);
  // Typed text is shown untouched while it counts, so that formatting does not disturb the typing.
  // Once the base has moved away from the one it was typed for, the field shows the recalculated
  // amount instead. An amount that has no base yet also counts as typed.
  const amountIsTyped = input.mode === 'amount' && amountHolds(input, base);
  const id = useId();
  return (
    <FooterRow label={t(`footer.${name}`)} htmlFor={id}>
      <NumericTextField
        id={id}
        error={error}
        filter={name === 'discount' ? NumericFilters.share() : NumericFilters.percentage()}
        value={input.mode === 'percent' ? input.percent : String(percent || '')}
        follows={input.mode !== 'percent'}
        onChange={onPercent}
        onBlur={onLeave}
        placeholder="0"
        sx={{ width: fieldWidth.xs }}
        slotProps={{
          input: { endAdornment: <InputAdornment position="end">%</InputAdornment> },
          htmlInput: { 'aria-label': t(`footer.${name}Percent`), style: FIGURE_STYLE },
        }}
      />
      <Box component="span" sx={{ color: 'text.secondary' }}>
        {name === 'discount' ? '-' : '+'}
      </Box>
      <MoneyField
        name={t(`footer.${name}Amount`)}
        error={error}
        value={amountIsTyped ? input.amount : amount > 0 ? typedAmount(amount) : ''}
        follows={input.mode === 'percent' && input.percent !== ''}
        onChange={onAmount}
        onBlur={onLeave}
      />
    </FooterRow>
  );
}

function RoundOffRow({ footer }: { footer: TxnFooter }) {
  const t = useFormTexts();
  // `null` means that nothing was typed, and the field then follows the calculated round-off. An
  // emptied field is an empty text, not `null`, and stays empty.
  const { roundOff, roundOffTyped } = footer.state;
  // This is a label already, so it goes into the row without `htmlFor`; `FooterRow` then wraps it
  // in a `div` and not in a second label.
  const tick = (
    <FormControlLabel
      label={t('footer.roundOff')}
      control={<Checkbox size="small" checked={roundOff} onChange={(_, on) => footer.setRoundOff(on)} />}
      disableTypography
      sx={{ m: 0 }}
    />
  );
  return (
    <FooterRow label={tick}>
      <AmountTextField
        allowNegative
        disabled={!roundOff}
        value={roundOffTyped ?? String(footer.totals.roundOffAmount)}
        follows={roundOffTyped === null}
        onChange={footer.setRoundOffTyped}
        sx={{ width: fieldWidth.xs }}
        slotProps={{ htmlInput: { 'aria-label': t('footer.roundOffAmount'), style: FIGURE_STYLE } }}
      />
    </FooterRow>
  );
}
