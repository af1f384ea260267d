/*
 * Offers the new documents and payments that can be started for a party as a menu under one
 * button. The entries come from newTransactionActions, which gets the party's balance, its id and
 * the four add rights; a click on one closes the menu and goes to the entry's route through the
 * leave guards.
 */
import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Button from '@mui/material/Button';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import type { Party } from '@shared/ipc/operations/parties';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { newTransactionActions } from '../ledger/party-actions';
import type { DETAIL_CHECKS } from './detail-checks';

interface AddMenuProps {
  party: Party;
  allowed: Readonly<Record<keyof typeof DETAIL_CHECKS, boolean>>;
}

/** Starts a document or a payment for the party. */
export function AddMenu({ party, allowed }: AddMenuProps) {
  const { t } = useTranslation('parties');
  const navigate = useNavigate();
  // The element clicked doubles as the open state: null is closed, anything else is open and
  // placed at that element.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // An empty result disables the button, so a menu without entries cannot be opened.
  const entries = newTransactionActions(party.amount, party.nameId, {
    sale: allowed.newSale,
    purchase: allowed.newPurchase,
    paymentIn: allowed.newPaymentIn,
    paymentOut: allowed.newPaymentOut,
  });
  const open = (route: string) => {
    // The menu closes before leaving is requested, because the guards may hold the navigation back
    // and the page then stays in view.
    setAnchor(null);
    requestLeave(() => navigate(route));
  };
  return (
    <>
      <Button
        variant="contained"
        aria-haspopup="menu"
        disabled={entries.length === 0}
        endIcon={<ArrowDropDown />}
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
      >
        {t('detail.actions.add')}
      </Button>
      <Menu open={anchor !== null} anchorEl={anchor} onClose={() => setAnchor(null)}>
        {entries.map(({ key, labelKey, to }) => (
          <MenuItem key={key} onClick={() => open(to)}>
            {t(labelKey)}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
