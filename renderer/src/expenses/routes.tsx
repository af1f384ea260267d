import { fresh, gate, page, soon, tabs } from '@renderer/foundation/routes/pages';

const otherIncome = gate('other_income_enabled', 'Other Income');
const expenseTabs = tabs({ title: 'Expense', listRoute: '/expenses', listLabel: 'expenses.label' });
const otherIncomeTabs = tabs({ title: 'Other Income', listRoute: '/other-income', listLabel: 'otherIncome' });

export const expenseRoutes = [
  page('expenses', soon),
  page('expenses/new', soon, fresh, expenseTabs),
  page('expenses/:id', soon),
  page('other-income', soon, otherIncome),
  page('other-income/new', soon, fresh, otherIncome, otherIncomeTabs),
  page('other-income/:id', soon, otherIncome),
];
