import Download from '@mui/icons-material/Download';
import LocalShipping from '@mui/icons-material/LocalShipping';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal, useOpenWhileSaving } from '@renderer/foundation/forms/dialogs';
import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { DEFAULT_TRANSPORT_INFO, type EwayBillInvoice, type TransportInfo } from '@shared/eway-bills/eway-bill';
import { type ChangeEvent, use, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type PrintAnswer, replyOf } from '../printers/run-print';
import { PincodeField } from './pincode-field';

const TRANSPORT_MODES = ['1', '2', '3', '4'];

interface EWayBillDialogProps {
  open: boolean;
  onClose: () => void;
  /** From `ewayBillInvoiceOf`. */
  invoice: EwayBillInvoice | null | undefined;
}

/** Asks how the goods travel, and saves the e-way bill as a file for the government's portal. */
export function EWayBillDialog({ open, onClose, invoice }: EWayBillDialogProps) {
  const { t } = useTranslation('printing', { keyPrefix: 'ewayBill' });
  const title = (
    <Stack component="span" direction="row" sx={{ alignItems: 'center', gap: 1 }}>
      <LocalShipping color="primary" />
      {t('title')}
    </Stack>
  );
  return (
    <Modal open={open} onClose={onClose} title={title} size="form-m" rawContent>
      <TransportForm invoice={invoice ?? {}} onClose={onClose} />
    </Modal>
  );
}

function TransportForm({ invoice, onClose }: { invoice: EwayBillInvoice; onClose: () => void }) {
  const { t } = useTranslation('printing', { keyPrefix: 'ewayBill' });
  const asksVehicle = useFeature('vehicle_no_enabled');
  const [transportInfo, setTransportInfo] = useState(DEFAULT_TRANSPORT_INFO);
  const [pincodes, setPincodes] = useState({
    firmPincode: String(invoice.firmPincode ?? ''),
    partyPincode: String(invoice.partyPincode ?? ''),
  });
  const [reply, setReply] = useState<PrintAnswer>();
  const [busy, setBusy] = useState(false);
  useOpenWhileSaving(busy);
  const entries = use(WrongEntriesContext);

  async function exportFile() {
    setReply(undefined);
    setBusy(true);
    const request = { invoice: { ...invoice, ...pincodes }, transportInfo };
    setReply(await replyOf(() => borvik.db.EWAY_BILL_EXPORT_JSON(request), t('error')));
    setBusy(false);
  }

  const field = (name: keyof TransportInfo) => ({
    label: t(name),
    value: transportInfo[name],
    onChange: ({ target }: ChangeEvent<HTMLInputElement>) =>
      setTransportInfo({ ...transportInfo, [name]: target.value }),
  });

  return (
    <DialogBody
      actions={
        <>
          <Button color="inherit" disabled={busy} onClick={onClose}>
            {t('cancel')}
          </Button>
          <Button
            variant="contained"
            startIcon={<Download />}
            loading={busy}
            loadingPosition="start"
            onClick={() => entries.show() || exportFile()}
          >
            {t('export')}
          </Button>
        </>
      }
    >
      <Stack sx={{ gap: 2 }}>
        {reply && (
          <Alert severity={reply.success ? 'success' : 'error'} sx={{ overflowWrap: 'anywhere' }}>
            {reply.message || t('failed')}
          </Alert>
        )}
        <Typography variant="secondary">
          {t('intro', { reference: invoice.txnRefNumberChar || invoice.txnId || '' })}
        </Typography>
        <Box sx={{ display: 'grid', gap: 2, gridTemplateColumns: { xs: '1fr', sm: '1fr 1fr' } }}>
          <TextField {...field('transporterId')} placeholder="27AAAAA0000A1Z5" autoFocus />
          <TextField {...field('transporterName')} />
          <TextField {...field('transMode')} select>
            {TRANSPORT_MODES.map((mode) => (
              <MenuItem key={mode} value={mode}>
                {t(`modes.${mode}`)}
              </MenuItem>
            ))}
          </TextField>
          <NumericTextField
            {...field('transDistance')}
            helperText={
              !transportInfo.transDistance && t('usualDistance', { distance: DEFAULT_TRANSPORT_INFO.transDistance })
            }
            filter={NumericFilters.whole(0, 9999)}
            onChange={(transDistance) => setTransportInfo({ ...transportInfo, transDistance })}
          />
          {(['firmPincode', 'partyPincode'] as const).map((name) => (
            <PincodeField
              key={name}
              label={t(name)}
              value={pincodes[name]}
              onChange={(pincode) => setPincodes({ ...pincodes, [name]: pincode })}
            />
          ))}
          {asksVehicle && <TextField {...field('vehicleNo')} placeholder="MH12AB1234" sx={{ gridColumn: '1 / -1' }} />}
        </Box>
      </Stack>
    </DialogBody>
  );
}
