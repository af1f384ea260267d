/*
 * Lays out the head of the form, from the party to the dates, with a button that opens a panel for
 * further fields. The values live in the form model and are changed through `setHeader` or
 * `change`; the strip itself holds only whether the panel is open and what decides the place of
 * the billing address. That address stands in one place at a time, and typing in it never moves
 * it, because a move would unmount the field under the cursor.
 */
import ExpandLess from '@mui/icons-material/ExpandLess';
import ExpandMore from '@mui/icons-material/ExpandMore';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { inPlace } from '@renderer/foundation/input/going-on';
import { ON_WAY_BACK } from '@renderer/foundation/page/way-back';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { fieldWidth } from '@renderer/theme/tokens';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { type RefObject, use, useState } from 'react';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { isReturn } from '../kinds/form-kinds';
import { TxnNumberField } from '../numbering/txn-number-field';
import { DateFields } from './date-fields';
import { Address, Text } from './header-fields';
import { labelKey } from './labels';
import { MoreFieldsPanel } from './more-fields-panel';
import { PartyField } from './party-field';

export function HeaderStrip({
  form,
  partyField,
  partyAsked,
  onEwayBill,
}: {
  form: TxnFormModel;
  /**
   * Set on the box around the picker, so that the form can find the input in it and focus it after
   * a refused save.
   */
  partyField: RefObject<HTMLDivElement | null>;
  /** A save was refused for want of a party. */
  partyAsked: boolean;
  /** Saves the sale and goes on to its e-way bill. */
  onEwayBill: () => void;
}) {
  const t = useFormTexts();
  const { draft, fields, labels, more, numbering, change, setHeader } = form;
  const { txnType, header } = draft;
  const entries = use(WrongEntriesContext);
  const [isOpen, setOpen] = useState(false);
  // An address stands in the strip, and an empty one in the panel. While somebody types it, it stays where it is.
  const [isAddressBegun, setAddressBegun] = useState(false);
  // What `isAddressEmpty` was at the last toggle. It counts only while the panel is open.
  const [isPanelForAddress, setPanelForAddress] = useState(false);
  // Nothing sets `isAddressBegun` back, so an address that was typed in the strip and then cleared
  // stays in the strip.
  const isAddressEmpty = header.billingAddress === '' && !isAddressBegun;
  // Closed and without an address, this is true and the strip leaves the field out. Open the panel
  // and type "A": `isAddressEmpty` turns false, but the snapshot keeps the field in the panel.
  // After closing, the value is false and the strip shows the address.
  const addressInPanel = fields.billingAddress && (isOpen ? isPanelForAddress : isAddressEmpty);
  // Only closing can be held back, when `entries.show()` returns true. Opening takes no field
  // away, since the address keeps the place it had.
  const toggle = () => {
    // A wrong entry would go out of sight, and with its field be forgotten.
    if (isOpen && entries.show()) return;
    // Taken in the same handler as the switch of `isOpen`, so React applies both in one render and
    // the address does not jump between the two places.
    setPanelForAddress(isAddressEmpty);
    setOpen(!isOpen);
  };

  // An empty address is reason enough for the button, even if `more.any` is false; without the
  // button there would be no way to enter one.
  const hasMore = more.any || addressInPanel;
  // An open panel offers to show fewer fields. A closed one with 2 filled fields uses the text
  // with the count, and one with none the plain text.
  const toggleKey = isOpen ? 'fewerFields' : more.filled > 0 ? 'moreFieldsFilled' : 'moreFields';
  return (
    <>
      <Box
        // A supplier's bill has a number and a date of its own; Enter leads to each.
        {...(txnType !== TxnTypeConstant.TXN_TYPE_PURCHASE && inPlace('head'))}
        sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'flex-start', gap: 1.5, px: 2, pt: 2, pb: 1.5 }}
      >
        <PartyField form={form} ref={partyField} isAsked={partyAsked} />
        {(fields.displayName || draft.cashSale) && (
          <Text
            label={t('header.billingName')}
            value={header.displayName}
            onChange={(displayName) => setHeader({ displayName })}
            most={256}
            sx={{ width: fieldWidth.lg }}
          />
        )}
        {fields.billingAddress && !addressInPanel && (
          <Address
            label={t('header.billingAddress')}
            value={header.billingAddress}
            onChange={(billingAddress) => {
              // Keeps the field in the strip even if this change empties it.
              setAddressBegun(true);
              setHeader({ billingAddress });
            }}
            sx={{ width: fieldWidth.lg }}
          />
        )}
        {fields.invoiceType && (
          <TextField
            select
            label={t('header.invoiceType')}
            value={header.taxInvoice ? 'tax' : 'plain'}
            onChange={({ target }) => setHeader({ taxInvoice: target.value === 'tax' })}
            sx={{ width: fieldWidth.md }}
          >
            <MenuItem value="plain">{t('header.plainInvoice')}</MenuItem>
            <MenuItem value="tax">{t('header.taxInvoice')}</MenuItem>
          </TextField>
        )}
        {(fields.invoiceNo || fields.returnNo) && (
          <Box sx={{ width: numbering.prefixes.length > 0 ? 2 * fieldWidth.sm : fieldWidth.md }}>
            <TxnNumberField
              numbering={numbering}
              label={t(isReturn(txnType) ? 'labels.returnNo' : labelKey(labels.invoiceNo))}
            />
          </Box>
        )}
        <DateFields
          txnType={txnType}
          header={header}
          fields={fields}
          labels={labels}
          terms={form.terms}
          openBalance={draft.saved?.txn_current_balance ?? 0}
          change={change}
        />
        {hasMore && (
          <Button
            aria-expanded={isOpen}
            {...ON_WAY_BACK}
            endIcon={isOpen ? <ExpandLess /> : <ExpandMore />}
            onClick={toggle}
          >
            {t(`header.${toggleKey}`, { count: more.filled })}
          </Button>
        )}
      </Box>
      {isOpen && hasMore && (
        <MoreFieldsPanel
          more={more}
          header={header}
          copy={draft.copy}
          change={change}
          showsAddress={addressInPanel}
          onEwayBill={fields.generateEwayBill ? onEwayBill : undefined}
        />
      )}
    </>
  );
}
