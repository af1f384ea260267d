/*
 * Adds or edits a bank account on a page of its own, and deletes a stored one. An id in the
 * address decides between the two modes. Editing loads the account together with the firms and
 * banks for the printing choice; adding loads only the latter, beside an empty form. On saving,
 * the values are checked, turned into the input for the database and sent, and then the page
 * returns to the list or clears for another account. Deleting goes through a question first.
 */
import Alert from '@mui/material/Alert';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { FIELD_FULL_ROW, FieldsBody, FormShell } from '@renderer/foundation/forms/forms';
import { type Form, useForm } from '@renderer/foundation/forms/use-form';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { showToast } from '@renderer/foundation/page/toasts';
import { useNavigateFromHere } from '@renderer/foundation/page/use-navigate-from-here';
import { accepted, ipcRefusal } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { loadFirms } from '@renderer/foundation/settings/firms';
import type { BankTextField } from '@shared/cash-bank/bank-account-texts';
import { BANK_TEXT_MAX } from '@shared/text-limits';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useState } from 'react';
import { useParams } from 'react-router';
import { BANK_ACCOUNTS_ROUTE, idIn } from '../addresses';
import { useCashTexts } from '../cash-texts';
import { readBankAccounts } from '../kit/account-options';
import { AmountField, DayField } from '../kit/fields';
import { useBankAccess } from '../rights';
import { type BankAccountValues, bankAccountErrors, bankAccountInput, bankAccountValues } from './bank-account-values';
import { InvoicePrintingField } from './invoice-printing-field';

/** What the choice of printing needs; the form works without it. */
async function readPrinting() {
  // Each list falls back to empty on its own, so a failure to read the firms does not cost the
  // banks, and neither stops the form from opening.
  const [firms, banks] = await Promise.all([loadFirms().catch(() => []), readBankAccounts().catch(() => [])]);
  return { firms, banks };
}

async function readAccount(id: number) {
  const account = id ? accepted(await borvik.db.BANK_ACCOUNT_GET_BY_ID(id)) : null;
  // An id of zero and an account that is not found end the same way, as a failed load, so no empty
  // form can be saved over a record.
  if (!account) throw new Error(ErrorCode.ERROR_BANK_LOAD_FAILED);
  return { account, ...(await readPrinting()) };
}

