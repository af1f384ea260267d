/*
 * Shows the dialog that records or edits a bank entry and saves it. The start values set the title
 * and seed the form; the form's type then picks which two fields stand in the first row. Saving
 * sends the checked values, reports success, tells the opener through `onSaved`, and then closes
 * or starts another entry. Bank choices load on their own, so the form can be filled in before
 * they arrive.
 */
import { borvik } from '@renderer/bridge';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { formatCurrency } from '@shared/format/currency';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useCashTexts } from '../cash-texts';
import { readBankAccounts, readPaymentAccounts, transferBankOptions } from '../kit/account-options';
import { EntryDialogBody, type EntryDialogProps } from '../kit/entry-dialog-body';
import { EntryImageField } from '../kit/entry-image-field';
import { AmountField, DayField, DescriptionField, FieldRow, SelectField } from '../kit/fields';
import { useFailureToast } from '../kit/use-failure-toast';
import {
  BankEntry,
  type BankEntryType,
  initialTransferState,
  type TransferStart,
  transferFormError,
  transferMode,
  transferRequest,
} from './bank-entry';

type MoneyTransferProps = EntryDialogProps & { start?: TransferStart };

/** Money into, out of or between bank accounts. The kind of entry is fixed when the dialog opens. */
export function MoneyTransferModal(props: MoneyTransferProps) {
  const t = useCashTexts();
  // The title follows the start values and not the form. The two agree, because the form can only
  // switch between increase and reduce, and both of these have the mode 'adjust'.
  const title = t(`transferDialog.titles.${transferMode(props.start?.type ?? BankEntry.TRANSFER)}`);
  return (
    <Modal open={props.open} onClose={props.onClose} title={title} size="form-m" rawContent>
      <MoneyTransferForm {...props} />
    </Modal>
  );
}

function useBankOptions() {
  const t = useCashTexts();
  const { canCall } = useUrpSession();
  const options = useRows(async () => {
    // The two reads run side by side. Bank accounts are asked for only where the session may call
    // for them, and a failure there counts as an empty list; a failure of the payment accounts
    // fails the whole load.
    const [accounts, banks] = await Promise.all([
      readPaymentAccounts(),
      canCall('BANK_ACCOUNT_GET_LIST') ? readBankAccounts().catch(() => []) : [],
    ]);
    return transferBankOptions(accounts, banks);
  }, t('transferDialog.loadFailed'));
  // The error is shown as a toast, while the rows stay usable by the form.
  useFailureToast(options.error);
  return options;
}

function MoneyTransferForm({ start = {}, onClose, onSaved }: MoneyTransferProps) {
  const t = useCashTexts();
  const { id } = start;
  const banks = useBankOptions();
  const form = useForm({
    initial: initialTransferState(start),
    validate: transferFormError,
    onFailure: showToast.error,
  });
  const { values, change, saving } = form;

  // An id means a stored entry, so the messages speak of an update instead of a new adjustment.
  const [failed, saved] = id
    ? [ErrorCode.ERROR_UPDATE_BANK_ADJUSTMENT_FAILED, ErrorCode.ERROR_UPDATE_BANK_ADJUSTMENT_SUCCESS]
    : [ErrorCode.ERROR_NEW_BANK_ADJUSTMENT_FAILED, ErrorCode.ERROR_NEW_BANK_ADJUSTMENT_SUCCESS];
  const save = (andNew: boolean) =>
    form.save(failed, async (values) => {
      // Order matters: if this line throws, the success toast, `onSaved` and the closing are all
      // skipped, and the typed values stay in the open dialog.
      accepted(await transferRequest(values, id));
      showToast.success(saved);
      onSaved();
      if (!andNew) return onClose();
      // The next entry begins from the same start values, so a dialog opened for a deposit on one
      // bank offers a deposit on that bank again.
      form.reset(initialTransferState(start));
      // The saved entry may have changed the balances shown under the banks. Nothing waits for
      // this reload, so typing can go on.
      void banks.reload();
    });

  const bank = (label: string, field: 'bankId' | 'toBankId' = 'bankId') => {
    const value = values[field];
    // A bank that is not among the rows, because they are still loading or do not hold it, gets an
    // option of its own: id 7 reads "#7". Without it the select would have a value that matches no
    // option. Such a bank has no balance to show.
    const chosen = banks.rows.find((option) => option.value === value);
    return (
      <SelectField
        label={t(label)}
        value={value}
        options={value && !chosen ? [...banks.rows, { value, label: `#${value}` }] : banks.rows}
        onChange={(picked) => change({ [field]: picked })}
        helperText={
          chosen?.balance !== undefined && t('transferDialog.balance', { amount: formatCurrency(chosen.balance) })
        }
      />
    );
  };
  const cash = (label: string) => (
    <SelectField label={t(label)} disabled value="cash" options={[{ value: 'cash', label: t('entry.cash') }]} />
  );
  const direction = (
    <SelectField<BankEntryType>
      label={t('entry.type')}
      value={values.type}
      options={[
        { value: BankEntry.INCREASE, label: t('transferDialog.increase') },
        { value: BankEntry.REDUCE, label: t('transferDialog.reduce') },
      ]}
      onChange={(type) => change({ type })}
    />
  );
  // The entries are built for all four modes and one pair is picked. In a deposit the single bank
  // stands second, as the target, yet it is still stored in `bankId`; only a transfer fills
  // `toBankId`.
  const [first, second] = {
    bankToBank: [bank('transferDialog.from'), bank('transferDialog.to', 'toBankId')],
    cashToBank: [cash('transferDialog.from'), bank('transferDialog.to')],
    bankToCash: [bank('transferDialog.from'), cash('transferDialog.to')],
    adjust: [bank('entry.accountName'), direction],
  }[transferMode(values.type)];

  return (
    <EntryDialogBody isNew={!id} form={form} onSave={save}>
      <FieldRow>
        {first}
        {second}
      </FieldRow>
      <FieldRow>
        <AmountField
          label={t('entry.amount')}
          autoFocus
          value={values.amount}
          onChange={(amount) => change({ amount })}
        />
        <DayField label={t('transferDialog.date')} value={values.date} onChange={(date) => change({ date })} />
      </FieldRow>
      <DescriptionField {...form.field('description')} rows={3} longest={DESCRIPTION_MAX} />
      <EntryImageField
        change={values.image}
        readStored={id && start.hasImage ? () => borvik.db.BANK_ADJUSTMENT_GET_IMAGE(id) : undefined}
        onChange={(image) => change({ image })}
        disabled={saving}
      />
    </EntryDialogBody>
  );
}
