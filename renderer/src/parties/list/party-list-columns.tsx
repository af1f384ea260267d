import { toneClass } from '@renderer/foundation/grid/amount-tones';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { RowLink } from '@renderer/foundation/grid/row-link';
import type { ExportColumn } from '@renderer/foundation/lists/list-output';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { ReminderButtons } from '@renderer/payment-reminders/reminder-buttons';
import { formatCurrency } from '@shared/format/currency';
import type { Party, PartyExtras } from '@shared/ipc/operations/parties';
import type { TFunction } from 'i18next';
import { partyBalanceView, unsignedAmount } from '../balance';
import { GENERAL_GROUP_ID } from '../groups/party-group-rules';
import { type PartyRowMenuContext, partyRowActions } from './party-row-menu';

/** What the list knows of parties besides their rows, and which columns it shows. */
export interface PartyColumnsContext {
  t: TFunction<'parties'>;
  /** The word for tax numbers in the country of the business. */
  taxIdLabel: string;
  symbol: string;
  groupNames: ReadonlyMap<number, string>;
  extras: Readonly<Record<number, PartyExtras>>;
  shows: Record<'code' | 'creditLimit' | 'group' | 'balance', boolean>;
}

interface PartyListActions extends Omit<PartyRowMenuContext, 't'> {
  /** Without them the list has no column of reminders. */
  reminders?: { onSend: (party: Party) => void; onSet: (party: Party) => void };
}

const taxNumberOf = ({ gstinNumber, tinNumber }: Party) => gstinNumber || tinNumber;

export function partyListColumns(
  { t, taxIdLabel, symbol, groupNames, extras, shows }: PartyColumnsContext,
  { reminders, ...menu }: PartyListActions,
): GridColumn<Party>[] {
  // Narrow enough that the row menu stays visible on a small screen with all columns shown.
  const columns: (GridColumn<Party> | false | undefined)[] = [
    {
      field: 'name',
      headerName: t('list.columns.name'),
      flex: 1.5,
      minWidth: 140,
      valueGetter: (_value, { fullName }) => fullName || 'Unknown Party',
      renderCell: ({ value, row }) => <RowLink to={`/parties/${row.nameId}`}>{value}</RowLink>,
    },
    shows.code && {
      field: 'code',
      headerName: 'Code',
      width: 102,
      valueGetter: (_value, { nameId }) => extras[nameId]?.code ?? '',
    },
    shows.creditLimit && {
      field: 'creditLimit',
      headerName: 'Credit limit',
      type: 'number',
      width: 134,
      valueGetter: (_value, { nameId }) => extras[nameId]?.creditLimit ?? 0,
      valueFormatter: (limit: number) => (limit ? formatCurrency(limit) : '-'),
    },
    {
      field: 'phone',
      headerName: t('list.columns.phone'),
      flex: 0.8,
      minWidth: 120,
      valueGetter: (_value, { phoneNumber }) => phoneNumber || 'N/A',
    },
    {
      field: 'gstin',
      headerName: taxIdLabel,
      flex: 0.8,
      minWidth: 135,
      valueGetter: (_value, row) => taxNumberOf(row) || 'N/A',
    },
    shows.group && {
      field: 'group',
      headerName: t('list.columns.group'),
      flex: 0.7,
      minWidth: 110,
      valueGetter: (_value, { nameGroupId }) => groupNames.get(nameGroupId || GENERAL_GROUP_ID) ?? '',
    },
    shows.balance && {
      field: 'balance',
      headerName: t('common:list.amountIn', { label: t('list.columns.balance'), currency: symbol }),
      type: 'number',
      width: 150,
      valueGetter: (_value, { amount }) => partyBalanceView(amount).amount,
      valueFormatter: unsignedAmount,
      cellClassName: ({ row }) => toneClass(partyBalanceView(row.amount).tone),
    },
    reminders && {
      field: 'remind',
      headerName: '',
      width: 88,
      sortable: false,
      // Two buttons are wider than the text that the list would make room for.
      resizable: false,
      disableColumnMenu: true,
      renderCell: ({ row }) => (
        <ReminderButtons t={t} onSend={() => reminders.onSend(row)} onSetReminder={() => reminders.onSet(row)} />
      ),
    },
    actionsCol((party) => <RowOptionsMenu actions={() => partyRowActions(party, { t, ...menu })} />),
  ];
  return columns.filter((column) => column !== undefined && column !== false);
}

/** The list as it is exported and printed. */
export function partyExportColumns(context: PartyColumnsContext): ExportColumn<Party>[] {
  const { t, taxIdLabel, groupNames, extras, shows } = context;
  const columns: (ExportColumn<Party> | false)[] = [
    { header: t('list.columns.name'), width: 30, value: ({ fullName }) => fullName ?? '' },
    shows.code && { header: 'Code', value: ({ nameId }) => extras[nameId]?.code ?? '' },
    { header: t('list.columns.phone'), value: ({ phoneNumber }) => phoneNumber ?? '' },
    { header: t('common:columns.email'), width: 25, value: ({ email }) => email ?? '' },
    { header: taxIdLabel, value: (party) => taxNumberOf(party) ?? '' },
    shows.group && {
      header: t('list.columns.group'),
      value: ({ nameGroupId }) => groupNames.get(nameGroupId || GENERAL_GROUP_ID) ?? '',
    },
    shows.creditLimit && {
      header: 'Credit Limit',
      value: ({ nameId }) => extras[nameId]?.creditLimit ?? 0,
      format: 'money',
    },
    shows.balance && {
      header: t('list.columns.balance'),
      value: ({ amount }) => partyBalanceView(amount).amount,
      format: 'money',
    },
  ];
  return columns.filter((column) => column !== false);
}
