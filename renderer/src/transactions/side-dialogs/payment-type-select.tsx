import MenuItem from '@mui/material/MenuItem';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { weight } from '@renderer/theme/tokens';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { useState } from 'react';
import { useFormTexts } from '../form-texts';
import { paymentTypeList } from '../lookups/lookups';
import { useSharedList } from '../lookups/shared-list';
import { AddBankAccountDialog } from './add-bank-account-dialog';
import { type AddedBank, findAddedBank } from './added-bank';

const CHECKS = { addBank: { resource: 'BANK_ACCOUNT', action: 'add' } } as const;

type PaymentTypeSelectProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  value: number;
  onChange: (paymentTypeId: number) => void;
};

/** The account that money goes through; its last entry adds a bank account and chooses it. */
export function PaymentTypeSelect({ value, onChange, ...field }: PaymentTypeSelectProps) {
  const t = useFormTexts();
  const options = useSharedList(paymentTypeList).value;
  const { allowed } = useUrpAccess(CHECKS);
  const [adding, setAdding] = useState(false);
  const shown = options.some(({ id }) => id === value) ? value : CASH_PAYMENT_TYPE_ID;

  const chooseAdded = async (bank: AddedBank) => {
    const added = findAddedBank(
      await paymentTypeList.reload(),
      bank,
      ({ id }) => id,
      ({ name }) => name,
    );
    if (added) onChange(added.id);
    setAdding(false);
  };

  return (
    <>
      <TextField
        select
        label={t('actions.paymentType')}
        value={shown}
        onChange={({ target }) => target.value && onChange(Number(target.value))}
        {...field}
      >
        {options.map(({ id, name }) => (
          // An account that is gone shows as cash, and choosing that is a choice, too.
          <MenuItem key={id} value={id} onClick={id === shown && id !== value ? () => onChange(id) : undefined}>
            {name}
          </MenuItem>
        ))}
        {allowed.addBank && (
          // Without a value, no typed letter chooses it.
          <MenuItem onClick={() => setAdding(true)} sx={{ fontWeight: weight.bold }}>
            {t('bank.title')}
          </MenuItem>
        )}
      </TextField>
      <AddBankAccountDialog open={adding} onClose={() => setAdding(false)} onAdded={chooseAdded} />
    </>
  );
}
