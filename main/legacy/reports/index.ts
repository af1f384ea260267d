import { getBillWiseProfitAndLoss } from '@main/data-loader/bill-wise-profit';
import { getExpenseForGraph } from '@main/data-loader/graphs';
import { getPartyWiseProfitAndLoss } from '@main/data-loader/party-wise-profit';
import type { ReportQuery } from '@main/data-loader/rules/query';
import type { DataSource } from '@main/db/data-source';
import { onOpenCompany } from '../operations';
import { type Id, ofFirm, query, type ReportDay } from './arguments';
import { expenses, NO_EXPENSE_FILTERS } from './expenses';
import { money } from './money';
import { parties } from './parties';
import { profit } from './profit';
import { stock } from './stock';
import { taxes } from './taxes';
import { trade } from './trade';

/** Today's reports with their arguments in a row. Whose records a user may see is the caller's business. */
export const DataLoaderReportsRepository = onOpenCompany('reports', {
  ...trade,
  ...profit,
  ...stock,
  ...parties,
  ...taxes,
  ...expenses,
  ...money,
});

/** Unlike today's reports, these two answer nothing unless both days are named. */
const betweenDays =
  <Row>(load: (db: DataSource, query: ReportQuery) => Row[]) =>
  (db: DataSource, from?: ReportDay, to?: ReportDay, nameId?: Id): Row[] => {
    const asked = query(from, to, { nameId });
    return asked.fromDate && asked.toDate ? load(db, asked) : [];
  };

export const BillWisePLRepository = onOpenCompany('reports', {
  getBillWiseProfitAndLoss: betweenDays(getBillWiseProfitAndLoss),
  getPartyWiseProfitAndLoss: betweenDays(getPartyWiseProfitAndLoss),
});

export const ExpensesIncomesRepository = onOpenCompany('reports', {
  getExpenseForGraph: ofFirm((db, asked) => getExpenseForGraph(db, { ...asked, ...NO_EXPENSE_FILTERS }, true)),
});
