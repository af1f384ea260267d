import * as figures from '@main/data-loader/dashboard';
import { periodOf } from '@main/data-loader/rules/query';
import type { DataSource, NoPromise } from '@main/db/data-source';
import { getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { getOpenChequeStatus } from '@main/repositories/cheques/cheque-register';
import { shownCreator } from '@main/repositories/users/txn-visibility';
import type { DashboardOperations } from '@shared/ipc/operations/dashboard';
import { orderTypeOfCard } from '@shared/reports/order-cards';
import { defineArea, type Handlers, safeHandle } from '../area';
import { inCompany } from '../in-company';

const query = <Answer>(name: keyof DashboardOperations, load: (db: DataSource) => NoPromise<Answer>): Answer =>
  inCompany(`Failed to query ${name}: `, load);

const handlers: Handlers = {
  GET_SALE_DETAILS: (from, to) => query('GET_SALE_DETAILS', (db) => figures.loadSaleDetails(db, periodOf(from, to))),
  GET_PURCHASE_AMOUNT: (from, to) =>
    query('GET_PURCHASE_AMOUNT', (db) => figures.loadPurchaseAmount(db, periodOf(from, to))),
  GET_RECEIVABLE_AMOUNT: () => query('GET_RECEIVABLE_AMOUNT', figures.loadReceivables),
  GET_PAYABLE_AMOUNT: () => query('GET_PAYABLE_AMOUNT', figures.loadPayables),
  GET_CASH_IN_HAND_AMOUNT: () => query('GET_CASH_IN_HAND_AMOUNT', getCashInHandAmount),
  GET_EXPENSE_DETAILS: (from, to) =>
    query('GET_EXPENSE_DETAILS', (db) => figures.loadExpenseDetails(db, periodOf(from, to))),
  GET_OTHER_INCOME_AMOUNT: (from, to) =>
    query('GET_OTHER_INCOME_AMOUNT', (db) => figures.loadOtherIncome(db, periodOf(from, to))),
  GET_OPEN_ORDER_DETAILS: (card) =>
    query('GET_OPEN_ORDER_DETAILS', (db) => {
      // The tile adds up what the list behind it shows to this user.
      const txnType = orderTypeOfCard(card);
      return figures.loadOpenOrders(db, txnType, shownCreator(db, txnType) ?? 0);
    }),
  GET_OPEN_CHEQUE_DETAILS: () => query('GET_OPEN_CHEQUE_DETAILS', getOpenChequeStatus),
  GET_EXPIRING_STOCK_DETAILS: () => query('GET_EXPIRING_STOCK_DETAILS', figures.loadExpiringStock),
  GET_CAN_DISPLAY_LOW_STOCKS: () => query('GET_CAN_DISPLAY_LOW_STOCKS', figures.loadLowStockItems),
};

const area = defineArea(handlers, safeHandle);

export const IMPLEMENTED_DASHBOARD_CHANNELS = area.channels;
export const registerDashboardIpcHandlers = area.register;
