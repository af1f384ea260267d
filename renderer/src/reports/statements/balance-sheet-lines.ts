import type { AccountAmount, BalanceSheetData } from '@shared/reports/rows/profit';
import { nonZeroLines } from './statement-lines';

export interface BalanceSheetLine {
  label: string;
  kind: 'heading' | 'line' | 'group';
  amount: number;
  /** What the amount of a group is made of. */
  parts: BalanceSheetLine[];
  /** Of a bank or loan account, whose label is its name and is not looked up. */
  accountId?: number;
}
type Line = BalanceSheetLine;

const heading = (label: string): Line => ({ label, kind: 'heading', amount: 0, parts: [] });
const line = (label: string, amount: number): Line => ({ label, kind: 'line', amount, parts: [] });
const group = (label: string, amount: number, parts: Line[]): Line => ({ label, kind: 'group', amount, parts });
const account = ({ id, name, amount }: AccountAmount): Line => ({ ...line(name, amount), accountId: id });

const assetLines = (data: BalanceSheetData): Line[] => [
  heading('Current Assets'),
  line('Cash in hand', data.cashInHand),
  group('Bank Accounts', data.bankTotal, data.banks.map(account)),
  ...nonZeroLines(line('Undeposited cheques', data.undepositedChequeAmount)),
  line('Accounts receivable/ Sundry Debtors', data.receivableAmount),
  ...nonZeroLines(line('Advance for purchase order', data.advanceForPurchaseOrder)),
  line('Inventory on hand/ Closing stock', data.inventoryClosingStock),
  line('Tax Receivable', data.taxReceivable),
];

const liabilityLines = (data: BalanceSheetData): Line[] => [
  heading('Current Liabilities'),
  line('Accounts Payable / Sundry Creditors', data.payableAmount),
  group('Loan Accounts', data.loanTotal, data.loans.map(account)),
  line('Tax payable', data.taxPayable),
  ...nonZeroLines(
    line('Unwithdrawn cheques', data.unwithdrawnChequeAmount),
    line('Advance for sale order', data.advanceForSaleOrder),
  ),
];

const equityLines = (data: BalanceSheetData): Line[] => [
  heading('Equity/Capital'),
  group(
    'Opening balance equity',
    data.openingBalanceEquity,
    nonZeroLines(
      line('Opening stock', data.inventoryOpeningStock),
      line('Opening party balance', data.openingPartyBalance),
      line('Opening bank balance', data.openingBankBalance),
      line('Opening cash in hand', data.openingCashInHandAmount),
      line('Closed transaction cheque', data.closedChequeAmount),
      line('Opening Loan Balance(-)', data.openingLoanBalanceEquity),
    ),
  ),
  group(
    "Owner's equity",
    data.ownersEquity,
    nonZeroLines(
      line('Add cash', data.addCashAmount),
      line('Reduce cash', data.reduceCashAmount),
      line('Increase bank balance', data.addBankAmount),
      line('Decrease bank balance', data.reduceBankAmount),
    ),
  ),
  line('Retained Earnings', data.retainedEarningAmount),
  line('Net Income (profit)', data.profitAmount),
];

/** A gap between the two sides of up to so much comes from rounding. */
const BALANCE_SHEET_ROUNDING = 0.1;

export function settleGap(assetsTotal: number, liabilitiesTotal: number) {
  const gap = assetsTotal - liabilitiesTotal;
  // Without the dust of doubles, in which 1000.1 - 1000 is more than 0.1.
  const cents = Number((Math.abs(gap) * 100).toFixed(3));
  if (Math.round(cents) / 100 > BALANCE_SHEET_ROUNDING) return { liabilitiesTotal, difference: gap };
  return { liabilitiesTotal: cents >= 1 ? assetsTotal : liabilitiesTotal, difference: 0 };
}

export function buildBalanceSheetStatement(data: BalanceSheetData) {
  const { assetsTotal } = data;
  const { liabilitiesTotal, difference } = settleGap(assetsTotal, data.liabilitiesTotal);
  const equity = data.openingBalanceEquity + data.ownersEquity + data.retainedEarningAmount + data.profitAmount;
  return {
    sides: [
      { title: 'Assets', lines: assetLines(data), total: line('Assets Total', assetsTotal) },
      {
        title: 'Liabilities',
        lines: [...liabilityLines(data), ...equityLines(data)],
        total: line('Liabilities Total', liabilitiesTotal),
      },
    ],
    assetsTotal,
    liabilitiesOnly: data.liabilitiesTotal - equity,
    equity,
    difference,
  };
}

export type BalanceSheetStatement = ReturnType<typeof buildBalanceSheetStatement>;
