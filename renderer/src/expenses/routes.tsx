import { fresh, gate, page, tabs } from '@renderer/foundation/routes/pages';
import type { EntryKind } from './kinds';

const otherIncome = gate('other_income_enabled', 'Other Income');
const expenseTabs = tabs({ title: 'Expense', listRoute: '/expenses', listLabel: 'expenses.label' });
const otherIncomeTabs = tabs({ title: 'Other Income', listRoute: '/other-income', listLabel: 'otherIncome' });

const list = (kind: EntryKind) => () =>
  import('./list/expense-income-screen').then(({ ExpenseIncomeScreen }) => <ExpenseIncomeScreen kind={kind} />);
const form = (kind: EntryKind) => () =>
  import('./form/expense-income-form').then(({ ExpenseIncomeForm }) => <ExpenseIncomeForm kind={kind} />);

export const expenseRoutes = [
  page('expenses', list('expense')),
  page('expenses/new', form('expense'), fresh, expenseTabs),
  page('expenses/:id', form('expense')),
  page('other-income', list('income'), otherIncome),
  page('other-income/new', form('income'), fresh, otherIncome, otherIncomeTabs),
  page('other-income/:id', form('income'), otherIncome),
];
