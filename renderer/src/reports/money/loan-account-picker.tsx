import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { tr } from '@renderer/foundation/grid/report-texts';
import type { LoanStatement } from '@shared/ipc/operations/loans';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { SelectFace } from '../filters/choice-select';

export const LOAN_PICKER_WIDTH = 260;

export type StatementAccount = LoanStatement['accounts'][number];

/** The account to ask for: the one picked, or named by the address. With none the core takes the first of the firm. */
export function useChosenAccount() {
  const [query] = useSearchParams();
  const firm = query.get('firmId') ?? '';
  const named = Number(query.get('loanAccountId')) || 0;
  const [choice, setChoice] = useState({ firm, named, id: named });
  if (named !== choice.named || firm !== choice.firm) {
    const kept = firm === choice.firm ? choice.id : 0;
    setChoice({ firm, named, id: (named !== choice.named && named) || kept });
  }
  return [choice.id, (id: number) => setChoice({ firm, named, id })] as const;
}

const accountText = ({ name, accountNumber }: StatementAccount) =>
  accountNumber ? `${name} · ${accountNumber}` : name;

interface LoanAccountPickerProps {
  accounts: readonly StatementAccount[];
  shown?: StatementAccount;
  onPick(id: number): void;
}

export function LoanAccountPicker({ accounts, shown, onPick }: LoanAccountPickerProps) {
  const { t } = useTranslation('reports');
  const label = tr(t, 'filterLabels', 'Loan Account');
  return (
    <TextField
      select
      sx={{ width: LOAN_PICKER_WIDTH, flexShrink: 0 }}
      disabled={accounts.length === 0}
      value={shown?.id ?? ''}
      onChange={({ target }) => onPick(Number(target.value))}
      slotProps={{
        select: {
          displayEmpty: true,
          renderValue: () => <SelectFace label={label} text={shown ? accountText(shown) : '—'} />,
          SelectDisplayProps: { 'aria-label': label, 'aria-labelledby': undefined },
        },
      }}
    >
      {accounts.map((account) => (
        <MenuItem key={account.id} value={account.id}>
          {accountText(account)}
        </MenuItem>
      ))}
    </TextField>
  );
}
