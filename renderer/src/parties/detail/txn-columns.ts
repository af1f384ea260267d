/*
 * Builds the transaction columns that the transactions and outstanding tabs share, and reads the
 * settings that shape them. useLedgerSwitches returns the same object until a switch changes,
 * which lets callers name it as a memo dependency. They pass it to partyTxnColumns along with
 * their own amount columns, which go in right after the total.
 */
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { dateCol, moneyCol } from '@renderer/foundation/reports/report-columns';
import { useFeature, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { compareDays, typeColorCol } from '@renderer/foundation/transactions/row-columns';
import { partyTxnDateText } from '@renderer/foundation/transactions/row-texts';
import { compareRefNumbers } from '@shared/format/compare-texts';
import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { isFeatureStoredOn } from '@shared/settings/feature-switches';
import { ColorConstants } from '@shared/txn-colors';
import type { TFunction } from 'i18next';
import { useMemo } from 'react';
import { partyTxnDueDate, partyTxnStatus } from '../ledger/txn-status';

/**
 * Widened so that any type id can be looked up; one without a colour gives undefined.
 */
const colors: Readonly<Record<number, string | undefined>> = ColorConstants;

interface LedgerSwitches {
  billToBill: boolean;
  paymentTerms: boolean;
  timeOn: boolean;
}

export function useLedgerSwitches(): LedgerSwitches {
  // Payment terms count only while this is on, so a due date column never appears without the
  // status column. The settings hook below stands left of the and operator, so it runs on every
  // render whatever this value is.
  const billToBill = useFeature('bill_to_bill_enabled');
  // Only when stored as on, which is how the core reads it for the rows.
  const paymentTerms = isFeatureStoredOn(useSettingsSnapshot(), 'payment_terms_enabled') && billToBill;
  const timeOn = useFeature('txn_time_enabled');
  return useMemo(() => ({ billToBill, paymentTerms, timeOn }), [billToBill, paymentTerms, timeOn]);
}

/** The columns of a party's transactions; each tab has its own for what is still open. */
export function partyTxnColumns(
  t: TFunction<'parties'>,
  { billToBill, paymentTerms, timeOn }: LedgerSwitches,
  openColumns: readonly GridColumn[],
): GridColumn[] {
  const header = (name: string) => t(`detail.transactions.columns.${name}`);
  // Columns that are switched off are false here and filtered out at the end, which keeps the
  // order fixed. With one open column there are 6 columns with both switches off and 8 with both
  // on.
  const columns: (GridColumn<PartyTxnRow> | false)[] = [
    typeColorCol<PartyTxnRow>(({ txnTypeId }) => colors[txnTypeId]),
    {
      field: 'type',
      headerName: header('type'),
      flex: 1,
      minWidth: 190,
      // The label is worked out from the type id, so the column's value is the text the user reads
      // and not a number.
      valueGetter: (_none, row) => txnTypeLabel(row.txnTypeId),
    },
    { field: 'txnRefNo', headerName: header('number'), width: 130, sortComparator: compareRefNumbers },
    {
      field: 'txnDate',
      headerName: header('date'),
      width: timeOn ? 175 : 150,
      // Only the text is formatted; the value stays the stored date, which is what compareDays
      // puts in order. The column is wider when the time is shown too.
      valueFormatter: (_date, row) => partyTxnDateText(row, timeOn),
      sortComparator: compareDays,
    },
    moneyCol('totalAmount', header('total'), { width: 140 }),
    ...openColumns,
    paymentTerms && dateCol('txnDueDate', header('dueDate'), { valueGetter: (_day, row) => partyTxnDueDate(row) }),
    billToBill && {
      field: 'status',
      headerName: header('status'),
      width: 140,
      valueGetter: (_none, row) => partyTxnStatus(row),
    },
  ];
  return columns.filter((column) => column !== false);
}

/** The totals row names itself in the first column without a total, and the colour's is too narrow for that. */
export const NO_TOTAL_OF_COLOR = { color: null };
