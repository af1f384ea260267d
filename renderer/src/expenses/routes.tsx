import { fresh, gate, page, tabs } from '@renderer/foundation/routes/pages';

const otherIncome = gate('other_income_enabled', 'Other Income');
const expenseTabs = tabs({ title: 'Expense', listRoute: '/expenses', listLabel: 'expenses.label' });
const otherIncomeTabs = tabs({ title: 'Other Income', listRoute: '/other-income', listLabel: 'otherIncome' });

const lists = () => import('./list/expense-income-screen');
const forms = () => import('./form/expense-income-form');
const expenseForm = () => forms().then(({ ExpenseForm }) => <ExpenseForm />);
const incomeForm = () => forms().then(({ IncomeForm }) => <IncomeForm />);

export const expenseRoutes = [
  page('expenses', () => lists().then(({ ExpenseList }) => <ExpenseList />)),
  page('expenses/new', expenseForm, fresh, expenseTabs),
  page('expenses/:id', expenseForm),
  page('other-income', () => lists().then(({ IncomeList }) => <IncomeList />), otherIncome),
  page('other-income/new', incomeForm, fresh, otherIncome, otherIncomeTabs),
  page('other-income/:id', incomeForm, otherIncome),
];