/** Adds a bank account, or edits the one that the address names. */
export function BankAccountForm() {
  const t = useCashTexts();
  const navigate = useNavigateFromHere();
  const { id: idText } = useParams();
  // Tested on the text and not on the parsed id: an address with an unusable id stays an edit that
  // fails to load, and does not turn into a form for a new account.
  const isEdit = idText !== undefined;
  const id = idIn(idText);
  const { allowed } = useBankAccess();
  const form: Form<BankAccountValues, Awaited<ReturnType<typeof readAccount>>> = useForm({
    initial: () => bankAccountValues(),
    stored: isEdit
      ? {
          id,
          load: () => readAccount(id),
          // The firms go in with the account, because the printing choice of a stored account can
          // only be worked out against the firms that are known.
          toValues: ({ account, firms }) => bankAccountValues(account, firms),
          failed: ErrorCode.ERROR_BANK_LOAD_FAILED,
        }
      : undefined,
    // The stored account is passed along so that the check can tell old values from changed ones.
    // A stored bank name of 35 characters passes untouched, though a newly typed one may have at
    // most 30.
    validate: (values) => bankAccountErrors(values, form.record?.account),
    onFailure: showToast.error,
    asksOnPage: true,
  });
  const { values, change } = form;
  // An edit gets these lists with its record, so nothing is read here a second time.
  const printing = useLoaded(async () => (isEdit ? undefined : readPrinting()), '');
  // Until either source has arrived both lists are empty. When editing, the banks include the
  // account itself, which is filtered out again before the printing field gets them as the other
  // banks.
  const { firms = [], banks = [] } = form.record ?? printing.value ?? {};
  const toList = () => navigate(BANK_ACCOUNTS_ROUTE);

  const save = (andNew: boolean) =>
    form.save(
      isEdit ? ErrorCode.ERROR_UPDATE_BANK_INFO_FAILED : ErrorCode.ERROR_NEW_BANK_INFO_FAILED,
      async (values) => {
        // The same firms that filled the form are used here; with none known, the input leaves the
        // printing choice undecided instead of switching it off.
        const input = bankAccountInput(values, firms);
        const answer = await (isEdit ? borvik.db.BANK_ACCOUNT_UPDATE(id, input) : borvik.db.BANK_ACCOUNT_SAVE(input));
        const { ERROR_BANK_DISPLAY_NAME_EXIST: nameTaken } = ErrorCode;
        // A name that is already taken is dealt with before `accepted` sees the answer. It is
        // shown at the name field, and the page stays open with everything that was typed.
        if (ipcRefusal(answer) === nameTaken) return form.refuse({ accountName: nameTaken });
        accepted(answer);
        showToast.success(isEdit ? ErrorCode.ERROR_UPDATE_BANK_INFO_SUCCESS : ErrorCode.ERROR_NEW_BANK_INFO_SUCCESS);
        // Only the form for a new account offers to save and start another, so the lines below do
        // not run for an edit.
        if (!andNew) return toList();
        form.reset(bankAccountValues());
        // The account just saved now belongs among the other banks, so the lists are read again.
        // The cleared form does not wait for them.
        void printing.reload();
      },
    );

  const [asking, setAsking] = useState(false);
  const { run } = useAction();
  const askToDelete = () =>
    form.record?.account.canDelete === false
      ? showToast.error(ErrorCode.ERROR_BANK_USED_IN_TRANSACTION)
      : setAsking(true);
  const remove = () =>
    run(ErrorCode.ERROR_BANK_DELETE_FAILED, async () => {
      // The question closes before the request is sent, so it cannot be confirmed twice, and a
      // failure shows on the page itself.
      setAsking(false);
      accepted(await borvik.db.BANK_ACCOUNT_DELETE(id));
      showToast.success(ErrorCode.ERROR_BANK_DELETE_SUCCESS);
      toList();
    });

  // The extras are spread last, so they win over the props that the form supplies.
  const text = (name: BankTextField, more?: Pick<TextFieldProps, 'required' | 'autoFocus' | 'placeholder' | 'sx'>) => (
    <TextField {...form.field(name)} label={t(`bankAccounts.form.${name}`)} {...atMost(BANK_TEXT_MAX)} {...more} />
  );
  // Saving stays disabled until the form has loaded. Cancel asks the form before leaving, while a
  // finished save or delete goes to the list directly.
  return (
    <FormShell
      header={
        <PageHeader
          title={t(isEdit ? 'bankAccounts.form.editTitle' : 'bankAccounts.form.addTitle')}
          backTo={{ label: t('bankAccounts.title'), href: BANK_ACCOUNTS_ROUTE }}
        />
      }
      banner={form.loadError && <Alert severity="error">{form.loadError}</Alert>}
      actionBar={
        <FormActionBar
          onDelete={isEdit && allowed.delete ? askToDelete : undefined}
          onCancel={() => form.confirmNavigation(toList)}
          split={
            isEdit ? [] : [{ id: 'new', label: t('forms:shell.split.new'), run: () => save(true), shortcut: 'CTRL_N' }]
          }
          onSave={() => save(false)}
          saving={form.saving}
          maySave={isEdit ? allowed.modify : allowed.add}
          saveDisabled={!form.loaded}
        />
      }
      after={
        <ConfirmDialog
          open={asking}
          severity="error"
          title={t('bankAccounts.deleteTitle')}
          message={t('bankAccounts.deleteMessage', { name: values.accountName })}
          confirmLabel={t('bankAccounts.delete')}
          onConfirm={remove}
          onCancel={() => setAsking(false)}
        />
      }
    >
      {/* The record would replace what was typed before it came. */}
      {form.loaded && (
        <FieldsBody key={form.round} refusals={form.refusals}>
          {text('accountName', {
            required: true,
            autoFocus: true,
            placeholder: t('bankAccounts.form.accountNameHint'),
            sx: FIELD_FULL_ROW,
          })}
          <AmountField label={t('entry.openingBalance')} allowNegative {...form.figure('openingBalance')} />
          <DayField
            label={t('bankAccounts.form.asOf')}
            value={values.openingDate}
            onChange={(openingDate) => change({ openingDate })}
          />
          <InvoicePrintingField
            values={values}
            onChange={change}
            firms={firms}
            otherBanks={banks.filter((bank) => bank.id !== id)}
          />
          {text('accountNumber', { required: values.printOnInvoices })}
          {text('branchCode')}
          {text('bankName', { placeholder: t('bankAccounts.form.bankNameHint') })}
          {text('raastId')}
          {text('accountHolderName')}
        </FieldsBody>
      )}
    </FormShell>
  );
}
