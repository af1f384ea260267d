/*
 * Holds the dialog for a transfer between two parties. The outer component gives the frame and the
 * title, and the form inside keeps the values, checks them and saves. Links on the stored transfer
 * lock its linked party, the swap and the firm, and set the least amount that the check allows. A
 * save builds the payload and sends it by way of the passcode prompt; only an accepted answer
 * leads on to the message, the refreshed parties and the caller, and last the dialog closes or is
 * emptied for the next transfer.
 */
import SwapVert from '@mui/icons-material/SwapVert';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { AmountTextField } from '@renderer/foundation/forms/numeric-fields';
import { useForm } from '@renderer/foundation/forms/use-form';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { passcodeArg } from '@renderer/foundation/transactions/passcode';
import { useTxnPasscode } from '@renderer/foundation/transactions/passcode-prompt';
import { PartyPicker } from '@renderer/parties/picker/party-picker';
import { partyList } from '@renderer/transactions/lookups/lookups';
import { usePartyPickerOptions } from '@renderer/transactions/lookups/use-party-picker-options';
import { formatCurrency } from '@shared/format/currency';
import type { P2PTransferRow } from '@shared/ipc/operations/party-transfers';
import { REMARK_MAX } from '@shared/text-limits';
import { useCashTexts } from '../cash-texts';
import { EntryDialogBody, type EntryDialogProps } from '../kit/entry-dialog-body';
import { EntryImageField } from '../kit/entry-image-field';
import { DescriptionField, FieldRow, SelectField } from '../kit/fields';
import { useFirmChoice } from '../kit/use-firm-choice';
import { useTransferAccess } from '../rights';
import {
  p2pTransferFormError,
  partyTransferPayload,
  partyTransferValues,
  transferLocks,
} from './party-transfer-values';

interface PartyTransferProps extends Pick<EntryDialogProps, 'open' | 'onClose'> {
  transfer?: P2PTransferRow;
  /**
   * Called after an accepted save, while the dialog is still open. The id is given for new and
   * edited transfers alike, and isNew tells the two apart.
   */
  onSaved: (transferId: number, isNew: boolean) => void;
}

/** Money that one party pays to another through the business. */
export function PartyToPartyTransferModal(props: PartyTransferProps) {
  const t = useCashTexts();
  const { open, onClose, transfer } = props;
  // The key ties the form to its transfer. When the dialog is given another one, the form is
  // mounted anew and starts from that transfer's values instead of keeping those of the former.
  return (
    <Modal
      open={open}
      onClose={onClose}
      title={t(transfer ? 'transfers.editTitle' : 'transfers.newTitle')}
      size="form-m"
      rawContent
    >
      <TransferForm key={transfer?.p2pTxnId} {...props} />
    </Modal>
  );
}

function TransferForm({ transfer, onClose, onSaved }: PartyTransferProps) {
  const t = useCashTexts();
  const partiesLoading = partyList.useIsReading();
  const { parties, addParty } = usePartyPickerOptions();
  const firms = useFirmChoice();
  const passcode = useTxnPasscode();
  const { allowed } = useTransferAccess();
  // Taken from the stored transfer and not from what is typed, so no change in the form can loosen
  // the locks. A new transfer has none.
  const locks = transferLocks(transfer);
  const form = useForm({
    initial: partyTransferValues(transfer),
    // The values alone do not tell what is linked, so the least amount is passed in beside them.
    validate: (values) => p2pTransferFormError(values, locks.leastAmount),
    onFailure: showToast.error,
  });
  const { values, change, saving } = form;

  const save = (andNew: boolean) =>
    form.save(t('transfers.saveFailed'), async (values) => {
      // The id is given for an edit only. A firm that was never chosen is sent as the default one,
      // which is also what the firm field shows.
      const payload = partyTransferPayload(values, transfer?.p2pTxnId, firms.defaultId);
      // A function instead of a single call, so that withPasscode can send the same payload with a
      // code or without.
      const send = (code?: string) => borvik.db.PARTY_TO_PARTY_SAVE({ ...payload, ...passcodeArg(code) });
      const saved = await passcode.withPasscode(send, 'save');
      // With null there is no answer to accept. Leaving here skips the message, the refresh and
      // the closing, so the dialog stays open with what was typed.
      if (saved === null) return false;
      const { data } = accepted(saved);
      showToast.success(t(transfer ? 'transfers.updated' : 'transfers.saved'));
      // The payload can carry the names of new parties, so the party list may be out of date after
      // a save.
      partyList.refresh();
      // An edited transfer keeps the id it has; for a new one the id is the data of the answer.
      onSaved(transfer?.p2pTxnId ?? data!, !transfer);
      // Without a row the values start empty and with today's date, so nothing of the saved
      // transfer is carried into the next.
      return andNew ? form.reset(partyTransferValues()) : onClose();
    });

  // Draws either side, as the side's name is at once the key of its value, its lock and its texts.
  // The party from the list is preferred to the one held in the form when their ids agree; one
  // that is not in the list is shown from the form's own value.
  const party = (side: 'from' | 'to') => (
    <PartyPicker
      label={t(`transfers.${side}.label`)}
      placeholder={t('transfers.partyPlaceholder')}
      required
      autoFocus={side === 'from' && !transfer}
      disabled={locks[side]}
      parties={parties}
      loading={partiesLoading}
      value={parties.find(({ id }) => id === values[side]?.id) ?? values[side]}
      onChange={(party) => change({ [side]: party })}
      onPartyAdded={addParty}
    >
      <Typography variant="caption" component="div" color="textSecondary" sx={{ mt: 0.25 }}>
        {t(`transfers.${side}.hint`, { amount: formatCurrency(values.amount) })}
      </Typography>
    </PartyPicker>
  );

  // Which right counts depends on the case: modify for a stored transfer, add for a new one. The
  // swap is blocked as soon as either side is linked, because it moves both parties: with Ali
  // linked as the payer, it would make him the payee.
  return (
    <EntryDialogBody isNew={!transfer} readOnly={!(transfer ? allowed.modify : allowed.add)} form={form} onSave={save}>
      {locks.any && (
        <Alert severity="info">{t('transfers.linked', { amount: formatCurrency(locks.leastAmount) })}</Alert>
      )}
      {party('from')}
      <Box sx={{ alignSelf: 'center', my: -1.5 }}>
        <ActionIcon
          onWayBack
          label={t('transfers.swap')}
          icon={<SwapVert />}
          disabled={locks.any}
          onClick={() => change(({ from, to }) => ({ from: to, to: from }))}
        />
      </Box>
      {party('to')}
      <FieldRow>
        <AmountTextField
          label={t('entry.amount')}
          autoFocus={!!transfer}
          value={values.amount}
          onChange={(amount) => change({ amount })}
        />
        <AppDateInput label={t('entry.date')} fullWidth value={values.date} onChange={(date) => change({ date })} />
      </FieldRow>
      {firms.options && (
        <SelectField
          label={t('entry.firm')}
          disabled={locks.any}
          value={values.firmId ?? firms.defaultId}
          options={firms.options}
          onChange={(firmId) => change({ firmId })}
        />
      )}
      <DescriptionField {...form.field('description')} rows={3} longest={REMARK_MAX} />
      <EntryImageField
        change={values.image}
        readStored={transfer?.imageId ? () => borvik.db.PARTY_TO_PARTY_GET_IMAGE(transfer.p2pTxnId) : undefined}
        onChange={(image) => change({ image })}
        disabled={saving}
      />
      {passcode.dialog}
    </EntryDialogBody>
  );
}
