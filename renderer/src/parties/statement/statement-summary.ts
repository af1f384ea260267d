import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { tinLabel } from '@shared/printing/text-settings';
import type { PartyContact, PartyStatementSummary, PartyStatementView } from '@shared/reports/rows/parties';

type Summary = PartyStatementSummary | null | undefined;
type Translate = (english: string) => string;

/** The totals row, field to value. */
export function statementTotals(view: PartyStatementView, summary: Summary): Record<string, number> {
  if (!summary) return {};
  const { totalDebit, totalCredit, closingBalance } = summary;
  if (view === 'accounting') return { debit: totalDebit, credit: totalCredit, runningBalance: closingBalance };
  return closingBalance < 0 ? { payableBalance: -closingBalance } : { receivableBalance: closingBalance };
}

export function statementCards(summary: Summary, translate: Translate): ReportSummaryCard[] {
  if (!summary) return [];
  const { openingBalance, closingBalance } = summary;
  const card = (label: string, value: number) => ({ label, value });
  const closing = Math.abs(closingBalance);
  return [
    card(`${openingBalance < 0 ? 'Payable' : 'Receivable'} Beginning Balance`, Math.abs(openingBalance)),
    { ...card('Total Sale', summary.totalSale), caption: translate('(Sale - Sale Return)') },
    { ...card('Total Purchase', summary.totalPurchase), caption: translate('(Purchase - Purchase Return)') },
    card('Total Expense', summary.totalExpense),
    card('Total Money-In', summary.totalMoneyIn),
    card('Total Money-Out', summary.totalMoneyOut),
    closingBalance < 0
      ? { ...card('Total Payable', closing), color: 'error.main', totalField: 'payableBalance' }
      : { ...card('Total Receivable', closing), color: 'success.main', totalField: 'receivableBalance' },
  ];
}

const onOneLine = (text = '') =>
  text
    .split(/[\r\n]/)
    .flatMap((line) => line.trim() || [])
    .join(', ');

/** What stands under the title of a printed statement. */
export function partyContactLines(
  party: Partial<PartyContact> | null | undefined,
  { gstOn, country }: { gstOn: boolean; country: string },
  translate: Translate,
): string[] {
  const lines = [
    [translate('Contact No.'), party?.phone],
    [translate('Email'), party?.email],
    [translate('Address'), onOneLine(party?.address)],
    gstOn ? ['STRN', party?.gstin] : [tinLabel(country), party?.tin],
  ];
  return lines.filter(([, value]) => value).map((line) => line.join(': '));
}
