/*
 * Adds a loan account or edits an existing one in a dialog; the presence of account decides which.
 * The values start from loanAccountFormFromRow, are checked by loanAccountFormError and go to the
 * core through loanAccountPayload, so the rules for them live in that module and this one handles
 * fields, texts and the save. After a save the parent is told first, then the form either closes
 * or starts again empty.
 */
import Alert from '@mui/material/Alert';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { NumericTextField, PercentageTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import type { LoanAccountRecord } from '@shared/ipc/operations/loans';
import { LOAN_TERM_MAX_DIGITS } from '@shared/loans/loan-limits';
import { LOAN_LENDER_MAX, LOAN_NAME_MAX, LOAN_NUMBER_MAX, REMARK_MAX } from '@shared/text-limits';
import { useCashTexts } from '../cash-texts';
import { EntryDialogBody, type EntryDialogProps } from '../kit/entry-dialog-body';
import { AmountField, DayField, FieldRow, SelectField } from '../kit/fields';
import { useFirmChoice } from '../kit/use-firm-choice';
import { loanAccountFormError, loanAccountFormFromRow, loanAccountPayload } from './loan-account-values';
import { PaymentAccountChoice, useLoanPaymentAccounts } from './payment-account-choice';

interface LoanAccountFormProps extends Omit<EntryDialogProps, 'onSaved'> {
  /** None adds an account. */
  account?: LoanAccountRecord;
  /** A name must differ from those of the others. */
  accounts: readonly Pick<LoanAccountRecord, 'loan_account_id' | 'loan_account_name'>[];
  /** Called after every save. */
  onSaved: (accountId: number) => void;
}

/**
 * Prefix of the texts that differ between adding and editing, such as loanAccounts.form.new.title
 * and loanAccounts.form.edit.title. Both branches need the same set of keys.
 */
const textsOf = (account?: LoanAccountRecord) => `loanAccounts.form.${account ? 'edit' : 'new'}`;

export function LoanAccountFormModal(props: LoanAccountFormProps) {
  const t = useCashTexts();
  return (
    <Modal
      open={props.open}
      onClose={props.onClose}
      title={t(`${textsOf(props.account)}.title`)}
      size="form-m"
      rawContent
    >
      <LoanAccountForm {...props} />
    </Modal>
  );
}

/**
 * For a loan with isCloseBook the balance and the date are disabled, and the payment accounts and
 * the fee are hidden. Their values stay in the form all the same, and the payload still sends them
 * as they were loaded.
 */
function LoanAccountForm({ account, accounts, onClose, onSaved }: LoanAccountFormProps) {
  const t = useCashTexts();
  const own = textsOf(account);
  // Undefined for a new loan; the payload then carries no accountId.
  const id = account?.loan_account_id;
  // The firm field appears only when there are options. It shows the default firm while firmId is
  // unset, without writing it into the values, so an untouched field leaves the choice of firm to
  // the core.
  const firms = useFirmChoice();
  const paymentAccounts = useLoanPaymentAccounts();
  const form = useForm({
    initial: loanAccountFormFromRow(account),
    validate: (values) => {
      // In older files another one may have a name that reads the same.
      const isKept = values.accountName === account?.loan_account_name;
      // An edited loan that keeps its name is compared with nothing, so two loans already called
      // "Car loan" can still have their rate changed. Once the name changes, it is checked against
      // every loan but itself. A new loan has no id or old name and is checked against all.
      const others = isKept ? [] : accounts.filter((other) => other.loan_account_id !== id);
      const names = others.map((other) => other.loan_account_name);
      const fault = loanAccountFormError(values, names);
      // Turns the pair into the shape of form errors: ['openingBalance', 'negative'] becomes the
      // text of errors.negative under openingBalance. Only one field is marked at a time, as the
      // check stops at the first fault.
      return fault && { [fault[0]]: t(`loanAccounts.form.errors.${fault[1]}`) };
    },
    onFailure: showToast.error,
  });
  const { values, change, field, figure } = form;
  const { isCloseBook } = values;

  // Saves and then closes, or with andNew stays open for the next loan. The callback works on the
  // values handed over by form.save, which shadow those of the render.
  const save = (andNew: boolean) =>
    form.save(t(`${own}.failed`), async (values) => {
      const { data: savedId } = accepted(await borvik.db.LOAN_ACCOUNT_SAVE(loanAccountPayload(values, id)));
      showToast.success(t(`${own}.saved`));
      // Comes before the reset or the close, so the parent hears of the save on both paths and can
      // reload the names that the next entry is checked against.
      onSaved(savedId!);
      // Resets to a blank form built anew, so the next loan starts with no name or balance,
      // today's date and cash as the payment account.
      if (andNew) form.reset(loanAccountFormFromRow());
      else onClose();
    });

  // Undefined while no option matches the chosen account; the helper text that names it is then
  // left out.
  const receivedIn = paymentAccounts.options.find(({ value }) => value === values.loanReceivedIn)?.label;
  // One builder for both payment account fields: name picks the value to show and the one to
  // change. The id inside onChange is the payment account's and hides the loan's id from above.
  const paymentAccount = (name: 'loanReceivedIn' | 'processingFeePaidFrom', label: string, helperText?: string) => (
    <PaymentAccountChoice
      label={t(label)}
      helperText={helperText}
      accounts={paymentAccounts}
      value={values[name]}
      onChange={(id) => change({ [name]: id })}
    />
  );
  const perAnnum = <InputAdornment position="end">{t('loanAccounts.form.perAnnum')}</InputAdornment>;

  return (
    <EntryDialogBody isNew={!account} saveLabel={t('common:actions.save')} form={form} onSave={save}>
      {paymentAccounts.error && <Alert severity="error">{paymentAccounts.error}</Alert>}
      <FieldRow>
        <TextField
          {...field('accountName')}
          label={t('entry.accountName')}
          required
          autoFocus
          {...atMost(LOAN_NAME_MAX)}
        />
        <TextField {...field('lender')} label={t('loanAccounts.form.lender')} {...atMost(LOAN_LENDER_MAX)} />
      </FieldRow>
      <FieldRow>
        <TextField {...field('accountNumber')} label={t('entry.accountNumber')} {...atMost(LOAN_NUMBER_MAX)} />
        <TextField {...field('description')} label={t('entry.description')} {...atMost(REMARK_MAX)} />
      </FieldRow>
      {firms.options && (
        <SelectField
          label={t('entry.firm')}
          value={values.firmId ?? firms.defaultId}
          options={firms.options}
          onChange={(firmId) => change({ firmId })}
        />
      )}
      {isCloseBook && <Alert severity="info">{t('loanAccounts.form.closeBook')}</Alert>}
      <FieldRow>
        <AmountField {...figure('openingBalance')} label={t(`${own}.balance`)} required disabled={isCloseBook} />
        <DayField
          label={t(`${own}.date`)}
          disabled={isCloseBook}
          value={values.openingDate}
          onChange={(openingDate) => change({ openingDate })}
        />
      </FieldRow>
      {!isCloseBook &&
        paymentAccount(
          'loanReceivedIn',
          'loanAccounts.form.receivedIn',
          receivedIn && t(`${own}.comesIn`, { account: receivedIn }),
        )}
      <FieldRow>
        <PercentageTextField
          {...figure('interestRate')}
          label={t('loanAccounts.form.rate')}
          slotProps={{ input: { endAdornment: perAnnum } }}
        />
        <NumericTextField
          {...figure('termDuration')}
          label={t('loanAccounts.form.term')}
          filter={NumericFilters.whole(0, 10 ** LOAN_TERM_MAX_DIGITS - 1)}
        />
      </FieldRow>
      {!isCloseBook && (
        <FieldRow>
          <AmountField {...figure('processingFee')} label={t('loanAccounts.form.fee')} />
          {paymentAccount('processingFeePaidFrom', 'loanAccounts.form.feePaidFrom')}
        </FieldRow>
      )}
    </EntryDialogBody>
  );
}
