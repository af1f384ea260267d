import type { ReportDocument, ReportOutputReply } from '../../reports/report-document';
import type { ReportFilters, ReportResult } from '../../reports/report-result';
import type * as Discounts from '../../reports/rows/discounts';
import type * as Expenses from '../../reports/rows/expenses';
import type * as Graphs from '../../reports/rows/graphs';
import type * as Money from '../../reports/rows/money';
import type * as Parties from '../../reports/rows/parties';
import type * as Profit from '../../reports/rows/profit';
import type * as Stock from '../../reports/rows/stock';
import type * as Taxes from '../../reports/rows/taxes';
import type * as Transactions from '../../reports/rows/transactions';
import type { LoanStatement } from './loans';
import type { PrintReply } from './printing';

export type BatchReportRequest = Stock.BatchReportFilters<number | string> & Pick<ReportFilters, 'item'>;

export type ItemDetailResult = ReportResult<Stock.ItemDetailRow[], Stock.ItemDetailSummary> & { itemName: string };

type BillWiseProfitResult = ReportResult<Profit.BillWiseProfitRow[]> & { additionalChargeLabels: string[] };

/** With a `nameId` asked, that party's discounted transactions come along. */
type DiscountResult = ReportResult<Discounts.DiscountReportRow[], Discounts.DiscountSummary> & {
  details?: Discounts.DiscountDetail[];
};

/** A report that cannot be read raises "Report query failed: " and the cause. */
export interface ReportOperations {
  REPORT_SALE_GET(filters?: ReportFilters): ReportResult<Transactions.SalePurchaseRow[]>;
  REPORT_PURCHASE_GET(filters?: ReportFilters): ReportResult<Transactions.SalePurchaseRow[]>;
  REPORT_CUSTOM_GET(filters?: ReportFilters): ReportResult<Transactions.CustomReportRow[]>;
  REPORT_CUSTOM_UDF_FIELDS_GET(filters?: Pick<ReportFilters, 'firmId'>): { data: Transactions.CustomReportUdfField[] };
  REPORT_ORDER_ITEM_GET(filters?: ReportFilters): ReportResult<Transactions.OrderItemRow[]>;
  REPORT_ORDER_TXN_GET(filters?: ReportFilters): ReportResult<Transactions.OrderTxnRow[]>;
  REPORT_SALE_GRAPH_GET(filters?: ReportFilters): ReportResult<Graphs.SaleGraphRow[], Graphs.SaleGraphFigures>;
  REPORT_EXPENSE_GRAPH_GET(filters?: ReportFilters): ReportResult<Graphs.ExpenseGraphRow[], Graphs.ExpenseGraphFigures>;

  REPORT_PROFIT_LOSS_GET(filters?: ReportFilters): ReportResult<[Profit.ProfitAndLossData]>;
  /** As of `toDate`; `fromDate` only parts the profit of the period from the retained earnings. */
  REPORT_BALANCE_SHEET_GET(filters?: ReportFilters): ReportResult<[Profit.BalanceSheetData]>;
  REPORT_ITEM_WISE_PL_GET(filters?: ReportFilters): ReportResult<Profit.ItemWiseProfitRow[]>;
  REPORT_BILL_WISE_PL_GET(filters?: ReportFilters): BillWiseProfitResult;
  REPORT_PARTY_WISE_PL_GET(filters?: ReportFilters): ReportResult<Profit.PartyWiseProfitRow[]>;

  REPORT_STOCK_SUMMARY_GET(filters?: ReportFilters): ReportResult<Stock.StockSummaryRow[]>;
  REPORT_LOW_STOCK_GET(filters?: ReportFilters): ReportResult<Stock.LowStockRow[]>;
  REPORT_STOCK_SUMMARY_BY_CATEGORY_GET(
    filters?: ReportFilters,
  ): ReportResult<Stock.CategoryStockRow[], Stock.CategoryStockSummary>;
  REPORT_STOCK_DETAIL_GET(filters?: ReportFilters): ReportResult<Stock.StockDetailRow[]>;
  /** With a `day`, only the movements of that day. */
  REPORT_ITEM_DETAIL_GET(filters?: ReportFilters): ItemDetailResult | { details: Stock.ItemDayMovement[] };
  REPORT_SERIAL_NUMBER_GET(filters?: ReportFilters | null): ReportResult<Stock.SerialNumberRow[]>;
  REPORT_ITEM_BATCH_GET(filters?: BatchReportRequest | null): ReportResult<Stock.BatchReportRow[]>;
  REPORT_ITEM_BY_PARTY_GET(filters?: ReportFilters): ReportResult<Stock.ItemByPartyRow[]>;
  REPORT_ITEM_CATEGORY_SALE_PURCHASE_GET(filters?: ReportFilters): ReportResult<Stock.ItemCategorySalePurchaseRow[]>;

