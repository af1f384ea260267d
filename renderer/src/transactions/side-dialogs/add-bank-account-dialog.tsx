import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { todayYmd } from '@shared/format/days';
import { useFormTexts } from '../form-texts';
import { type AddedBank, addedBankId } from './added-bank';

const quickBankAccountPayload = (name: string, number: string) => ({
  accountName: name.trim(),
  accountNumber: number.trim(),
  openingBalance: 0,
  openingDate: todayYmd(),
});

interface AddBankProps {
  onClose: () => void;
  /** The caller closes the dialog, once it has chosen the account. */
  onAdded: (bank: AddedBank) => Promise<void>;
}

export function AddBankAccountDialog({ open, ...props }: AddBankProps & { open: boolean }) {
  const t = useFormTexts();
  return (
    <Modal open={open} title={t('bank.title')} size="form-s" onClose={props.onClose} rawContent>
      <AddBankForm {...props} />
    </Modal>
  );
}

function AddBankForm({ onAdded }: Pick<AddBankProps, 'onAdded'>) {
  const t = useFormTexts();
  const form = useForm({
    initial: { name: '', number: '' },
    validate: ({ name }) => (name.trim() ? null : t('bank.nameNeeded')),
    onFailure: showToast.error,
  });
  const save = () =>
    form.save(t('bank.failed'), async ({ name, number }) => {
      const account = quickBankAccountPayload(name, number);
      await onAdded({
        id: addedBankId(accepted(await borvik.db.BANK_ACCOUNT_SAVE(account))),
        name: account.accountName,
      });
    });
  return (
    <DialogBody primaryAction={{ label: t('bank.save'), onClick: save, loading: form.saving, shortcut: 'CTRL_S' }}>
      <DialogFormBody>
        <TextField {...form.field('name')} label={t('bank.name')} required autoFocus {...atMost(30)} />
        <TextField {...form.field('number')} label={t('bank.number')} />
      </DialogFormBody>
    </DialogBody>
  );
}
