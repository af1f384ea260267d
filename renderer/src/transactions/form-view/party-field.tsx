/*
 * Shows the party picker and, beneath it, warnings about the credit of the chosen party. A pick
 * goes to the draft as a `pickParty` step, and the form's `partyId` then decides whose warnings
 * are drawn. They appear only if the form has balance rows, and join the footer's totals with the
 * party's credit limit and its overdue invoices.
 */
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { creditLimitExceeded } from '@renderer/parties/credit-limit';
import { PartyPicker } from '@renderer/parties/picker/party-picker';
import { usePartyExtras } from '@renderer/parties/use-party-extras';
import { formatCurrency } from '@shared/format/currency';
import type { Ref } from 'react';
import type { FooterTotals } from '../amounts/footer-state';
import { pickParty } from '../form/draft';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { partyLabelKey } from '../kinds/form-kinds';
import { partyList } from '../lookups/lookups';
import { addParty } from '../lookups/use-party-picker-options';

const PICKER_WIDTH = 300;

interface PartyFieldProps {
  form: TxnFormModel;
  ref: Ref<HTMLDivElement>;
  /** A save was refused for want of a party. */
  isAsked: boolean;
}

/**
 * A cash sale needs no party, so the field is then not required and shows no problem. For other
 * documents the problem text goes away once a party is picked, although `isAsked` stays true.
 */
export function PartyField({ form, ref, isAsked }: PartyFieldProps) {
  const t = useFormTexts();
  const partiesLoading = partyList.useIsReading();
  const { draft, parties, partyId } = form;
  return (
    <Box ref={ref} sx={{ width: PICKER_WIDTH }}>
      <PartyPicker
        parties={parties}
        loading={partiesLoading}
        value={draft.party}
        onChange={(party) => form.change(pickParty(party, form.fields.displayName))}
        onPartyAdded={addParty}
        label={t(`labels.${partyLabelKey(draft.txnType, draft.cashSale)}`)}
        placeholder={t('header.partyPlaceholder')}
        required={!draft.cashSale}
        autoFocus={form.startsIn === 'party'}
        problem={isAsked && !draft.party && !draft.cashSale ? t('save.noParty') : undefined}
      >
        {form.balanceRows && partyId !== null && (
          <CreditWarnings key={partyId} partyId={partyId} totals={form.footer.totals} />
        )}
      </PartyPicker>
    </Box>
  );
}

/** Neither of them stops a save. */
function CreditWarnings({ partyId, totals }: { partyId: number; totals: FooterTotals }) {
  const t = useFormTexts();
  const { extras, creditOn } = usePartyExtras();
  // `partyId` is not among the values given beside the loader: the component is keyed by party, so
  // another party mounts it afresh and loads again. No figures of the former party can then stand
  // under the new one. With credit switched off nothing is requested and the value is null.
  const overdue = useLoaded(
    async () => (creditOn ? accepted(await borvik.db.PARTY_OVERDUE_GET(partyId)) : null),
    '',
    String(creditOn),
  ).value;
  // Becomes 0 when credit is off, when the extras are not there yet and when the party has no
  // limit; the check below cannot tell these cases apart.
  const limit = (creditOn && extras?.[partyId]?.creditLimit) || 0;
  return (
    <>
      {overdue && overdue.count > 0 && (
        <Typography variant="caption" component="div" color="warning">
          {t('header.overdueInvoices', {
            count: overdue.count,
            amount: formatCurrency(overdue.amount),
            days: overdue.oldestDays,
          })}
        </Typography>
      )}
      {creditLimitExceeded(limit, totals.previousBalance, totals.balanceDue) && (
        <Typography variant="caption" component="div" color="error">
          {t('header.creditLimit', { amount: formatCurrency(limit) })}
        </Typography>
      )}
    </>
  );
}
