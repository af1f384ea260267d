import ExpandLess from '@mui/icons-material/ExpandLess';
import ExpandMore from '@mui/icons-material/ExpandMore';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { enterNextField } from '@renderer/foundation/forms/next-field';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { fieldWidth } from '@renderer/theme/tokens';
import { type KeyboardEvent, type RefObject, use, useCallback, useRef, useState } from 'react';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { isReturn } from '../kinds/form-kinds';
import { enterBlankLine } from '../lines/table/line-keys';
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
  // Once begun, the address stands in the strip for good, also when it is emptied again.
  const [addressBegun, setAddressBegun] = useState(false);
  const addressInStrip = fields.billingAddress && (addressBegun || header.billingAddress !== '');
  const addressInPanel = fields.billingAddress && !addressInStrip;
  const [addressMoved, setAddressMoved] = useState(false);
  const typeAddress = useCallback(
    (billingAddress: string, inPanel = false) => {
      setAddressBegun(true);
      if (inPanel) setAddressMoved(true);
      setHeader({ billingAddress });
    },
    [setHeader],
  );
  const strip = useRef<HTMLDivElement>(null);
  /** Tab leads on from where the address was begun: what is typed next would replace the number, and then the date. */
  const leaveMovedAddress = (event: KeyboardEvent) => {
    if (addressMoved && event.key === 'Tab' && !event.shiftKey && strip.current && enterNextField(strip.current)) {
      event.preventDefault();
    }
  };

  /** No date and no button holds a letter: behind the number of a bill and its Enter, a name is that of the first goods. */
  const leadNameOn = (event: KeyboardEvent) => {
    const { key, target, ctrlKey, metaKey, altKey } = event;
    if (!/^\p{L}$/u.test(key) || ctrlKey || metaKey || altKey) return;
    const field = target as HTMLElement;
    if ((field.isContentEditable || field.matches('button')) && enterBlankLine(field)) event.stopPropagation();
  };

  const hasMore = more.any || addressInPanel;
  const toggleKey = isOpen ? 'fewerFields' : more.filled > 0 ? 'moreFieldsFilled' : 'moreFields';
  return (
    <>
      <Box
        ref={strip}
        onKeyDownCapture={leadNameOn}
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
        {addressInStrip && (
          <Address
            label={t('header.billingAddress')}
            value={header.billingAddress}
            onChange={typeAddress}
            // The user is in the middle of a word.
            autoFocus={addressMoved}
            onFocus={({ target }) => addressMoved && target.setSelectionRange(target.value.length, target.value.length)}
            onKeyDown={leaveMovedAddress}
            // Another window may hold the address that is being typed.
            onBlur={({ target }) => target !== document.activeElement && setAddressMoved(false)}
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
            endIcon={isOpen ? <ExpandLess /> : <ExpandMore />}
            // A wrong entry would go out of sight, and with its field be forgotten.
            onClick={() => (isOpen && entries.show()) || setOpen(!isOpen)}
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
          onAddress={addressInPanel ? typeAddress : undefined}
          onEwayBill={fields.generateEwayBill ? onEwayBill : undefined}
        />
      )}
    </>
  );
}
