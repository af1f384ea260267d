import Add from '@mui/icons-material/Add';
import Button, { type ButtonProps } from '@mui/material/Button';
import { useGridApiRef } from '@mui/x-data-grid';
import type { ExportColumn } from '@renderer/foundation/lists/list-output';
import { useListOutputActions } from '@renderer/foundation/lists/list-output-actions';
import type { PageHeaderProps } from '@renderer/foundation/page/page-header';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { uiDate } from '@renderer/foundation/reports/cell-texts';
import type { ExpenseListRow } from '@shared/ipc/operations/expenses';
import { useNavigate } from 'react-router';
import { ENTRY_KINDS, type EntryKind, newTxnRoute, useExpenseTexts } from '../kinds';
import { rowTotal, type Txns } from './screen-rows';
import type { Screen } from './use-screen';

export const resolveScreenTab = (kind: EntryKind, asked: string) =>
  ENTRY_KINDS[kind].tabs.find((tab) => tab === asked) ?? 'category';

interface AddEntryButtonProps extends Pick<ButtonProps, 'variant'> {
  screen: Screen;
  categoryId?: number;
}

export function AddEntryButton({ screen: { kind, name, may }, categoryId, variant }: AddEntryButtonProps) {
  const t = useExpenseTexts();
  const navigate = useNavigate();
  return (
    may.add && (
      <Button variant={variant} startIcon={<Add />} onClick={() => navigate(newTxnRoute(kind, categoryId))}>
        {t('screen.add', { name })}
      </Button>
    )
  );
}

/** The page's header over the transactions that a tab shows; their grid takes `apiRef`. */
export function useScreenHeader(screen: Screen, shown: Txns, categoryId?: number) {
  const t = useExpenseTexts();
  const { kind, name, listName, view, setView, loaded } = screen;
  const apiRef = useGridApiRef();
  const exported: ExportColumn<ExpenseListRow>[] = [
    { header: t('columns.date'), value: ({ date }) => uiDate(date), format: 'date' },
    { header: t('columns.ref'), value: ({ refNumber }) => refNumber },
    { header: t('columns.category'), value: ({ categoryName }) => categoryName ?? '' },
    { header: t('columns.party'), value: ({ partyName }) => partyName ?? '' },
    { header: t('columns.amount'), value: rowTotal, format: 'money' },
  ];
  const labels = {
    category: t(`${kind}.categoryTab`),
    items: t('screen.itemsTab'),
    all: t('screen.allTab', { name: listName }),
  };
  const header: PageHeaderProps = {
    title: listName,
    info: kind === 'income' ? t('income.info') : undefined,
    tabs: (
      <PageTabs
        label={listName}
        tabs={ENTRY_KINDS[kind].tabs.map((value) => ({ value, label: labels[value] }))}
        value={resolveScreenTab(kind, view.tab)}
        onChange={(tab) => setView({ tab, q: '', tq: '' })}
      />
    ),
    primaryAction: <AddEntryButton screen={screen} categoryId={categoryId} variant="contained" />,
    actions: useListOutputActions(name, exported, shown, { grid: apiRef }),
    onRefresh: loaded.reload,
    refreshing: loaded.loading,
  };
  return { header, apiRef };
}
