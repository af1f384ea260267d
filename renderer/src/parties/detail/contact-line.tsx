/*
 * Joins a party's phone, address, email and tax entry into a single line, cut off where the room
 * beside the tabs ends.
 */
import Typography from '@mui/material/Typography';
import type { Party } from '@shared/ipc/operations/parties';
import { useTranslation } from 'react-i18next';
import { partyHeaderTax, usePartyTaxContext } from '../tax-fields';

/** Takes the room that the tabs leave; the whole of it is its tooltip. */
export function ContactLine({ party }: { party: Party }) {
  const { t } = useTranslation('parties');
  const tax = partyHeaderTax(usePartyTaxContext(), party);
  // The order here is the order on the line, and each key also names its translation. Values of
  // spaces alone drop out.
  const entries = Object.entries({ phone: party.phoneNumber, address: party.address, email: party.email })
    .filter(([, value]) => value?.trim())
    .map(([key, value]) => `${t(`detail.header.${key}`)}: ${value}`);
  if (tax) entries.push(`${t(`form.taxLabel.${tax.labelKey}`)}: ${tax.value}`);
  const line = entries.join(' · ');
  return (
    <Typography variant="secondary" noWrap title={line} sx={{ flex: 1, textAlign: 'right' }}>
      {line}
    </Typography>
  );
}
