/*
 * Draws the details of one payment: a heading with its day and a chip for its direction, a grid of
 * four facts, the children that the caller hands in, and the notes if there are any. All data
 * comes in through the props; nothing is read or changed here. Amounts are formatted before they
 * reach the small caption-and-value component, since that one takes plain text.
 */
import Box from '@mui/material/Box';
import Chip from '@mui/material/Chip';
import Divider from '@mui/material/Divider';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { Panel } from '@renderer/foundation/page/screens';
import { CASH_PAYMENT_TYPE_ID, CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { formatCurrency } from '@shared/format/currency';
import type { PaymentFormRecord } from '@shared/ipc/operations/payments';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { Direction } from '../directions';

/** The accounts that are no bank, with the key of their names. */
const FIXED_MODES: Readonly<Record<number, string>> = { [CASH_PAYMENT_TYPE_ID]: 'cash', [CHEQUE_ACCOUNT_ID]: 'cheque' };

interface PaymentPanelProps {
  title: string;
  /**
   * Leads the key of the chip's text, as in `receive.chip`, and picks its colour.
   */
  direction: Direction;
  payment: PaymentFormRecord;
  /** Its links. */
  children: ReactNode;
}

export function PaymentPanel({ title, direction, payment, children }: PaymentPanelProps) {
  const { t } = useTranslation(['payments', 'common']);
  // `id` is the account that the money went through, not the payment's own. A fixed name for it
  // goes first, then the account's stored name, and last a text with the bare number.
  const { date, paymentTypeId: id, description } = payment;
  return (
    <Panel>
      <Stack divider={<Divider />} sx={{ gap: 2 }}>
        <Stack direction="row" sx={{ justifyContent: 'space-between', alignItems: 'center', gap: 2 }}>
          <div>
            <Typography variant="pageTitle" component="h2">
              {title}
            </Typography>
            <Typography color="textSecondary">{t('detail.date', { day: date?.split(' ')[0] || 'N/A' })}</Typography>
          </div>
          <Chip label={t(`${direction}.chip`)} color={direction === 'receive' ? 'success' : 'primary'} />
        </Stack>
        <Box sx={{ display: 'grid', gridTemplateColumns: 'repeat(2, minmax(0, 1fr))', gap: 2 }}>
          <Fact caption={t('detail.party')}>{payment.partyName || t('noParty')}</Fact>
          <Fact caption={t('common:columns.amount')}>{formatCurrency(payment.amount)}</Fact>
          <Fact caption={t('detail.mode')}>
            {FIXED_MODES[id]
              ? t(`common:paymentModes.${FIXED_MODES[id]}`)
              : payment.accountName || t('detail.bankAccount', { id })}
          </Fact>
          <Fact caption={t('detail.unallocated')}>{formatCurrency(payment.currentBalance)}</Fact>
        </Box>
        {children}
        {description && <Fact caption={t('detail.notes')}>{description}</Fact>}
      </Stack>
    </Panel>
  );
}

/**
 * Line breaks typed into the notes are kept by `pre-wrap`, and `anywhere` breaks a long word that
 * would else push out of its half of the grid.
 */
function Fact({ caption, children }: { caption: string; children: string }) {
  return (
    <div>
      <Typography variant="label" component="div" color="textSecondary">
        {caption}
      </Typography>
      <Typography sx={{ fontWeight: 'fontWeightMedium', whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' }}>
        {children}
      </Typography>
    </div>
  );
}
