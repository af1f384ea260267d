import { formatDate } from '@renderer/foundation/dates/day-keys';
import { toneClass } from '@renderer/foundation/grid/amount-tones';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { txnInDateRange, withEveryWord } from '@renderer/foundation/transactions/row-filters';
import { dateColumn } from '@renderer/transactions/lists/txn-columns';
import { searchedAmount } from '@shared/format/plain-numbers';
import type { BankLedgerRow as Row } from '@shared/ipc/operations/cash-bank';
import { cashText } from '../cash-texts';
import { currencyColumn, signTone, textColumn } from '../kit/list-parts';
import { labelOptions } from '../kit/type-filter';

export const EMPTY_LEDGER_FILTER = { search: '', types: [] as string[], from: '', to: '' };
export type LedgerFilter = typeof EMPTY_LEDGER_FILTER;

const searchedTexts = (row: Row) => [
  row.typeLabel,
  row.name,
  row.partyName,
  row.refNumber,
  row.description,
  formatDate(row.date),
  searchedAmount(row.cashAmount),
];

export function filterLedger(rows: readonly Row[], { search, types, from, to }: LedgerFilter): readonly Row[] {
  const passes = ({ typeLabel, date }: Row) =>
    (types.length === 0 || types.includes(typeLabel)) && txnInDateRange(date, from, to);
  return withEveryWord(rows.filter(passes), search, searchedTexts);
}

export const ledgerTypeOptions = (rows: readonly Row[], chosen: readonly string[]) =>
  labelOptions(
    rows.map((row) => row.typeLabel),
    chosen,
  );

/** The name of an adjustment already holds its description. */
const ledgerDescription = ({ kind, description }: Row): string => (kind === 'adjustment' ? '' : description);

export const bankLedgerColumns = (): GridColumn<Row>[] => [
  dateColumn(cashText('entry.date')),
  textColumn('typeLabel', cashText('entry.type'), { flex: 1.1 }),
  textColumn('name', cashText('entry.name'), { flex: 1.6 }),
  textColumn('refNumber', cashText('bankAccounts.ledger.refNumber'), { flex: 0.6, minWidth: 64 }),
  textColumn('description', cashText('entry.description'), {
    minWidth: 64,
    valueGetter: (_text, row) => ledgerDescription(row),
  }),
  currencyColumn('cashAmount', cashText('bankAccounts.ledger.amount'), {
    cellClassName: ({ row }) => toneClass(signTone(row.cashAmount)),
  }),
  currencyColumn('runningBalance', cashText('entry.balance')),
];
