import OpenInNew from '@mui/icons-material/OpenInNew';
import type { GridValidRowModel } from '@mui/x-data-grid';
import { toYmd } from '@renderer/foundation/dates/day-keys';
import { fromIsoDate } from '@renderer/foundation/dates/iso-dates';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { formatReportDate } from '@renderer/foundation/reports/cell-texts';
import { dateCol } from '@renderer/foundation/reports/report-columns';
import { drillLink } from '@renderer/foundation/reports/report-links';
import { useFeature, useSettingsSnapshot, useSettingValue } from '@renderer/foundation/settings/snapshot';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { MyDate } from '@shared/format/my-date';
import { Queries } from '@shared/settings/keys';
import { createUtilitySettings } from '@shared/settings/utility-settings';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useReportNavigate } from './catalog/use-report-navigate';

export const sumOf = <Row,>(rows: readonly Row[], field: keyof Row): number =>
  rows.reduce((sum, row) => sum + (Number(row[field]) || 0), 0);

export const sumsOf = <Row,>(rows: readonly Row[], fields: readonly (keyof Row)[]): Record<string, number> =>
  Object.fromEntries(fields.map((field) => [field, sumOf(rows, field)]));

export type Translate = (english: string) => string;

/** Calendar days from that day until today; none without a day. */
export const daysSince = (day: string | null, today = new Date()): number | null => {
  const start = fromIsoDate(day?.slice(0, 10));
  return start && fromIsoDate(toYmd(today))!.diff(start, 'day');
};

/** The day, and behind it the row's time of day where the company records one. */
export const dateTimeCol = (field: string, width: number, timeOn: boolean) =>
  dateCol(field, 'Date', {
    width,
    valueFormatter: (day: string, { time }) =>
      formatReportDate(day) + (timeOn && time ? `, ${MyDate.convertSecondsToTimeString(time)}` : ''),
  });

export const useRefNumbersOn = (): boolean => useSettingValue(Queries.SETTING_TXNREFNO_ENABLED) === '1';

export const useItemsOn = (): boolean => useSettingValue(Queries.SETTING_ITEM_ENABLED) !== '0';

export const useQuantityDecimals = (): number => createUtilitySettings(useSettingsSnapshot()).getQuantityDecimal();

export const useBillToBill = (): boolean => useSettingValue(Queries.SETTING_BILL_TO_BILL_ENABLED) === '1';

/** The status text of a document past its due day; nothing while the company does not follow due days. */
export function useOverdueLabel(): ((days: number) => string) | undefined {
  const { t } = useTranslation('reports');
  const billToBill = useBillToBill();
  const paymentTerms = useFeature('payment_terms_enabled');
  const label = useCallback((days: number) => t('text.overdue_days', { days }), [t]);
  return billToBill && paymentTerms ? label : undefined;
}

export const itemPageLink = (itemId: number): string => `/items?itemId=${itemId}`;

export const itemDetailLink = (itemId: number, query: URLSearchParams): string =>
  drillLink('/reports/item-detail', query, [], { itemId }, 'thisMonth');

type Id = number | null;

export const loanTxnLink = ({ loanAccountId, loanTxnId }: { loanAccountId: number; loanTxnId?: Id }): string =>
  `/cash-bank/loan-accounts/${loanAccountId}${loanTxnId && loanTxnId > 0 ? `?loanTxnId=${loanTxnId}` : ''}`;

interface TransactionRow {
  kind?: string;
  txnType?: Id;
  txnId?: Id;
  bankId?: Id;
  loanAccountId?: Id;
}

const PARTY_TO_PARTY: readonly unknown[] = [
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];

/** The screen of the record behind a row. */
export function transactionRowRoute({ kind, txnType, txnId, bankId, loanAccountId }: TransactionRow) {
  switch (kind ?? (loanAccountId ? 'loan' : 'txn')) {
    case 'txn':
      if (PARTY_TO_PARTY.includes(txnType)) return '/cash-bank/party-to-party-transfers';
      return txnId ? txnPreviewRoute(txnId) : undefined;
    case 'cheque':
      return txnId ? txnPreviewRoute(txnId) : '/cash-bank/cheques';
    case 'bankAdj':
      return bankId ? `/cash-bank/bank-accounts/${bankId}` : undefined;
    case 'cashAdj':
      return '/cash-bank/cash-in-hand';
    case 'loan':
      return loanAccountId ? loanTxnLink({ loanAccountId }) : undefined;
    default:
      return undefined;
  }
}

const MASTER_LINK_FIELD = '__master';

/** A button on each row that has a link, to the page of its party or item. For the grid only, never for documents. */
export const masterLinkColumn = <Row extends GridValidRowModel>(
  label: string,
  linkOf: (row: Row) => string | undefined,
): GridColumn<Row> => ({
  field: MASTER_LINK_FIELD,
  headerName: '',
  width: 44,
  align: 'center',
  sortable: false,
  disableColumnMenu: true,
  disableExport: true,
  renderCell: ({ row }) => <MasterLink label={label} to={linkOf(row)} />,
});

function MasterLink({ label, to }: { label: string; to?: string }) {
  const navigate = useReportNavigate();
  return to && <ActionIcon label={label} icon={<OpenInNew fontSize="small" />} onClick={() => navigate(to)} />;
}
