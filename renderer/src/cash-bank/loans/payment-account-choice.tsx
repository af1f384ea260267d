import MenuItem from '@mui/material/MenuItem';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { AddBankAccountDialog } from '@renderer/transactions/side-dialogs/add-bank-account-dialog';
import { type AddedBank, findAddedBank } from '@renderer/transactions/side-dialogs/added-bank';
import { useState } from 'react';
import { useCashTexts } from '../cash-texts';
import { loanPaymentOptions, readPaymentAccounts } from '../kit/account-options';
import { SelectField } from '../kit/fields';
import { useBankAccess } from '../rights';

/** Cash, which is there even when the list cannot be read, and the banks. */
export function useLoanPaymentAccounts() {
  const t = useCashTexts();
  const { rows, error, reload } = useRows(readPaymentAccounts, t('loanAccounts.accountsFailed'));
  return { options: loanPaymentOptions(rows), error, reload };
}

interface PaymentAccountChoiceProps {
  label: string;
  accounts: ReturnType<typeof useLoanPaymentAccounts>;
  value: number;
  onChange: (accountId: number) => void;
  required?: boolean;
  helperText?: string;
}

/** The account that a loan's money goes through; a bank that is missing can be added on the spot. */
export function PaymentAccountChoice({ accounts, onChange, ...field }: PaymentAccountChoiceProps) {
  const t = useCashTexts();
  const { allowed } = useBankAccess();
  const [adding, setAdding] = useState(false);
  const takeAdded = async (added: AddedBank) => {
    const options = loanPaymentOptions((await accounts.reload()) ?? []);
    const bank = findAddedBank(
      options,
      added,
      ({ value }) => value,
      ({ label }) => label,
    );
    if (bank) onChange(bank.value);
    setAdding(false);
  };
  return (
    <>
      <SelectField {...field} options={accounts.options} onChange={onChange}>
        {/* Without a value, no typed letter chooses it. */}
        {allowed.add && <MenuItem onClick={() => setAdding(true)}>{t('loanAccounts.addBank')}</MenuItem>}
      </SelectField>
      <AddBankAccountDialog open={adding} onClose={() => setAdding(false)} onAdded={takeAdded} />
    </>
  );
}