  REPORT_PARTY_GET(filters?: ReportFilters): ReportResult<Parties.PartyReportRow[]>;
  REPORT_PARTY_STATEMENT_GET(
    filters?: ReportFilters,
  ): ReportResult<Parties.PartyStatementData, Parties.PartyStatementSummary>;
  REPORT_PARTY_BY_ITEM_GET(filters?: ReportFilters): ReportResult<Parties.PartyByItemRow[]>;
  REPORT_SALE_PURCHASE_BY_PARTY_GET(filters?: ReportFilters): ReportResult<Parties.PartySalePurchaseRow[]>;
  REPORT_PARTY_GROUP_SALE_PURCHASE_GET(filters?: ReportFilters): ReportResult<Parties.PartyGroupSalePurchaseRow[]>;
  REPORT_SALE_AGEING_GET(filters?: ReportFilters): ReportResult<Parties.SaleAgeingParty[]>;
  REPORT_PARTY_LAST_ACTIVITY_GET(filters?: ReportFilters): ReportResult<Parties.PartyLastActivityRow[]>;

  REPORT_DAYBOOK_GET(filters?: ReportFilters): ReportResult<Money.DayBookRow[]>;
  REPORT_CASHFLOW_GET(filters?: ReportFilters): ReportResult<Money.CashFlowData>;
  REPORT_BANK_STATEMENT_GET(filters?: ReportFilters): ReportResult<Money.BankStatementData, Money.BankStatementSummary>;
  REPORT_LOAN_STATEMENT_GET(filters?: ReportFilters): LoanStatement;

  REPORT_TAX_GET(filters?: ReportFilters): ReportResult<Taxes.TaxReportRow[], Taxes.TaxSummary>;
  REPORT_TAX_RATE_GET(filters?: ReportFilters): ReportResult<Taxes.TaxRateReportRow[], Taxes.TaxSummary>;
  REPORT_GSTR1_GET(filters?: ReportFilters): ReportResult<Taxes.GstTransactionRow[]>;
  REPORT_GSTR2_GET(filters?: ReportFilters): ReportResult<Taxes.Gstr2Row[]>;
  REPORT_GSTR3_GET(filters?: ReportFilters): ReportResult<Taxes.Gstr3Row[]>;
  REPORT_GSTR4_GET(filters?: ReportFilters): ReportResult<Taxes.Gstr4Row[]>;
  REPORT_GSTR9_GET(filters?: ReportFilters): ReportResult<Taxes.Gstr9Row[]>;
  REPORT_GSTR9A_GET(filters?: ReportFilters): ReportResult<Taxes.Gstr9ARow[]>;

  REPORT_DISCOUNT_GET(filters?: ReportFilters): DiscountResult;
  /** With a `detailItemId`, only the discounted lines of that item. */
  REPORT_ITEM_WISE_DISCOUNT_GET(
    filters?: ReportFilters,
  ): ReportResult<Discounts.ItemDiscountRow[]> | { details: Discounts.ItemDiscountDetail[] };

  REPORT_EXPENSE_GET(filters?: ReportFilters): ReportResult<Expenses.ExpenseReportRow[], Expenses.ExpenseSummary>;
  REPORT_EXPENSE_CATEGORY_GET(filters?: ReportFilters): ReportResult<Expenses.ExpenseCategoryReportRow[]>;
  REPORT_EXPENSE_ITEM_GET(filters?: ReportFilters): ReportResult<Expenses.ExpenseIncomeItemRow[]>;
  REPORT_OTHER_INCOME_GET(
    filters?: ReportFilters,
  ): ReportResult<Expenses.OtherIncomeReportRow[], { totalAmount: number }>;
  REPORT_INCOME_CATEGORY_GET(filters?: ReportFilters): ReportResult<Expenses.IncomeCategoryReportRow[]>;
  REPORT_INCOME_ITEM_GET(filters?: ReportFilters): ReportResult<Expenses.ExpenseIncomeItemRow[]>;

  REPORT_EXCEL_EXPORT(document: ReportDocument): ReportOutputReply;
  REPORT_PRINT(document: ReportDocument): PrintReply;
}
