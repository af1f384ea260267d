import WhatsApp from '@mui/icons-material/WhatsApp';
import Button from '@mui/material/Button';
import Tooltip from '@mui/material/Tooltip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import { useLast } from '@renderer/foundation/state/use-last';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { shareOnWhatsApp } from '@renderer/messaging/share-on-whatsapp';
import type { SaleAgeingParty } from '@shared/reports/rows/parties';
import { DetailsDialog } from '../frame/details-dialog';
import { INVOICE_COLUMNS } from './ageing-columns';
import { ageingInvoicesText, ageingReminderText } from './ageing-messages';

export function UnpaidInvoicesDialog({ opened, onClose }: { opened?: SaleAgeingParty; onClose(): void }) {
  const text = useReportText();
  const party = useLast(opened);
  const firmName = pickFirm(useRows(loadFirms, '').rows)?.firmName ?? '';
  if (!party) return null;
  const { partyName, partyPhone, partyBalance, invoices } = party;
  return (
    <DetailsDialog
      open={Boolean(opened)}
      title={`${partyName} - ${text('unpaid invoices')}`}
      maxWidth="md"
      height={420}
      onClose={onClose}
      load={async () => invoices.map((invoice) => ({ ...invoice, id: invoice.txnId }))}
      gridId="report_sale_ageing_invoices"
      columns={INVOICE_COLUMNS}
      emptyTitle="No unpaid invoices"
      linkOf={({ txnId }) => txnPreviewRoute(txnId)}
      actionsOf={() => (
        <>
          {partyBalance > 0 && (
            <ShareButton
              label="Send reminder"
              phone={partyPhone}
              message={() => ageingReminderText(partyBalance, firmName)}
            />
          )}
          <ShareButton
            label="Share invoice details"
            phone={partyPhone}
            message={() => ageingInvoicesText(partyName, invoices, firmName)}
          />
        </>
      )}
    />
  );
}

function ShareButton({ label, phone, message }: { label: string; phone: string; message(): string }) {
  const text = useReportText();
  const { busy, run } = useAction();
  const mayShare = useUrpSession().canCall('MESSAGING_SHARE_WHATSAPP');
  const share = () => run(text('The message could not be shared.'), () => shareOnWhatsApp(phone, message()));
  const reason = phone ? !mayShare && 'You do not have the right to send messages.' : 'The party has no phone number.';
  return (
    <Tooltip title={reason && text(reason)}>
      <span>
        <Button variant="outlined" startIcon={<WhatsApp />} disabled={!phone || busy || !mayShare} onClick={share}>
          {text(label)}
        </Button>
      </span>
    </Tooltip>
  );
}
