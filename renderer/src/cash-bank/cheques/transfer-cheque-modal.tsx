import { Modal } from '@renderer/foundation/forms/dialogs';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { formatCurrency } from '@shared/format/currency';
import { todayYmd, ymd } from '@shared/format/days';
import type { ChequeRow } from '@shared/ipc/operations/cheques';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import { useCashTexts } from '../cash-texts';
import { chequeAccountOptions, readPaymentAccounts } from '../kit/account-options';
import { EntryDialogBody, type EntryDialogProps } from '../kit/entry-dialog-body';
import { DayField, DescriptionField, Fact, FieldRow, SelectField } from '../kit/fields';
import { useFailureToast } from '../kit/use-failure-toast';
import { chequeTransferError, chequeTransferRequest, updateCheque } from './cheque-requests';

type TransferChequeProps = Omit<EntryDialogProps, 'onSaved'> & { cheque: ChequeRow; onSaved?: () => void };

/** Deposits a received cheque, or withdraws a paid one, on a chosen day. */
export function TransferChequeModal(props: TransferChequeProps) {
  const t = useCashTexts();
  return (
    <Modal
      open={props.open}
      onClose={props.onClose}
      title={t(`cheques.${props.cheque.direction}.title`)}
      size="form-m"
      rawContent
    >
      <TransferChequeForm {...props} />
    </Modal>
  );
}

function TransferChequeForm({ cheque, onClose, onSaved }: TransferChequeProps) {
  const t = useCashTexts();
  const accounts = useRows(async () => chequeAccountOptions(await readPaymentAccounts()), t('cheques.accountsFailed'));
  useFailureToast(accounts.error);
  const defaultAccountId = accounts.rows[0]?.value;
  const chequeDay = ymd(cheque.date);
  const isPostDated = chequeDay > todayYmd();
  const form = useForm({
    initial: {
      accountId: undefined as number | undefined,
      day: isPostDated ? chequeDay : todayYmd(),
      description: '',
    },
    validate: ({ accountId = defaultAccountId, ...rest }) => chequeTransferError({ accountId, ...rest }, chequeDay),
    onFailure: showToast.error,
  });
  const { values, change } = form;

  const save = () =>
    form.save(t('cheques.updateFailed'), async ({ accountId = defaultAccountId, ...rest }) => {
      await updateCheque(chequeTransferRequest(cheque, { accountId, ...rest }));
      onSaved?.();
      onClose();
    });

  return (
    <EntryDialogBody isNew={false} saveLabel={t('common:actions.save')} form={form} onSave={save}>
      <div>
        <Fact label={t(`cheques.${cheque.direction}.party`)}>{(cheque.dialogName || cheque.name).toUpperCase()}</Fact>
        <Fact label={t('cheques.refNumber')}>{cheque.refNumber || '—'}</Fact>
        <Fact label={t('entry.amount')}>{formatCurrency(cheque.amount)}</Fact>
      </div>
      <FieldRow>
        <SelectField
          label={t(`cheques.${cheque.direction}.account`)}
          autoFocus
          value={values.accountId ?? defaultAccountId}
          options={accounts.rows}
          onChange={(accountId) => change({ accountId })}
        />
        <DayField label={t('entry.date')} min={chequeDay} value={values.day} onChange={(day) => change({ day })} />
      </FieldRow>
      <DescriptionField {...form.field('description')} rows={2} longest={DESCRIPTION_MAX} />
    </EntryDialogBody>
  );
}
