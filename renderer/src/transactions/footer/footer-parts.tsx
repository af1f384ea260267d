import Box from '@mui/material/Box';
import InputAdornment from '@mui/material/InputAdornment';
import Typography from '@mui/material/Typography';
import { SummaryFigure } from '@renderer/foundation/forms/forms';
import { AmountTextField, type AmountTextFieldProps } from '@renderer/foundation/forms/numeric-fields';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { fieldWidth, heights } from '@renderer/theme/tokens';
import { formatCurrency } from '@shared/format/currency';
import { typedAmount } from '@shared/format/plain-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { ReactNode } from 'react';
import { useFormTexts } from '../form-texts';

export const FIGURE_STYLE = { textAlign: 'end', fontVariantNumeric: 'tabular-nums' } as const;

interface FooterRowProps {
  label: ReactNode;
  /** The id of the field that a click on the label enters. */
  htmlFor?: string;
  children: ReactNode;
}

export function FooterRow({ label, htmlFor, children }: FooterRowProps) {
  return (
    <Box
      sx={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between', gap: 1, minHeight: heights.row }}
    >
      <Typography
        variant="body2"
        component={htmlFor ? 'label' : 'div'}
        htmlFor={htmlFor}
        color="textSecondary"
        noWrap
        sx={{ overflow: 'visible' }}
      >
        {label}
      </Typography>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>{children}</Box>
    </Box>
  );
}

export function Money({ value, bold = false }: { value: number; bold?: boolean }) {
  return (
    <Typography variant={bold ? 'total' : 'amount'} noWrap>
      {formatCurrency(value, useCurrencySymbol())}
    </Typography>
  );
}

/** An amount field with the currency symbol; `name` is for one without a label. */
export function MoneyField({ name, ...field }: AmountTextFieldProps) {
  const symbol = useCurrencySymbol();
  return (
    <AmountTextField
      placeholder={typedAmount(0)}
      sx={{ width: fieldWidth.sm, flexShrink: 0 }}
      slotProps={{
        input: { startAdornment: <InputAdornment position="start">{symbol}</InputAdornment> },
        htmlInput: { 'aria-label': name, style: FIGURE_STYLE },
      }}
      {...field}
    />
  );
}

/**
 * What a document still asks for. What payments and other documents have settled is named, so that it adds up. Whoever
 * enters the rest of a bill as its whole total sees by the balance that a part of it would count twice.
 */
export function BalanceFigures({ unpaid, linked }: { unpaid: number; linked: number }) {
  const t = useFormTexts();
  return (
    <>
      {linked !== 0 && <SummaryFigure label={t('footer.linked')}>{formatCurrency(linked)}</SummaryFigure>}
      <SummaryFigure label={t('footer.balance')} emphasis>
        {formatCurrency(withoutDust(unpaid - linked))}
      </SummaryFigure>
    </>
  );
}
