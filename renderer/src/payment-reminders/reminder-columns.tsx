import Box from '@mui/material/Box';
import Link from '@mui/material/Link';
import { toneClass } from '@renderer/foundation/grid/amount-tones';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { type PaymentReminderParty, reminderDay } from '@shared/payment-reminders/reminder-days';
import type { TFunction } from 'i18next';
import { use } from 'react';
import { ReminderButtons } from './reminder-buttons';
import { reminderListAmountText } from './reminder-message';
import { reminderDayText, reminderStatusOf } from './reminder-rows';

type Row = PaymentReminderParty;

interface ReminderRowActions {
  /** Sends the party a message, first asking for its number if it has none. */
  onSend: (party: Row) => void;
  onSetReminder: (party: Row) => void;
}

function stateText(t: TFunction<'parties'>, party: Row): string {
  const state = reminderStatusOf(party);
  if (state.kind === 'none') return '';
  return t(`reminder.status.${state.kind}`, { date: reminderDayText(state.day) });
}

export const reminderColumns = (
  t: TFunction<'parties'>,
  symbol: string,
  { onSend, onSetReminder }: ReminderRowActions,
): GridColumn<Row>[] => [
  {
    field: 'fullName',
    headerName: t('reminder.columns.party'),
    flex: 1,
    minWidth: 150,
    renderCell: ({ row }) => (
      <Box
        component="span"
        sx={{
          fontWeight: 'fontWeightBold',
          color: row.phoneNumber.trim() ? undefined : 'text.secondary',
          overflow: 'hidden',
          textOverflow: 'ellipsis',
        }}
      >
        {row.fullName}
      </Box>
    ),
  },
  {
    field: 'phoneNumber',
    headerName: t('reminder.columns.phone'),
    width: 145,
    // For "Add phone number", which is no value.
    resizable: false,
    sortable: false,
    valueGetter: (phone: string) => phone.trim(),
    renderCell: ({ row, value }) =>
      value || <AddPhoneLink label={t('reminder.addPhone')} onClick={() => onSend(row)} />,
  },
  {
    field: 'amount',
    headerName: t('common:list.amountIn', { label: t('reminder.columns.amount'), currency: symbol }),
    type: 'number',
    reportFormat: 'money',
    width: 150,
    valueFormatter: reminderListAmountText,
    cellClassName: toneClass('receive'),
  },
  {
    field: 'lastTxnDate',
    headerName: t('reminder.columns.lastTxn'),
    width: 110,
    reportFormat: 'date',
    sortable: false,
    valueFormatter: (date: string | null) => {
      const day = reminderDay(date);
      return day ? reminderDayText(day) : '-';
    },
  },
  {
    field: 'reminder',
    headerName: t('reminder.columns.reminder'),
    flex: 0.5,
    minWidth: 190,
    sortable: false,
    valueGetter: (_value, row) => stateText(t, row),
  },
  actionsCol(
    (row) => <ReminderButtons t={t} onSend={() => onSend(row)} onSetReminder={() => onSetReminder(row)} />,
    80,
  ),
];

function AddPhoneLink({ label, onClick }: { label: string; onClick: () => void }) {
  return (
    <Link component="button" tabIndex={use(CellTabStop)} onClick={onClick}>
      {label}
    </Link>
  );
}
