import Download from '@mui/icons-material/Download';
import LocalShipping from '@mui/icons-material/LocalShipping';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal, useOpenWhileSaving } from '@renderer/foundation/forms/dialogs';
import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { DEFAULT_TRANSPORT_INFO, type EwayBillInvoice } from '@shared/eway-bills/eway-bill';
import { type ChangeEvent, useState } from 'react';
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
      <TransportForm invoice={invoice ?? {}} />
    </Modal>
  );
}

function TransportForm({ invoice }: { invoice: EwayBillInvoice }) {
  const { t } = useTranslation('printing', { keyPrefix: 'ewayBill' });
  const asksVehicle = useFeature('vehicle_no_enabled');
  const [values, setValues] = useState({
    ...DEFAULT_TRANSPORT_INFO,
    firmPincode: String(invoice.firmPincode ?? ''),
    partyPincode: String(invoice.partyPincode ?? ''),
  });
  const [exported, setExported] = useState(values);
  useUnsavedChanges(values !== exported);
  const [reply, setReply] = useState<PrintAnswer>();
  const [busy, setBusy] = useState(false);
  useOpenWhileSaving(busy);

  async function exportFile() {
    setReply(undefined);
    setBusy(true);
    const { firmPincode, partyPincode, ...transportInfo } = values;
    const request = { invoice: { ...invoice, firmPincode, partyPincode }, transportInfo };
    const reply = await replyOf(() => borvik.db.EWAY_BILL_EXPORT_JSON(request), t('error'));
    if (reply.success) setExported(values);
    setReply(reply);
    setBusy(false);
  }

  const figure = (name: keyof typeof values) => ({
    label: t(name),
    value: values[name],
    onChange: (text: string) => setValues({ ...values, [name]: text }),
  });
  const field = (name: keyof typeof values) => ({
    ...figure(name),
    onChange: ({ target }: ChangeEvent<HTMLInputElement>) => figure(name).onChange(target.value),
  });

  return (
    <DialogBody
      submitOnEnter={false}
      primaryAction={{ label: t('export'), icon: <Download />, loading: busy, onClick: exportFile }}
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
            {...figure('transDistance')}
            helperText={!values.transDistance && t('usualDistance', { distance: DEFAULT_TRANSPORT_INFO.transDistance })}
            filter={NumericFilters.whole(0, 9999)}
          />
          {(['firmPincode', 'partyPincode'] as const).map((name) => (
            <PincodeField key={name} {...figure(name)} />
          ))}
          {asksVehicle && <TextField {...field('vehicleNo')} placeholder="MH12AB1234" sx={{ gridColumn: '1 / -1' }} />}
        </Box>
      </Stack>
    </DialogBody>
  );
}
