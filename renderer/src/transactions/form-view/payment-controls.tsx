import Percent from '@mui/icons-material/Percent';
import TextField from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { fieldWidth } from '@renderer/theme/tokens';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { use } from 'react';
import { useFormTexts } from '../form-texts';
import { PaymentTypeSelect } from '../side-dialogs/payment-type-select';

/**
 * At the foot of the form the list would be pushed up over its field. A quick click on the entry under the pointer would
 * then be the second of a double click, and the bill stay in cash.
 */
const ABOVE_FIELD = {
  anchorOrigin: { vertical: -8, horizontal: 'center' },
  transformOrigin: { vertical: 'bottom', horizontal: 'center' },
} as const;

interface Payment {
  paymentTypeId: number;
  paymentReference: string;
}

interface PaymentAccountFieldsProps {
  value: Payment;
  onChange: (change: Partial<Payment>) => void;
  longestReference: number;
  disabled?: boolean;
}

/** The account that a bill is paid through and, unless that is cash, the payment's reference. */
export function PaymentAccountFields({ value, onChange, longestReference, disabled }: PaymentAccountFieldsProps) {
  const t = useFormTexts();
  return (
    <>
      <PaymentTypeSelect
        disabled={disabled}
        value={value.paymentTypeId}
        onChange={(paymentTypeId) => onChange({ paymentTypeId })}
        slotProps={{ select: { MenuProps: ABOVE_FIELD } }}
        sx={{ width: fieldWidth.sm }}
      />
      {value.paymentTypeId !== CASH_PAYMENT_TYPE_ID && (
        <TextField
          disabled={disabled}
          label={t('actions.reference')}
          value={value.paymentReference}
          onChange={({ target }) => onChange({ paymentReference: target.value })}
          {...atMost(longestReference, { htmlInput: { 'aria-label': t('actions.referenceName') } })}
          sx={{ width: fieldWidth.xs }}
        />
      )}
    </>
  );
}

interface AdjustButtonProps {
  adjust: { offered: boolean; hasValue: boolean; open: boolean; toggle: () => void };
}

/** Opens and closes the strip of discount, tax and round-off. */
export function AdjustButton({ adjust }: AdjustButtonProps) {
  const t = useFormTexts();
  const entries = use(WrongEntriesContext);
  return (
    adjust.offered && (
      <ActionIcon
        label={t('actions.adjust')}
        icon={<Percent />}
        badge={adjust.hasValue}
        color={adjust.open ? 'primary' : undefined}
        // A wrong entry would go out of sight, and with its field be forgotten.
        onClick={() => (adjust.open && entries.show()) || adjust.toggle()}
      />
    )
  );
}
