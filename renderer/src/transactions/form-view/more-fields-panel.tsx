/*
 * Shows the further header fields in a grid that scrolls inside itself once it is taller than 40%
 * of the window. `more` decides which fields are drawn and `header` holds what is edited. Edits
 * become `changeHeader` steps, except for the copy, which lies beside the header in the draft and
 * has a step of its own. `text` and `udf` build the value and handler pairs that are spread into
 * the fields.
 */
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { TimeField } from '@renderer/foundation/dates/time-field';
import type { UdfValue } from '@shared/ipc/operations/documents';
import { StateCode } from '@shared/vocabulary/state-codes';
import { memo } from 'react';
import { changeHeader, type DraftStep } from '../form/draft';
import type { MoreFields } from '../form/more-fields-rules';
import { useFormTexts } from '../form-texts';
import type { TxnHeaderState } from '../record/header-state';
import { isDateSlot } from '../side-dialogs/txn-extra-fields-dialog';
import { Address, OptionalDay, Text } from './header-fields';

interface MoreFieldsPanelProps {
  more: MoreFields;
  header: TxnHeaderState;
  /**
   * From 0 to 3, the choices that the select below offers.
   */
  copy: number;
  change: (step: DraftStep) => void;
  /** The billing address stands here. */
  showsAddress: boolean;
  /** Given while the e-way bill is generated from here. */
  onEwayBill?: () => void;
}

/**
 * `auto-fill` keeps empty columns, so one or two fields stay narrow instead of stretching over the
 * whole row. A column is never less than 180 pixels wide.
 */
const PANEL_SX = {
  display: 'grid',
  gridTemplateColumns: 'repeat(auto-fill, minmax(180px, 1fr))',
  alignItems: 'start',
  gap: 1.5,
  px: 2,
  pt: 1,
  pb: 1.5,
  maxHeight: '40vh',
  overflow: 'auto',
} as const;

export const MoreFieldsPanel = memo(
  ({ more, header, copy, change, showsAddress, onEwayBill }: MoreFieldsPanelProps) => {
    const t = useFormTexts();
    const { shown } = more;
    const set = (patch: Partial<TxnHeaderState>) => change(changeHeader(patch));
    // The name serves three times: as the text key under `more.`, as the field that is read and as
    // the key that is patched. Another name added here needs a header field of type string and a
    // text of the same name.
    const text = (name: 'shippingAddress' | 'poNumber' | 'ewayBillNumber' | 'placeOfSupply') => ({
      label: t(`more.${name}`),
      value: header[name],
      onChange: (value: string) => set({ [name]: value }),
    });
    // The value shown comes from `more.udfFields`, but an edit is written to `header.udfValues`.
    // What builds `more` must therefore follow the header, or typed text would not appear.
    const udf = (field: UdfValue) => ({
      value: field.value,
      // Serves text and date fields alike: a cleared date comes as null and is stored as an empty
      // string.
      onChange(value: string | null) {
        // Taking the old entry out first keeps a single one for the edited `fieldId`. The new
        // entry goes to the front: editing field 3 of 1, 2, 3 gives 3, 1, 2. The order on screen
        // does not change, as it follows `more.udfFields`.
        const others = header.udfValues.filter(({ fieldId }) => fieldId !== field.fieldId);
        set({ udfValues: [{ ...field, value: value ?? '' }, ...others] });
      },
    });

    // Transport texts are kept by field id, and an edit copies the map with one id replaced so
    // that the others survive. A missing time is displayed as 00:00, which by itself writes
    // nothing to the header.
    return (
      <Box sx={PANEL_SX}>
        {showsAddress && (
          <Address
            label={t('header.billingAddress')}
            value={header.billingAddress}
            onChange={(billingAddress) => set({ billingAddress })}
          />
        )}
        {shown.shippingAddress && <Address {...text('shippingAddress')} />}
        {shown.po && <Text {...text('poNumber')} most={50} />}
        {shown.po && (
          <OptionalDay label={t('more.poDate')} value={header.poDate} onChange={(poDate) => set({ poDate })} />
        )}
        {shown.time && (
          <TimeField label={t('more.time')} value={header.time ?? '00:00'} onChange={(time) => set({ time })} />
        )}
        {shown.placeOfSupply && <StateSelect {...text('placeOfSupply')} />}
        {shown.ewayBill && <Text {...text('ewayBillNumber')} most={50} />}
        {onEwayBill && (
          <Button variant="outlined" onClick={onEwayBill}>
            {t('more.generateEwayBill')}
          </Button>
        )}
        {more.udfFields.map((field) =>
          isDateSlot(field) ? (
            <OptionalDay key={field.fieldId} label={field.name || t('more.dateField')} {...udf(field)} />
          ) : (
            <Text
              key={field.fieldId}
              label={field.name || t('more.additionalField', { n: field.fieldNo })}
              most={150}
              {...udf(field)}
            />
          ),
        )}
        {more.transportFields.map(({ id, name }) => (
          <Text
            key={id}
            label={name}
            most={256}
            value={header.transport[id] ?? ''}
            onChange={(value) => set({ transport: { ...header.transport, [id]: value } })}
          />
        ))}
        {shown.copy && (
          <TextField
            select
            label={t('more.copy')}
            value={copy}
            onChange={({ target }) => change(() => ({ copy: Number(target.value) }))}
          >
            {[0, 1, 2, 3].map((number) => (
              <MenuItem key={number} value={number}>
                {t(`more.copies.${number}`)}
              </MenuItem>
            ))}
          </TextField>
        )}
      </Box>
    );
  },
);

/**
 * Offers the listed states after an empty choice, by which a state can be taken back.
 */
function StateSelect({ label, value, onChange }: { label: string; value: string; onChange: (state: string) => void }) {
  const t = useFormTexts();
  const listed = StateCode.getStateList();
  // A stored state that the list lacks is put in front, because a MUI select shows nothing for a
  // value without an option. With A and B listed, a value of C gives C, A, B. An empty value needs
  // no entry, as the first menu item stands for it.
  const states = value === '' || listed.includes(value) ? listed : [value, ...listed];
  return (
    <TextField select label={label} value={value} onChange={({ target }) => onChange(target.value)}>
      <MenuItem value="">{t('more.select')}</MenuItem>
      {states.map((state) => (
        <MenuItem key={state} value={state}>
          {state}
        </MenuItem>
      ))}
    </TextField>
  );
}
