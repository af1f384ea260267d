import type { z } from 'zod';
import type { OperationName } from '../catalogue';
import { analyticsSchemas } from './analytics';
import { appLockSchemas } from './app-lock';
import type { ArgumentList } from './argument-list';
import { backupSchemas } from './backup';
import { cashBankSchemas } from './cash-bank';
import { chequesSchemas } from './cheques';
import { closeBookSchemas } from './close-book';
import { companiesSchemas } from './companies';
import { dashboardSchemas } from './dashboard';
import { diagnosticsSchemas } from './diagnostics';
import { ewayBillsSchemas } from './eway-bills';
import { expenseIncomeCategoriesSchemas } from './expense-income-categories';
import { expensesSchemas } from './expenses';
import { extraChargesSchemas } from './extra-charges';
import { googleSchemas } from './google';
import { incomesSchemas } from './incomes';
import { itemTrackingSchemas } from './item-tracking';
import { itemsSchemas } from './items';
import { loansSchemas } from './loans';
import { messagingSchemas } from './messaging';
import { onlineStoreSchemas } from './online-store';
import { ordersSchemas } from './orders';
import { partiesSchemas } from './parties';
import { partyItemRatesSchemas } from './party-item-rates';
import { partyTransfersSchemas } from './party-transfers';
import { paymentRemindersSchemas } from './payment-reminders';
import { paymentsSchemas } from './payments';
import { prefixesSchemas } from './prefixes';
import { printingSchemas } from './printing';
import { purchaseReturnsSchemas } from './purchase-returns';
import { purchasesSchemas } from './purchases';
import { reportsSchemas } from './reports';
import { saleReturnsSchemas } from './sale-returns';
import { salesSchemas } from './sales';
import { searchSchemas } from './search';
import { settingsSchemas } from './settings';
import { shellSchemas } from './shell';
import { syncSchemas } from './sync';
import { txnFormExtrasSchemas } from './txn-form-extras';
import { unservedSchemas } from './unserved';
import { usersSchemas } from './users';
import { verifyDataSchemas } from './verify-data';

/** What each request may carry. */
export const IPC_PAYLOAD_SCHEMAS = {
  ...analyticsSchemas,
  ...appLockSchemas,
  ...backupSchemas,
  ...cashBankSchemas,
  ...chequesSchemas,
  ...closeBookSchemas,
  ...companiesSchemas,
  ...dashboardSchemas,
  ...diagnosticsSchemas,
  ...ewayBillsSchemas,
  ...expenseIncomeCategoriesSchemas,
  ...expensesSchemas,
  ...extraChargesSchemas,
  ...googleSchemas,
  ...incomesSchemas,
  ...itemTrackingSchemas,
  ...itemsSchemas,
  ...loansSchemas,
  ...messagingSchemas,
  ...onlineStoreSchemas,
  ...ordersSchemas,
  ...partiesSchemas,
  ...partyItemRatesSchemas,
  ...partyTransfersSchemas,
  ...paymentRemindersSchemas,
  ...paymentsSchemas,
  ...prefixesSchemas,
  ...printingSchemas,
  ...purchaseReturnsSchemas,
  ...purchasesSchemas,
  ...reportsSchemas,
  ...saleReturnsSchemas,
  ...salesSchemas,
  ...searchSchemas,
  ...settingsSchemas,
  ...shellSchemas,
  ...syncSchemas,
  ...txnFormExtrasSchemas,
  ...unservedSchemas,
  ...usersSchemas,
  ...verifyDataSchemas,
} satisfies Record<OperationName, ArgumentList>;

type Arguments<Positions extends readonly z.ZodType[]> = { -readonly [At in keyof Positions]: z.infer<Positions[At]> };

/** What an operation is sent, one type for each position that its schema describes. */
export type SentArguments<Name extends OperationName> = Arguments<(typeof IPC_PAYLOAD_SCHEMAS)[Name]['positions']>;

/** The first argument of an operation: for most it is the only one. */
export type Payload<Name extends OperationName> = SentArguments<Name>[0];
