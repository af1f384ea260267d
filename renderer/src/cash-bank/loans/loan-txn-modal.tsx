/*
 * Shows the dialog in which a loan transaction is entered or changed. The modal sets the frame and
 * the title, while the form inside loads the loan and the payment accounts, holds what is typed
 * and checks it against that loan before sending. The type is held twice, in the form's values and
 * by the parent, and a choice in the type field has to reach both. After a save the parent is told
 * first, and then the dialog closes or is made ready for a further entry.
 */
import Alert from '@mui/material/Alert';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { formatCurrency } from '@shared/format/currency';
import { isDay } from '@shared/format/days';
import type { LoanTxnRow } from '@shared/ipc/operations/loans';
import { LOAN_USER_TXN_TYPES, LoanTxnType } from '@shared/loans/loan-rules';
import { LOAN_CHARGE_NAME_MAX, REMARK_MAX } from '@shared/text-limits';
import { useCashTexts } from '../cash-texts';
import { EntryDialogBody, type EntryDialogProps } from '../kit/entry-dialog-body';
import { AmountField, DayField, DescriptionField, Fact, FieldRow, SelectField } from '../kit/fields';
import {
  buildLoanTxnPayload,
  defaultLoanTxnAccount,
  loanKindTexts,
  loanTxnError,
  loanTxnValues,
  typedAmounts,
} from './loan-txn-values';
import { PaymentAccountChoice, useLoanPaymentAccounts } from './payment-account-choice';

const { EMI, CHARGE } = LoanTxnType;

/** What the dialog is opened for: a new transaction of the type, or the stored one. */
export interface LoanTxnStart {
  /**
   * With a row this has to be the row's own type: the title and the form's values are taken from
   * it, and the type field is locked for a stored transaction.
   */
  type: number;
  row?: LoanTxnRow;
}

interface LoanTxnProps extends EntryDialogProps, LoanTxnStart {
  /**
   * The loan that the transaction belongs to, not the account that the money is paid from or into.
   */
  accountId: number;
  /** The user chose another kind; the title follows `type`. */
  onTypeChange: (type: number) => void;
}

/** An instalment, further borrowing or a charge on a loan. */
export function LoanTransactionFormModal(props: LoanTxnProps) {
  const t = useCashTexts();
  const title = t(`${loanKindTexts(props.type)}.title`);
  return (
    <Modal
      open={props.open}
      onClose={props.onClose}
      title={props.row ? t('loanAccounts.txn.editTitle', { title }) : title}
      size="form-m"
      rawContent
    >
      <LoanTxnForm {...props} />
    </Modal>
  );
}

const loadAccount = async (accountId: number) => accepted(await borvik.db.LOAN_ACCOUNT_GET_BY_ID(accountId));

function LoanTxnForm({ accountId, type: startType, row, onTypeChange, onClose, onSaved }: LoanTxnProps) {
  const t = useCashTexts();
  const loadFailed = t('loanAccounts.loadFailed');
  const loan = useLoaded(() => loadAccount(accountId), loadFailed);
  const account = loan.value;
  const paymentAccounts = useLoanPaymentAccounts();
  // The two loads can fail independently, and one alert serves both, with the loan's error going
  // first.
  const loadError = loan.error ?? paymentAccounts.error;
  const form = useForm({
    initial: loanTxnValues(startType, row),
    validate: (values) => {
      if (!isDay(values.date)) return t('entry.invalidDate');
      // There is no account while it loads or after its load failed, and the rules below need its
      // opening date and balance. Until a load error is known, the general text stands in for it.
      if (!account) return loadError ?? loadFailed;
      // Built here only for its paymentId, so that the check looks at the account that would
      // really be sent, with the default of the kind filled in when none was chosen.
      const { paymentId } = buildLoanTxnPayload(values, account);
      if (!paymentAccounts.options.some(({ value }) => value === paymentId)) return t('loanAccounts.txn.noAccount');
      return loanTxnError(values, account, row);
    },
    onFailure: showToast.error,
  });
  const { values, change } = form;
  const { type } = values;
  const kind = loanKindTexts(type);
  // Needed for the total shown with an EMI. Text that is no number counts as 0, so '1000' with an
  // empty interest shows 1000.
  const { principal, interest } = typedAmounts(values);

  const outcome = `loanAccounts.txn.${row ? 'edit' : 'new'}`;
  const save = (andNew: boolean) =>
    form.save(t(`${outcome}.failed`), async (values) => {
      // The account! leans on validate, which returns an error for as long as no loan is loaded.
      // The row gives the payload its txnId; without it the payload describes a new transaction.
      accepted(await borvik.db.LOAN_TRANSACTION_SAVE(buildLoanTxnPayload(values, account!, row)));
      showToast.success(t(`${outcome}.saved`));
      onSaved();
      if (!andNew) return onClose();
      // The entry just saved may have changed what is owed. Both the outstanding amount on display
      // and the next check read the loan, so it is loaded again before the form is emptied.
      await loan.reload();
      // Keeps the type that was just saved, so that several entries of one kind can follow each
      // other. The amounts, the texts and the chosen payment account start afresh.
      form.reset(loanTxnValues(values.type));
    });

  return (
    <EntryDialogBody isNew={!row} saveLabel={t('common:actions.save')} form={form} onSave={save}>
      {loadError && <Alert severity="error">{loadError}</Alert>}
      <SelectField
        label={t('loanAccounts.txn.type')}
        disabled={!!row}
        value={type}
        options={LOAN_USER_TXN_TYPES.map((value) => ({ value, label: t(`${loanKindTexts(value)}.title`) }))}
        onChange={(type) => {
          // The default account depends on the kind, so a choice made for the former kind is
          // dropped. With undefined, the field and the payload both fall back to
          // defaultLoanTxnAccount for the new one.
          change({ type, paymentId: undefined });
          onTypeChange(type);
        }}
      />
      <Fact label={t('loanAccounts.txn.outstanding')}>{account ? formatCurrency(account.currentBalance) : '—'}</Fact>
      {type === CHARGE && (
        <TextField
          {...form.field('name')}
          label={t('loanAccounts.txn.name')}
          placeholder={t('loanAccounts.txn.nameHint')}
          required
          {...atMost(LOAN_CHARGE_NAME_MAX)}
        />
      )}
      <FieldRow>
        <AmountField
          label={t(`${kind}.amount`)}
          autoFocus
          required={type !== EMI}
          value={values.principal}
          onChange={(principal) => change({ principal })}
        />
        {type === EMI && (
          <AmountField
            label={t('loanAccounts.txn.interest')}
            value={values.interest}
            onChange={(interest) => change({ interest })}
          />
        )}
      </FieldRow>
      {type === EMI && <Fact label={t('loanAccounts.txn.total')}>{formatCurrency(principal + interest)}</Fact>}
      <FieldRow>
        <DayField label={t('entry.date')} value={values.date} onChange={(date) => change({ date })} />
        <PaymentAccountChoice
          label={t(`${kind}.account`)}
          required
          accounts={paymentAccounts}
          value={values.paymentId ?? defaultLoanTxnAccount(type, account)}
          onChange={(paymentId) => change({ paymentId })}
        />
      </FieldRow>
      {type !== CHARGE && <DescriptionField {...form.field('description')} rows={3} longest={REMARK_MAX} />}
    </EntryDialogBody>
  );
}
