import Alert from '@mui/material/Alert';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { ENTER_GOES_ON } from '@renderer/foundation/input/going-on';
import { showToast } from '@renderer/foundation/page/toasts';
import { statusCodeFailure } from '@renderer/foundation/requests/failures';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { TAX_EXCLUSIVE, TAX_INCLUSIVE } from '@renderer/transactions/amounts/line-row';
import { MoneyField } from '@renderer/transactions/footer/footer-parts';
import { taxCodeList } from '@renderer/transactions/lookups/lookups';
import { useSharedList } from '@renderer/transactions/lookups/shared-list';
import type { ExpenseItemRow } from '@shared/ipc/operations/expenses';
import { ITEM_NAME_MAX } from '@shared/text-limits';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useExpenseTexts } from '../kinds';
import { expenseItemDraft, expenseItemPayload } from './drafts';

interface ItemFormProps {
  item?: ExpenseItemRow;
  initialName?: string;
  showTax: boolean;
  /** The dialog stays open until it is done. */
  onSaved: (name: string) => unknown;
  onClose: () => void;
}

/** Adds or edits something that money is spent on. */
export function ExpenseItemDialog({ open, ...form }: ItemFormProps & { open: boolean }) {
  const title = useExpenseTexts()(form.item ? 'items.edit' : 'items.add');
  return (
    <Modal open={open} onClose={form.onClose} title={title} size="form-s" rawContent>
      <ItemForm {...form} />
    </Modal>
  );
}

function ItemForm({ item, initialName, showTax, onSaved, onClose }: ItemFormProps) {
  const t = useExpenseTexts();
  const showHsn = useFeature('hsn_sac_enabled');
  const form = useForm({
    initial: () => expenseItemDraft(item, initialName),
    validate: ({ itemName }) => (itemName.trim() ? null : ErrorCode.ERROR_ITEM_NOT_PRESENT),
  });
  const save = () =>
    form.save(t('items.saveFailed'), async (draft) => {
      const payload = expenseItemPayload(draft, { hsn: showHsn, tax: showTax });
      const reply = await (item
        ? borvik.db.ITEMS_UPDATE(payload, null, null, null)
        : borvik.db.ITEMS_SAVE(payload, [], [], []));
      const failure = statusCodeFailure(reply, ErrorCode.ERROR_ITEM_SAVE_SUCCESS, t('items.saveFailed'));
      if (failure) throw new Error(failure);
      showToast.success(item ? t('items.updated') : ErrorCode.ERROR_ITEM_SAVE_SUCCESS);
      await onSaved(draft.itemName.trim());
      onClose();
    });

  return (
    <DialogBody
      submitOnEnter={false}
      primaryAction={{ label: t('save'), onClick: save, loading: form.saving, shortcut: 'CTRL_S' }}
    >
      <div {...ENTER_GOES_ON}>
        <DialogFormBody>
          {form.message && <Alert severity="error">{form.message}</Alert>}
          <TextField autoFocus label={t('items.name')} {...form.field('itemName')} {...atMost(ITEM_NAME_MAX)} />
          {showHsn && <TextField label={t('items.hsn')} {...form.field('hsn')} />}
          <MoneyField
            label={t('items.price')}
            value={form.values.price}
            onChange={(price) => form.change({ price })}
            sx={{ width: '100%' }}
          />
          {showTax && <TaxFields {...form.values} onChange={form.change} />}
        </DialogFormBody>
      </div>
    </DialogBody>
  );
}

interface Tax {
  taxId: number;
  taxType: number;
}

function TaxFields({ taxId, taxType, onChange }: Tax & { onChange: (tax: Partial<Tax>) => void }) {
  const t = useExpenseTexts();
  const taxCodes = useSharedList(taxCodeList).value;
  return (
    <Stack direction="row" sx={{ gap: 2 }}>
      <ChoiceField
        fullWidth
        label={t('items.taxType')}
        choices={[
          { id: TAX_EXCLUSIVE, name: t('items.taxExcluded') },
          { id: TAX_INCLUSIVE, name: t('items.taxIncluded') },
        ]}
        value={taxType}
        onChange={(taxType) => onChange({ taxType })}
      />
      <ChoiceField
        fullWidth
        label={t('items.taxRate')}
        none={t('items.noTax')}
        choices={taxCodes}
        value={taxId}
        onChange={(taxId) => onChange({ taxId })}
      />
    </Stack>
  );
}
