/*
 * Picks the tab to show for expenses or other income, after first going back to the list's
 * remembered address if it was opened without a query.
 */
import { listReturnHref } from '@renderer/foundation/page/list-memory';
import { useState } from 'react';
import { Navigate, useLocation } from 'react-router';
import type { EntryKind } from '../kinds';
import { AllTab } from './all-tab';
import { CategoryTab } from './category-tab';
import { ItemsTab } from './items-tab';
import { resolveScreenTab } from './screen-header';
import { useScreen } from './use-screen';

const TABS = { category: CategoryTab, items: ItemsTab, all: AllTab };

export const ExpenseList = () => <ExpenseIncomeScreen kind="expense" />;
export const IncomeList = () => <ExpenseIncomeScreen kind="income" />;

/** Expenses or other income. Opened without a query, it comes back as it was left. */
function ExpenseIncomeScreen({ kind }: { kind: EntryKind }) {
  const { pathname, search } = useLocation();
  const lastView = listReturnHref(pathname);
  // There is something to restore only if the remembered address differs from the bare path.
  const [restoring, setRestoring] = useState(lastView !== pathname);
  // Once a query is there, restoring ends for good, so a query that becomes empty later does not
  // redirect again.
  if (restoring && search !== '') setRestoring(false);
  return restoring && search === '' ? <Navigate to={lastView} replace /> : <Tabs kind={kind} />;
}

function Tabs({ kind }: { kind: EntryKind }) {
  const screen = useScreen(kind);
  const Tab = TABS[resolveScreenTab(kind, screen.view.tab)];
  return <Tab screen={screen} />;
}
