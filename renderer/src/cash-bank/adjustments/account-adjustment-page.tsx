import Alert from '@mui/material/Alert';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { FIELD_FULL_ROW, FieldsBody, FormShell } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { showToast } from '@renderer/foundation/page/toasts';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { formatCurrency } from '@shared/format/currency';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import { useState } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { BANK_ACCOUNTS_ROUTE, idIn } from '../addresses';
import { useCashTexts } from '../cash-texts';
import { namedOption, readPaymentAccounts, sortBanksAZ } from '../kit/account-options';
import { AmountField, DayField, type Option, SelectField } from '../kit/fields';
import { useFailureToast } from '../kit/use-failure-toast';
import { useBankAccess, useCashAccess } from '../rights';
import { AdjustmentHistory } from './adjustment-history';
import { saveAdjustment } from './adjustment-requests';
import {
  type AdjustedAccount,
  accountKind,
  adjustmentError,
  adjustmentValues,
  kindOn,
  kindsFor,
} from './adjustment-rules';

/** Cash and the banks; the chosen account is among them even when the banks do not list it. */
function useAccountOptions(chosen: AdjustedAccount): Option<AdjustedAccount>[] {
  const t = useCashTexts();
  const { rows, error } = useRows(readPaymentAccounts, t('transferDialog.loadFailed'));
  useFailureToast(error);
  const options = [{ value: 'cash' as const, label: t('adjustmentPage.cash') }, ...sortBanksAZ(rows).map(namedOption)];
  const isListed = options.some(({ value }) => value === chosen);
  return isListed ? options : [...options, { value: chosen, label: t('adjustmentPage.unknownBank', { id: chosen }) }];
}

/** A new adjustment on a page of its own; in list mode the account's previous ones stand below it. */
export function AccountAdjustmentPage({ mode }: { mode: 'list' | 'new' }) {
  const t = useCashTexts();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const symbol = useCurrencySymbol();
  const [message, setMessage] = useState<{ severity: 'error' | 'success'; text: string } | null>(null);
  const [saves, setSaves] = useState(0);
  const form = useForm({
    initial: adjustmentValues(idIn(query.get('accountId')) || 'cash'),
    validate: adjustmentError,
    asksOnPage: true,
    onFailure: (text) => setMessage({ severity: 'error', text }),
    onMended: () => setMessage(null),
  });
  const { values, change } = form;
  const { account } = values;
  const accounts = useAccountOptions(account);
  const name = accounts.find(({ value }) => value === account)!.label;
  const adjustmentRights = { cash: useCashAccess(), bank: useBankAccess() };
  const { ready, allowed } = adjustmentRights[accountKind(account)];

  const save = (andNew: boolean) =>
    form.save(t('adjustmentDialog.failed'), async (values) => {
      const reason = await saveAdjustment(values);
      if (reason) throw new Error(t('adjustmentPage.saveFailed', { reason }));
      const text = t('adjustmentPage.saved', { amount: formatCurrency(values.amount), name });
      if (andNew) showToast.success(text);
      setMessage(andNew ? null : { severity: 'success', text });
      form.reset(andNew ? adjustmentValues(account) : { ...values, amount: '', description: '' });
      setSaves((count) => count + 1);
    });

  const ownButtons = mode === 'new' && {
    onCancel: () => form.confirmNavigation(() => navigate(BANK_ACCOUNTS_ROUTE)),
    split: [{ id: 'new', label: t('forms:shell.split.new'), run: () => save(true), shortcut: 'CTRL_N' }],
  };
  return (
    <FormShell
      header={
        <PageHeader
          title={t('adjustmentPage.title')}
          info={t('adjustmentPage.info')}
          backTo={{ label: t('bankAccounts.title'), href: BANK_ACCOUNTS_ROUTE }}
        />
      }
      banner={
        <>
          {message && (
            <Alert severity={message.severity} onClose={() => setMessage(null)}>
              {message.text}
            </Alert>
          )}
          {ready && !allowed.add && <Alert severity="info">{t('adjustmentPage.noRight')}</Alert>}
        </>
      }
      actionBar={
        <FormActionBar {...ownButtons} onSave={() => save(false)} saving={form.saving} maySave={allowed.add} />
      }
    >
      <FieldsBody>
        <SelectField
          label={t('adjustmentPage.account')}
          value={account}
          options={accounts}
          onChange={(account) => change(({ type }) => ({ account, type: kindOn(account, type) }))}
        />
        <SelectField
          label={t('adjustmentPage.kind')}
          value={values.type}
          options={kindsFor(account)}
          onChange={(type) => change({ type })}
        />
        <AmountField
          label={t('adjustmentPage.amount', { symbol })}
          required
          autoFocus
          inputRef={form.firstField}
          value={values.amount}
          onChange={(amount) => change({ amount })}
        />
        <DayField label={t('entry.date')} value={values.date} onChange={(date) => change({ date })} />
        <TextField
          {...form.field('description')}
          label={t('adjustmentPage.remarks')}
          multiline
          maxRows={3}
          {...atMost(DESCRIPTION_MAX)}
          sx={FIELD_FULL_ROW}
        />
        {mode === 'list' && (
          <Stack sx={{ ...FIELD_FULL_ROW, gap: 1 }}>
            <AdjustmentHistory key={account} account={account} name={name} rights={allowed} saves={saves} />
          </Stack>
        )}
      </FieldsBody>
    </FormShell>
  );
}
