import { isService } from '@renderer/items/item-rows';
import { openParties } from '@renderer/parties/balance';
import { texts } from '@renderer/texts/texts';
import { sumOf } from '@shared/format/lenient-numbers';
import type { CategoryAmounts } from '@shared/ipc/operations/dashboard';
import type { ItemListRow } from '@shared/ipc/operations/items';
import type { TFunction } from 'i18next';
import type { DashboardAnswers } from './requests';

export type DashboardText = TFunction<'dashboard'>;

const DASHBOARD_LIST_ROWS = 8;
/** Stands in for the minimum of an item that has none. */
const USUAL_MIN_STOCK = 5;

export const cap = <Row>(rows: readonly Row[]): Row[] => rows.slice(0, DASHBOARD_LIST_ROWS);

const largestFirst = (answer?: CategoryAmounts | null) =>
  [...(answer?.categories ?? [])].sort((one, other) => other.amount - one.amount);

/** The stored quantity and value of a service follow its sales and purchases, but it has no stock to run out of. */
const isLow = (item: ItemListRow) => !isService(item) && item.qty <= (item.minStock || USUAL_MIN_STOCK);

function bankName(
  { id, accountName, bankName, accountNumber }: NonNullable<DashboardAnswers['banks']>[number],
  t: DashboardText,
): string {
  const name = (accountName || bankName || '').trim();
  if (name && name.toUpperCase() !== 'BANK') return name;
  const number = accountNumber?.trim();
  return number ? t('rows.accountByNumber', { number }) : t('rows.accountById', { id });
}

export type DashboardState = ReturnType<typeof buildDashboardState>;

/** The figures of one load; those of a missing answer are 0. */
export function buildDashboardState(answers: DashboardAnswers, t: DashboardText) {
  const { rec, pay, sale, prevSale, pur, exp, income, saleOrders, challans, purchaseOrders } = answers;
  const { banks = [], loans = [], items = [], expiring = [], cheques: [received, paid] = [] } = answers;
  const customers = openParties(rec?.partyList);
  const vendors = openParties(pay?.partyList);
  const totalSales = sale?.totalSaleAmount ?? 0;
  const previousSales = prevSale?.totalSaleAmount ?? 0;
  const low = items.filter(isLow).sort((one, other) => one.qty - other.qty);
  return {
    totalSales,
    saleInvoiceCount: sale?.saleInvoiceCount ?? 0,
    salesGrowth: sale && previousSales > 0 ? ((totalSales - previousSales) / previousSales) * 100 : null,
    totalPurchases: pur?.totalAmount ?? 0,
    purchaseBillCount: pur?.purchaseBillCount ?? 0,
    receivables: rec?.totalAmount ?? 0,
    receivablesCount: customers.length,
    topCustomers: cap(customers),
    payables: pay?.totalAmount ?? 0,
    payablesCount: vendors.length,
    topVendors: cap(vendors),
    cashInHand: answers.cash ?? 0,
    totalBankBalance: sumOf(banks, ({ currentBalance }) => currentBalance),
    bankAccounts: banks.map((bank) => ({ name: bankName(bank, t), balance: bank.currentBalance })),
    loanTotal: sumOf(loans, ({ currentBalance }) => currentBalance),
    loanAccounts: loans.map((loan) => ({
      name: loan.loan_account_name || t('rows.loanAccount'),
      balance: loan.currentBalance,
    })),
    stockValue: sumOf(items, (item) => (isService(item) ? 0 : item.stockValue)),
    totalItemsCount: items.length,
    lowStockCount: low.length,
    lowStockItems: cap(low).map(({ itemName, qty, unitName }) => ({
      name: itemName || t('rows.item'),
      stock: qty,
      unit: unitName || t('rows.unit'),
    })),
    totalExpenses: exp?.totalAmount ?? 0,
    expenseCategories: largestFirst(exp),
    otherIncome: income?.totalAmount ?? 0,
    otherIncomeCategories: largestFirst(income),
    openChequesReceivedCount: received?.[0] ?? 0,
    openChequesReceived: received?.[1] ?? 0,
    openChequesPaidCount: paid?.[0] ?? 0,
    openChequesPaid: paid?.[1] ?? 0,
    saleOrdersCount: saleOrders?.count ?? 0,
    saleOrdersAmount: saleOrders?.amount ?? 0,
    deliveryChallansCount: challans?.count ?? 0,
    deliveryChallansAmount: challans?.amount ?? 0,
    purchaseOrdersCount: purchaseOrders?.count ?? 0,
    purchaseOrdersAmount: purchaseOrders?.amount ?? 0,
    expiringStocks: expiring.map((batch) => ({ ...batch, name: batch.name || t('rows.item') })),
    monthlyTrend: sale?.graphData ?? [],
  };
}

export const EMPTY_DASHBOARD = buildDashboardState({}, texts.getFixedT(null, 'dashboard'));
