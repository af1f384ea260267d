import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { createStore } from '@renderer/foundation/state/store';
import type { TransportField, UdfFieldSlot } from '@shared/ipc/operations/txn-form-extras';
import { useEffect } from 'react';
import { useFormTexts } from '../form-texts';

export interface ExtraFields {
  udfFields: readonly UdfFieldSlot[];
  transportFields: readonly TransportField[];
}

export const NO_EXTRA_FIELDS: ExtraFields = { udfFields: [], transportFields: [] };

export const isDateSlot = ({ dataType }: UdfFieldSlot): boolean => dataType === 1;

const loadExtraFields = async (txnType: number, firmId: number) =>
  accepted(await borvik.db.TXN_FORM_EXTRAS_GET({ txnType, firmId }));

const saves = createStore(0);

/** What the forms of this type and firm show. A save reaches the forms in the other tabs too. */
export function useExtraFields(txnType: number, firmId: number) {
  const fields = useLoaded(() => loadExtraFields(txnType, firmId), '', `${txnType}:${firmId}`);
  const { reload } = fields;
  useEffect(() => saves.watch(() => void reload()), [reload]);
  return fields;
}

interface ExtraFieldsProps {
  txnType: number;
  firmId: number;
  onClose: () => void;
}

export function TxnExtraFieldsDialog({ open, ...props }: ExtraFieldsProps & { open: boolean }) {
  const t = useFormTexts();
  return (
    <Modal open={open} title={t('extraFields.title')} size="form-m" onClose={props.onClose} rawContent>
      <ExtraFieldsForm {...props} />
    </Modal>
  );
}

const CHECKS = { save: { resource: 'TRANSACTION_SETTINGS', action: 'modify' } } as const;
const ROW_SX = { display: 'flex', alignItems: 'center', gap: 2 } as const;

function ExtraFieldsForm({ txnType, firmId, onClose }: ExtraFieldsProps) {
  const t = useFormTexts();
  const form = useForm({
    initial: NO_EXTRA_FIELDS,
    stored: {
      id: `${txnType}:${firmId}`,
      load: () => loadExtraFields(txnType, firmId),
      toValues: (fields) => fields,
      failed: t('extraFields.loadFailed'),
    },
    onFailure: showToast.error,
  });
  useEffect(() => {
    if (form.loadError) showToast.error(form.loadError);
  }, [form.loadError]);

  const maySave = useUrpAccess(CHECKS).allowed.save;
  const { udfFields, transportFields } = form.values;
  const changeSlot = (index: number, patch: Partial<UdfFieldSlot>) =>
    form.change({ udfFields: udfFields.with(index, { ...udfFields[index]!, ...patch }) });
  const changeTransport = (index: number, patch: Partial<TransportField>) =>
    form.change({ transportFields: transportFields.with(index, { ...transportFields[index]!, ...patch }) });
  const save = () =>
    form.save(t('extraFields.saveFailed'), async (values) => {
      accepted(
        await borvik.db.TXN_FORM_EXTRAS_SAVE({
          txnType,
          firmId,
          udfFields: [...values.udfFields],
          transportFields: [...values.transportFields],
        }),
      );
      saves.set(saves.get() + 1);
      onClose();
    });

  return (
    <DialogBody
      primaryAction={{
        label: t('extraFields.save'),
        onClick: save,
        loading: form.saving,
        disabled: !form.loaded || !maySave,
        shortcut: 'CTRL_S',
      }}
    >
      <DialogFormBody>
        <Typography variant="sectionTitle" component="h3">
          {t('extraFields.additional')}
        </Typography>
        {udfFields.map((slot, index) => (
          <Box key={slot.fieldNo} sx={ROW_SX}>
            <TextField
              fullWidth
              autoFocus={index === 0}
              label={isDateSlot(slot) ? t('more.dateField') : t('more.additionalField', { n: slot.fieldNo })}
              value={slot.name}
              onChange={({ target }) => changeSlot(index, { name: target.value })}
              {...atMost(150)}
            />
            <Tick
              label={t('extraFields.show')}
              value={slot.status}
              onChange={(status) => changeSlot(index, { status })}
            />
            <Tick
              label={t('extraFields.print')}
              value={slot.printOnInvoice}
              onChange={(printOnInvoice) => changeSlot(index, { printOnInvoice })}
            />
          </Box>
        ))}
        <Typography variant="sectionTitle" component="h3">
          {t('extraFields.transport')}
        </Typography>
        {transportFields.map((field, index) => (
          <Box key={field.id} sx={ROW_SX}>
            <TextField
              fullWidth
              value={field.name}
              onChange={({ target }) => changeTransport(index, { name: target.value })}
              {...atMost(32, { htmlInput: { 'aria-label': field.name || `#${field.id}` } })}
            />
            <Tick
              label={t('extraFields.show')}
              value={field.visible}
              onChange={(visible) => changeTransport(index, { visible })}
            />
          </Box>
        ))}
      </DialogFormBody>
    </DialogBody>
  );
}

function Tick({ label, value, onChange }: { label: string; value: number; onChange: (value: number) => void }) {
  return (
    <FormControlLabel
      label={label}
      control={<Checkbox size="small" checked={value === 1} onChange={(_, on) => onChange(Number(on))} />}
      slotProps={{ typography: { variant: 'body2', noWrap: true } }}
      sx={{ m: 0, flexShrink: 0 }}
    />
  );
}
