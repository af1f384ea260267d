import LinkIcon from '@mui/icons-material/Link';
import Link from '@mui/material/Link';
import Typography from '@mui/material/Typography';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { ConvertedTo } from '@shared/ipc/operations/documents';
import { memo, useState } from 'react';
import { useNavigate } from 'react-router';
import { linkLimit } from '../form/save-rules';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { TXN_FORM_KINDS, txnFormKind } from '../kinds/form-kinds';
import { LinkPaymentDialog } from '../links/link-payment-dialog';
import type { TxnHeaderState } from '../record/header-state';
import { DescriptionButton } from '../side-dialogs/description-button';
import { PictureButton } from '../side-dialogs/picture-button';
import type { useAdjustStrip } from './adjust-strip';
import { AdjustButton, PaymentAccountFields } from './payment-controls';

export function PaymentStrip({ form, adjust }: { form: TxnFormModel; adjust: ReturnType<typeof useAdjustStrip> }) {
  const { draft, fields, partyId } = form;
  return (
    <>
      <HeaderControls header={draft.header} fields={fields} setHeader={form.setHeader} />
      {fields.linkPayment && partyId !== null && <LinkButton form={form} nameId={partyId} />}
      <AdjustButton adjust={adjust} />
      {draft.convertedTo && <ConvertedLink {...draft.convertedTo} />}
    </>
  );
}

const HeaderControls = memo(
  ({ header, fields, setHeader }: Pick<TxnFormModel, 'fields' | 'setHeader'> & { header: TxnHeaderState }) => (
    <>
      {fields.paymentType && <PaymentAccountFields value={header} onChange={setHeader} longestReference={40} />}
      {fields.image && <PictureButton image={header.image} onChange={(image) => setHeader({ image })} />}
      {fields.description && (
        <DescriptionButton text={header.description} onChange={(description) => setHeader({ description })} />
      )}
    </>
  ),
);

function LinkButton({ form, nameId }: { form: TxnFormModel; nameId: number }) {
  const t = useFormTexts();
  const [open, setOpen] = useState(false);
  const { draft } = form;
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
          form.change({ links });
          setOpen(false);
        }}
      />
    </>
  );
}

function ConvertedLink({ txnId, txnType, refNumber }: ConvertedTo) {
  const t = useFormTexts();
  const navigate = useNavigate();
  const to = TXN_FORM_KINDS[txnType]?.editRoute(txnId) ?? txnPreviewRoute(txnId);
  return (
    <Typography variant="body2" color="textSecondary" noWrap>
      {t('actions.convertedTo')}{' '}
      <Link
        component="button"
        onClick={() => requestLeave(() => navigate(to))}
        sx={{ verticalAlign: 'baseline', font: 'inherit' }}
      >
        {t(`titles.${txnFormKind(txnType).titleKey}`)} #{refNumber || txnId}
      </Link>
    </Typography>
  );
}
