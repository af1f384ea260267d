import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import Tooltip from '@mui/material/Tooltip';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { FIELD_FULL_ROW } from '@renderer/foundation/forms/forms';
import { MultiFilter } from '@renderer/foundation/lists/multi-filter';
import { showToast } from '@renderer/foundation/page/toasts';
import type { FirmOption } from '@renderer/foundation/settings/firms';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import type { BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import { useCashTexts } from '../cash-texts';
import { firmOptions, showFirmPicker } from '../kit/use-firm-choice';
import { type BankAccountValues, firmsInScope } from './bank-account-values';

interface InvoicePrintingFieldProps {
  values: BankAccountValues;
  onChange: (change: Partial<BankAccountValues>) => void;
  firms: readonly FirmOption[];
  otherBanks: readonly BankAccountRecord[];
}

const accountLabel = ({ accountName, accountNumber }: { accountName: string; accountNumber: string }) =>
  accountNumber ? `${accountName} (${accountNumber})` : accountName;

/** A firm prints one bank on its invoices, so the box asks before it takes that place from another account. */
export function InvoicePrintingField({ values, onChange, firms, otherBanks }: InvoicePrintingFieldProps) {
  const t = useCashTexts();
  const question = useDialog<BankAccountRecord>();
  const scope = firmsInScope(firms);
  const turnOn = () =>
    onChange({ printOnInvoices: true, printFirmIds: values.printFirmIds.length > 0 ? values.printFirmIds : scope });

  const tick = () => {
    const printed = scope.length === 1 && otherBanks.find(({ printFirmIds }) => printFirmIds.includes(scope[0]!));
    if (!printed) turnOn();
    else if (values.accountName.trim()) question.show(printed);
    else showToast.info(t('bankAccounts.form.nameFirst'));
  };

  return (
    <Box sx={{ ...FIELD_FULL_ROW, display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: 1 }}>
      <Tooltip title={t('bankAccounts.form.printHint')} describeChild>
        <FormControlLabel
          label={t('bankAccounts.form.print')}
          disabled={scope.length === 0}
          control={
            <Checkbox
              checked={values.printOnInvoices}
              onChange={({ target }) => (target.checked ? tick() : onChange({ printOnInvoices: false }))}
            />
          }
        />
      </Tooltip>
      {values.printOnInvoices && showFirmPicker(firms) && (
        <MultiFilter
          label={t('entry.firm')}
          allLabel={t('bankAccounts.form.chooseFirms')}
          options={firmOptions(firms)}
          value={values.printFirmIds}
          onChange={(printFirmIds) => onChange({ printFirmIds })}
          width={320}
        />
      )}
      <ConfirmDialog
        open={question.open}
        title={t('bankAccounts.form.switchTitle')}
        message={t('bankAccounts.form.switchMessage', {
          from: question.subject && accountLabel(question.subject),
          to: accountLabel(values),
        })}
        confirmLabel={t('bankAccounts.form.switchConfirm')}
        onConfirm={() => {
          question.close();
          turnOn();
        }}
        onCancel={question.close}
      />
    </Box>
  );
}
