/*
 * Draws the controls for payment, picture, description, links and adjustments. Header values are
 * changed through `setHeader`, while the links and the mark of a picture still being waited for go
 * into the draft through `change`. The link button takes the whole form, because its limit depends
 * on the footer's totals.
 */
import LinkIcon from '@mui/icons-material/Link';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { memo, useState } from 'react';
import { linkLimit } from '../form/save-rules';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { LinkPaymentDialog } from '../links/link-payment-dialog';
import type { TxnHeaderState } from '../record/header-state';
import { DescriptionButton } from '../side-dialogs/description-button';
import { PictureButton } from '../side-dialogs/picture-button';
import type { useAdjustStrip } from './adjust-strip';
import { AdjustButton, PaymentAccountFields } from './payment-controls';

export function PaymentStrip({ form, adjust }: { form: TxnFormModel; adjust: ReturnType<typeof useAdjustStrip> }) {
  // Links already in the draft bring up the button even where the setting is off, so that they can
  // still be seen and changed. Without a party it is left out in either case.
  const { draft, fields, partyId } = form;
  return (
    <>
      <HeaderControls header={draft.header} fields={fields} setHeader={form.setHeader} change={form.change} />
      {(fields.linkPayment || draft.links.length > 0) && partyId !== null && (
        <LinkButton form={form} nameId={partyId} />
      )}
      <AdjustButton adjust={adjust} />
    </>
  );
}

/**
 * Takes four pieces instead of the whole `form`, so that `memo` can skip it when only lines or
 * totals have changed. All four must keep their identity for that.
 */
const HeaderControls = memo(
  ({
    header,
    fields,
    setHeader,
    change,
  }: Pick<TxnFormModel, 'fields' | 'setHeader' | 'change'> & { header: TxnHeaderState }) => (
    <>
      {fields.paymentType && <PaymentAccountFields value={header} onChange={setHeader} longestReference={40} />}
      {fields.image && (
        <PictureButton
          image={header.image}
          onChange={(image) => setHeader({ image })}
          onWaiting={(pictureWaiting) => change({ pictureWaiting })}
        />
      )}
      {fields.description && (
        <DescriptionButton text={header.description} onChange={(description) => setHeader({ description })} />
      )}
    </>
  ),
);

/**
 * The open state lives beside the dialog, so both go when the party is cleared, and the dialog
 * does not reopen by itself for the next one.
 */
function LinkButton({ form, nameId }: { form: TxnFormModel; nameId: number }) {
  const t = useFormTexts();
  const [open, setOpen] = useState(false);
  const { draft } = form;
  // Chooses the label and fills the badge: with 0 the button offers to link a payment, with 2 it
  // tells that 2 are linked.
  const count = draft.links.length;
  return (
    <>
      <ActionIcon
        label={t(count > 0 ? 'actions.linked' : 'actions.linkPayment', { count })}
        icon={<LinkIcon />}
        badge={count}
        onClick={() => setOpen(true)}
      />
      <LinkPaymentDialog
        open={open}
        txnType={draft.txnType}
        nameId={nameId}
        txnId={form.editId}
        limit={linkLimit(draft, form.footer.totals.balanceAmount)}
        value={draft.links}
        onClose={() => setOpen(false)}
        onDone={(links) => {
          // The list from the dialog replaces the draft's links as a whole. `onClose` alone leaves
          // them as they were.
          form.change({ links });
          setOpen(false);
        }}
      />
    </>
  );
}
